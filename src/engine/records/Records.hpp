#pragma once

#include "engine/math/Fields.hpp"
#include "engine/records/Json.hpp"
#include "engine/records/Secret.hpp"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <vector>

// Records to and from JSON, through their FIELDS. A type with a form of its own has the members `Json ToJson() const`
// and `void FromJson(const Json&)`.

enum class SecretsAre { Written, Hidden };

/// Files may lack keys: the field keeps the value of its constructor. Messages may not.
enum class MissingKeys { Keep, Fail };

template <class T>
concept Record = requires(const T& record) { T::VisitFields(record, [](const char*, const auto&) {}); };

class JsonWriter {
public:
    explicit JsonWriter(SecretsAre secrets = SecretsAre::Written) : secrets(secrets) {}

    template <class T>
    Json Write(const T& value) const {
        if constexpr (requires { value.ToJson(); })
            return value.ToJson();
        else if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, std::string> || std::is_same_v<T, Json>)
            return value;
        else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>)
            return static_cast<std::int64_t>(value);
        else if constexpr (std::is_floating_point_v<T>)
            return Exact(value);
        else
            return WriteFields(value);
    }

    template <class T>
    Json Write(const Secret<T>& secret) const {
        return secrets == SecretsAre::Hidden ? Json(std::string("***")) : Write(secret.value);
    }
    template <class T>
    Json Write(const std::optional<T>& value) const {
        return value ? Write(*value) : Json();
    }
    template <class T>
    Json Write(const std::vector<T>& list) const {
        return WriteList<T>(list);
    }
    template <class T, std::size_t SIZE>
    Json Write(const std::array<T, SIZE>& list) const {
        return WriteList<T>(list);
    }
    template <class T>
    Json Write(const std::map<std::string, T>& map) const {
        JsonObject object;
        for (const auto& [key, value] : map)
            object.Add(key, Write(value));
        return object;
    }

    template <Record T>
    JsonObject WriteFields(const T& record) const {
        JsonObject object;
        T::VisitFields(record, [&](const char* name, const auto& field) { object.Add(name, this->Write(field)); });
        return object;
    }

private:
    /// 0.1f is written as 0.1, not as the double that lies next to it.
    static double Exact(double value) { return value; }
    static double Exact(float value);

    template <class T, class List>
    Json WriteList(const List& list) const {
        JsonArray array;
        for (const auto& element : list)
            array.push_back(Write(static_cast<const T&>(element)));
        return array;
    }

    SecretsAre secrets;
};

/// Throws when a value is of another kind than its field, and names the key. In files, a number from `Count` on leaves
/// an enumeration as it is: a later version knows it.
class JsonReader {
public:
    explicit JsonReader(MissingKeys missing = MissingKeys::Keep) : missing(missing) {}

    template <class T>
    void Read(const Json& json, T& value) const {
        if constexpr (requires { value.FromJson(json); }) {
            value.FromJson(json);
        } else if constexpr (std::is_same_v<T, Json>) {
            value = json;
        } else if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, std::string>) {
            value = Expect<T>(json);
        } else if constexpr (std::is_floating_point_v<T>) {
            if (json.IsNull() && missing == MissingKeys::Keep)
                return; // what is no finite number is written so
            const auto* whole = json.As<std::int64_t>();
            value = static_cast<T>(whole ? static_cast<double>(*whole) : Expect<double>(json));
        } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
            const std::int64_t number = Expect<std::int64_t>(json);
            if constexpr (requires { T::Count; })
                if (missing == MissingKeys::Keep && (number < 0 || number >= static_cast<std::int64_t>(T::Count)))
                    return;
            value = static_cast<T>(number);
        } else if (const auto* list = json.As<JsonArray>(); list && missing == MissingKeys::Keep) {
            ReadFieldsInOrder(*list, value);
        } else {
            ReadFields(Expect<JsonObject>(json), value);
        }
    }

    template <class T>
    void Read(const Json& json, Secret<T>& secret) const {
        Read(json, secret.value);
    }
    template <class T>
    void Read(const Json& json, std::optional<T>& value) const {
        value.reset();
        if (!json.IsNull())
            Read(json, value.emplace());
    }
    template <class T>
    void Read(const Json& json, std::vector<T>& list) const {
        list.clear();
        for (const Json& element : Expect<JsonArray>(json)) {
            T value{};
            Read(element, value);
            list.push_back(std::move(value));
        }
    }
    /// Elements that the list lacks, or that are null, keep their default.
    template <class T, std::size_t SIZE>
    void Read(const Json& json, std::array<T, SIZE>& list) const {
        const JsonArray& elements = Expect<JsonArray>(json);
        list = {};
        for (std::size_t i = 0; i < std::min(SIZE, elements.size()); i++)
            if (!elements[i].IsNull())
                Read(elements[i], list[i]);
    }
    template <class T>
    void Read(const Json& json, std::map<std::string, T>& map) const {
        map.clear();
        const JsonObject& object = Expect<JsonObject>(json);
        for (std::size_t i = 0; i < object.Names().size(); i++)
            Read(object.Values()[i], map[object.Names()[i]]);
    }

    template <Record T>
    void ReadFields(const JsonObject& object, T& record) const {
        T::VisitFields(record, [&](const char* name, auto& field) { this->ReadField(object, name, field); });
    }

    template <class T>
    void ReadField(const JsonObject& object, const std::string& name, T& field) const {
        const Json* const value = object.Find(name);
        if (!value && missing == MissingKeys::Fail)
            throw std::runtime_error("parameter " + name + " not found");
        if (!value)
            return;
        try {
            Read(*value, field);
        } catch (const WrongKind&) {
            throw std::runtime_error("Invalid JSON type for " + name);
        }
    }

private:
    struct WrongKind : std::runtime_error {
        using std::runtime_error::runtime_error;
    };

    template <class Kind>
    static const Kind& Expect(const Json& json) {
        if (const Kind* found = json.As<Kind>())
            return *found;
        throw WrongKind("Invalid JSON type");
    }

    /// A small record may be written as a list: a place as [0, 100].
    template <Record T>
    void ReadFieldsInOrder(const JsonArray& list, T& record) const {
        std::size_t next = 0;
        T::VisitFields(record, [&](const char*, auto& field) {
            if (next < list.size())
                this->Read(list[next++], field);
        });
    }

    MissingKeys missing;
};

/// The pretty text of a record, as files hold it.
template <class T>
std::string ToJsonText(const T& record) {
    return JsonWriter().Write(record).ToPrettyString();
}

/// Throws when the text is malformed.
template <class T>
T FromJsonText(std::string_view text) {
    T record{};
    JsonReader().Read(Json::Parse(text), record);
    return record;
}
