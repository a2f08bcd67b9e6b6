#pragma once

#include "engine/records/Json.hpp"

#include <string>

// What the short forms of scene files stand for. SceneFiller says how they are written.

/// What "styles.json" says, each style with all that it takes from others. So whoever uses one only has to copy it.
JsonObject WholeStyles(const JsonObject& written);

/// The object with all keys, short keys and styles written out. A style or key that nobody knows stays as it is, so
/// that it is reported as one that nothing reads.
JsonObject WriteOut(const JsonObject& said, const JsonObject& styles);

/// A key with dots is an object in an object: {"a.b": 1} is {"a": {"b": 1}}.
void MergeKey(JsonObject& target, const std::string& name, Json value);

/// Adds what the object doesn't say itself.
void AddMissing(JsonObject& object, const JsonObject& style);

template <class T>
const T* FindIn(const JsonObject& object, std::string_view name) {
    const Json* const value = object.Find(name);
    return value ? value->As<T>() : nullptr;
}
