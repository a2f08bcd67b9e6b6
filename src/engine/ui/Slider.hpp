#pragma once

#include "engine/core/GameObject.hpp"
#include "engine/ui/Control.hpp"

/// A value that is set by sliding along the object's longer side: to the right, or upwards.
class Slider : public Control, public PointerDownHandler, public DragHandler {
public:
    float minValue = 0, maxValue = 1;
    bool wholeNumbers = false;
    Maybe<Transform> fillRect;   // as long as the value is large
    Maybe<Transform> handleRect; // lies at the value
    EventOf<float> onValueChanged;
    FIELDS_OF(Control, minValue, maxValue, wholeNumbers, value, fillRect, handleRect, onValueChanged)

    /// Holds the value in its range and shows it, whatever the fields were set to.
    void LateUpdate() override;
    float Value() const { return value; }

    /// Raises the event when it changes something.
    void SetValue(float newValue);

    /// 0 to 1.
    float NormalizedValue() const;

    void OnPointerDown(const PointerEvent& event) override { SlideTo(event); }
    void OnBeginDrag(const PointerEvent&) override {}
    void OnDrag(const PointerEvent& event) override { SlideTo(event); }
    void OnEndDrag(const PointerEvent&) override {}

private:
    float InRange(float wanted) const;
    void SlideTo(const PointerEvent& event);
    void Show() const;

    float value = 0;
};
