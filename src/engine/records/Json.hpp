#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

class Json;

using JsonNull = std::monostate;
using JsonArray = std::vector<Json>;

/// Keeps the order of its fields.
class JsonObject {
public:
    JsonObject();
    JsonObject(const JsonObject& other);
    JsonObject(JsonObject&& other) noexcept;
    JsonObject& operator=(const JsonObject& other);
    JsonObject& operator=(JsonObject&& other) noexcept;
    ~JsonObject();

    void Add(std::string name, Json value);

    /// The value of the first field with exactly this name; nothing when there is none.
    const Json* Find(std::string_view name) const;
    Json* Find(std::string_view name);

    const std::vector<std::string>& Names() const { return names; }
    const JsonArray& Values() const { return values; }
    friend bool operator==(const JsonObject& left, const JsonObject& right);

private:
    std::vector<std::string> names;
    JsonArray values; // one for each name
};

/// A JSON value. Whole numbers keep all 64 bits. What copies and destroys it is compiled once, in the source.
class Json {
public:
    using Any = std::variant<JsonNull, bool, std::int64_t, double, std::string, JsonArray, JsonObject>;

    Json();
    Json(const Json& other);
    Json(Json&& other) noexcept;
    Json& operator=(const Json& other);
    Json& operator=(Json&& other) noexcept;
    ~Json();
    template <class T>
        requires(std::constructible_from<Any, T &&> && !std::same_as<std::remove_cvref_t<T>, Json>)
    Json(T&& value) : any(std::forward<T>(value)) {}

    /// Throws when the text is malformed.
    static Json Parse(std::string_view text);

    /// Nothing when the value is of another kind.
    template <class T>
    const T* As() const {
        return std::get_if<T>(&any);
    }
    template <class T>
    T* As() {
        return std::get_if<T>(&any);
    }
    bool IsNull() const { return any.index() == 0; }

    /// Without white space.
    std::string ToString() const;
    /// A line for each field and element.
    std::string ToPrettyString() const;
    friend bool operator==(const Json& left, const Json& right);

private:
    void WriteTo(std::string& text, int indent) const;

    Any any;
};

/// As it stands between the quotes of a JSON text.
std::string EscapeJson(std::string_view text);
