#pragma once

#include "engine/math/Vector.hpp"

#include <optional>
#include <vector>

class GameObject;
class Transform;

/// The objects whose graphics take a touch at the screen position, the front-most first.
std::vector<GameObject*> RaycastAll(Vector2 screenPosition);

/// Where a screen position lies on an object, seen from its pivot. Nothing when the object is scaled to nothing.
std::optional<Vector2> PlaceOn(const Transform& transform, Vector2 screenPosition);
