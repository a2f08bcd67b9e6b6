#pragma once

#include "engine/records/Records.hpp"
#include "protocol/runtime/Message.hpp"

// The JSON form of messages: the header, then the fields by their names.

namespace Quillet::Runtime {

template <class T>
Json ToJValue(const T& value, SecretsAre secrets = SecretsAre::Written) {
    const JsonWriter writer(secrets);
    if constexpr (MessageType<T>) {
        JsonObject object;
        object.Add("timestamp", value.timestamp);
        object.Add("cmdid", std::int64_t(static_cast<std::int16_t>(T::CmdId)));
        if constexpr (ResponseType<T>)
            object.Add("resultStatus", std::int64_t(value.resultStatus));
        T::VisitFields(value, [&](const char* name, const auto& field) { object.Add(name, writer.Write(field)); });
        return object;
    } else {
        return writer.Write(value);
    }
}

/// What logs may show: secrets are hidden.
template <class T>
std::string ToLogText(const T& message) {
    return ToJValue(message, SecretsAre::Hidden).ToString();
}

/// Throws when a key is missing or of another kind. Keys that the class does not know are ignored.
template <class T>
T FromJValue(const JsonObject& object) {
    const JsonReader reader(MissingKeys::Fail);
    T value{};
    if constexpr (MessageType<T>)
        reader.ReadField(object, "timestamp", value.timestamp);
    if constexpr (ResponseType<T>)
        reader.ReadField(object, "resultStatus", value.resultStatus);
    reader.ReadFields(object, value);
    return value;
}

}
