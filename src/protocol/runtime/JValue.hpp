#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace Quillet::Runtime {

class JValue;

struct JNull {
    friend bool operator==(JNull, JNull) = default;
};
using JBool = bool;
using JInt = std::int64_t;
using JString = std::string;
using JArray = std::vector<JValue>;

/// Keeps the order of its fields.
class JObject {
public:
    void Add(std::string name, JValue value);

    /// The value of the first field with exactly this name; nothing when there is none.
    const JValue* FindDirect(std::string_view name) const;

    const std::vector<std::string>& Names() const { return names; }
    const JArray& Values() const { return values; }
    friend bool operator==(const JObject&, const JObject&) = default;

private:
    std::vector<std::string> names;
    JArray values; // one for each name
};

/// The JSON form of messages and records. It is written for people and logs; nothing parses it here.
class JValue {
public:
    using Any = std::variant<JNull, JBool, JInt, JString, JArray, JObject>;

    JValue() = default;
    template <class T>
        requires std::constructible_from<Any, T&&>
    JValue(T&& value) : any(std::forward<T>(value)) {}

    /// An absent text is null.
    JValue(const std::optional<std::string>& text) {
        if (text)
            any = *text;
    }

    /// Nothing when the value is of another kind.
    template <class T>
    const T* As() const {
        return std::get_if<T>(&any);
    }

    /// Compact, without white space.
    std::string ToJsonString() const;
    friend bool operator==(const JValue&, const JValue&) = default;

private:
    void WriteTo(std::string& text) const;

    Any any;
};

/// As it stands between the quotes of a JSON text.
std::string Escape(std::string_view text);

}
