#include "engine/records/Compression.hpp"

#include <algorithm>
#include <new>
#include <stdexcept>
#include <zlib.h>

std::string Deflate(const std::string& bytes) {
    std::string packed(compressBound(bytes.size()), '\0');
    uLongf size = packed.size();
    if (compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(bytes.data()),
                 bytes.size()) != Z_OK)
        throw std::runtime_error("can't compress");
    packed.resize(size);
    return packed;
}

std::optional<std::string> Inflate(const std::string& bytes, std::size_t most) {
    z_stream stream{};
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data())); // zlib only reads them
    stream.avail_in = static_cast<uInt>(bytes.size());
    if (inflateInit(&stream) != Z_OK)
        throw std::bad_alloc();
    constexpr std::size_t FIRST_PART = 65536;
    std::string inflated(std::min(FIRST_PART, most), '\0');
    int result = Z_OK;
    while (result == Z_OK) {
        if (stream.total_out == most)
            break;
        if (stream.total_out == inflated.size()) { // the rest is probably like what came so far
            const double growth = 1.1 * double(bytes.size()) / double(std::max<uLong>(stream.total_in, 1));
            inflated.resize(std::min(std::size_t(double(inflated.size()) * std::max(growth, 1.2)), most));
        }
        stream.next_out = reinterpret_cast<Bytef*>(inflated.data() + stream.total_out);
        stream.avail_out = static_cast<uInt>(inflated.size() - stream.total_out);
        result = inflate(&stream, Z_NO_FLUSH);
    }
    inflated.resize(stream.total_out);
    inflateEnd(&stream);
    return result == Z_STREAM_END ? std::optional(std::move(inflated)) : std::nullopt;
}
