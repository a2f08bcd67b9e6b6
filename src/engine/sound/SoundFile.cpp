#include "engine/sound/SoundFile.hpp"

#include <sndfile.h>

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <limits>
#include <memory>
#include <stdexcept>

namespace {

struct Reader {
    const std::string& bytes;
    sf_count_t position = 0;

    static Reader& Of(void* user) { return *static_cast<Reader*>(user); }
    sf_count_t Size() const { return static_cast<sf_count_t>(bytes.size()); }
};

SF_VIRTUAL_IO MakeInput() {
    SF_VIRTUAL_IO input{};
    input.get_filelen = [](void* user) { return Reader::Of(user).Size(); };
    input.tell = [](void* user) { return Reader::Of(user).position; };
    input.seek = [](sf_count_t offset, int whence, void* user) {
        Reader& reader = Reader::Of(user);
        const sf_count_t start = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? reader.position : reader.Size();
        return reader.position = std::clamp<sf_count_t>(start + offset, 0, reader.Size());
    };
    input.read = [](void* target, sf_count_t count, void* user) {
        Reader& reader = Reader::Of(user);
        count = std::clamp<sf_count_t>(count, 0, reader.Size() - reader.position);
        std::memcpy(target, reader.bytes.data() + reader.position, static_cast<std::size_t>(count));
        reader.position += count;
        return count;
    };
    return input;
}

}

Wave SoundFile::Read(std::int64_t begin, std::int64_t length) const {
    Reader reader{bytes};
    SF_VIRTUAL_IO input = MakeInput();
    SF_INFO info{};
    const std::unique_ptr<SNDFILE, decltype(&sf_close)> file(sf_open_virtual(&input, SFM_READ, &info, &reader),
                                                             &sf_close);
    if (!file || info.channels < 1 || info.channels > 2 || info.samplerate < 1)
        throw std::runtime_error("no sound file of one or two channels");
    if (begin > 0 && sf_seek(file.get(), begin, SEEK_SET) < 0)
        throw std::runtime_error("the sound file ends before " + std::to_string(begin));

    // Piece by piece: the length that a broken file claims is no reason to ask for that much memory.
    constexpr std::int64_t PIECE = 1 << 16;
    Wave wave{info.samplerate, info.channels, {}};
    for (std::int64_t left = length > 0 ? length : std::numeric_limits<std::int64_t>::max(); left > 0;) {
        const std::size_t filled = wave.samples.size();
        const std::int64_t wanted = std::min(left, PIECE);
        wave.samples.resize(filled + static_cast<std::size_t>(wanted * info.channels));
        const std::int64_t read = sf_readf_short(file.get(), wave.samples.data() + filled, wanted);
        wave.samples.resize(filled + static_cast<std::size_t>(std::max<std::int64_t>(read, 0) * info.channels));
        left = read < wanted ? 0 : left - read;
    }
    return wave;
}
