#pragma once

#include "shell/touch/FlickInput.hpp"

/// The button of a character's card, which lies in lists that are swiped: it tells taps from swipes.
class CharacterIconButton : public FlickInput, public ISwipeHandler {
public:
    Event onSwipe, onTapStart, onTapCansel;
    FIELDS_OF(FlickInput, onSwipe, onTapStart, onTapCansel)

    void OnTouchStart(const ExtraTouchEventData& eventData) override;
    void OnSwipe(const ExtraTouchEventData& eventData) override;
    void OnPointerClick(const PointerEvent& event) override;

protected:
    /// From now on the touch is a swipe.
    void BeginSwipe();

    Vector2 onPointPosition; // where the touch began
    bool isSwipeCansel = false, isSwipe = false;
};

/// One that also tells when it is let go. It is swiped in any direction.
class CharacterSelectButton : public CharacterIconButton, public IReleaseHandler {
public:
    Event onRelease;
    FIELDS_OF(CharacterIconButton, onRelease)

    void OnSwipe(const ExtraTouchEventData& eventData) override;
    void OnRelease(const ExtraTouchEventData&) override { onRelease(); }
};
