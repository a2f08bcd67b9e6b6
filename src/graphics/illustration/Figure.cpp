#include "graphics/illustration/Figure.hpp"

#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/sound/Sound.hpp"
#include "engine/ui/Mesh.hpp"
#include "figures/figure/FigureSheet.hpp"
#include "graphics/character/Looks.hpp"

#include <algorithm>
#include <cmath>

namespace {

constexpr Vector2 MIDDLE{540, 960}, FACE{540, 600};
constexpr float LONGEST_STEP = 0.05f; // springs would overshoot

/// The part of the way to a goal that is gone in a time, whatever the frame rate.
float Approach(float speed, float seconds) {
    return 1 - std::exp(-seconds * speed);
}

}

void Figure::Update() {
    if (twin) {
        sheet = twin->sheet;
        return;
    }
    if (sprite != paintedName) {
        paintedName = sprite;
        Look look = Look::Read(*Looks(), sprite.substr(sprite.rfind('/') + 1));
        if (!isArmed)
            look.weapon.clear();
        const float scale = Application::Current().GetRenderer().resolution.y / 1920 * zoom;
        making.Begin(sprite, [look, scale] { return std::make_shared<const FigureSheet>(look, scale); });
    }
    sheet = making.Get();
}

void Figure::Blow(float seconds) {
    float ran = wind - lastWind;
    lastWind = wind;
    if (ran < 0)
        ran = seconds; // its clip began a new round
    const float strength = seconds > 0 ? std::clamp((ran / seconds - 1) / 12, 0.0f, 1.0f) : 0.0f;
    pose.gust = Mix(pose.gust, strength, Approach(6, seconds));
    pose.waves += seconds * (1 + pose.gust * 4);
}

float Figure::Speech() const {
    constexpr float WIDE_OPEN = 0.4f;
    float peak = 0;
    for (const SoundingCue& cue : Application::Current().GetSound().Sounding())
        if (cue.cueSheetName == voice)
            peak = std::max(peak, cue.peak);
    return std::min(peak / WIDE_OPEN, 1.0f);
}

void Figure::LateUpdate() {
    if (!sheet)
        return;
    const float seconds = std::min(Clock().DeltaTime(), LONGEST_STEP);
    pose.breath = breath, pose.sway = sway, pose.turn = turn, pose.nod = nod, pose.tilt = tilt, pose.lids = lids;
    pose.gazeX = gazeX, pose.gazeY = gazeY, pose.arm = arm, pose.brows = brows;
    pose.frown = frown, pose.slant = slant, pose.wince = wince;
    pose.time += seconds;
    pose.look = Mix(pose.look, Vector2{lookX, lookY}, Approach(11, seconds));
    pose.joy = Mix(pose.joy, joy, Approach(11, seconds));
    spoken = Mix(spoken, Speech(), Approach(30, seconds));
    pose.mouth = std::max(mouth, spoken);
    Blow(seconds);

    pose.hairLag = pose.tailLag = pose.skirtLag = {};
    const FigureBend bend(sheet->build, pose);
    const Vector2 head = bend.Place(FigurePart::Ear, 0, {540, 560}),
                  body = bend.Place(FigurePart::Legs, 0, {540, 1300});
    if (!isSettled)
        hair.at = tail.at = head, skirt.at = body, isSettled = true;
    const float step = seconds / 4;
    hair.Follow(head, 210, 15, seconds, step);
    tail.Follow(head, 62, 6.5f, seconds, step);
    skirt.Follow(body, 90, 8, seconds, step);
    pose.hairLag = hair.at - head, pose.tailLag = tail.at - head, pose.skirtLag = skirt.at - body;
}

void Figure::FillMesh(Mesh& mesh) const {
    if (!sheet)
        return;
    mesh.texture = sheet->texture;
    mesh.opacity = color.a;
    const FigureBend bend(sheet->build, pose);
    for (const FigureSheet::Piece& piece : sheet->pieces) {
        const float visible = bend.Visible(piece.part);
        if (visible <= 0)
            continue;
        const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
        for (const Vector2 corner : piece.corners) {
            const Vector2 drawn = bend.Place(piece.part, piece.side, piece.place.min + piece.place.size * corner);
            const Vector2 at = (drawn - FACE) * zoom + FACE + Vector2{26, 10} - MIDDLE;
            mesh.vertices.push_back(
                {{at.x, -at.y}, piece.uv.min + piece.uv.size * corner, {color.r, color.g, color.b, visible}});
        }
        for (const std::uint32_t corner : piece.triangles)
            mesh.triangles.push_back(first + corner);
    }
}
