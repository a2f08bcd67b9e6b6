#include "figures/figure/FigureArtist.hpp"

#include <algorithm>
#include <map>

namespace {

constexpr Color WHITE{1, 1, 1, 1}, MOUTH{0.55f, 0.13f, 0.19f, 1}, TONGUE{0.93f, 0.45f, 0.44f, 1};

/// Half the width at the cheeks, at the jaw and at the chin, and how low that lies.
struct FaceForm {
    float cheek, jaw, chin, low;
};

const std::map<std::string, FaceForm> FACES{{"soft", {122, 74, 26, 752}},
                                            {"round", {134, 92, 36, 744}},
                                            {"broad", {138, 108, 50, 768}},
                                            {"lean", {116, 66, 30, 770}}};

const FaceForm& FaceOf(const Look& look) {
    const auto found = FACES.find(look.face);
    return (found == FACES.end() ? FACES.begin() : found)->second;
}

}

std::vector<Knot> FaceOutline(const Look& look) {
    const FaceForm& form = FaceOf(look);
    return {{0, 372},
            {104, 408},
            {143, 510},
            {142, 602},
            {form.cheek, 672},
            {form.jaw, form.low - 30},
            {form.chin, form.low - 4},
            {0, form.low}};
}

FigureBuild::FigureBuild(const Look& look) {
    struct EyeForm {
        float tall, slant;
    };
    static const std::map<std::string, EyeForm> EYES{{"open", {1, 0.02f}},
                                                     {"round", {1.10f, -0.04f}},
                                                     {"keen", {0.78f, 0.16f}},
                                                     {"calm", {0.76f, -0.02f}},
                                                     {"merry", {0.90f, -0.10f}}};
    if (const auto found = EYES.find(look.eyeForm); found != EYES.end())
        eyeTall = found->second.tall, eyeSlant = found->second.slant;
    body = 0.60f + 0.40f * look.tall;
    isArmDown = look.outfit == "armour" || look.outfit == "tunic";
    facing = isArmDown ? 1.0f : -1.0f;
    usesBothHands = look.hold == "both" && !look.weapon.empty();
    isOnShoulder = look.hold == "shoulder" && Weapon::Named(look.weapon).reach.onShoulder;
}

Vector2 FigureBuild::EyeForm(Vector2 point) const {
    const float x = std::abs(point.x - MIDDLE) - EYE_ASIDE, y = point.y - EYE;
    const float near = Ramp(74, 48, std::abs(x)) * Ramp(78, 50, std::abs(y));
    return {point.x, point.y + near * (y * (eyeTall - 1) - x * eyeSlant)};
}

Tone FigureArtist::SkinTone(Color color) {
    return {color, color * Color{0.86f, 0.70f, 0.70f, 1}};
}

Path FigureArtist::Knots(std::vector<Knot> knots, bool isOpen) {
    for (Knot& knot : knots)
        knot.x += MIDDLE;
    return Through(knots, isOpen);
}

Path FigureArtist::Both(const std::vector<Knot>& right) {
    std::vector<Knot> knots = right;
    for (std::size_t i = right.size(); i-- > 0;)
        if (right[i].x != 0)
            knots.push_back({-right[i].x, right[i].y, right[i].isCorner});
    return Knots(std::move(knots));
}

Path FigureArtist::Opening(float side) const {
    return Knots({{side * 31, EYE + 12, true},
                  {side * 44, EYE - 23},
                  {side * 70, EYE - 38},
                  {side * 98, EYE - 24},
                  {side * 111, EYE + 3, true},
                  {side * 98, EYE + 28},
                  {side * 72, EYE + 38},
                  {side * 45, EYE + 30}});
}

Sketch FigureArtist::DrawEar(float side) const {
    Sketch ear;
    ear.Form(Ellipse(At(side * 146, 612), {26, 40}, side * 0.15f), skin);
    ear.LineWithin(Curve(At(side * 158, 590), At(side * 138, 592), At(side * 150, 616), At(side * 138, 632)), 5,
                   skin.shade);
    return ear;
}

Sketch FigureArtist::DrawFace(bool isFlat) const {
    const FaceForm& form = FaceOf(look);
    Sketch face;
    if (isFlat)
        face.Form({At(-400, 100), At(400, 100), At(400, 1100), At(-400, 1100)}, Tone(skin.color, skin.color), 0);
    else
        face.Form(Both(FaceOutline(look)), skin, Sketch::LINE, {15, 7});
    face.Within(Shifted(FringeOutline(), {5, 17}), skin.shade); // what the hair throws on it
    if (look.isStray)
        for (const float side : {-1.0f, 1.0f}) // its eyes shine on it
            face.Within(Ellipse(At(side * 72, EYE + 6), {66, 64}), Mix(skin.color, look.eyes, 0.3f));
    const Color blush = Mix(skin.color, look.isStray ? Color(look.eyes) : Color{0.95f, 0.30f, 0.32f, 1}, 0.26f);
    for (const float side : {-1.0f, 1.0f})
        face.Within(Ellipse(At(side * 96, 668), {25, 12}), blush);
    if (look.mark == "freckles")
        for (const float side : {-1.0f, 1.0f})
            for (const auto& [x, y] : {std::pair{66.0f, 660.0f}, {84.0f, 672.0f}, {102.0f, 659.0f}, {48.0f, 674.0f}})
                face.Within(Ellipse(At(side * x, y), {4, 4}), Mix(skin.shade, INK, 0.25f));
    if (look.mark == "paint")
        for (const float side : {-1.0f, 1.0f})
            for (const float down : {0.0f, 17.0f})
                face.Within(Ribbon(Curve(At(side * 140, 650 + down), At(side * 110, 662 + down),
                                         At(side * 80, 662 + down), At(side * 56, 656 + down)),
                                   [](float part) { return 5.5f * (1 - part * 0.6f); }),
                            look.second);
    if (look.mark == "scar") {
        const Color red = Mix(skin.shade, look.isStray ? INK : Color{0.62f, 0.14f, 0.20f, 1}, 0.55f);
        face.LineWithin(Curve(At(-70, 640), At(-84, 666), At(-94, 690), At(-116, 716)), 14, red);
        face.LineWithin(Curve(At(-46, 668), At(-58, 684), At(-64, 696), At(-76, 712)), 10, red);
    }
    if (look.mark == "mole")
        face.Within(Ellipse(At(58, 668), {4.5f, 4.5f}), INK);
    if (look.beard == "stubble")
        face.Within(Both({{0, 726}, {46, 716}, {84, 690}, {118, 640}, {160, 640, true}, {130, 780, true}, {0, 800}}),
                    Mix(skin.color, hair.color, 0.30f));
    if (look.beard == "full") {
        std::vector<Knot> beard{{0, 716, true}, {40, 706}, {84, 684}, {114, 656}};
        if (isFlat) // around a head it goes up to the hair, and a form of its own hides the rest
            beard.insert(
                beard.end(),
                {{134, 550, true}, {206, 550, true}, {206, 670, true}, {form.jaw, form.low - 36}, {0, form.low - 10}});
        else
            beard.insert(beard.end(), {{134, 602, true},
                                       {146, 602, true},
                                       {form.cheek + 6, 686},
                                       {form.jaw + 4, form.low + 4},
                                       {form.chin, form.low + 30, true},
                                       {form.chin * 0.5f, form.low + 22},
                                       {0, form.low + 50, true}});
        face.Form(Both(beard), hair, 5);
    }
    if (look.beard == "goatee")
        face.Form(Both({{0, 728}, {20, 732}, {25, 752}, {0, form.low + 34, true}}), hair, 4);
    // The nose
    face.Fill(Knots({{1, 654, true}, {12, 674}, {2, 681, true}, {-4, 676}}), Mix(skin.shade, INK, 0.12f));
    for (const float side : {-1.0f, 1.0f})
        face.Erase(Opening(side));
    return face;
}

Sketch FigureArtist::DrawIris(float side) const {
    const Vector2 at = At(side * 69, EYE + 2);
    if (look.isStray) {
        Sketch light;
        light.Fill(Ellipse(at, {36, 42}), Mix(look.eyes, skin.shade, 0.55f));
        light.Fill(Ellipse(at, {28, 34}), look.eyes);
        light.Fill(Ellipse(at, {17, 22}), WHITE);
        return light;
    }
    const Color deep = Mix(look.eyes * Color{0.50f, 0.45f, 0.58f, 1}, INK, 0.35f);
    Sketch iris;
    iris.Fill(Ellipse(at, {31, 38}), Mix(deep, INK, 0.6f));
    iris.Form(Ellipse(at, {27, 34}), Tone(look.eyes, look.eyes), 0);
    iris.Within(Ellipse(at + Vector2{0, -24}, {34, 26}), deep);
    iris.Within(Ellipse(at + Vector2{0, 24}, {17, 9}), Mix(look.eyes, WHITE, 0.45f));
    iris.Fill(Ellipse(at + Vector2{0, -2}, {11, 15}), INK);
    iris.Fill(Ellipse(at + Vector2{-10, -15}, {9.5f, 11.5f}), WHITE);
    iris.Fill(Ellipse(at + Vector2{12, 14}, {5, 5.5f}), WHITE);
    return iris;
}

Sketch FigureArtist::DrawLash(float side) const {
    const bool isLong = look.face == "soft" || look.eyeForm == "round";
    const Path way = Knots({{side * 29, EYE + 12},
                            {side * 44, EYE - 23},
                            {side * 70, EYE - 39},
                            {side * 98, EYE - 26},
                            {side * 114, EYE + 2}},
                           true);
    Sketch lash;
    lash.Fill(Ribbon(way,
                     [](float part) {
                         return 2 + 5 * Ramp(0, 0.35f, part) + 1.5f * Ramp(0.5f, 0.85f, part) - 6 * Ramp(0.9f, 1, part);
                     }),
              INK);
    const float length = isLong ? 1.0f : 0.5f;
    lash.Fill({PointOf(way, 0.82f), PointOf(way, 0.97f) + Vector2{side * 20, -13} * length, PointOf(way, 1)}, INK);
    if (isLong)
        lash.Fill({PointOf(way, 0.68f), PointOf(way, 0.80f) + Vector2{side * 15, -15}, PointOf(way, 0.86f)}, INK);
    return lash;
}

Sketch FigureArtist::DrawBrow(float side) const {
    const float stern = look.brow * 12, thick = look.face == "broad" ? 10.0f : look.face == "lean" ? 7.5f : 5.5f;
    const Path way = Knots({{side * 32, 548 + stern},
                            {side * 62, 534 + stern * 0.2f},
                            {side * 90, 531 - stern * 0.3f},
                            {side * 118, 546 - stern * 0.6f}},
                           true);
    Sketch brow;
    const float light = look.hair.r * 0.3f + look.hair.g * 0.59f + look.hair.b * 0.11f;
    brow.Fill(Ribbon(way,
                     [=](float part) {
                         return thick * (0.2f + 0.8f * Ramp(-0.02f, 0.12f, part)) * (1 - part * part * part) + 0.5f;
                     }),
              Mix(hair.shade, INK, light > 0.75f ? 0.35f : 0.6f));
    return brow;
}

/// As it rests; it is pulled to the sides when pleased.
Sketch FigureArtist::DrawMouth() const {
    Sketch mouth;
    if (look.mouth == "grin") {
        mouth.Form(Both({{0, 700}, {34, 692, true}, {22, 718}, {0, 726}}), Tone(WHITE, WHITE), 4);
    } else if (look.mouth == "fang") {
        mouth.Cord(Knots({{-28, 694}, {-13, 705}, {2, 706}, {16, 703}, {29, 693}}, true), 6);
        mouth.Form(Knots({{11, 704, true}, {23, 700, true}, {18, 716, true}}), Tone(WHITE, WHITE), 3);
    } else if (look.mouth == "smirk") {
        mouth.Cord(Knots({{-22, 704}, {-4, 708}, {16, 704}, {32, 692}}, true), 6);
    } else if (look.mouth == "calm") {
        mouth.Cord(Knots({{-18, 703}, {0, 705}, {18, 703}}, true), 6);
    } else {
        mouth.Cord(Knots({{-25, 697}, {-12, 705}, {0, 707}, {12, 705}, {25, 697}}, true), 6);
    }
    return mouth;
}

/// Clenched in pain, between lips that are drawn apart.
Sketch FigureArtist::DrawTeeth() const {
    Sketch teeth;
    teeth.Form(Both({{0, 693}, {26, 691}, {41, 714, true}, {38, 738, true}, {20, 730}, {0, 728}}), Tone(WHITE, WHITE),
               6);
    teeth.LineWithin(Knots({{-42, 722}, {-20, 712}, {0, 710}, {20, 712}, {42, 722}}, true), 4.5f, INK);
    for (const float x : {-24.0f, -8.0f, 8.0f, 24.0f})
        teeth.LineWithin({At(x, 688), At(x * 1.1f, 740)}, 2.5f, Mix(WHITE, INK, 0.5f));
    return teeth;
}

/// Lies over the mouth.
Sketch FigureArtist::DrawBeard() const {
    Sketch beard;
    if (look.beard == "full" || look.beard == "moustache")
        beard.Form(Both({{0, 686, true}, {18, 682}, {48, 692}, {70, 716, true}, {38, 710}, {0, 700, true}}), hair, 4.5f,
                   {5, 5});
    if (look.beard == "goatee")
        beard.Form(Both({{0, 688, true}, {22, 687}, {42, 702, true}, {20, 698}, {0, 697, true}}), hair, 3.5f, {4, 4});
    return beard;
}

void FigureArtist::DrawHead(std::vector<FigurePiece>& pieces, bool isFlat) {
    constexpr float SIDES[] = {-1, 1};
    const auto add = [&](FigurePart part, float side, Sketch sketch) {
        pieces.push_back({part, static_cast<int>(side), std::move(sketch)});
    };
    for (const float side : SIDES)
        add(FigurePart::Ear, side, DrawEar(side));
    for (const float side : SIDES) {
        Sketch white;
        const Color plain = look.isStray ? Mix(skin.shade, INK, 0.5f) : WHITE;
        white.Form(Ellipse(At(side * 70, EYE), {56, 54}), Tone(plain, plain), 0);
        white.Within(Ellipse(At(side * 70, EYE - 60), {80, 38}), plain * Color{0.80f, 0.78f, 0.90f, 1}); // below lashes
        add(FigurePart::White, side, std::move(white));
        add(FigurePart::Iris, side, DrawIris(side));
        Sketch lid; // pulled down as far as the eye is shut
        lid.Fill(Ribbon({At(side * 70 - 50, EYE), At(side * 70 + 50, EYE)}, [](float) { return 50.0f; }),
                 Mix(skin.color, skin.shade, 0.2f));
        add(FigurePart::Lid, side, std::move(lid));
    }
    add(FigurePart::Face, 0, DrawFace(isFlat));
    Sketch open;
    open.Form(Both({{0, 694}, {24, 699, true}, {16, 722}, {0, 731}}), Tone(MOUTH, MOUTH), 4);
    open.Within(Ellipse(At(0, 730), {15, 10}), TONGUE);
    open.Within(Both({{0, 690, true}, {20, 690, true}, {15, 703}, {0, 704}}), WHITE);
    add(FigurePart::MouthOpen, 0, std::move(open));
    add(FigurePart::MouthLine, 0, DrawMouth());
    add(FigurePart::Teeth, 0, DrawTeeth());
    Sketch blush;
    for (const float side : SIDES)
        if (look.mark == "paint") // whose strokes lie there already
            blush.Fill(Ellipse(At(side * 94, 667), {28, 14}), {0.86f, 0.27f, 0.30f, 0.4f});
        else
            for (const float x : {-15.0f, 0.0f, 15.0f})
                blush.Cord({At(side * 94 + x + 5, 658), At(side * 94 + x - 5, 676)}, 5, {0.86f, 0.27f, 0.30f, 1});
    add(FigurePart::Blush, 0, std::move(blush));
    add(FigurePart::Beard, 0, DrawBeard());
    for (const float side : SIDES) {
        Sketch lower;
        lower.Line(
            Knots({{side * 110, EYE + 4}, {side * 98, EYE + 29}, {side * 72, EYE + 39}, {side * 48, EYE + 33}}, true),
            5, Mix(skin.shade, INK, 0.7f));
        add(FigurePart::LowerLash, side, std::move(lower));
        add(FigurePart::Lash, side, DrawLash(side));
        add(FigurePart::Brow, side, DrawBrow(side));
    }
}

std::vector<FigurePiece> DrawFlatFace(const Look& look) {
    std::vector<FigurePiece> pieces;
    FigureArtist(look).DrawHead(pieces, true);
    std::erase_if(pieces, [](const FigurePiece& piece) { return piece.part == FigurePart::Ear; });
    return pieces;
}
