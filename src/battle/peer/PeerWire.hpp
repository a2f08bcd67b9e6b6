#pragma once

#include <bit>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

/// The bytes of peer messages: Protocol Buffers, with the fields numbered from 1 as their list names them.
namespace PeerWire {

enum class Kind : std::uint8_t { Varint, Fixed64, Bytes, Fixed32 = 5 };

template <class T>
constexpr Kind KindOf = std::is_floating_point_v<T> ? Kind::Fixed32
                        : std::is_arithmetic_v<T>   ? Kind::Varint
                                                    : Kind::Bytes;

void AddVarint(std::string& bytes, std::uint64_t value);
void AddFixed32(std::string& bytes, std::uint32_t value);

/// One field as it came.
struct Entry {
    std::uint64_t number;
    Kind kind;
    std::uint64_t value;    // of a number
    std::string_view bytes; // of anything else
};

/// Takes the first entry off the bytes; nothing when they are damaged.
std::optional<Entry> Take(std::string_view& bytes);

/// Zeros are left out, messages within messages never are.
template <class T>
std::string Write(const T& message) {
    std::string bytes;
    std::uint64_t number = 0;
    T::VisitFields(message, [&]<class Field>(const char*, const Field& field) {
        const std::uint64_t tag = ++number << 3 | std::uint64_t(KindOf<Field>);
        if constexpr (KindOf<Field> == Kind::Bytes) {
            const std::string inner = Write(field);
            AddVarint(bytes, tag);
            AddVarint(bytes, inner.size());
            bytes += inner;
        } else if (field != Field()) {
            AddVarint(bytes, tag);
            if constexpr (KindOf<Field> == Kind::Fixed32)
                AddFixed32(bytes, std::bit_cast<std::uint32_t>(field));
            else
                AddVarint(bytes, std::uint64_t(std::int64_t(field)));
        }
    });
    return bytes;
}

/// Changes nothing unless all of the bytes are right. Fields that aren't known are skipped.
template <class T>
bool Read(std::string_view bytes, T& message) {
    T read = message;
    while (!bytes.empty()) {
        const std::optional<Entry> entry = Take(bytes);
        bool isRight = entry.has_value();
        std::uint64_t number = 0;
        T::VisitFields(read, [&]<class Field>(const char*, Field& field) {
            if (!isRight || ++number != entry->number)
                return;
            isRight = entry->kind == KindOf<Field>;
            if constexpr (KindOf<Field> == Kind::Bytes)
                isRight = isRight && Read(entry->bytes, field);
            else if constexpr (KindOf<Field> == Kind::Fixed32)
                field = std::bit_cast<float>(std::uint32_t(entry->value));
            else
                field = static_cast<Field>(entry->value);
        });
        if (!isRight)
            return false;
    }
    message = read;
    return true;
}

template <class T>
std::optional<T> Read(std::string_view bytes) {
    T message;
    return Read(bytes, message) ? std::optional(message) : std::nullopt;
}

}
