#include "scenes/demo/AdvGraphicObjectCharacter.hpp"

#include "assets/data/BattleCharacterData.hpp"
#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Objects.hpp"
#include "scenes/demo/StoryDemoEmotion.hpp"

#include <algorithm>
#include <cmath>

namespace {

constexpr float HEAD = 438; // above the middle of the portrait

float Approach(float from, float to, float speed, float seconds) {
    return from + (to - from) * (1 - std::exp(-seconds * speed));
}

}

void ShowFace(Figure& figure, const AdvExpression& face) {
    figure.joy = face.joy, figure.brows = face.brows, figure.slant = face.slant, figure.frown = face.frown;
    figure.lids = face.lids, figure.mouth = face.mouth, figure.nod = face.nod, figure.tilt = face.tilt;
    figure.gazeX = face.gazeX, figure.gazeY = face.gazeY, figure.wince = face.wince;
}

void AdvGraphicObjectCharacter::ChangeResource(const AdvGraphic& graphic) {
    AdvGraphicObject::ChangeResource(graphic);
    figure->sprite = "characters/" + graphic.id;
    figure->voice = VoiceSheetOf(graphic.id);
}

void AdvGraphicObjectCharacter::SetCharaTextureScale(Vector2 scale, Vector2 offset) {
    closeness = scale;
    closeOffset = offset;
}

void AdvGraphicObjectCharacter::SetEmotion(StoryDemoEmotion& newEmotion) {
    EndEmotion();
    emotion = &newEmotion;
    PlaceEmotion();
}

void AdvGraphicObjectCharacter::PlaceEmotion() {
    constexpr float HIGHEST = 880; // on the screen
    const Transform &place = *GetTransform().Parent(), &head = figure->GetTransform();
    const bool isNarrow = frame->Enabled() || place.anchoredPosition.x != 0; // somebody else, or the edge, is near
    const float aside = isNarrow ? -76 : -250, above = 772, size = head.localScale.y;
    const Vector3 middle = frame->GetTransform().anchoredPosition + head.anchoredPosition;
    emotion->GetTransform().anchoredPosition =
        Vector2{middle.x + aside * size, std::min(middle.y + above * size, HIGHEST - place.anchoredPosition.y)};
}

void AdvGraphicObjectCharacter::EndEmotion() {
    if (emotion)
        Application::Current().GetObjects().DestroyImmediate(emotion->GetGameObject());
}

bool AdvGraphicObjectCharacter::IsEmotion() const {
    return static_cast<bool>(emotion);
}

void AdvGraphicObjectCharacter::Update() {
    const float seconds = std::min(Clock().DeltaTime(), 0.05f), place = GetTransform().Parent()->anchoredPosition.x,
                side = place < 0   ? -1.0f
                       : place > 0 ? 1.0f
                                   : 0.0f;
    time += seconds;
    LiveFace(seconds);
    figure->turn = -0.8f;
    figure->lookX = side == 0 ? 0 : isFocus ? -0.2f : -0.5f; // to each other
    figure->breath = 0.5f + 0.5f * std::sin(time * 1.7f + side);
    figure->sway = 0.3f * std::sin(time * 0.6f + side * 2);

    nearness = Approach(nearness, IsLeaving() ? 0 : 1, 9, seconds);
    focus = Approach(focus, isFocus ? 1 : 0, 10, seconds);
    zoom = Approach(zoom, std::abs(closeness.x), 7, seconds);
    const std::string& wanted = ownRoom.empty() ? sharedRoom : ownRoom;
    const float wantedRoom = wanted == "Large" ? 1.12f : wanted == "Small" ? 0.8f : 1;
    room = room == 0 ? wantedRoom : Approach(room, wantedRoom, 10, seconds);
    frame->SetEnabled(wanted == "Small"); // a hard edge through hair looks broken, but several need it
    const float pulse = isFocus ? 0.04f * (0.5f + 0.5f * std::sin(time * 9.4f)) : 0, scale = 0.92f + 0.06f * focus;
    figure->color = Color{1 - pulse, 1 - pulse, 1 - pulse, 1} * light;
    const float size = scale * zoom * room;
    const bool isMirrored = (side < 0) != (closeness.x < 0); // tails of hair hang outwards, unless a writer turns them
    figure->GetTransform().localScale = {isMirrored ? -size : size, size, 1};
    figure->GetTransform().anchoredPosition = Vector2{closeOffset.x, closeOffset.y - HEAD * scale * (zoom - 1) * 0.8f};
    frame->GetTransform().anchoredPosition = {side * 220 * (1 - nearness), 24 * focus, 0};
    if (emotion)
        PlaceEmotion();
}

void AdvGraphicObjectCharacter::LiveFace(float seconds) {
    std::vector<float> wanted;
    AdvExpression::VisitFields(face, [&](const char*, const float& value) { wanted.push_back(value); });
    AdvExpression::VisitFields(shown, [&, next = wanted.begin()](const char*, float& value) mutable {
        value = Approach(value, *next++, 12, seconds);
    });
    if (time > nextBlink + 0.16f)
        nextBlink = time + 1.8f + 1.6f * (1 + std::sin(time * 7.3f));
    const float blink = std::max(0.0f, 1 - std::abs(time - nextBlink - 0.08f) / 0.08f);
    const float syllable = std::abs(std::sin(time * 9.5f)) * (0.6f + 0.4f * std::sin(time * 3.1f));

    ShowFace(*figure, shown);
    figure->lids = std::max(shown.lids, blink);
    if (!isTalking)
        return;
    constexpr float LEAST = 0.05f; // else the mouth that rests would come between two syllables
    figure->mouth = std::max({shown.mouth * 0.6f, syllable, LEAST});
    figure->nod += 0.12f * std::sin(time * 4.2f);
}
