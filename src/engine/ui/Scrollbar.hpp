#pragma once

#include "engine/ui/ScrollRect.hpp"

/// Shows where a scroll view stands and how much of it is seen, and moves it when it is dragged.
class Scrollbar : public Control, public DragHandler {
public:
    Ref<ScrollRect> scrollRect;
    Ref<Transform> handleRect;
    FIELDS_OF(Control, scrollRect, handleRect)

    void LateUpdate() override;
    void OnBeginDrag(const PointerEvent&) override {}
    void OnDrag(const PointerEvent& event) override;
    void OnEndDrag(const PointerEvent&) override {}

private:
    Axis AxisOfBar() const;
};
