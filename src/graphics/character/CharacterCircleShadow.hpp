#pragma once

#include "engine/core/Component.hpp"

class CharacterModelManager;

/// A round shadow on the ground below a node of a character. The smaller ones below the feet fade as these rise.
class CharacterCircleShadow : public Component {
public:
    FIELDS()

    /// That of the body, and those of both feet. They can be seen when the character's model can.
    static void Create(GameObject& character);
    /// Whether the character has any.
    static void SetVisible(const GameObject& character, bool value);

    void LateUpdate() override;

private:
    void Follow(int nodeId);

    Ref<Transform> ModelNodeTransform;
    Ref<CharacterModelManager> model;
    bool isFoot = false;
    float ground = 0; // how high the node is when the character stands
};
