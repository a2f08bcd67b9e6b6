#pragma once

#include "shell/touch/ExtraTouchEvent.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// A button that can also be flicked to either side.
class FlickInput : public ButtonExpansion, public ITouchStartHandler, public IFlickHandler {
public:
    Event leftFlick, rightFlick;
    bool flickAxisLimit = false; // a flick that goes up or down doesn't count
    FIELDS_OF(ButtonExpansion, leftFlick, rightFlick, flickAxisLimit)

    void MadeUp();
    void AddOnLeftFlickEvent(Callback onLeftFlicked, bool clear = true);
    void AddOnRightFlickEvent(Callback onRightFlicked, bool clear = true);
    void ClearClickEvent() override;

    void OnFlick(const ExtraTouchEventData& eventData) override;
    void OnTouchStart(const ExtraTouchEventData& eventData) override { touchStartPosition = eventData.currentPos; }

private:
    Vector2 touchStartPosition;
};
