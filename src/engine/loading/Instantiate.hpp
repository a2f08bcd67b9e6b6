#pragma once

#include "engine/core/Instantiate.hpp"
#include "engine/loading/Template.hpp"

#include <string>

/// Builds the objects of a template file below the parent. They wake once all are there.
GameObject& InstantiateTemplate(const std::string& name, GameObject& parent);

template <class T>
T& Instantiate(const Template<T>& original, GameObject& parent) {
    GameObject& made = InstantiateTemplate(original.name, parent);
    if (T* component = made.Get<T>())
        return *component;
    throw std::runtime_error("template " + original.name + " has no " + TypeName(typeid(T)));
}
