#pragma once

#include "engine/core/Event.hpp"

#include <array>
#include <cstddef>
#include <unordered_map>
#include <vector>

/// The objects of a tree that is copied, each with its copy.
class Copies {
public:
    void Add(const Object& original, Object& copy) { copies[&original] = &copy; }

    /// Nothing for what lies outside of the tree.
    template <class T>
    T* Find(const T& original) const {
        const auto found = copies.find(&original);
        return found == copies.end() ? nullptr : static_cast<T*>(found->second);
    }

    /// The copy, or the original itself when it lies outside of the tree.
    template <class T>
    Ref<T> Of(const Ref<T>& original) const {
        T* const copy = original ? Find(*original) : nullptr;
        return copy ? Ref<T>(copy) : original;
    }

private:
    std::unordered_map<const Object*, Object*> copies;
};

/// Copies the fields of one component to another. References into the copied tree point into the copy, and listeners
/// that code added stay behind.
class FieldCopier {
public:
    explicit FieldCopier(const Copies& copies) : copies(copies) {}

    template <class T>
    void CopyFields(const T& from, T& to) const {
        // A field lies at the same distance from the start of both.
        const auto* const start = reinterpret_cast<const char*>(&from);
        T::VisitFields(to, [&]<class Field>(const char*, Field& field) {
            const std::ptrdiff_t distance = reinterpret_cast<char*>(&field) - reinterpret_cast<char*>(&to);
            this->Copy(*reinterpret_cast<const Field*>(start + distance), field);
        });
    }

private:
    template <class T>
    void Copy(const T& from, T& to) const {
        if constexpr (requires { T::VisitFields(from, [](const char*, const auto&) {}); })
            CopyFields(from, to);
        else
            to = from;
    }
    template <class T>
    void Copy(const Ref<T>& from, Ref<T>& to) const {
        to = copies.Of(from);
    }
    template <class T>
    void Copy(const Maybe<T>& from, Maybe<T>& to) const {
        to = copies.Of<T>(from).Get();
    }
    template <class T>
    void Copy(const std::vector<T>& from, std::vector<T>& to) const {
        to.resize(from.size());
        if constexpr (std::is_same_v<T, bool>)
            to = from;
        else
            for (std::size_t i = 0; i < from.size(); i++)
                Copy(from[i], to[i]);
    }
    template <class T, std::size_t SIZE>
    void Copy(const std::array<T, SIZE>& from, std::array<T, SIZE>& to) const {
        for (std::size_t i = 0; i < SIZE; i++)
            Copy(from[i], to[i]);
    }
    template <class... Arguments>
    void Copy(const EventOf<Arguments...>& from, EventOf<Arguments...>& to) const {
        to.wired = from.wired;
        for (WiredListener& listener : to.wired)
            listener.target = copies.Of(listener.target);
    }

    const Copies& copies;
};
