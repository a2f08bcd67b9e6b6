#pragma once

#include "engine/core/Component.hpp"

class CharacterModelManager;

/// A round shadow on the ground below a node of a character. The smaller ones below the feet fade as these rise.
class CharacterCircleShadow : public Component {
public:
    FIELDS()

    /// That of the body, and those of both feet. Each hides with the character's object.
    static void Create(GameObject& character);

    void LateUpdate() override;

private:
    Ref<Transform> ModelNodeTransform;
    Ref<CharacterModelManager> model; // whoever can't be seen has no shadow
    bool isFoot = false;
    float ground = 0; // how high the node is when the character stands
};
