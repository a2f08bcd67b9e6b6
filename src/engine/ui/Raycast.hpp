#pragma once

#include "engine/math/Vector.hpp"

#include <vector>

class GameObject;

/// The objects whose graphics take a touch at the screen position, the front-most first.
std::vector<GameObject*> RaycastAll(Vector2 screenPosition);
