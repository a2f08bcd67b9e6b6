#include "engine/sound/SoundFile.hpp"

#include <sndfile.h>

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <stdexcept>

namespace {

/// Reads the bytes of a file that lies in memory.
class Decoder {
public:
    explicit Decoder(std::shared_ptr<const std::string> given) : bytes(std::move(given)) {
        SF_VIRTUAL_IO input{};
        input.get_filelen = [](void* user) { return Of(user).Size(); };
        input.tell = [](void* user) { return Of(user).position; };
        input.seek = [](sf_count_t offset, int whence, void* user) { return Of(user).Seek(offset, whence); };
        input.read = [](void* target, sf_count_t count, void* user) { return Of(user).Copy(target, count); };
        file = sf_open_virtual(&input, SFM_READ, &info, this);
        if (!file)
            throw std::runtime_error("no sound file");
    }
    Decoder(const Decoder&) = delete;
    Decoder& operator=(const Decoder&) = delete;
    ~Decoder() { sf_close(file); }

    const SF_INFO& Info() const { return info; }
    bool GoTo(std::int64_t place) { return sf_seek(file, place, SEEK_SET) == place; }
    void Read(std::span<std::int16_t> samples) {
        sf_read_short(file, samples.data(), static_cast<sf_count_t>(samples.size()));
    }

private:
    static Decoder& Of(void* user) { return *static_cast<Decoder*>(user); }
    sf_count_t Size() const { return static_cast<sf_count_t>(bytes->size()); }

    sf_count_t Seek(sf_count_t offset, int whence) {
        const sf_count_t start = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? position : Size();
        return position = std::clamp<sf_count_t>(start + offset, 0, Size());
    }

    sf_count_t Copy(void* target, sf_count_t count) {
        count = std::clamp<sf_count_t>(count, 0, Size() - position);
        std::memcpy(target, bytes->data() + position, static_cast<std::size_t>(count));
        position += count;
        return count;
    }

    const std::shared_ptr<const std::string> bytes;
    sf_count_t position = 0;
    SF_INFO info{};
    SNDFILE* file = nullptr;
};

}

std::shared_ptr<Wave> SoundFile::Open(std::int64_t begin, std::int64_t length) const {
    const auto decoder = std::make_shared<Decoder>(bytes);
    const SF_INFO& info = decoder->Info();
    if (info.channels < 1 || info.channels > 2 || info.samplerate < 1)
        throw std::runtime_error("sound file of " + std::to_string(info.channels) + " channels");
    if (begin < 0 || begin >= info.frames || !decoder->GoTo(begin))
        throw std::runtime_error("the sound file ends before " + std::to_string(begin));
    const std::int64_t rest = info.frames - begin;
    return std::make_shared<Wave>(info.samplerate, info.channels, length > 0 ? std::min(length, rest) : rest,
                                  [decoder](std::span<std::int16_t> samples) { decoder->Read(samples); });
}
