/*
 * Saves a node's local pose before writing the held one over it on each late update, so Initialize
 * must come before LateUpdate and Terminate.
 */
#include "graphics/character/NodePoseSetter.hpp"

#include "engine/core/GameObject.hpp"

void NodePoseSetter::Initialize(const Pose& held) {
    const Transform& node = GetTransform();
    initial = {node.LocalPosition(), node.localRotation, node.localScale};
    pose = held;
}

void NodePoseSetter::Set(const Pose& value) {
    Transform& node = GetTransform();
    node.SetLocalPosition(value.position);
    node.localRotation = value.rotation;
    node.localScale = value.scale;
}
