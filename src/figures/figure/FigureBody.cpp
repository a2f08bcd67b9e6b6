#include "figures/figure/FigureArtist.hpp"
#include "figures/figure/WeaponSketch.hpp"

#include <cmath>

namespace {

constexpr Color WHITE{1, 1, 1, 1};

/// A limb with a bend: round at its ends, which lie in the joints.
Path Limb(Vector2 from, Vector2 bend, Vector2 to, float first, float middle, float last) {
    const Path way = Curve(from, Mix(bend, from, 0.3f), Mix(bend, to, 0.3f), to);
    Path limb = Ribbon(
        way, [=](float part) { return part < 0.5f ? Mix(first, middle, part * 2) : Mix(middle, last, part * 2 - 1); });
    return limb;
}

}

void FigureArtist::DrawPauldron(Sketch& sketch, float side) const {
    const float x = side * (Shoulder() + 6);
    const auto at = [&](float out, float y) { return At(x + side * out, y); };
    sketch.Form(Knots({{x - side * 76, 826, true},
                       {x - side * 20, 800},
                       {x + side * 44, 842},
                       {x + side * 62, 916, true},
                       {x, 896},
                       {x - side * 62, 900, true}}),
                look.metal, Sketch::LINE, {10, 10});
    sketch.LineWithin(Curve(at(-60, 872), at(-10, 850), at(30, 866), at(60, 892)), 8);
}

Sketch FigureArtist::DrawCape() const {
    Sketch cape;
    const Tone tone(look.second * Color{0.92f, 0.88f, 0.94f, 1});
    const auto fold = [&](float x, float low) {
        cape.LineWithin(Curve(At(x * 0.5f, 960), At(x * 0.8f, 1150), At(x, 1400), At(x * 1.15f, low)), 12, tone.shade);
    };
    if (look.extra == "cape") {
        cape.Form(Both({{0, 800}, {130, 808}, {250, 1140}, {330, 1560}, {372, 1900, true}, {200, 1850}, {0, 1880}}),
                  tone);
        for (const float x : {-250.0f, -140.0f, 140.0f, 250.0f})
            fold(x, 1840);
    }
    if (look.extra == "scarf") {
        cape.Form({Ribbon(Curve(At(40, 800), At(270, 740), At(330, 1080), At(260, 1400)),
                          [](float part) { return 32 + 22 * part; }),
                   Ribbon(Curve(At(40, 800), At(300, 780), At(400, 1000), At(376, 1250)),
                          [](float part) { return 28 + 20 * part; })},
                  tone);
        cape.LineWithin(Curve(At(140, 800), At(270, 860), At(310, 1080), At(270, 1330)), 10, tone.shade);
    }
    return cape;
}

Sketch FigureArtist::DrawLegs() const {
    Sketch legs;
    if (look.outfit == "robe")
        return legs;
    for (const float side : {-1.0f, 1.0f}) {
        legs.Form(Limb(At(side * 62, 1290), At(side * 86, 1560), At(side * 92, 1960), 76, 70, 56), look.Trousers());
        legs.Form(Limb(At(side * 88, 1690), At(side * 92, 1800), At(side * 94, 1980), 74, 66, 64), look.dark);
    }
    return legs;
}

void FigureArtist::DrawSkirt(Sketch& sketch, float from, float to, float low, Color color, bool hasBorder) const {
    const float waist = Waist(), flare = look.outfit == "robe" ? 270.0f : look.outfit == "coat" ? 262.0f : 212.0f;
    const Tone tone(color);
    constexpr int WAVES = 4;
    std::vector<Knot> knots{{from * waist, 1150, true},
                            {to * waist, 1150, true},
                            {Mix(to * waist, to * flare, 0.66f), Mix(1150.0f, low, 0.42f)},
                            {to * flare, low, true}};
    for (int i = 1; i < WAVES; i++)
        knots.push_back({Mix(to, from, static_cast<float>(i) / WAVES) * flare, low + (i % 2 ? 22.0f : 6.0f)});
    knots.push_back({from * flare, low, true});
    knots.push_back({Mix(from * waist, from * flare, 0.66f), Mix(1150.0f, low, 0.42f)});
    const Path cloth = Knots(knots);
    sketch.Form(cloth, tone, Sketch::LINE, {16, 4});
    for (int i = 0; i < WAVES; i++) {
        const float at = Mix(from, to, (static_cast<float>(i) + 0.62f) / WAVES);
        sketch.Within(
            Knots({{at * waist, 1180, true}, {at * flare + 26, low + 40, true}, {at * flare - 10, low + 40, true}}),
            tone.shade);
    }
    if (hasBorder) {
        sketch.Within(Knots({{-400, low - 36, true},
                             {-200, low - 22},
                             {0, low - 18},
                             {200, low - 22},
                             {400, low - 36, true},
                             {400, low + 60, true},
                             {-400, low + 60, true}}),
                      look.Hem());
        sketch.LineWithin(
            Knots({{-400, low - 36}, {-200, low - 22}, {0, low - 18}, {200, low - 22}, {400, low - 36}}, true), 9);
    }
}

Sketch FigureArtist::DrawTrunk() const {
    Sketch trunk;
    const std::string& outfit = look.outfit;
    const float wide = Shoulder(), waist = Waist(), bust = look.IsBroad() ? 146.0f : 126.0f,
                neck = look.IsBroad() ? 50.0f : 39.0f;
    // The neck, in the shade of the head
    trunk.Form(Both({{0, 690, true}, {neck, 690, true}, {neck, 770}, {92, 818, true}, {0, 900, true}}), skin);
    trunk.Within(Both({{0, 680, true}, {80, 680, true}, {64, 762}, {0, 790}}), skin.shade);

    if (outfit == "coat") {
        DrawSkirt(trunk, -0.98f, -0.10f, 1880, look.cloth, true);
        DrawSkirt(trunk, 0.10f, 0.98f, 1880, look.cloth, true);
    } else {
        DrawSkirt(trunk, -1, 1, outfit == "robe" ? 1960 : 1500, look.cloth, outfit != "robe");
    }
    if (outfit == "robe" || outfit == "tunic") {
        const float low = outfit == "robe" ? 1960.0f : 1480.0f;
        trunk.Form(Both({{0, 1150, true}, {40, 1150, true}, {66, low, true}, {0, low + 40, true}}), look.second, 5);
        trunk.Fill(Knots({{0, 1290, true}, {15, 1330, true}, {0, 1370, true}, {-15, 1330, true}}), look.metal);
    }

    const float top = outfit == "robe" || outfit == "tunic" ? 890.0f : 872.0f;
    const Path body = Both({{0, top, true},
                            {62, 806, true},
                            {wide * 0.62f, 818},
                            {wide - 6, 858},
                            {wide - 26, 950},
                            {bust, 1000},
                            {waist, 1110},
                            {waist + 4, 1160, true},
                            {0, 1164}});
    if (outfit == "armour") {
        trunk.Form(body, look.dark);
        trunk.Form(Both({{0, 836, true},
                         {70, 824, true},
                         {wide - 40, 868},
                         {bust + 6, 960},
                         {bust - 6, 1040},
                         {70, 1096},
                         {0, 1118, true}}),
                   look.metal, Sketch::LINE, {18, 14});
        trunk.LineWithin(Curve(At(0, 840), At(0, 900), At(0, 1000), At(0, 1116)), 9);
        trunk.Within(Knots({{-84, 880, true}, {-48, 868, true}, {-70, 1010, true}, {-96, 990, true}}),
                     Mix(look.metal, WHITE, 0.5f));
        trunk.LineWithin(Curve(At(-120, 1010), At(-60, 1060), At(60, 1060), At(120, 1010)), 8);
    } else {
        trunk.Form(body, look.cloth, Sketch::LINE, {16, 8});
        if (outfit == "tunic") {
            trunk.LineWithin(Curve(At(-bust * 0.7f, 1060), At(-40, 1040), At(-20, 1030), At(0, 1036)), 7,
                             Mix(Tone(look.cloth).shade, INK, 0.3f));
            for (const float side : {-1.0f, 1.0f})
                trunk.Cord(Curve(At(side * 96, 842), At(side * 84, 940), At(side * 70, 1040), At(side * 64, 1140)), 7,
                           look.metal);
        }
        if (outfit == "coat") {
            trunk.Within(Both({{0, 800, true}, {70, 800, true}, {44, 980, true}, {34, 1170, true}, {0, 1170, true}}),
                         look.second);
            for (const float side : {-1.0f, 1.0f}) {
                trunk.Form(Knots({{side * 64, 806, true},
                                  {side * 112, 850, true},
                                  {side * 84, 900, true},
                                  {side * 96, 920, true},
                                  {side * 40, 1060, true},
                                  {side * 44, 930}}),
                           Mix(look.cloth, look.second, 0.25f), 4);
                for (const float y : {1080.0f, 1120.0f})
                    trunk.Form(Ellipse(At(side * 58, y), {8, 8}), look.metal, 3, {2, 2});
            }
        }
        if (outfit == "robe")
            trunk.Within(Knots({{-40, 1170, true}, {100, 800, true}, {140, 820, true}, {0, 1170, true}}), look.second);
    }
    // The belt
    trunk.Form(Both({{0, 1134, true}, {waist + 8, 1126, true}, {waist + 12, 1168, true}, {0, 1178, true}}), look.dark,
               5, {6, 6});
    trunk.Form(Both({{0, 1126, true}, {32, 1126, true}, {32, 1186, true}, {0, 1186, true}}), look.metal, 5, {6, 6});
    return trunk;
}

/// What lies before the neck.
Sketch FigureArtist::DrawCollar() const {
    Sketch collar;
    const std::string& outfit = look.outfit;
    if (outfit == "robe" || outfit == "tunic") {
        collar.Form({Ribbon(Curve(At(-74, 806), At(-50, 840), At(-24, 870), At(0, 892)), [](float) { return 10.0f; }),
                     Ribbon(Curve(At(74, 806), At(50, 840), At(24, 870), At(0, 892)), [](float) { return 10.0f; })},
                    look.metal, 4, {3, 4});
        DrawGem(collar, look.eyes, At(0, 900), 15);
    }
    if (outfit == "coat" && look.extra != "scarf")
        for (const float side : {-1.0f, 1.0f})
            collar.Form(Knots({{side * 46, 742, true},
                               {side * 92, 766, true},
                               {side * 100, 838, true},
                               {side * 30, 880, true},
                               {side * 50, 800}}),
                        look.second, 5, {8, 4});
    if (outfit == "armour" && !build.usesBothHands)
        DrawPauldron(collar, 1); // the other lies on the near arm
    if (look.extra == "scarf") {
        collar.Form(Both({{0, 752}, {70, 752}, {112, 800}, {84, 856}, {0, 872}}), look.second, Sketch::LINE, {10, 12});
        for (const float y : {0.0f, 26.0f})
            collar.LineWithin(Curve(At(-104, 786 + y), At(-40, 824 + y), At(40, 824 + y), At(100, 780 + y)), 8,
                              Mix(Tone(look.second).shade, INK, 0.2f));
    }
    if (look.extra == "cape") {
        collar.Form({Ribbon(Curve(At(-124, 830), At(-60, 868), At(60, 868), At(124, 830)), [](float) { return 9.0f; })},
                    look.metal, 4, {3, 4});
        DrawGem(collar, look.eyes, At(0, 862), 16);
    }
    return collar;
}

void FigureArtist::DrawSleeve(Sketch& arm, float side, Vector2 elbow, Vector2 wrist) const {
    const Vector2 shoulder = At(side * (Shoulder() - 15), 880);
    const Color sleeve = look.Sleeve();
    arm.Form({Ellipse(shoulder, {54, 54}),
              Limb(shoulder, Mix(shoulder, elbow, 0.5f) + Vector2{side * 11, -9}, elbow, 54, 49, 41),
              Ellipse(elbow, {41, 41}), Limb(elbow, Mix(elbow, wrist, 0.5f), wrist, 41, 38, 31)},
             sleeve, Sketch::LINE, {14, 8});
    const auto fold = [&](float inwards, float up) { return elbow + Vector2{-side * inwards, -up}; };
    for (const float reach : {0.0f, 26.0f})
        arm.LineWithin(Curve(fold(14 + reach, 52 + reach), fold(reach, 40 + reach), fold(reach - 8, 30 + reach),
                             fold(reach - 10, 14 + reach)),
                       8, Mix(Tone(sleeve).shade, INK, 0.3f));
}

void FigureArtist::DrawCuff(Sketch& arm, Vector2 elbow, Vector2 wrist) const {
    const float cuff = look.outfit == "robe" ? 65.0f : 42.0f;
    arm.Form(Limb(Mix(elbow, wrist, 0.44f), Mix(elbow, wrist, 0.72f), wrist, 45, (cuff + 42) / 2, cuff), look.Cuff(),
             Sketch::LINE, {10, 5});
    arm.Form(Limb(Mix(elbow, wrist, 0.91f), Mix(elbow, wrist, 0.96f), Mix(elbow, wrist, 1.02f), cuff + 4, cuff + 4,
                  cuff + 4),
             look.second, 4, {6, 4});
}

/// One that holds nothing, on the right side (1) or the left one of the picture.
Sketch FigureArtist::DrawFreeArm(float side, bool isDown) const {
    Sketch arm;
    const float wide = Shoulder();
    const Vector2 elbow = At(side * (isDown ? wide + 56 : wide + 122), isDown ? 1084 : 1070),
                  hand = isDown ? At(side * (wide + 66), 1270) : At(side * 118, 1196);
    const Tone glove = weapon.isWorn ? Tone(look.dark) : skin;
    const Vector2 along = Unit(hand - elbow), aside = Across(along);
    const auto at = [&](float forwards, float sideways) { return hand + along * forwards + aside * sideways * side; };
    // The hand: a mitten with a thumb
    arm.Form(
        {Limb(at(-6, 0), at(34, 2), at(86, -8), 24, 29, 12), Limb(at(10, -18), at(36, -34), at(62, -28), 12, 10, 7)},
        glove, 5, {6, 6});
    for (const float finger : {8.0f, -6.0f})
        arm.LineWithin({at(50, finger), at(68, finger - 2), at(88, finger - 6)}, 5, Mix(skin.shade, INK, 0.4f));
    DrawSleeve(arm, side, elbow, hand);
    DrawCuff(arm, elbow, hand);
    return arm;
}

/// Around a weapon that points there.
void FigureArtist::DrawFist(Sketch& arm, const Hand& hand, Vector2 along) const {
    const Vector2 forwards = Unit(hand.fist - hand.wrist);
    const auto knot = [&](Vector2 from, float x, float y, bool isCorner = false) {
        const Vector2 at = from - Across(forwards) * x - forwards * y;
        return Knot{at.x, at.y, isCorner};
    };
    const Tone tone = weapon.isWorn ? Tone(look.dark) : skin;
    arm.Form(Through({knot(hand.wrist, -27, 0, true), knot(hand.fist, -38, 14), knot(hand.fist, -34, -32),
                      knot(hand.fist, 0, -40), knot(hand.fist, 34, -30), knot(hand.fist, 36, 12),
                      knot(hand.wrist, 26, 0, true)}),
             tone, 5, {9, 7});
    for (const float finger : {-16.0f, 1.0f, 18.0f}) {
        const auto at = [&](float x, float y) { return hand.fist + Across(along) * x * hand.side - along * y; };
        arm.LineWithin({at(-36, finger), at(-14, finger + 2), at(16, finger)}, 6, Mix(tone.shade, INK, 0.45f));
    }
    if (weapon.isWorn)
        weapon.draw({arm, look, hand.fist, along, hand.side});
}

/// With the weapon, and with the other arm where both hold it.
Sketch FigureArtist::DrawNearArm() const {
    Sketch arm;
    constexpr float NEAR = -1, FAR = 1; // sides of the picture
    const float wide = Shoulder();
    if (weapon.name.empty()) {
        arm = DrawFreeArm(NEAR, look.outfit != "tunic"); // no two outfits stand alike
        if (look.outfit == "armour")
            DrawPauldron(arm, NEAR);
        return arm;
    }
    const auto hand = [&](float side, Vector2 elbow, Vector2 wrist, Vector2 fist) {
        return Hand{side, At(side * (wide + elbow.x), elbow.y), At(side * wrist.x, wrist.y), At(side * fist.x, fist.y)};
    };
    // The first one tells where the weapon is
    std::vector<Hand> hands{hand(NEAR, {98, 1084}, {wide + 160, 920}, {wide + 172, 868})};
    Vector2 up{-0.04f, -1};
    float reach = weapon.reach.upright;
    if (build.usesBothHands && weapon.isWorn) {
        hands.push_back(hand(FAR, {88, 1096}, {wide + 66, 962}, {wide + 50, 912}));
    } else if (build.usesBothHands && weapon.beforeBody != 0) {
        hands = {hand(FAR, {66, 1086}, {60, 1130}, {6, 1126}), hand(NEAR, {66, 1070}, {60, 1070}, {6, 1064})};
        up = {0, weapon.beforeBody};
    } else if (build.usesBothHands) {
        hands = {hand(FAR, {62, 1085}, {62, 1156}, {10, 1160}), hand(NEAR, {86, 1080}, {146, 968}, {112, 930})};
        up = {0.49f, -0.87f}, reach = 265;
    } else if (build.isOnShoulder) {
        hands = {hand(NEAR, {76, 1092}, {132, 1040}, {100, 1002})};
        up = {0.44f, -0.9f}, reach = *weapon.reach.onShoulder;
    }
    for (const Hand& one : hands) {
        DrawSleeve(arm, one.side, one.elbow, one.wrist);
        if (look.outfit == "armour")
            DrawPauldron(arm, one.side);
    }
    const Vector2 along = Unit({NEAR * up.x, up.y});
    if (!weapon.isWorn)
        weapon.draw({arm, look, hands.front().fist + along * reach, along});
    for (const Hand& one : hands) {
        DrawCuff(arm, one.elbow, one.wrist);
        DrawFist(arm, one, along);
    }
    return arm;
}

Sketch FigureArtist::DrawExtra() const {
    Sketch extra;
    const std::string& kind = look.extra;
    if (kind == "band") {
        extra.Form(Ribbon(Curve(At(-172, 500), At(-104, 452), At(104, 452), At(172, 500)),
                          [](float part) { return 22 * std::sqrt(part * (1 - part)) + 1; }),
                   look.metal, 5, {0, 5});
        DrawGem(extra, look.eyes, At(0, 466), 17);
    }
    for (const float side : {-1.0f, 1.0f}) {
        if (kind == "horns") {
            extra.Form(
                Blade(Curve(At(side * 104, 392), At(side * 215, 372), At(side * 244, 260), At(side * 160, 176)), 34),
                look.metal, Sketch::LINE, {7, 7});
            for (const float part : {0.16f, 0.32f, 0.48f}) {
                const Path way =
                    Curve(At(side * 104, 392), At(side * 215, 372), At(side * 244, 260), At(side * 160, 176));
                const Vector2 across = Across(DirectionOf(way, part)) * 40;
                extra.LineWithin({PointOf(way, part) - across, PointOf(way, part + 0.04f), PointOf(way, part) + across},
                                 9);
            }
        }
        if (kind == "ears") {
            extra.Form(Knots({{side * 54, 360, true},
                              {side * 92, 252},
                              {side * 140, 196, true},
                              {side * 176, 310},
                              {side * 166, 430, true},
                              {side * 106, 390}}),
                       hair);
            extra.Form(Knots({{side * 88, 362, true},
                              {side * 112, 288},
                              {side * 138, 244, true},
                              {side * 152, 320},
                              {side * 146, 392, true}}),
                       look.WithinEars(), 0, {8, 0});
        }
        if (kind == "glasses") {
            const Path rim = Knots({{side * 18, EYE - 26},
                                    {side * 70, EYE - 50},
                                    {side * 128, EYE - 30},
                                    {side * 124, EYE + 38},
                                    {side * 72, EYE + 58},
                                    {side * 24, EYE + 38}});
            extra.Fill(rim, {0.85f, 0.95f, 1, 0.22f});
            Path closed = rim;
            closed.push_back(rim.front());
            extra.Cord(closed, 9);
            extra.Cord({At(side * 126, EYE - 8), At(side * 146, EYE - 12)}, 8);
        }
        if (look.hairStyle == "twin")
            extra.Form(Ellipse(At(side * 164, 452), {22, 30}, side * 0.4f), look.metal, 5, {5, 5});
    }
    if (kind == "glasses")
        extra.Cord(Curve(At(-20, EYE - 10), At(-8, EYE - 18), At(8, EYE - 18), At(20, EYE - 10)), 8);
    if (kind == "halo") {
        Path ring = Ellipse(At(0, 262), {124, 28});
        ring.push_back(ring.front());
        extra.Cord(ring, 26);
        extra.Cord(ring, 14, Mix(look.metal, WHITE, 0.35f));
    }
    return extra;
}

void FigureArtist::DrawBody(std::vector<FigurePiece>& pieces) {
    pieces.push_back({FigurePart::BackHair, 0, DrawBackHair()});
    pieces.push_back({FigurePart::Cape, 0, DrawCape()});
    const auto addFreeArm = [&](bool isBehind) {
        if (build.isArmDown == isBehind && !build.usesBothHands)
            pieces.push_back({FigurePart::FarArm, 0, DrawFreeArm(1, build.isArmDown)});
    };
    addFreeArm(true);
    pieces.push_back({FigurePart::Legs, 0, DrawLegs()});
    pieces.push_back({FigurePart::Body, 0, DrawTrunk()});
    addFreeArm(false);
    pieces.push_back({FigurePart::Collar, 0, DrawCollar()});
}

void FigureArtist::DrawFront(std::vector<FigurePiece>& pieces) {
    pieces.push_back({FigurePart::Extra, 0, DrawExtra()});
    pieces.push_back({FigurePart::NearArm, 0, DrawNearArm()});
}

std::vector<FigurePiece> DrawFigure(const Look& look) {
    FigureArtist artist(look);
    std::vector<FigurePiece> pieces;
    artist.DrawBody(pieces);
    artist.DrawHead(pieces);
    artist.DrawHair(pieces);
    artist.DrawFront(pieces);
    std::erase_if(pieces, [](const FigurePiece& piece) { return piece.sketch.IsEmpty(); });
    return pieces;
}
