#pragma once

#include "engine/records/FieldTypes.hpp"
#include "engine/records/Secret.hpp"
#include "protocol/runtime/Message.hpp"
#include "protocol/runtime/StringN.hpp"
#include "protocol/runtime/VLong.hpp"

#include <algorithm>
#include <array>
#include <type_traits>

// The byte form of messages and records: their fields one after the other, without tags or padding. Integers are
// little-endian, enumerations one byte, texts and lists begin with their count.

namespace Quillet::Runtime {

/// What a type takes at least, and whether it always takes just that.
struct WireSize {
    std::size_t min;
    bool isFixed;
};

namespace Detail {

template <class T>
struct Tag {};

constexpr std::size_t WIDTH_OF_ENUM = 1;

template <class T>
consteval WireSize SizeOf(Tag<T>) {
    if constexpr (std::is_enum_v<T>) {
        return {WIDTH_OF_ENUM, true};
    } else if constexpr (std::is_integral_v<T>) {
        return {sizeof(T), true};
    } else {
        static_assert(Record<T>, "not a type of the wire");
        WireSize sum{0, true};
        constexpr Unbuilt<T> record;
        T::VisitFields(record.value, [&sum]<class Field>(const char*, const Field&) {
            constexpr WireSize size = SizeOf(Tag<Field>());
            sum.min += size.min;
            sum.isFixed = sum.isFixed && size.isFixed;
        });
        return sum;
    }
}

template <std::size_t COUNT>
consteval WireSize SizeOf(Tag<std::array<std::uint8_t, COUNT>>) {
    return {COUNT, true};
}

template <std::size_t LIMIT>
consteval WireSize SizeOf(Tag<StringN<LIMIT>>) {
    return {1, false};
}

template <class T>
consteval WireSize SizeOf(Tag<std::vector<T>>) {
    return {1, false};
}

template <class T>
consteval WireSize SizeOf(Tag<Secret<T>>) {
    return SizeOf(Tag<T>());
}

}

template <class T>
inline constexpr WireSize WIRE_SIZE = Detail::SizeOf(Detail::Tag<T>());

/// Writes into one array, so that a message of a hundred records is one piece.
class WireWriter {
public:
    template <class T>
    void Write(const T& value) {
        if constexpr (WIRE_SIZE<T>.isFixed) {
            Store(Reserve(WIRE_SIZE<T>.min), value);
            length += WIRE_SIZE<T>.min;
        } else {
            T::VisitFields(value, [this](const char*, const auto& field) { this->Write(field); });
        }
    }

    template <std::size_t LIMIT>
    void Write(const StringN<LIMIT>& text) {
        WriteText(text.Str ? std::string_view(*text.Str) : std::string_view(), LIMIT);
    }

    template <class T>
    void Write(const Secret<T>& secret) {
        Write(secret.value);
    }

    template <class T>
    void Write(const std::vector<T>& list) {
        WriteCount(list.size());
        if constexpr (WIRE_SIZE<T>.isFixed) {
            std::uint8_t* position = Reserve(list.size() * WIRE_SIZE<T>.min);
            for (const auto& element : list)
                position = Store(position, static_cast<const T&>(element));
            length += list.size() * WIRE_SIZE<T>.min;
        } else {
            for (const T& element : list)
                Write(element);
        }
    }

    Bytes Take();

private:
    /// Room behind what is written.
    std::uint8_t* Reserve(std::size_t count) {
        if (bytes.size() - length < count)
            Grow(count);
        return bytes.data() + length;
    }
    void Grow(std::size_t count);
    void WriteCount(std::size_t count);
    void WriteText(std::string_view text, std::size_t limit);

    /// Returns the place behind. (A position taken by reference might be overwritten by the bytes, for all that the
    /// compiler knows, and would be read anew after each.)
    template <class T>
    static std::uint8_t* Store(std::uint8_t* position, const T& value) {
        if constexpr (std::is_enum_v<T>) {
            *position = static_cast<std::uint8_t>(value);
            return position + 1;
        } else if constexpr (std::is_integral_v<T>) {
            StoreLE(position, value);
            return position + sizeof value;
        } else {
            T::VisitFields(value, [&position](const char*, const auto& field) { position = Store(position, field); });
            return position;
        }
    }
    template <std::size_t COUNT>
    static std::uint8_t* Store(std::uint8_t* position, const std::array<std::uint8_t, COUNT>& array) {
        return std::copy(array.begin(), array.end(), position);
    }
    template <class T>
    static std::uint8_t* Store(std::uint8_t* position, const Secret<T>& secret) {
        return Store(position, secret.value);
    }

    Bytes bytes;
    std::size_t length = 0;
};

/// Throws std::out_of_range when the bytes run out, before it allocates anything for what they promise.
class WireReader {
public:
    explicit WireReader(ByteStringReader& reader) : reader(reader) {}

    template <class T>
    void Read(T& value) {
        if constexpr (WIRE_SIZE<T>.isFixed) {
            const std::uint8_t* position = reader.Take(WIRE_SIZE<T>.min);
            Load(position, value);
        } else {
            T::VisitFields(value, [this](const char*, auto& field) { this->Read(field); });
        }
    }

    template <std::size_t LIMIT>
    void Read(StringN<LIMIT>& text) {
        text.Str = ReadText(LIMIT);
    }

    template <class T>
    void Read(Secret<T>& secret) {
        Read(secret.value);
    }

    template <class T>
    void Read(std::vector<T>& list) {
        const std::size_t count = ReadCount(WIRE_SIZE<T>.min);
        list.clear();
        list.resize(count);
        if constexpr (std::is_same_v<T, bool>) {
            for (std::size_t i = 0; i < count; i++)
                list[i] = reader.ReadByte() != 0;
        } else if constexpr (WIRE_SIZE<T>.isFixed) {
            const std::uint8_t* position = reader.Take(count * WIRE_SIZE<T>.min);
            for (T& element : list)
                Load(position, element);
        } else {
            for (T& element : list)
                Read(element);
        }
    }

private:
    /// Not more than the bytes that are left can hold.
    std::size_t ReadCount(std::size_t elementSize);
    std::string ReadText(std::size_t limit);

    template <class T>
    static void Load(const std::uint8_t*& position, T& value) {
        if constexpr (std::is_enum_v<T>) {
            value = static_cast<T>(*position++);
        } else if constexpr (std::is_same_v<T, bool>) {
            value = *position++ != 0;
        } else if constexpr (std::is_integral_v<T>) {
            value = LoadLE<T>(position);
            position += sizeof value;
        } else {
            T::VisitFields(value, [&position](const char*, auto& field) { Load(position, field); });
        }
    }
    template <std::size_t COUNT>
    static void Load(const std::uint8_t*& position, std::array<std::uint8_t, COUNT>& array) {
        std::copy_n(position, COUNT, array.begin());
        position += COUNT;
    }
    template <class T>
    static void Load(const std::uint8_t*& position, Secret<T>& secret) {
        Load(position, secret.value);
    }

    ByteStringReader& reader;
};

/// With the header: the command, the sequence number, and for a response the result.
template <MessageType Message>
ByteString ToByteString(const Message& message) {
    WireWriter writer;
    writer.Write(Message::CmdId);
    writer.Write(message.timestamp);
    if constexpr (ResponseType<Message>)
        writer.Write(message.resultStatus);
    Message::VisitFields(message, [&writer](const char*, const auto& field) { writer.Write(field); });
    return writer.Take();
}

/// Only the fields, which follow the header.
template <MessageType Message>
void ReadBody(ByteStringReader& reader, Message& message) {
    Message::VisitFields(message, [&reader](const char*, auto& field) { WireReader(reader).Read(field); });
}

/// Everything behind the command, which whoever chose the class has read.
template <MessageType Message>
Message ReadMessage(ByteStringReader& reader) {
    Message message;
    message.timestamp = reader.ReadLongLE();
    if constexpr (ResponseType<Message>)
        message.resultStatus = reader.ReadShortLE();
    ReadBody(reader, message);
    return message;
}

}
