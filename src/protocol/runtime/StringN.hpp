#pragma once

#include "engine/records/Records.hpp"
#include "engine/text/Utf8.hpp"

#include <concepts>
#include <optional>
#include <string>

namespace Quillet::Runtime {

/// A text that is cut to LIMIT UTF-16 units when it is written and when it is read. It may be absent, which differs
/// from empty in JSON, but not on the wire.
template <std::size_t LIMIT>
class StringN {
public:
    static constexpr std::size_t Limit = LIMIT;

    std::optional<std::string> Str = "";

    constexpr StringN() = default;
    constexpr StringN(std::nullopt_t) : Str(std::nullopt) {}
    template <std::convertible_to<std::string> Text>
    constexpr StringN(Text&& text) : Str(std::forward<Text>(text)) {}

    Json ToJson() const { return Str ? Json(*Str) : Json(); }
    void FromJson(const Json& json) { JsonReader().Read(json, Str); }

    /// An absent text reads as the empty one.
    std::string Text() const { return Str.value_or(""); }
    friend bool operator==(const StringN&, const StringN&) = default;
};

}
