#pragma once

#include "engine/records/Records.hpp"

struct GenericUtility {
    /// A line for each field; when types are named, only for the fields of these types.
    template <class... TargetTypes, Record T>
    static std::string ObjectFieldsToString(const T& record) {
        std::string text;
        T::VisitFields(record, [&text]<class Field>(const char* name, const Field& field) {
            if constexpr (sizeof...(TargetTypes) == 0 || (std::same_as<Field, TargetTypes> || ...)) {
                const Json value = JsonWriter(SecretsAre::Hidden).Write(field);
                const auto* string = value.As<std::string>();
                text += std::string(name) + ":" + (string ? *string : value.ToString()) + "\n";
            }
        });
        return text;
    }
};
