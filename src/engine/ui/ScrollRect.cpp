#include "engine/ui/ScrollRect.hpp"

#include "engine/core/FrameClock.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Raycast.hpp"
#include "engine/ui/RectMask.hpp"

#include <algorithm>
#include <cmath>

namespace {

constexpr float REST_SPEED = 1; // units a second that nobody sees
constexpr Axis AXES[] = {Axis::Horizontal, Axis::Vertical};

/// What is seen of a pull beyond the edge: the farther, the harder, and never more than the view.
float Rubber(float excess, float viewSize) {
    constexpr float SOFTNESS = 0.55f;
    return (1 - 1 / (std::abs(excess) * SOFTNESS / viewSize + 1)) * viewSize * (excess < 0 ? -1.0f : 1.0f);
}

/// How far something runs in a time when a part of its speed is left after each second.
float WayOf(float speed, float partLeft, float seconds) {
    if (partLeft <= 0 || partLeft >= 1)
        return partLeft <= 0 ? 0 : speed * seconds;
    return speed * (std::pow(partLeft, seconds) - 1) / std::log(partLeft);
}

}

/// What can't be seen still takes the finger beside the contents.
void ScrollRect::MadeUp() {
    if (!GetGameObject().Get<Graphic>())
        GetGameObject().Add<Image>().color.a = 0;
    if (!viewport && !GetGameObject().Get<RectMask>())
        GetGameObject().Add<RectMask>();
}

float ScrollRect::Extent::Excess() const {
    constexpr float ROUNDING = 0.01f;
    const float excess = Room() <= 0 ? contentMin - viewMin + Room() * pivot
                                     : std::max(contentMin - viewMin, 0.0f) + std::min(contentMax - viewMax, 0.0f);
    return std::abs(excess) < ROUNDING ? 0 : excess;
}

/// Step by step up to the view, not by way of the screen: the whole may be scaled to nothing while it opens.
ScrollRect::Extent ScrollRect::ExtentAlong(Axis axis) const {
    Matrix toView = content->LocalToParent();
    for (const Transform* above = content->Parent(); above && above != &View(); above = above->Parent())
        toView = above->LocalToParent() * toView;
    const Rect contentRect = content->LocalRect(), view = View().LocalRect();
    const Vector2 low = toView.Point(contentRect.min).Flat(), high = toView.Point(contentRect.Max()).Flat();
    return {Along(low, axis), Along(high, axis), Along(view.min, axis), Along(view.Max(), axis),
            Along(content->pivot, axis)};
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
    if (isDragging)
        RememberSpeed(seconds);
    else
        for (const Axis axis : AXES)
            if (IsFree(axis))
                MoveByItself(axis, seconds);
    if (horizontalScrollbar)
        Follow(*horizontalScrollbar, Axis::Horizontal);
    if (verticalScrollbar)
        Follow(*verticalScrollbar, Axis::Vertical);
    ReportPosition();
}

void ScrollRect::Follow(Scrollbar& bar, Axis axis) {
    if (const std::optional<float> wanted = bar.TakeWanted())
        SetNormalizedPosition(axis, *wanted);
    bar.Show(NormalizedPosition(axis), VisiblePart(axis));
}

/// That of the last tenth of a second, so that a finger that rests before it lifts throws nothing.
void ScrollRect::RememberSpeed(float seconds) {
    constexpr float MEMORY = 0.1f;
    const Vector2 now = content->anchoredPosition.Flat();
    const float newness = 1 - std::exp(-seconds / MEMORY);
    velocity += ((now - lastContent) / seconds - velocity) * newness;
    lastContent = now;
}

void ScrollRect::ReportPosition() {
    const Vector2 position{NormalizedPosition(Axis::Horizontal), NormalizedPosition(Axis::Vertical)};
    const bool isFirst = !lastReported;
    if (std::exchange(lastReported, position) != position && !isFirst)
        onValueChanged(vertical ? position.y : position.x);
}

void ScrollRect::MoveByItself(Axis axis, float seconds) {
    const float excess = ExtentAlong(axis).Excess();
    if (excess != 0 && movementType != MovementType::Unrestricted)
        return ReturnFrom(excess, axis, seconds);
    float& speed = Along(velocity, axis);
    if (!inertia || std::abs(speed) < REST_SPEED) {
        speed = 0;
        return;
    }
    MoveContent(axis, WayOf(speed, decelerationRate, seconds));
    speed *= std::pow(std::clamp(decelerationRate, 0.0f, 1.0f), seconds);
}

/// By a spring that is damped just so that it doesn't swing, solved exactly for any length of a frame.
void ScrollRect::ReturnFrom(float excess, Axis axis, float seconds) {
    float& speed = Along(velocity, axis);
    if (movementType == MovementType::Clamped || elasticity <= 0) {
        speed = 0;
        return MoveContent(axis, -excess);
    }
    const float stiffness = 2 / elasticity;
    const float decay = std::exp(-stiffness * seconds);
    const float slope = speed + stiffness * excess;
    const float next = (excess + slope * seconds) * decay;
    speed = (speed - stiffness * slope * seconds) * decay;
    const bool isHome = std::abs(next) < 0.1f && std::abs(speed) < REST_SPEED;
    speed = isHome ? 0 : speed;
    MoveContent(axis, isHome ? -excess : next - excess);
}

void ScrollRect::OnDisable() {
    isDragging = false;
    StopMovement();
}

void ScrollRect::OnTouch(const PointerEvent&) {
    if (!isDragging)
        StopMovement();
}

/// Only along its own axis: so a list in a list leaves the other way to the outer one.
bool ScrollRect::WantsDrag(Vector2 direction) const {
    const bool isSideways = std::abs(direction.x) > std::abs(direction.y);
    return isSideways ? horizontal : vertical;
}

void ScrollRect::OnBeginDrag(const PointerEvent& event) {
    const std::optional<Vector2> place = PlaceOn(View(), event.position);
    isDragging = content && place;
    if (!isDragging)
        return;
    beginDragEvent();
    dragStart = *place;
    contentStart = lastContent = content->anchoredPosition.Flat();
    StopMovement();
}

void ScrollRect::OnDrag(const PointerEvent& event) {
    const std::optional<Vector2> place = PlaceOn(View(), event.position);
    if (!isDragging || !content || !place)
        return;
    const Vector2 way = contentStart + *place - dragStart - content->anchoredPosition.Flat();
    for (const Axis axis : AXES)
        if (IsFree(axis))
            DragContent(axis, Along(way, axis));
}

/// Contents that fit into the view stay where they are.
void ScrollRect::DragContent(Axis axis, float distance) {
    MoveContent(axis, distance);
    if (movementType == MovementType::Unrestricted)
        return;
    const Extent extent = ExtentAlong(axis);
    const float excess = extent.Excess();
    const bool givesWay = movementType == MovementType::Elastic && extent.Room() > 0;
    MoveContent(axis, (givesWay ? Rubber(excess, extent.viewMax - extent.viewMin) : 0) - excess);
}

void ScrollRect::OnEndDrag(const PointerEvent&) {
    if (std::exchange(isDragging, false))
        endDragEvent();
    if (!inertia)
        StopMovement();
}
