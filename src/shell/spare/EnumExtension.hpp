#pragma once

#include <bit>
#include <cstdint>
#include <map>
#include <string>

/// Questions about numbers whose bits are flags.
struct EnumExtension {
    static constexpr bool HasFlag(std::int32_t value, std::int32_t flag) { return (value & flag) == flag; }
    static constexpr bool HasFlag64(std::int64_t value, std::int64_t flag) { return (value & flag) == flag; }
    static constexpr bool HasAnyBit(std::int32_t value, std::int32_t flag) { return (value & flag) != 0; }
    static constexpr bool HasAnyBit64(std::int64_t value, std::int64_t flag) { return (value & flag) != 0; }
    static constexpr int BitCount(std::int32_t value) { return std::popcount(static_cast<std::uint32_t>(value)); }

    /// For each of the 64 bits whether it is set.
    static std::map<int, bool> AnalyzeBit(std::int64_t flag) {
        std::map<int, bool> bits;
        for (int bit = 0; bit < 64; bit++)
            bits[bit] = (flag >> bit & 1) != 0;
        return bits;
    }

    /// For each member of an enumeration of bit numbers, given by name, whether its bit is set.
    template <class Enum>
    static std::map<std::string, bool> AnalyzeBit(std::int64_t flag, const std::map<std::string, Enum>& bitEnum) {
        std::map<std::string, bool> bits;
        for (const auto& [name, bit] : bitEnum)
            bits[name] = (flag >> (static_cast<std::int64_t>(bit) & 63) & 1) != 0;
        return bits;
    }
};
