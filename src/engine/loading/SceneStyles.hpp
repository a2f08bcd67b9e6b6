#pragma once

#include "engine/math/Fields.hpp"
#include "engine/records/Json.hpp"

#include <map>
#include <string>

// What the short forms of scene files stand for. SceneFiller says how they are written.

/// What "styles.json" says. A style is written out when it is first asked for, with all that it takes from others.
class SceneStyles {
public:
    /// An object that holds the rest of its screen. It leaves room for what all screens have above and below.
    struct Holder {
        float top = 0, bottom = 0;
        FIELDS(top, bottom)
    };

    explicit SceneStyles(JsonObject written);

    /// Null when nobody knows it.
    const JsonObject* Find(const std::string& name);
    /// The object with all keys, short keys and styles written out. A style or key that nobody knows stays as it is, so
    /// that it is reported as one that nothing reads.
    JsonObject WriteOut(const JsonObject& said);
    /// Null when an object of that name holds only its own.
    const Holder* FindHolder(const std::string& name) const;

private:
    JsonObject Apply(const JsonObject& object);

    const JsonObject written;
    std::map<std::string, JsonObject> whole;
    std::map<std::string, Holder> holders;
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
