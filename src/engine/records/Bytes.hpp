#pragma once

#include <cstdint>
#include <string>
#include <string_view>

// Numbers as bytes, the lowest first, whatever the processor does.

inline std::string ToBytes(std::uint32_t number) {
    std::string bytes;
    for (int shift = 0; shift < 32; shift += 8)
        bytes += static_cast<char>(number >> shift);
    return bytes;
}

/// Of at most eight bytes.
inline std::uint64_t FromBytes(std::string_view bytes) {
    std::uint64_t number = 0;
    for (std::size_t i = 0; i < bytes.size(); i++)
        number |= std::uint64_t(static_cast<unsigned char>(bytes[i])) << (8 * i);
    return number;
}
