#pragma once

#include "engine/records/Json.hpp"

#include <map>
#include <string>

// What the short forms of scene files stand for. SceneFiller says how they are written.

/// What "styles.json" says. A style is written out when it is first asked for, with all that it takes from others.
class SceneStyles {
public:
    explicit SceneStyles(JsonObject written) : written(std::move(written)) {}

    /// Null when nobody knows it.
    const JsonObject* Find(const std::string& name);
    /// The object with all keys, short keys and styles written out. A style or key that nobody knows stays as it is, so
    /// that it is reported as one that nothing reads.
    JsonObject WriteOut(const JsonObject& said);

private:
    JsonObject Apply(const JsonObject& object);

    const JsonObject written;
    std::map<std::string, JsonObject> whole;
};

/// A key with dots is an object in an object: {"a.b": 1} is {"a": {"b": 1}}.
void MergeKey(JsonObject& target, const std::string& name, Json value);

/// Adds what the object doesn't say itself.
void AddMissing(JsonObject& object, const JsonObject& style);

template <class T>
const T* FindIn(const JsonObject& object, std::string_view name) {
    const Json* const value = object.Find(name);
    return value ? value->As<T>() : nullptr;
}
