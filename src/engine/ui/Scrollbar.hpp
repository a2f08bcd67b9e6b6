#pragma once

#include "engine/ui/Control.hpp"

#include <optional>

/// Shows which part of a scroll view is seen, and moves it when it is dragged. The view that names it keeps it right.
class Scrollbar : public Control, public DragHandler {
public:
    Ref<Transform> handleRect;
    FIELDS_OF(Control, handleRect)

    /// From 0, the left or the bottom, to 1.
    void Show(float position, float visiblePart);
    /// Where the player has dragged it since the last call.
    std::optional<float> TakeWanted() { return std::exchange(wanted, std::nullopt); }

    void OnBeginDrag(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent&) override {}

private:
    bool IsHorizontal() const;
    /// From 0 to 1 along the bar.
    std::optional<float> PlaceAlong(const PointerEvent& event) const;

    float visible = 1, handleStart = 0;
    float grip = 0; // of the handle, from its start
    std::optional<float> wanted;
};
