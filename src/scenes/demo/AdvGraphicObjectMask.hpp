#pragma once

#include "engine/scenario/AdvGraphicObject.hpp"
#include "engine/text/RichText.hpp"

/// Dims the whole picture with a colour.
class AdvGraphicObjectMask : public AdvGraphicObject {
public:
    FIELDS()

    void ChangeResource(const AdvGraphic& graphic) override {
        AdvGraphicObject::ChangeResource(graphic);
        if (const auto color = ParseColor(graphic.color))
            setColor = *color;
    }
    void OnEffectColorsChange(Color color) override { AdvGraphicObject::OnEffectColorsChange(color * setColor); }

private:
    Color setColor{0, 0, 0, 0};
};
