#pragma once

#include "engine/records/Records.hpp"

#include <ranges>

// What the servers know, to and from JSON. These records may also hold sets, pairs, and maps by any key: all of them
// are written as lists.

namespace StandIn {

template <class T>
concept Pair = requires(const T& pair) {
    pair.first;
    pair.second;
};

template <class T>
concept Sequence = std::ranges::range<T> && !std::is_same_v<T, std::string>;

inline const Json& Store(const Json& json) {
    return json;
}
inline void Restore(const Json& json, Json& value) {
    value = json;
}

template <class Kind>
const Kind& Expect(const Json& json) {
    if (const Kind* const found = json.As<Kind>())
        return *found;
    throw std::runtime_error("the servers' file is damaged");
}

template <class T>
Json Store(const T& value) {
    if constexpr (requires { value.ToJson(); }) {
        return value.ToJson();
    } else if constexpr (Pair<T>) {
        return JsonArray{Store(value.first), Store(value.second)};
    } else if constexpr (Sequence<T>) {
        JsonArray array;
        for (const auto& element : value)
            array.push_back(Store(element));
        return array;
    } else if constexpr (Record<T>) {
        JsonObject object;
        T::VisitFields(value, [&object](const char* name, const auto& field) { object.Add(name, Store(field)); });
        return object;
    } else {
        return JsonWriter().Write(value);
    }
}

template <class T>
struct EntryOf {
    using Type = typename T::key_type;
};
template <class T>
    requires requires { typename T::mapped_type; }
struct EntryOf<T> {
    using Type = std::pair<typename T::key_type, typename T::mapped_type>;
};

/// What the file lacks keeps its value. Throws when something is of another kind.
template <class T>
void Restore(const Json& json, T& value) {
    if constexpr (requires { value.FromJson(json); }) {
        value.FromJson(json);
    } else if constexpr (Pair<T>) {
        const JsonArray& both = Expect<JsonArray>(json);
        Restore(both.at(0), value.first);
        Restore(both.at(1), value.second);
    } else if constexpr (requires { value.emplace_hint(value.end()); }) { // a map or a set
        value.clear();
        for (const Json& element : Expect<JsonArray>(json)) {
            typename EntryOf<T>::Type entry{};
            Restore(element, entry);
            value.insert(std::move(entry));
        }
    } else if constexpr (requires { value.push_back(value.front()); } && Sequence<T>) {
        value.clear();
        for (const Json& element : Expect<JsonArray>(json))
            Restore(element, value.emplace_back());
    } else if constexpr (Record<T>) {
        const JsonObject& object = Expect<JsonObject>(json);
        T::VisitFields(value, [&object](const char* name, auto& field) {
            if (const Json* const found = object.Find(name))
                Restore(*found, field);
        });
    } else {
        JsonReader().Read(json, value);
    }
}

}
