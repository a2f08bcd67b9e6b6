#include "engine/drawing/Texture.hpp"
#include "figures/Numbers.hpp"
#include "figures/figure/FigurePicture.hpp"
#include "figures/model/HeadMeasures.hpp"
#include "figures/model/ModelMaker.hpp"

#include <algorithm>
#include <cmath>

namespace {

constexpr float FACE_DEPTH = 152;                // of half a head
constexpr Rect PAINTED{{-170, 340}, {340, 480}}; // of the drawing, on the face's picture

/// How deep the face is at a height, from its middle forwards: flat in front, with a chin that stands out.
float FrontAt(float y, float low) {
    const float part = std::clamp((y - 372) / (low - 372) * 2 - 1, -1.0f, 1.0f);
    return FACE_DEPTH * std::pow(1 - part * part, 0.3f) * (part > 0 ? 1 - 0.16f * part : 1);
}

float BackAt(float y, float low) {
    const float part = std::clamp((y - 372) / (low - 372) * 2 - 1, -1.0f, 1.0f);
    return FACE_DEPTH * std::sqrt(1 - part * part) * (1 - 0.35f * Ramp(0, 1, part));
}

/// As it is drawn, but a mouth that is wide open takes the chin along.
std::vector<Knot> JawOutline(const Look& look, const FigurePose& pose) {
    constexpr float WIDE = 1.2f, DROP = 26;
    std::vector<Knot> knots = FaceOutline(look);
    for (Knot& knot : knots)
        knot.y += DROP * std::max(pose.mouth - WIDE, 0.0f) * Ramp(660, 745, knot.y);
    return knots;
}

float WidthAt(const Path& outline, float y) {
    for (std::size_t i = 0; i + 1 < outline.size(); i++)
        if (outline[i].y <= y && outline[i + 1].y > y)
            return Mix(outline[i].x, outline[i + 1].x, (y - outline[i].y) / (outline[i + 1].y - outline[i].y));
    return 0;
}

}

ModelMaker::ModelMaker(const Look& look) : look(look), build(Build::Of(look)), rig(look) {}

Vector3 ModelMaker::OnHead(float x, float y, float depth) {
    return {-x * POINT, RISE + (MIDDLE - y) * POINT, depth * POINT};
}

std::shared_ptr<const Texture> ModelMaker::PaintFace(FigurePose pose) const {
    constexpr float SCALE = 1.2f, WIDEST = 1.4f; // any wider, it would be seen below the chin from the side
    pose.mouth = std::min(pose.mouth, WIDEST);
    Picture picture(static_cast<int>(PAINTED.size.x * SCALE), static_cast<int>(PAINTED.size.y * SCALE));
    const Vector2 corner = PAINTED.min + Vector2{FigureBuild::MIDDLE, 0};
    PaintPieces(picture, DrawFlatFace(look), look, pose, [&](Vector2 point) { return (point - corner) * SCALE; });
    std::vector<std::uint8_t> bytes(static_cast<std::size_t>(picture.Width() * picture.Height()) * 4);
    picture.CopyTo(bytes, picture.Width(), 0, 0);
    constexpr int GREEN = 1, ALPHA = 3; // which tells what shines by itself: the eyes of a stray
    for (std::size_t i = 0; i < bytes.size(); i += ALPHA + 1)
        bytes[i + ALPHA] = look.isStray && bytes[i + GREEN] > 240 ? 0 : 255;
    return std::make_shared<const Texture>(picture.Width(), picture.Height(), std::move(bytes));
}

std::shared_ptr<const SpaceMesh> ModelMaker::Face(const FigurePose& pose) const {
    constexpr int ROWS = 18, SIDES = 24;
    const std::vector<Knot> knots = JawOutline(look, pose);
    const Path outline = Through(knots, true);
    const float low = knots.back().y;
    std::vector<Ring> rings;
    for (int i = 0; i <= ROWS; i++) {
        const float part = (1 - std::cos(PI * static_cast<float>(i) / ROWS)) / 2;
        const float y = low - 0.5f - (low - 373) * part;
        const float front = FrontAt(y, low), back = BackAt(y, low);
        rings.push_back({OnHead(0, y, (front - back) / 2), std::max(WidthAt(outline, y), 2.0f) * POINT,
                         (front + back) / 2 * POINT, look.skin});
    }
    MeshBuilder mesh;
    mesh.Loft(rings, SIDES);
    const auto paint = [](SpaceVertex& vertex, float x, float y) {
        const Vector2 place = (Vector2{x, y} - PAINTED.min) / PAINTED.size.x;
        const auto part = [](float value) { return static_cast<std::uint16_t>(std::clamp(value, 0.0f, 1.0f) * 65535); };
        vertex.uv = {part(place.x), part(place.y * PAINTED.size.x / PAINTED.size.y)};
    };
    for (SpaceVertex& vertex : mesh.Vertices()) {
        const float x = -vertex.position.x / POINT, y = MIDDLE - (vertex.position.y - RISE) / POINT;
        const float middle = (FrontAt(y, low) - BackAt(y, low)) / 2 * POINT;
        const bool isBehind = vertex.position.z < middle - 0.01f; // there is only skin, as at the picture's lower edge
        paint(vertex, isBehind ? std::copysign(PAINTED.size.x, x) : x, isBehind ? PAINTED.Max().y : y);
    }
    const std::size_t ears = mesh.Vertices().size();
    if (ShowsEars(look))
        for (const float side : {-1.0f, 1.0f})
            mesh.Ball(OnHead(side * 143, 612, -8), Vector3{17, 36, 24} * POINT, look.skin, {}, 8, 6);
    for (std::size_t i = ears; i < mesh.Vertices().size(); i++)
        paint(mesh.Vertices()[i], PAINTED.size.x, 500);
    return mesh.Finish(MODEL_SCALE, {}, PaintFace(pose));
}

/// From the hair before the ears to under the chin.
void ModelMaker::AddBeard(MeshBuilder& mesh) const {
    struct Column {
        float angle, high, low; // the angle from the front
    };
    const std::vector<Knot> knots = FaceOutline(look);
    const Path outline = Through(knots, true);
    const float chin = knots.back().y;
    const std::array<Column, 10> half{{{0, 738, chin + 46},
                                       {0.22f, 728, chin + 38},
                                       {0.46f, 708, chin + 20},
                                       {0.72f, 684, chin + 4},
                                       {0.90f, 654, chin - 12},
                                       {0.97f, 616, chin - 18},
                                       {1.03f, 554, chin - 22},
                                       {1.36f, 548, chin - 36},
                                       {1.56f, 548, chin - 46},
                                       {1.80f, 650, chin - 60}}}; // under the ear
    constexpr int SIDE = 9;
    mesh.Add({.columns = 2 * SIDE + 1,
              .rows = 5,
              .isRound = false,
              .color = look.hair,
              .inside = Tone(look.hair).shade,
              .at = [&](int column, float down) {
                  constexpr float UNDER = 0.8f; // from there on it goes back to the throat
                  const Column& place = half[static_cast<std::size_t>(std::abs(column - SIDE))];
                  const float y = Mix(place.high, place.low, std::min(down / UNDER, 1.0f));
                  const float level = std::min(y, chin - 44), front = FrontAt(level, chin), back = BackAt(level, chin);
                  const float out = 7 + Mix(30, 5, place.angle / 1.8f) * Ramp(0, 0.6f, down);
                  const float round = (1 - 0.3f * Ramp(chin - 20, chin + 60, y)) * (down > UNDER ? 0.6f : 1);
                  const float angle = column < SIDE ? -place.angle : place.angle;
                  return OnHead(-std::sin(angle) * (WidthAt(outline, level) + out) * round, y,
                                (front - back) / 2 + std::cos(angle) * ((front + back) / 2 + out) * round);
              }});
}

void ModelMaker::AddHeadwear(MeshBuilder& mesh) const {
    const std::string& kind = look.extra;
    const auto hoop = [&](auto at, float width, float depth, Color color, int steps) {
        std::vector<Ring> rings;
        for (int i = 0; i <= steps; i++) {
            const float angle = 2 * PI * static_cast<float>(i) / static_cast<float>(steps);
            const Vector3 here = at(angle), next = at(angle + 0.05f);
            rings.push_back({here, width * POINT, depth * POINT, color, {}, next - here});
        }
        mesh.Loft(rings, 6, false);
    };
    if (kind == "band") {
        const auto around = [](float angle) {
            const float depth = std::cos(angle) > 0 ? HAIR_FRONT : HAIR_BACK;
            return OnHead(std::sin(angle) * HAIR_WIDTH * 0.985f, 492 - 26 * std::cos(angle),
                          std::cos(angle) * depth * 0.985f - 8);
        };
        hoop(around, 13, 9, look.metal, 28);
        mesh.Ball(around(0), Vector3{17, 20, 12} * POINT, Glowing(look.eyes), {}, 8, 6);
    }
    if (kind == "halo")
        hoop([](float angle) { return OnHead(std::sin(angle) * 130, 258, std::cos(angle) * 130 - 20); }, 13, 13,
             Glowing(look.metal), 24);
    mesh.outline = kind == "glasses" ? 0.0f : 1.0f; // they are lines themselves
    if (kind == "glasses")
        for (const float side : {-1.0f, 1.0f}) {
            hoop(
                [&](float angle) { // bent as the face is: seen from below, they stay before the eyes
                    const float x = side * 72 + std::sin(angle) * 54;
                    return OnHead(x, 608 + std::cos(angle) * 50, 150 - 0.0022f * x * x);
                },
                4.5f, 4.5f, INK, 20);
            mesh.Add({.root = OnHead(side * 126, 596, 115),
                      .pull = OnHead(side * 150, 594, 80),
                      .tip = OnHead(side * 150, 600, -10),
                      .width = 5 * POINT,
                      .endWidth = 5 * POINT,
                      .color = INK,
                      .flat = 1,
                      .sides = 5,
                      .steps = 3});
        }
    mesh.outline = 1;
    for (const float side : {-1.0f, 1.0f}) {
        if (kind == "horns")
            mesh.Add({.root = OnHead(side * 104, 392, 20),
                      .pull = OnHead(side * 310, 330, 30),
                      .tip = OnHead(side * 160, 168, 70),
                      .width = 44 * POINT,
                      .endWidth = 12 * POINT,
                      .color = look.metal,
                      .flat = 1,
                      .sides = 8,
                      .steps = 8});
        if (kind == "ears")
            for (const bool isInner : {false, true})
                mesh.Add({.root = OnHead(side * 108, 400, isInner ? 20 : 0),
                          .pull = OnHead(side * 126, 290, isInner ? 26 : 0),
                          .tip = OnHead(side * (isInner ? 136 : 140), isInner ? 232 : 190, isInner ? 10 : 0),
                          .width = (isInner ? 36 : 62) * POINT,
                          .color = isInner ? look.WithinEars() : Color(look.hair),
                          .flat = 0.45f,
                          .sides = 8,
                          .steps = 6});
    }
}
