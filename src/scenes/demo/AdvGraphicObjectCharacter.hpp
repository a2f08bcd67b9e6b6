#pragma once

#include "engine/scenario/AdvGraphicObject.hpp"
#include "graphics/illustration/Figure.hpp"

class StoryDemoEmotion;

/// All but what lives by itself, such as blinking.
void ShowFace(Figure& figure, const AdvExpression& face);

/// Somebody in a told scene: breathes, blinks, changes his face, and moves his mouth as he speaks.
class AdvGraphicObjectCharacter : public AdvGraphicObject {
public:
    Ref<Figure> figure;
    FIELDS(figure)

    void SetFace(const AdvExpression& newFace) { face = newFace; }
    /// Who speaks stands a little nearer, and looks less at the other.
    void SetFocus(bool value) { isFocus = value; }
    void SetTalking(bool value) { isTalking = value; }

    /// A closer look, with the face in its place.
    void SetCharaTextureScale(Vector2 scale, Vector2 offset);
    void ResetCharaTextureScale() { SetCharaTextureScale({1, 1}, {}); }
    /// The room that the portrait has: "Large", "Middle" or "Small".
    void SetFrameTexture(const std::string& maskName);
    void ResetFrameTexture() { SetFrameTexture(""); }

    /// In place of the last one.
    void SetEmotion(StoryDemoEmotion& newEmotion);
    void EndEmotion();
    bool IsEmotion() const;

    void ChangeResource(const AdvGraphic& graphic) override;
    bool IsReady() const override { return figure->IsPainted(); }
    void OnEffectColorsChange(Color color) override { light = color; }
    void Update() override;

private:
    void LiveFace(float seconds);

    AdvExpression face, shown;
    Color light;
    Ref<StoryDemoEmotion> emotion;
    Vector2 closeness{1, 1}, closeOffset; // wanted
    float room = 1, zoom = 1, seenRoom = 1;
    float nearness = 0, focus = 0, time = 0, nextBlink = 1.5f;
    bool isFocus = false, isTalking = false;
};
