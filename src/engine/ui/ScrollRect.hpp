#pragma once

#include "engine/core/Callback.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/ui/Control.hpp"
#include "engine/ui/LayoutSource.hpp"
#include "engine/ui/Scrollbar.hpp"

#include <optional>

enum class MovementType { Unrestricted, Elastic, Clamped };

/// A view onto contents that can be larger. They follow the finger, run on when it lets go, and spring back from beyond
/// their edge. All of that is the same at every frame rate.
class ScrollRect : public ToolkitComponent, public DragHandler {
public:
    Ref<Transform> content;
    Maybe<Transform> viewport; // the object itself when absent
    Maybe<Scrollbar> horizontalScrollbar, verticalScrollbar;
    bool horizontal = false, vertical = true;
    MovementType movementType = MovementType::Elastic;
    float elasticity = 0.1f; // seconds in which most of the way back is done
    bool inertia = true;
    float decelerationRate = 0.135f; // the part of the speed that is left after a second
    EventOf<float> onValueChanged;   // the normalised position along the main axis
    FIELDS(content, viewport, horizontalScrollbar, verticalScrollbar, horizontal, vertical, movementType, elasticity,
           inertia, decelerationRate, onValueChanged)

    Callback beginDragEvent, endDragEvent; // of a finger's

    void MadeUp();

    /// 0 at the left or the bottom, 1 at the right or the top. 1 when there is nothing to scroll.
    float NormalizedPosition(Axis axis) const;
    void SetNormalizedPosition(Axis axis, float position);
    /// How much of the contents the view shows, from 0 to 1.
    float VisiblePart(Axis axis) const;

    Vector2 Velocity() const { return velocity; }
    void StopMovement() { velocity = {}; }
    bool IsDragging() const { return isDragging; }

    void LateUpdate() override;
    void OnDisable() override;
    /// A finger stops what runs by itself.
    void OnTouch(const PointerEvent& event) override;
    bool WantsDrag(Vector2 direction) const override;
    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent& event) override;

private:
    /// The contents and the view along an axis, both in the view's own coordinates.
    struct Extent {
        float contentMin, contentMax, viewMin, viewMax;
        float pivot; // of the contents

        float Room() const { return (contentMax - contentMin) - (viewMax - viewMin); }

        /// How far the contents lie beyond their edge; 0 when they fill the view. Those that fit into it belong to the
        /// side of their pivot.
        float Excess() const;
    };

    const Transform& View() const { return viewport ? *viewport : GetTransform(); }
    bool IsFree(Axis axis) const { return axis == Axis::Horizontal ? horizontal : vertical; }
    Extent ExtentAlong(Axis axis) const;
    void MoveContent(Axis axis, float distance);
    void Follow(Scrollbar& bar, Axis axis);
    void DragContent(Axis axis, float distance);
    void MoveByItself(Axis axis, float seconds);
    void ReturnFrom(float excess, Axis axis, float seconds);
    void RememberSpeed(float seconds);
    void ReportPosition();

    Vector2 velocity;
    Vector2 dragStart, contentStart, lastContent;
    bool isDragging = false;
    std::optional<Vector2> lastReported;
};
