#pragma once

#include "engine/scenario/AdvGraphicObject.hpp"
#include "graphics/illustration/Figure.hpp"

/// Somebody in a told scene: breathes, blinks, changes his face, and moves his mouth as he speaks.
class AdvGraphicObjectCharacter : public AdvGraphicObject {
public:
    Ref<Figure> figure;
    FIELDS(figure)

    /// How a face differs from a calm one.
    struct Face {
        float joy = 0, brows = 0, slant = 0, frown = 0, lids = 0, mouth = 0, nod = 0, tilt = 0, gazeX = 0, gazeY = 0;
        FIELDS(joy, brows, slant, frown, lids, mouth, nod, tilt, gazeX, gazeY)
    };
    void SetFace(const std::string& name);
    /// Who speaks is lit, and stands a little nearer.
    void SetFocus(bool value) { isFocus = value; }
    void SetTalking(bool value) { isTalking = value; }

    void ChangeResource(const AdvGraphic& graphic) override;
    void SetCommandArg(const AdvRow& command) override { SetFace(command.Get("Arg2", "calm")); }
    bool IsReady() const override { return figure->IsPainted(); }
    void OnEffectColorsChange(Color color) override { light = color; }
    void Update() override;

private:
    void LiveFace(float seconds);

    Face face, shown;
    Color light;
    float nearness = 0, focus = 0, time = 0, nextBlink = 1.5f;
    bool isFocus = false, isTalking = false;
};
