#pragma once

#include "engine/core/Component.hpp"

#include <functional>
#include <string>
#include <type_traits>
#include <variant>

/// What an event hands to an operation, or a scene file says in its place: "OnTab(2)".
using OperationValue = std::variant<std::monostate, bool, double, std::string>;

/// A component's operation that scene files and animation clips may name.
using Operation = std::function<void(Component& component, const OperationValue& value)>;

template <class Value>
OperationValue ToOperationValue(const Value& value) {
    if constexpr (std::is_same_v<Value, bool>)
        return value;
    else if constexpr (std::is_arithmetic_v<Value> || std::is_enum_v<Value>)
        return static_cast<double>(value);
    else if constexpr (std::is_convertible_v<Value, std::string>)
        return std::string(value);
    else
        return std::monostate();
}

/// A value of another kind reads as the parameter's default, as for an operation that an event without value calls.
template <class Parameter>
Parameter FromOperationValue(const OperationValue& value) {
    if constexpr (std::is_same_v<Parameter, std::string>) {
        const auto* text = std::get_if<std::string>(&value);
        return text ? *text : std::string();
    } else {
        if (const auto* flag = std::get_if<bool>(&value))
            return static_cast<Parameter>(*flag);
        const auto* number = std::get_if<double>(&value);
        return static_cast<Parameter>(number ? *number : 0);
    }
}

template <class T, class Owner>
Operation MakeOperation(void (Owner::*operation)()) {
    return [operation](Component& component, const OperationValue&) { (static_cast<T&>(component).*operation)(); };
}

template <class T, class Owner, class Parameter>
Operation MakeOperation(void (Owner::*operation)(Parameter)) {
    return [operation](Component& component, const OperationValue& value) {
        (static_cast<T&>(component).*operation)(FromOperationValue<std::remove_cvref_t<Parameter>>(value));
    };
}
