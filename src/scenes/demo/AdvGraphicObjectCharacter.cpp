#include "scenes/demo/AdvGraphicObjectCharacter.hpp"

#include "assets/data/BattleCharacterData.hpp"
#include "engine/core/FrameClock.hpp"
#include "figures/figure/FigureSketch.hpp"
#include "graphics/illustration/Illustrations.hpp"

#include <algorithm>
#include <cmath>
#include <map>

namespace {

using Face = AdvGraphicObjectCharacter::Face;

const std::map<std::string, Face> FACES{
    {"calm", {}},
    {"happy", {.joy = 0.55f, .brows = 0.4f}},
    {"laughing", {.joy = 1, .brows = 0.5f, .mouth = 0.7f, .nod = -0.3f}},
    {"sly", {.joy = 0.35f, .brows = -0.3f, .slant = -0.5f, .lids = 0.4f, .tilt = 0.9f, .gazeX = 0.7f}},
    {"puzzled", {.brows = 0.9f, .slant = 0.5f, .frown = 0.6f, .tilt = 1.4f, .gazeX = 0.5f, .gazeY = 0.5f}},
    {"stern", {.brows = -0.9f, .slant = -1, .frown = 0.8f, .lids = 0.15f, .nod = 0.4f}},
    {"worried", {.brows = 0.6f, .slant = 1, .frown = 0.75f, .nod = 0.3f, .tilt = -0.5f, .gazeX = -0.5f}},
    {"startled", {.brows = 1.6f, .slant = 0.6f, .mouth = 1.2f, .nod = -0.7f}},
    {"sad", {.brows = 0.3f, .slant = 1.2f, .frown = 0.75f, .lids = 0.4f, .nod = 0.9f, .gazeY = -0.7f}},
};

float Approach(float from, float to, float speed, float seconds) {
    return from + (to - from) * (1 - std::exp(-seconds * speed));
}

}

void AdvGraphicObjectCharacter::ChangeResource(const AdvGraphic& graphic) {
    AdvGraphicObject::ChangeResource(graphic);
    figure->sprite = "characters/" + graphic.id;
    figure->voice = VoiceSheetOf(graphic.id);
}

void AdvGraphicObjectCharacter::SetFace(const std::string& name) {
    const auto found = FACES.find(name);
    if (found == FACES.end())
        throw std::runtime_error("there is no face " + name);
    face = found->second;
}

void AdvGraphicObjectCharacter::Update() {
    if (!IsReady())
        return;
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
    const float lit = 0.68f + 0.32f * focus, scale = 0.92f + 0.06f * focus;
    figure->color = Color{lit, lit, lit + 0.08f * (1 - focus), 1} * light;
    figure->GetTransform().localScale = {side < 0 ? -scale : scale, scale, 1}; // tails of hair hang outwards
    GetTransform().anchoredPosition = {side * 220 * (1 - nearness), 24 * focus, 0};
}

void AdvGraphicObjectCharacter::LiveFace(float seconds) {
    Face::VisitFields(shown, [&, i = 0](const char*, float& value) mutable {
        int at = 0;
        Face::VisitFields(face, [&](const char*, const float& wanted) {
            if (at++ == i)
                value = Approach(value, wanted, 12, seconds);
        });
        i++;
    });
    if (time > nextBlink + 0.16f)
        nextBlink = time + 1.8f + 1.6f * (1 + std::sin(time * 7.3f));
    const float blink = std::max(0.0f, 1 - std::abs(time - nextBlink - 0.08f) / 0.08f);
    const float syllable = std::abs(std::sin(time * 9.5f)) * (0.6f + 0.4f * std::sin(time * 3.1f));

    figure->joy = shown.joy, figure->brows = shown.brows, figure->slant = shown.slant;
    figure->frown = shown.frown, figure->lids = std::max(shown.lids, blink);
    figure->mouth = isTalking ? std::max(shown.mouth * 0.6f, syllable) : shown.mouth;
    figure->nod = shown.nod + (isTalking ? 0.12f * std::sin(time * 4.2f) : 0);
    figure->tilt = shown.tilt, figure->gazeX = shown.gazeX, figure->gazeY = shown.gazeY;
}
