#include "engine/core/Transform.hpp"

#include "engine/core/GameObject.hpp"

Transform* Transform::Parent() const {
    GameObject* const parent = GetGameObject().Parent();
    return parent ? &parent->GetTransform() : nullptr;
}

Vector2 Transform::Size() const {
    const Transform* const parent = Parent();
    const bool isStretched = anchorMin != anchorMax;
    return parent && isStretched ? parent->Size() * (anchorMax - anchorMin) + sizeDelta : sizeDelta;
}

void Transform::SetSize(Vector2 value) {
    sizeDelta = value - (Size() - sizeDelta); // exact where nothing is stretched
}

Rect Transform::LocalRect() const {
    const Vector2 size = Size();
    return {-(pivot * size), size};
}

/// Between the anchors at the pivot's ratio, seen from the parent's pivot.
Vector2 Transform::AnchorReference() const {
    const Transform* const parent = Parent();
    if (!parent)
        return {};
    const Rect rect = parent->LocalRect();
    return rect.min + rect.size * (anchorMin + (anchorMax - anchorMin) * pivot);
}

Vector3 Transform::LocalPosition() const {
    return anchoredPosition + AnchorReference();
}

void Transform::SetLocalPosition(Vector3 value) {
    anchoredPosition = value - AnchorReference();
}

Matrix Transform::LocalToParent() const {
    return Matrix::Of(LocalPosition(), localRotation, localScale);
}

Matrix Transform::LocalToWorld() const {
    const Transform* const parent = Parent();
    return parent ? parent->LocalToWorld() * LocalToParent() : LocalToParent();
}

void Transform::SetPosition(Vector3 value) {
    const Transform* const parent = Parent();
    SetLocalPosition(parent ? parent->LocalToWorld().Inverse().Point(value) : value);
}

Quaternion Transform::Rotation() const {
    const Transform* const parent = Parent();
    return parent ? parent->Rotation() * localRotation : localRotation;
}

void Transform::SetRotation(Quaternion value) {
    const Transform* const parent = Parent();
    localRotation = parent ? parent->Rotation().Inverse() * value : value;
}

void Transform::Stretch() {
    anchoredPosition = {};
    sizeDelta = {};
    anchorMin = {0, 0};
    anchorMax = {1, 1};
}
