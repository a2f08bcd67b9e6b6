/*
 * Writes files into one compressed string and reads them back. After the mark come the unpacked
 * size in four bytes and then the compressed whole, in which each file is a path and a text, both
 * preceded by their length. Reading takes pieces off the front of a view until nothing is left.
 */
#include "engine/assets/Archive.hpp"

#include "engine/files/Content.hpp"
#include "engine/records/Bytes.hpp"

#include <stdexcept>
#include <string_view>
#include <zlib.h>

namespace {

constexpr std::string_view MARK = "BNDL1";

void AddNumber(std::string& bytes, std::size_t value) {
    if (value > UINT32_MAX)
        throw std::runtime_error("a file is too large for an archive");
    bytes += ToBytes(static_cast<std::uint32_t>(value));
}

// Shortens the caller's view by what it returns. The result points into the same bytes and is
// valid only as long as they are.
std::string_view Take(std::string_view& bytes, std::size_t size) {
    if (size > bytes.size())
        throw std::runtime_error("the archive ends too early");
    const std::string_view taken = bytes.substr(0, size);
    bytes.remove_prefix(size);
    return taken;
}

std::size_t TakeNumber(std::string_view& bytes) {
    constexpr std::size_t SIZE = 4;
    return static_cast<std::size_t>(FromBytes(Take(bytes, SIZE)));
}

std::string_view TakeText(std::string_view& bytes) {
    const std::size_t size = TakeNumber(bytes);
    return Take(bytes, size);
}

const Bytef* BytesOf(std::string_view text) {
    return reinterpret_cast<const Bytef*>(text.data());
}

}

std::string PackArchive(const std::map<std::string, std::string>& files) {
    std::string whole;
    for (const auto& [path, text] : files) {
        AddNumber(whole, path.size());
        whole += path;
        AddNumber(whole, text.size());
        whole += text;
    }
    std::string packed(MARK);
    AddNumber(packed, whole.size());
    return packed + Deflate(whole);
}

Content UnpackArchive(const std::string& bytes, std::size_t most) {
    constexpr std::size_t MOST_A_BYTE = 1032; // zlib packs no tighter: a false size must not take all memory
    std::string_view packed = bytes;
    if (!packed.starts_with(MARK))
        throw std::runtime_error("not an archive");
    packed.remove_prefix(MARK.size());
    uLongf size = TakeNumber(packed);
    // Dividing can't overflow as multiplying could. The division rounds down, so a stated size of
    // 5000 needs at least 4 packed bytes.
    if (size > most || size / MOST_A_BYTE > packed.size())
        throw std::runtime_error("the archive is damaged");
    std::string whole(size, '\0');
    // uncompress sets size to what it wrote. A stream that holds less than was stated still gives
    // Z_OK, so the size is compared as well.
    if (uncompress(reinterpret_cast<Bytef*>(whole.data()), &size, BytesOf(packed), packed.size()) != Z_OK ||
        size != whole.size())
        throw std::runtime_error("the archive is damaged");
    Content files;
    for (std::string_view left = whole; !left.empty();) {
        // The path is taken in a statement of its own, since the order in which arguments are
        // evaluated isn't fixed and the text could be taken first.
        const std::string path(TakeText(left));
        files.Add(path, std::string(TakeText(left)));
    }
    return files;
}

std::uint32_t Crc32(const std::string& bytes) {
    return static_cast<std::uint32_t>(crc32_z(0, BytesOf(bytes), bytes.size()));
}
