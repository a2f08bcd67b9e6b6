#pragma once

#include "engine/core/Secret.hpp"
#include "protocol/runtime/JValue.hpp"
#include "protocol/runtime/Message.hpp"
#include "protocol/runtime/StringN.hpp"

#include <algorithm>
#include <array>
#include <stdexcept>
#include <type_traits>

// The JSON form of messages and records, whose keys are the fields' names.

namespace Quillet::Runtime {

enum class SecretsAre { Written, Hidden };

template <class T>
JValue ToJValue(const T& value, SecretsAre secrets = SecretsAre::Written);

namespace Detail {

/// Throws when a value is of another kind than its field.
class JsonReader {
public:
    /// The key with its value, into the field.
    template <class T>
    static void ReadField(const JObject& object, const std::string& name, T& field) {
        const JValue* const found = object.FindDirect(name);
        if (!found)
            throw std::runtime_error("parameter " + name + " not found");
        if (!found->As<KindOf<T>>())
            throw std::runtime_error("Invalid JSON type for " + name);
        Read(*found, field);
    }

private:
    template <class T>
    struct Kind {
        using Type = std::conditional_t<std::is_same_v<T, bool>, JBool,
                                        std::conditional_t<std::is_integral_v<T> || std::is_enum_v<T>, JInt, JObject>>;
    };
    template <class T>
    struct Kind<std::vector<T>> {
        using Type = JArray;
    };
    template <std::size_t COUNT>
    struct Kind<std::array<std::uint8_t, COUNT>> {
        using Type = JArray;
    };
    template <std::size_t LIMIT>
    struct Kind<StringN<LIMIT>> {
        using Type = JString;
    };
    template <class T>
    struct Kind<Secret<T>> : Kind<T> {};
    template <class T>
    using KindOf = typename Kind<T>::Type;

    template <class T>
    static const KindOf<T>& Expect(const JValue& json) {
        if (const auto* found = json.As<KindOf<T>>())
            return *found;
        throw std::runtime_error("Invalid JSON type");
    }

    template <class T>
    static void Read(const JValue& json, T& value) {
        if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
            value = static_cast<T>(Expect<T>(json));
        } else {
            const JObject& object = Expect<T>(json);
            T::VisitFields(value, [&object](const char* name, auto& field) { ReadField(object, name, field); });
        }
    }

    template <std::size_t LIMIT>
    static void Read(const JValue& json, StringN<LIMIT>& text) {
        text.Str = Expect<StringN<LIMIT>>(json);
    }

    template <class T>
    static void Read(const JValue& json, Secret<T>& secret) {
        Read(json, secret.value);
    }

    template <class T>
    static void Read(const JValue& json, std::vector<T>& list) {
        list.clear();
        for (const JValue& element : Expect<std::vector<T>>(json)) {
            T value{};
            Read(element, value);
            list.push_back(std::move(value));
        }
    }

    /// Bytes that the array lacks stay 0, and so do those given as null.
    template <std::size_t COUNT>
    static void Read(const JValue& json, std::array<std::uint8_t, COUNT>& bytes) {
        const JArray& array = Expect<std::array<std::uint8_t, COUNT>>(json);
        bytes.fill(0);
        for (std::size_t i = 0; i < std::min(COUNT, array.size()); i++)
            if (!array[i].As<JNull>())
                Read(array[i], bytes[i]);
    }
};

template <class T>
inline constexpr bool IS_LIST = false;
template <class T>
inline constexpr bool IS_LIST<std::vector<T>> = true;
template <std::size_t COUNT>
inline constexpr bool IS_LIST<std::array<std::uint8_t, COUNT>> = true;
template <class T>
inline constexpr bool IS_TEXT = false;
template <std::size_t LIMIT>
inline constexpr bool IS_TEXT<StringN<LIMIT>> = true;
template <class T>
inline constexpr bool IS_SECRET = false;
template <class T>
inline constexpr bool IS_SECRET<Secret<T>> = true;

}

template <class T>
JValue ToJValue(const T& value, SecretsAre secrets) {
    if constexpr (Detail::IS_SECRET<T>) {
        return secrets == SecretsAre::Hidden ? JValue(std::string("***")) : ToJValue(value.value, secrets);
    } else if constexpr (Detail::IS_LIST<T>) {
        JArray array;
        for (const auto& element : value)
            array.push_back(ToJValue(static_cast<const typename T::value_type&>(element), secrets));
        return array;
    } else if constexpr (std::is_same_v<T, bool>) {
        return value;
    } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
        return static_cast<JInt>(value);
    } else if constexpr (Detail::IS_TEXT<T>) {
        return value.Str;
    } else {
        JObject object;
        if constexpr (MessageType<T>) {
            object.Add("timestamp", value.timestamp);
            object.Add("cmdid", static_cast<JInt>(static_cast<std::int16_t>(T::CmdId)));
        }
        if constexpr (ResponseType<T>)
            object.Add("resultStatus", static_cast<JInt>(value.resultStatus));
        T::VisitFields(value, [&](const char* name, const auto& field) { object.Add(name, ToJValue(field, secrets)); });
        return object;
    }
}

/// What logs may show: secrets are hidden.
template <class T>
std::string ToLogText(const T& message) {
    return ToJValue(message, SecretsAre::Hidden).ToJsonString();
}

/// Throws when a key is missing or of another kind. Keys that the class does not know are ignored.
template <class T>
T FromJValue(const JObject& object) {
    T value{};
    if constexpr (MessageType<T>)
        Detail::JsonReader::ReadField(object, "timestamp", value.timestamp);
    if constexpr (ResponseType<T>)
        Detail::JsonReader::ReadField(object, "resultStatus", value.resultStatus);
    T::VisitFields(value,
                   [&object](const char* name, auto& field) { Detail::JsonReader::ReadField(object, name, field); });
    return value;
}

}
