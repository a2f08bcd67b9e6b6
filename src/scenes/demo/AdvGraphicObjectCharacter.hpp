#pragma once

#include "graphics/illustration/Figure.hpp"

/// Somebody in a told scene: breathes, blinks, changes his face, and moves his mouth as he speaks.
class AdvGraphicObjectCharacter : public Component {
public:
    /// How a face differs from a calm one.
    struct Face {
        float joy = 0, brows = 0, slant = 0, frown = 0, lids = 0, mouth = 0, nod = 0, tilt = 0, gazeX = 0, gazeY = 0;
        FIELDS(joy, brows, slant, frown, lids, mouth, nod, tilt, gazeX, gazeY)
    };
    FIELDS()

    /// Comes in from the side where he stands: -1 the left one, 1 the right one, 0 the middle.
    void Enter(const std::string& asset, float side);
    void Leave();
    void SetFace(const std::string& name);
    /// Who speaks is lit, and stands a little nearer.
    void SetFocus(bool value) { isFocus = value; }
    void SetTalking(bool value) { isTalking = value; }

    void Update() override;
    const Ref<Figure>& GetFigure() const { return figure; }

private:
    Ref<Figure> figure;
    Face face, shown;
    float side = 0, presence = 0, focus = 0, time = 0, nextBlink = 1.5f;
    bool isFocus = false, isTalking = false, isLeaving = false;
};
