#pragma once

#include "engine/scenario/AdvGraphicObject.hpp"
#include "engine/ui/RectMask.hpp"
#include "graphics/illustration/Figure.hpp"

class StoryDemoEmotion;

/// All but what lives by itself, such as blinking.
void ShowFace(Figure& figure, const AdvExpression& face);

/// Somebody in a told scene: breathes, blinks, changes his face, and moves his mouth as he speaks.
class AdvGraphicObjectCharacter : public AdvGraphicObject {
public:
    Ref<Figure> figure;
    Ref<RectMask> frame; // around the figure, and moves with it: the object's own place is free for whoever wants it
    FIELDS(figure, frame)

    void SetFace(const AdvExpression& newFace) { face = newFace; }
    /// Who speaks stands a little nearer, and looks less at the other.
    void SetFocus(bool value) { isFocus = value; }
    void SetTalking(bool value) { isTalking = value; }

    /// A closer look, with the face in its place.
    void SetCharaTextureScale(Vector2 scale, Vector2 offset);
    void ResetCharaTextureScale() { SetCharaTextureScale({1, 1}, {}); }
    /// The room that the portrait has: "Large", "Middle" or "Small". What a writer wants goes before what the others
    /// leave.
    void SetFrameTexture(const std::string& maskName) { ownRoom = maskName; }
    void ResetFrameTexture() { ownRoom.clear(); }
    void SetSharedRoom(const std::string& maskName) { sharedRoom = maskName; }

    /// In place of the last one. It stays over his head.
    void SetEmotion(StoryDemoEmotion& newEmotion);
    void EndEmotion();
    bool IsEmotion() const;

    void ChangeResource(const AdvGraphic& graphic) override;
    bool IsReady() const override { return figure->IsPainted(); }
    void OnEffectColorsChange(Color color) override { light = color; }
    void Update() override;

private:
    void LiveFace(float seconds);
    void PlaceEmotion();

    AdvExpression face, shown;
    Color light;
    Ref<StoryDemoEmotion> emotion;
    Vector2 closeness{1, 1}, closeOffset; // wanted
    std::string ownRoom, sharedRoom = "Middle";
    float zoom = 1, room = 0; // 0 until he is first seen
    float nearness = 0, focus = 0, time = 0, nextBlink = 1.5f;
    bool isFocus = false, isTalking = false;
};
