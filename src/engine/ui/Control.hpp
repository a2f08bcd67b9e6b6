#pragma once

#include "engine/core/Event.hpp"
#include "engine/core/ToolkitComponent.hpp"
#include "engine/ui/PointerHandlers.hpp"

/// Something that players operate. One that is not interactable takes touches and does nothing.
class Control : public ToolkitComponent {
public:
    bool interactable = true;
    FIELDS(interactable)

    /// Without a picture nothing would take the touch.
    void MadeUp();

    /// It, and all canvas groups above it.
    bool IsInteractable() const;
};

class Button : public Control, public PointerClickHandler {
public:
    Event onClick;
    FIELDS_OF(Control, onClick)

    void OnPointerClick(const PointerEvent&) override {
        if (IsInteractable())
            onClick();
    }
};
