#include "shell/touch/FlickInput.hpp"

#include <cmath>

/// Only what is touched itself hears of a flick, so that must not be a picture in it.
void FlickInput::MadeUp() {
    ButtonExpansion::MadeUp();
    if (&image->GetGameObject() == &GetGameObject())
        return;
    image->raycastTarget = false;
    GetGameObject().Add<ImageCast>();
    raycastField = &GetGameObject();
}

void FlickInput::AddOnLeftFlickEvent(Callback onLeftFlicked, bool clear) {
    if (clear)
        leftFlick.RemoveAll();
    leftFlick.Add(std::move(onLeftFlicked));
}

void FlickInput::AddOnRightFlickEvent(Callback onRightFlicked, bool clear) {
    if (clear)
        rightFlick.RemoveAll();
    rightFlick.Add(std::move(onRightFlicked));
}

void FlickInput::ClearClickEvent() {
    ButtonExpansion::ClearClickEvent();
    leftFlick = {};
    rightFlick = {};
}

void FlickInput::OnFlick(const ExtraTouchEventData& eventData) {
    const Vector2 way = eventData.currentPos - touchStartPosition;
    if (flickAxisLimit && std::abs(way.x) < std::abs(way.y))
        return;
    if (way.x <= 0)
        leftFlick();
    else
        rightFlick();
}
