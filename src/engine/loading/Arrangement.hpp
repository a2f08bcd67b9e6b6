#pragma once

#include "engine/core/GameObject.hpp"

#include <vector>

class SceneStyles;

/// Lays out what a scene or template file gives no place to: it lies in rows and columns, so that all of it can be seen
/// and touched.
class Arrangement {
public:
    void Add(GameObject& object, bool isPlaced) { (isPlaced ? placed : unplaced).push_back(&object); }
    /// Once every object lies in the one where it belongs.
    void LayOut(const SceneStyles& styles);

private:
    std::vector<GameObject*> placed, unplaced;
};
