#pragma once

#include "engine/core/Component.hpp"

#include <string>

/// Gives the template of a character's body its nodes, with the weapon in the hand.
class CharacterRig : public Component {
public:
    std::string character; // its sheet in "characters/"
    FIELDS(character)

    void MadeUp();
    /// Motions are made for an adult's legs: who has longer ones sits down deeper.
    void LateUpdate() override;

    /// A node of CharacterNode, below the object or below its first child, where the body hangs. A node without a place
    /// of its own is the object itself. Nothing when there is no such node.
    static GameObject* FindNode(GameObject& object, int nodeId);
    static GameObject* FindNode(GameObject& object, const std::string& path);

private:
    Ref<Transform> base;
    float tall = 1;
};
