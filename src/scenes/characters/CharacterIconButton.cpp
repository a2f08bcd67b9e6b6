#include "scenes/characters/CharacterIconButton.hpp"

#include <cmath>

namespace {

Vector2 WayFrom(Vector2 start, const ExtraTouchEventData& touch) {
    const Vector2 way = touch.currentPos - start;
    return {std::abs(way.x), std::abs(way.y)};
}

}

void CharacterIconButton::OnTouchStart(const ExtraTouchEventData& eventData) {
    FlickInput::OnTouchStart(eventData);
    onPointPosition = eventData.currentPos;
    isSwipeCansel = isSwipe = false;
    onTapStart();
}

void CharacterIconButton::OnSwipe(const ExtraTouchEventData& eventData) {
    constexpr float SWIPE = 45, TOO_FAR = 80;
    if (IsLongPress() || isSwipe || isSwipeCansel)
        return;
    const Vector2 way = WayFrom(onPointPosition, eventData);
    if (way.x >= TOO_FAR) {
        isSwipeCansel = true;
        onTapCansel();
    } else if (way.x >= SWIPE || way.y >= SWIPE) {
        BeginSwipe();
    }
}

void CharacterIconButton::BeginSwipe() {
    isSwipe = true;
    OnPointerExit({}); // the press is over, though the finger may still be on the button
    onSwipe();
}

void CharacterIconButton::OnPointerClick(const PointerEvent& event) {
    if (!isSwipe && !isSwipeCansel)
        ButtonExpansion::OnPointerClick(event);
}

void CharacterSelectButton::OnSwipe(const ExtraTouchEventData& eventData) {
    constexpr float SWIPE = 40;
    const Vector2 way = WayFrom(onPointPosition, eventData);
    if (!IsLongPress() && !isSwipe && std::hypot(way.x, way.y) > SWIPE)
        BeginSwipe();
}
