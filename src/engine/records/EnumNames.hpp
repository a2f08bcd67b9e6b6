#pragma once

#include "engine/records/Json.hpp"

#include <array>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>

/// As the source writes it; empty for a value that is no member of its enumeration.
template <auto VALUE>
consteval std::string_view MemberName() {
    std::string_view text = __PRETTY_FUNCTION__; // "... [VALUE = Side::Left]", or "... [VALUE = (Side)7]"
    text.remove_suffix(1);
    text.remove_prefix(text.find_last_of(" :)") + 1);
    const bool isNumber = text[0] == '-' || (text[0] >= '0' && text[0] <= '9');
    return isNumber ? std::string_view() : text;
}

/// The members from -1 to 31, and from 1024 to 1031.
template <class Enum>
struct EnumNames {
    static constexpr std::size_t SMALL = 33, COUNT = SMALL + 8;

    static constexpr Enum ValueAt(std::size_t index) {
        return Enum(index < SMALL ? std::int32_t(index) - 1 : 1024 + std::int32_t(index - SMALL));
    }
    static constexpr std::array<std::string_view, COUNT> NAMES =
        []<std::size_t... INDEX>(std::index_sequence<INDEX...>) {
            return std::array{MemberName<ValueAt(INDEX)>()...};
        }(std::make_index_sequence<COUNT>());

    static std::string_view NameOf(Enum value) {
        for (std::size_t i = 0; i < COUNT; i++)
            if (ValueAt(i) == value)
                return NAMES[i];
        return {};
    }
    static std::optional<Enum> Find(std::string_view name) {
        for (std::size_t i = 0; i < COUNT; i++)
            if (!name.empty() && NAMES[i] == name)
                return ValueAt(i);
        return {};
    }
    /// Throws when there is no such member.
    static Enum Parse(std::string_view name) {
        if (const std::optional<Enum> found = Find(name))
            return *found;
        throw std::runtime_error("there is no \"" + std::string(name) + "\"");
    }
};

/// An enumeration that files call by its names.
template <class Enum>
struct Named {
    Enum value{};

    constexpr operator Enum() const { return value; }
    Json ToJson() const { return std::string(EnumNames<Enum>::NameOf(value)); }
    void FromJson(const Json& json) {
        const auto* const name = json.As<std::string>();
        value = EnumNames<Enum>::Parse(name ? *name : "");
    }
};
