#include "engine/ui/ScrollRect.hpp"

#include "engine/core/FrameClock.hpp"

#include <algorithm>
#include <cmath>

namespace {

constexpr float REST_SPEED = 1; // units a second that nobody sees

/// What is seen of a pull beyond the edge: the farther, the harder, and never more than the view.
float Rubber(float excess, float viewSize) {
    constexpr float SOFTNESS = 0.55f;
    return (1 - 1 / (std::abs(excess) * SOFTNESS / viewSize + 1)) * viewSize * (excess < 0 ? -1.0f : 1.0f);
}

}

float ScrollRect::Extent::Excess(Axis axis) const {
    constexpr float ROUNDING = 0.01f;
    const bool isSmall = Room() <= 0; // then it stays at the left or the top
    const float excess = isSmall ? (axis == Axis::Horizontal ? contentMin - viewMin : contentMax - viewMax)
                                 : std::max(contentMin - viewMin, 0.0f) + std::min(contentMax - viewMax, 0.0f);
    return std::abs(excess) < ROUNDING ? 0 : excess;
}

ScrollRect::Extent ScrollRect::ExtentAlong(Axis axis) const {
    const Matrix toView = View().LocalToWorld().Inverse() * content->LocalToWorld();
    const Rect contentRect = content->LocalRect();
    const Vector2 low = toView.Point(contentRect.min).Flat(), high = toView.Point(contentRect.Max()).Flat();
    const Rect view = View().LocalRect();
    if (axis == Axis::Horizontal)
        return {low.x, high.x, view.min.x, view.Max().x};
    return {low.y, high.y, view.min.y, view.Max().y};
}

void ScrollRect::MoveContent(Axis axis, float distance) {
    (axis == Axis::Horizontal ? content->anchoredPosition.x : content->anchoredPosition.y) += distance;
}

float ScrollRect::NormalizedPosition(Axis axis) const {
    const Extent extent = ExtentAlong(axis);
    return extent.Room() > 0 ? (extent.viewMin - extent.contentMin) / extent.Room() : 1;
}

void ScrollRect::SetNormalizedPosition(Axis axis, float position) {
    const Extent extent = ExtentAlong(axis);
    if (extent.Room() > 0)
        MoveContent(axis, extent.viewMin - extent.contentMin - position * extent.Room());
    Along(velocity, axis) = 0;
}

float ScrollRect::VisiblePart(Axis axis) const {
    const Extent extent = ExtentAlong(axis);
    const float size = extent.contentMax - extent.contentMin;
    return size > 0 ? std::min((extent.viewMax - extent.viewMin) / size, 1.0f) : 1;
}

void ScrollRect::LateUpdate() {
    const float seconds = Clock().UnscaledDeltaTime();
    if (!content || seconds <= 0)
        return;
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical})
        if (IsFree(axis) && !isDragging)
            MoveByItself(axis, seconds);
    if (isDragging) {
        // The speed of the last tenth of a second, so that a finger that rests before it lifts throws nothing.
        constexpr float MEMORY = 0.1f;
        const Vector2 now = content->anchoredPosition.Flat();
        const float newness = 1 - std::exp(-seconds / MEMORY);
        velocity += ((now - lastContent) / seconds - velocity) * newness;
        lastContent = now;
    }
    const float position = NormalizedPosition(vertical ? Axis::Vertical : Axis::Horizontal);
    if (std::exchange(lastReported, position) != position)
        onValueChanged(position);
}

void ScrollRect::MoveByItself(Axis axis, float seconds) {
    float& speed = Along(velocity, axis);
    const float excess = ExtentAlong(axis).Excess(axis);
    if (excess != 0 && movementType == MovementType::Clamped) {
        speed = 0;
        return MoveContent(axis, -excess);
    }
    if (excess != 0 && movementType == MovementType::Elastic) {
        // A spring that is damped just so that it doesn't swing, solved exactly for any length of a frame.
        const float stiffness = 2 / elasticity;
        const float decay = std::exp(-stiffness * seconds);
        const float slope = speed + stiffness * excess;
        const float next = (excess + slope * seconds) * decay;
        speed = (speed - stiffness * slope * seconds) * decay;
        const bool isHome = std::abs(next) < 0.1f && std::abs(speed) < REST_SPEED;
        speed = isHome ? 0 : speed;
        return MoveContent(axis, isHome ? -excess : next - excess);
    }
    if (!inertia || std::abs(speed) < REST_SPEED) {
        speed = 0;
        return;
    }
    const float left = std::pow(decelerationRate, seconds);
    MoveContent(axis, speed * (left - 1) / std::log(decelerationRate));
    speed *= left;
}

void ScrollRect::OnDisable() {
    isDragging = false;
    StopMovement();
}

/// Only along its own axis: so a list in a list leaves the other way to the outer one.
bool ScrollRect::WantsDrag(Vector2 direction) const {
    const bool isSideways = std::abs(direction.x) > std::abs(direction.y);
    return IsActiveAndEnabled() && (isSideways ? horizontal : vertical);
}

Vector2 ScrollRect::ToView(Vector2 screenPosition) const {
    return View().LocalToWorld().Inverse().Point(screenPosition).Flat();
}

void ScrollRect::OnBeginDrag(const PointerEvent& event) {
    isDragging = content && IsActiveAndEnabled();
    if (!isDragging)
        return;
    dragStart = ToView(event.position);
    contentStart = lastContent = content->anchoredPosition.Flat();
    StopMovement();
}

void ScrollRect::OnDrag(const PointerEvent& event) {
    if (!isDragging || !content)
        return;
    Vector2 wanted = contentStart + ToView(event.position) - dragStart;
    Vector2 present = content->anchoredPosition.Flat();
    for (const Axis axis : {Axis::Horizontal, Axis::Vertical}) {
        if (!IsFree(axis))
            continue;
        MoveContent(axis, Along(wanted, axis) - Along(present, axis));
        const Extent extent = ExtentAlong(axis);
        const float excess = extent.Excess(axis);
        if (excess != 0 && movementType == MovementType::Elastic)
            MoveContent(axis, Rubber(excess, extent.viewMax - extent.viewMin) - excess);
        else if (movementType == MovementType::Clamped)
            MoveContent(axis, -excess);
    }
}

void ScrollRect::OnEndDrag(const PointerEvent&) {
    isDragging = false;
    if (!inertia)
        StopMovement();
}
