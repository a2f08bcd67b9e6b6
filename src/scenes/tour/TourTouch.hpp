#pragma once

#include "scenes/tour/TourPage.hpp"
#include "shell/touch/FlickInput.hpp"
#include "shell/touch/PinchControll.hpp"
#include "shell/touch/TapEffect.hpp"

/// Tells the page of the gestures on it.
class TourPad : public Component, public ITapHandler, public IHoldHandler, public ISwipeHandler {
public:
    EventOf<std::string> onGesture; // with the id of its name
    FIELDS(onGesture)

    void OnTap(const ExtraTouchEventData&) override { onGesture("TOU_0131"); }
    void OnHold(const ExtraTouchEventData&) override { onGesture("TOU_0132"); }
    void OnSwipe(const ExtraTouchEventData&) override { onGesture("TOU_0133"); }
};

/// Gestures of one and two fingers.
class TourTouch : public TourPage {
public:
    Ref<TourPad> pad;
    Ref<CursorAnimationController> cursor; // goes with a tap on the pad, and comes back with the next
    Ref<FlickInput> card;
    Ref<TextExpansion> cardText;
    Ref<PinchControll> pinch;
    Ref<ButtonExpansion> zoomBack;
    FIELDS_OF(TourPage, pad, cursor, card, cardText, pinch, zoomBack)
    OPERATIONS_OF(TourPage, OnGesture, OnLeft, OnRight, OnZoomBack)

    void SetUpScene() override;
    void Dispose() override;
    void OnGesture(const std::string& nameId);
    void OnLeft() { ShowCard(number + 1); }
    void OnRight() { ShowCard(number - 1); }
    void OnZoomBack() { pinch->Default(); }

private:
    void ShowCard(int value);

    int number = 1;
};
