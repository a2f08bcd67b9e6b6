#pragma once

#include "engine/core/GameObject.hpp"

/// A copy with all that lies below, named after the original with "(Clone)". It wakes once it is complete. References
/// inside it point into the copy; listeners that code added and running routines stay behind.
GameObject& Instantiate(const GameObject& original, GameObject& parent);

template <class T>
    requires std::derived_from<T, Component>
T& Instantiate(const T& original, GameObject& parent) {
    return *Instantiate(original.GetGameObject(), parent).template Get<T>();
}
