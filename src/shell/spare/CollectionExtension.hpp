#pragma once

#include <cstddef>
#include <cstdint>
#include <utility>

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

using ArrayExtension = CollectionExtension;
