#pragma once

#include "engine/core/GameObject.hpp"

#include <string>

/// Names a template file, from which Instantiate makes objects whose root component is a T.
template <class T>
struct Template {
    std::string name;

    friend bool operator==(const Template&, const Template&) = default;
};

/// Builds the objects of a template file below the parent, named after it with "(Clone)". They wake once all are there.
/// Throws, and leaves nothing behind, when there is no such template or what it holds does not fit.
GameObject& InstantiateTemplate(const std::string& name, GameObject& parent, bool (*fits)(const GameObject& made));

template <class T>
T& Instantiate(const Template<T>& original, GameObject& parent) {
    if constexpr (std::same_as<T, GameObject>)
        return InstantiateTemplate(original.name, parent, [](const GameObject&) { return true; });
    else
        return *InstantiateTemplate(original.name, parent, [](const GameObject& made) {
                    return made.Get<T>() != nullptr;
                }).template Get<T>();
}
