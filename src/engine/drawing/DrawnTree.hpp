#pragma once

#include "engine/core/Object.hpp"

#include <cstddef>
#include <vector>

class Camera;
class GameObject;
class Graphic;
class MeshRenderer;
class Scene;

/// What one scene has to draw, in the order of its tree. It is looked for again only once the tree has changed, since
/// to read every object costs more than to draw the few that are seen. Fields, such as `Enabled`, aren't kept.
struct DrawnTree {
    struct Node {
        const GameObject* object;
        const Graphic* graphic; // if it has one; else only something below it has
        bool mayChangeSurroundings;
        std::size_t size; // nodes on and below it; these follow it
    };

    std::vector<Node> nodes;
    std::vector<Camera*> cameras;
    std::vector<MeshRenderer*> renderers;

    void Follow(const Scene& scene);

private:
    void Add(const GameObject& object);

    Ref<GameObject> root; // of the scene that was read
    std::size_t version = 0;
};
