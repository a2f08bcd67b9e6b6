#pragma once

#include "engine/records/Bytes.hpp"

#include <bit>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

/// The bytes of peer messages: Protocol Buffers, with the fields numbered from 1 as their list names them.
namespace PeerWire {

enum class Kind : std::uint8_t { Varint, Fixed64, Bytes, Fixed32 = 5 };

template <class T>
constexpr Kind KindOf = std::is_floating_point_v<T> ? Kind::Fixed32
                        : std::is_arithmetic_v<T>   ? Kind::Varint
                                                    : Kind::Bytes;

template <class T>
constexpr bool IsList = false;
template <class Element>
constexpr bool IsList<std::vector<Element>> = true;

void AddVarint(std::string& bytes, std::uint64_t value);
/// Off the front of the bytes; nothing when they are damaged.
std::optional<std::uint64_t> TakeVarint(std::string_view& bytes);

/// One field as it came.
struct Entry {
    std::uint64_t number;
    Kind kind;
    std::uint64_t value;    // of a number
    std::string_view bytes; // of anything else
};

/// Takes the first entry off the bytes; nothing when they are damaged.
std::optional<Entry> Take(std::string_view& bytes);

template <class T>
std::string Write(const T& message);
template <class T>
bool Merge(std::string_view bytes, T& message);

/// A value behind its tag.
template <class Value>
void AddEntry(std::string& bytes, std::uint64_t number, const Value& value) {
    AddVarint(bytes, number << 3 | std::uint64_t(KindOf<Value>));
    if constexpr (KindOf<Value> == Kind::Fixed32) {
        bytes += ToBytes(std::bit_cast<std::uint32_t>(value));
    } else if constexpr (KindOf<Value> == Kind::Varint) {
        AddVarint(bytes, std::uint64_t(std::int64_t(value)));
    } else {
        std::string inner;
        if constexpr (std::is_same_v<Value, std::string>)
            inner = value;
        else
            inner = Write(value);
        AddVarint(bytes, inner.size());
        bytes += inner;
    }
}

/// False when the entry is of another kind, or damaged.
template <class Value>
bool TakeValue(const Entry& entry, Value& value) {
    if (entry.kind != KindOf<Value>)
        return false;
    if constexpr (KindOf<Value> == Kind::Fixed32)
        value = std::bit_cast<float>(std::uint32_t(entry.value));
    else if constexpr (KindOf<Value> == Kind::Varint)
        value = static_cast<Value>(entry.value);
    else if constexpr (std::is_same_v<Value, std::string>)
        value = entry.bytes;
    else
        return Merge(entry.bytes, value);
    return true;
}

/// A list's numbers come one by one, or many in one entry.
template <class Element>
bool TakeElements(const Entry& entry, std::vector<Element>& list) {
    if constexpr (KindOf<Element> == Kind::Varint)
        if (entry.kind == Kind::Bytes) {
            for (std::string_view rest = entry.bytes; !rest.empty();) {
                const auto value = TakeVarint(rest);
                if (!value)
                    return false;
                list.push_back(static_cast<Element>(*value));
            }
            return true;
        }
    return TakeValue(entry, list.emplace_back());
}

/// Zeros are left out. Messages within messages, texts and all that a list holds never are.
template <class T>
std::string Write(const T& message) {
    std::string bytes;
    std::uint64_t number = 0;
    T::VisitFields(message, [&]<class Field>(const char*, const Field& field) {
        number++;
        if constexpr (IsList<Field>)
            for (const auto& element : field)
                AddEntry(bytes, number, element);
        else if constexpr (KindOf<Field> == Kind::Bytes)
            AddEntry(bytes, number, field);
        else if (field != Field())
            AddEntry(bytes, number, field);
    });
    return bytes;
}

/// Reads into what is there, until something is wrong. Fields that aren't known are skipped.
template <class T>
bool Merge(std::string_view bytes, T& message) {
    while (!bytes.empty()) {
        const std::optional<Entry> entry = Take(bytes);
        bool isRight = entry.has_value();
        std::uint64_t number = 0;
        T::VisitFields(message, [&]<class Field>(const char*, Field& field) {
            if (!isRight || ++number != entry->number)
                return;
            if constexpr (IsList<Field>)
                isRight = TakeElements(*entry, field);
            else
                isRight = TakeValue(*entry, field);
        });
        if (!isRight)
            return false;
    }
    return true;
}

/// Nothing unless all of the bytes are right.
template <class T>
std::optional<T> Read(std::string_view bytes) {
    std::optional<T> message(std::in_place);
    if (!Merge(bytes, *message))
        message.reset();
    return message;
}

}
