#pragma once

#include "engine/ui/PointerHandlers.hpp"
#include "engine/ui/Toolkit.hpp"

class ButtonExpansion : public Component, public PointerClickHandler {
public:
    Maybe<Image> image;
    Event onClick;
    FIELDS(image, onClick)

    void MadeUp() {
        if (!image)
            image = &GetGameObject().Add<Image>(); // without a picture nothing takes the touch
    }

    void OnPointerClick(const PointerEvent&) override { onClick(); }
};
