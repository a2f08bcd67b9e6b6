/*
 * Keeps master data as files whose bits are all inverted. Data that arrives goes through Unpack,
 * which inflates it if it is compressed and yields plain text. Write inverts that text again and
 * stores it uncompressed, and Read reverses this.
 */
#include "data/master/MasterFiles.hpp"

#include <zlib.h>

#include <fstream>
#include <mutex>
#include <stdexcept>

namespace {

constexpr int TRIES = 3;

// Its own inverse: 0x41 becomes 0xBE and then 0x41 again, so one function serves both directions.
void TurnBits(std::string& bytes) {
    for (char& byte : bytes)
        byte = char(~byte);
}

/// Nothing when the bytes are no whole zlib stream.
std::optional<std::string> Inflate(std::string& sent) {
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(sent.data());
    stream.avail_in = uInt(sent.size());
    if (inflateInit(&stream) != Z_OK)
        throw std::bad_alloc();
    // A first guess that doubles when full: 1000 bytes sent start with room for 5024.
    std::string inflated(sent.size() * 4 + 1024, '\0');
    int result = Z_OK;
    while (result == Z_OK) {
        if (stream.total_out == inflated.size())
            inflated.resize(inflated.size() * 2);
        stream.next_out = reinterpret_cast<Bytef*>(inflated.data() + stream.total_out);
        stream.avail_out = uInt(inflated.size() - stream.total_out);
        result = inflate(&stream, Z_NO_FLUSH);
    }
    inflated.resize(stream.total_out);
    inflateEnd(&stream);
    // A stream cut short ends the loop with an error instead of Z_STREAM_END, so partial output is
    // dropped.
    return result == Z_STREAM_END ? std::optional(std::move(inflated)) : std::nullopt;
}

void WriteWhole(const std::filesystem::path& path, const std::string& bytes) {
    static std::mutex one; // two may write the same file when loading was given up and began anew
    const std::lock_guard lock(one);
    const std::filesystem::path unfinished = path.string() + ".new";
    std::ofstream file(unfinished, std::ios::binary);
    file.write(bytes.data(), std::streamsize(bytes.size()));
    file.close();
    // Checked after close, because buffered bytes may fail to reach the disk only then.
    if (!file)
        throw std::runtime_error("can't write " + path.filename().string());
    // Renaming comes last, so a failed write leaves the previous file as it was.
    std::filesystem::rename(unfinished, path);
}

}

std::string MasterFiles::Unpack(std::string sent) {
    // Inflate leaves the input unchanged, so bytes that are not zlib data can be used as they
    // came.
    std::string text = Inflate(sent).value_or(sent);
    TurnBits(text);
    return text;
}

std::optional<std::string> MasterFiles::Read(std::string_view name) const {
    const std::filesystem::path path = PathOf(name);
    if (!std::filesystem::exists(path))
        return std::nullopt;
    std::ifstream file(path, std::ios::binary);
    std::string text(std::filesystem::file_size(path), '\0');
    if (!file.read(text.data(), std::streamsize(text.size())))
        throw std::runtime_error("can't read " + path.filename().string());
    TurnBits(text);
    return text;
}

void MasterFiles::Write(std::string_view name, std::string text) const {
    TurnBits(text);
    std::filesystem::create_directories(folder);
    for (int i = 1;; i++) {
        try {
            return WriteWhole(PathOf(name), text);
        } catch (const std::exception&) {
            // The third failure reaches the caller; earlier ones start the write afresh.
            if (i == TRIES)
                throw;
        }
    }
}

void MasterFiles::Delete(std::string_view name) const {
    std::error_code ignored; // it may be gone already
    std::filesystem::remove(PathOf(name), ignored);
}
