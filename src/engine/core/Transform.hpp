#pragma once

#include "engine/core/Component.hpp"
#include "engine/math/Matrix.hpp"

/// Where an object is, and how large. In the interface the anchors tie its rectangle to that of its parent; for an
/// object in space, whose parent has no size, the anchored position is simply the position.
///
/// The fields may be set at any time: nothing is derived from them before it is asked for.
class Transform : public Component {
public:
    Vector3 anchoredPosition; // of the pivot, from the anchors' reference point
    Vector2 sizeDelta;        // what the size is beyond the distance of the anchors
    Vector2 anchorMin{0.5f, 0.5f};
    Vector2 anchorMax{0.5f, 0.5f};
    Vector2 pivot{0.5f, 0.5f};
    Quaternion localRotation;
    Vector3 localScale{1, 1, 1};
    FIELDS(anchoredPosition, sizeDelta, anchorMin, anchorMax, pivot, localRotation, localScale)

    Transform* Parent() const;

    Vector2 Size() const;
    void SetSize(Vector2 value);

    /// The object's own rectangle, seen from its pivot.
    Rect LocalRect() const;

    /// The pivot, seen from the parent's pivot.
    Vector3 LocalPosition() const;
    void SetLocalPosition(Vector3 value);

    Matrix LocalToParent() const;
    Matrix LocalToWorld() const;
    Vector3 Position() const { return LocalToWorld().origin; }
    void SetPosition(Vector3 value);
    /// In the world.
    Quaternion Rotation() const;
    void SetRotation(Quaternion value);

    /// Fills the parent's rectangle.
    void Stretch();

private:
    Vector2 AnchorReference() const;
};
