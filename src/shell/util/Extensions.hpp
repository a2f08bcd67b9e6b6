#pragma once

#include "engine/math/Vector.hpp"
#include "engine/records/Records.hpp"

#include <bit>
#include <cmath>
#include <cstdint>
#include <map>
#include <string>

/// Shorthands for maps and lists.
struct CollectionExtension {
    template <class Collection>
    static bool IsNullOrEmpty(const Collection& collection) {
        return collection.empty();
    }
    template <class List>
    static bool IsValidIndex(const List& list, std::int64_t index) {
        return index >= 0 && static_cast<std::size_t>(index) < list.size();
    }
    template <class Map, class Key, class Value>
    static void AddIfNoKey(Map& map, const Key& key, Value value) {
        map.emplace(key, std::move(value));
    }
    template <class Map, class Key, class Value>
    static void AddOrAssign(Map& map, const Key& key, Value value) {
        map.insert_or_assign(key, std::move(value));
    }
    template <class Map, class Key, class Value>
    static void AssignIfValid(Map& map, const Key& key, Value value) {
        if (const auto found = map.find(key); found != map.end())
            found->second = std::move(value);
    }
    template <class Map, class Key>
    static void RemoveIfValid(Map& map, const Key& key) {
        map.erase(key);
    }
    template <class Map, class Key>
    static typename Map::mapped_type ValueOrDefault(const Map& map, const Key& key) {
        const auto found = map.find(key);
        return found == map.end() ? typename Map::mapped_type() : found->second;
    }
    /// Adds the pairs of the other map; where both have a key, the selector makes one value of the old and the new one.
    template <class Map, class Selector>
    static void Include(Map& beModified, const Map& another, Selector&& selector) {
        for (const auto& [key, value] : another)
            if (const auto [found, isNew] = beModified.emplace(key, value); !isNew)
                found->second = selector(found->second, value);
    }
};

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
};

/// Sorts directions into four. The y axis points to the front.
struct Direction {
    enum class Type { Left, Right, Front, Back, Num };
    static constexpr float kAngleLB = -135, kAngleRB = -45, kAngleRF = 45, kAngleLF = 135;

    static Type GetDirection(Vector2 direction) {
        constexpr float DEGREES = 57.29577951f;
        const float angle = std::atan2(direction.y, direction.x) * DEGREES;
        if (angle >= kAngleRF && angle <= kAngleLF)
            return Type::Front;
        if (angle >= kAngleLB && angle <= kAngleRB)
            return Type::Back;
        return angle > kAngleRB && angle < kAngleRF ? Type::Right : Type::Left;
    }
};

/// From one value to another in a time. Each update returns the value before its own step.
struct Interpolator {
    float value = 0, startValue = 0, endValue = 0, durationSeconds = 0, elapsedTimeSeconds = 0;

    Interpolator(float start, float end, float duration)
        : value(start), startValue(start), endValue(end), durationSeconds(duration) {}

    bool IsCompleted() const { return elapsedTimeSeconds >= durationSeconds; }
    float Update(float deltaTimeSeconds) {
        if (durationSeconds <= 0)
            return endValue;
        const float progress = std::min(elapsedTimeSeconds / durationSeconds, 1.0f);
        value = startValue + (endValue - startValue) * progress;
        elapsedTimeSeconds += deltaTimeSeconds;
        return value;
    }
};

/// Records as JSON texts. A list is wrapped in an object, under the key "elems".
struct EnhancedJsonUtility {
    template <class T>
    static std::string ToJson(const T& record) {
        return JsonWriter().Write(record).ToString();
    }
    template <class T>
    static std::string ToJson(const std::vector<T>& list) {
        JsonObject wrapper;
        wrapper.Add("elems", JsonWriter().Write(list));
        return Json(std::move(wrapper)).ToString();
    }
    template <class T>
    static void FromJson(const std::string& text, T& value) {
        const Json json = Json::Parse(text);
        const auto* wrapper = json.As<JsonObject>();
        const Json* const elements = text.starts_with("{\"elems\":") ? wrapper->Find("elems") : nullptr;
        JsonReader().Read(elements ? *elements : json, value);
    }
};

struct GenericUtility {
    /// A line for each field.
    template <Record T>
    static std::string ObjectFieldsToString(const T& record) {
        std::string text;
        T::VisitFields(record, [&text](const char* name, const auto& field) {
            const Json value = JsonWriter(SecretsAre::Hidden).Write(field);
            const auto* string = value.As<std::string>();
            text += std::string(name) + ":" + (string ? *string : value.ToString()) + "\n";
        });
        return text;
    }
};

/// Tags that are named in several places.
struct Define {
    static constexpr const char* titleSceneTag = "Title";
    static constexpr const char* logoSceneTag = "Logo";
    static constexpr const char* tilteLoadSceneTag = "AfterTitleLoad";
    static constexpr const char* battleLoadSceneTag = "BeforeBattleLoad";
};
