#pragma once

#include "engine/core/FieldCopier.hpp"

#include <map>
#include <memory>
#include <string>
#include <type_traits>

/// What the engine knows of a class of components. Made once for each class, from its FIELDS and OPERATIONS.
class ComponentType {
public:
    std::string name;
    bool hasUpdate = false;
    bool hasLateUpdate = false;
    std::map<std::string, Operation, std::less<>> operations;
    std::unique_ptr<Component> (*make)() = nullptr;
    void (*copyFields)(const Component& from, Component& to, const Copies& copies) = nullptr;

    template <class T>
    static const ComponentType& Of();

private:
    template <class T>
    static ComponentType Describe();
};

template <class T>
const ComponentType& ComponentType::Of() {
    static const ComponentType type = Describe<T>();
    return type;
}

template <class T>
ComponentType ComponentType::Describe() {
    ComponentType type;
    type.name = TypeName(typeid(T));
    // The address of a hook that nobody overrides has the type of Component's own.
    type.hasUpdate = !std::is_same_v<decltype(&T::Update), void (Component::*)()>;
    type.hasLateUpdate = !std::is_same_v<decltype(&T::LateUpdate), void (Component::*)()>;
    type.make = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
    type.copyFields = [](const Component& from, Component& to, const Copies& copies) {
        FieldCopier(copies).CopyFields(static_cast<const T&>(from), static_cast<T&>(to));
    };
    T::template VisitOperations<T>(
        [&](const char* name, auto operation) { type.operations.emplace(name, MakeOperation<T>(operation)); });
    return type;
}
