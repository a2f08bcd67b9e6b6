#pragma once

#include "engine/core/FieldCopier.hpp"

#include <cstddef>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

/// What the engine knows of a class of components. Made once for each class, from its FIELDS and OPERATIONS.
class ComponentType {
public:
    std::string name;
    bool hasUpdate = false;
    bool hasLateUpdate = false;
    std::map<std::string, Operation, std::less<>> operations;
    std::unique_ptr<Component> (*make)() = nullptr;
    /// A number in the fields, such as "anchoredPosition.x"; nothing when there is none.
    float* (*findFloat)(Component& component, std::string_view path) = nullptr;
    void (*copyFields)(const Component& from, Component& to, const Copies& copies) = nullptr;

    template <class T>
    static const ComponentType& Of();

    /// The component is of this very type.
    template <class T>
    T* Cast(Component& component) const;

private:
    /// Where in a component its base T lies. The same for all components of a type.
    struct Base {
        bool isKnown = false;
        bool isThere = false;
        std::ptrdiff_t offset = 0;
    };

    template <class T>
    static std::size_t NumberOfBase() {
        static const std::size_t number = baseCount++;
        return number;
    }

    static inline std::size_t baseCount = 0;
    mutable std::vector<Base> bases; // by their numbers

    template <class T>
    static ComponentType Describe();

    template <class T>
    static float* FindFloat(T& record, std::string_view path);
};

template <class T>
const ComponentType& ComponentType::Of() {
    static const ComponentType type = Describe<T>();
    return type;
}

template <class T>
T* ComponentType::Cast(Component& component) const {
    const std::size_t number = NumberOfBase<T>();
    if (number >= bases.size())
        bases.resize(number + 1);
    Base& base = bases[number];
    char* const start = reinterpret_cast<char*>(&component);
    if (!base.isKnown) {
        T* const found = dynamic_cast<T*>(&component);
        base = {true, found != nullptr, found ? reinterpret_cast<char*>(found) - start : 0};
    }
    return base.isThere ? reinterpret_cast<T*>(start + base.offset) : nullptr;
}

template <class T>
T* Component::As() {
    return type->Cast<T>(*this);
}

template <class T>
ComponentType ComponentType::Describe() {
    ComponentType type;
    type.name = TypeName(typeid(T));
    // The address of a hook that nobody overrides has the type of Component's own.
    type.hasUpdate = !std::is_same_v<decltype(&T::Update), void (Component::*)()>;
    type.hasLateUpdate = !std::is_same_v<decltype(&T::LateUpdate), void (Component::*)()>;
    type.make = []() -> std::unique_ptr<Component> { return std::make_unique<T>(); };
    type.findFloat = [](Component& component, std::string_view path) {
        return FindFloat(static_cast<T&>(component), path);
    };
    type.copyFields = [](const Component& from, Component& to, const Copies& copies) {
        FieldCopier(copies).CopyFields(static_cast<const T&>(from), static_cast<T&>(to));
    };
    T::template VisitOperations<T>(
        [&](const char* name, auto operation) { type.operations.emplace(name, MakeOperation<T>(operation)); });
    return type;
}

template <class T>
float* ComponentType::FindFloat(T& record, std::string_view path) {
    const std::size_t dot = path.find('.');
    float* found = nullptr;
    T::VisitFields(record, [&]<class Field>(const char* name, Field& field) {
        if (path.substr(0, dot) != name)
            return;
        if constexpr (std::is_same_v<Field, float>)
            found = &field;
        else if constexpr (requires { Field::VisitFields(field, [](const char*, const auto&) {}); })
            found = dot == path.npos ? nullptr : FindFloat(field, path.substr(dot + 1));
    });
    return found;
}
