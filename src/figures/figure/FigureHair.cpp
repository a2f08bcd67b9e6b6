#include "figures/figure/FigureArtist.hpp"

#include <cmath>

namespace {

constexpr float CROWN = 318;

}

std::vector<FringeTip> FringeOf(const Look& look) {
    const std::string& fringe = look.fringe;
    if (fringe == "swept")
        return {
            {150, 628, 124, 520}, {84, 556, 66, 498}, {20, 596, 4, 520}, {-50, 612, -64, 540}, {-112, 604, -128, 552}};
    if (fringe == "parted")
        return {
            {150, 640, 122, 548}, {104, 592, 84, 520}, {62, 548, 14, 420}, {-48, 556, -72, 524}, {-98, 596, -122, 548}};
    if (fringe == "even")
        return {{150, 640, 126, 566}, {112, 578, 92, 556},  {64, 580, 40, 560},
                {12, 584, -14, 560},  {-42, 580, -66, 558}, {-96, 578, -126, 566}};
    if (fringe == "up")
        return {{146, 600, 122, 500}, {112, 486, 60, 446}, {8, 462, -56, 446}, {-108, 486, -122, 500}};
    return {{150, 640, 128, 548}, {100, 588, 80, 522},  {46, 594, 28, 528},
            {-4, 610, -24, 530},  {-56, 590, -78, 522}, {-106, 586, -128, 548}};
}

Color FigureArtist::HairLight() const {
    return Mix(look.hair, Color{1, 0.97f, 0.92f, 1}, 0.34f);
}

/// Lines in the hair: darker than it, or lighter where it is almost as dark as ink.
Color FigureArtist::Strand() const {
    const float light = look.hair.r * 0.3f + look.hair.g * 0.59f + look.hair.b * 0.11f;
    return light < 0.24f ? Mix(look.hair, Color{0.65f, 0.62f, 0.85f, 1}, 0.28f) : Mix(hair.shade, INK, 0.25f);
}

Path FigureArtist::Lock(Vector2 root, Vector2 pullRoot, Vector2 pullTip, Vector2 tip, float halfWidth) const {
    return Blade(Curve(root, pullRoot, pullTip, tip), halfWidth);
}

Sketch FigureArtist::DrawBackHair() const {
    const std::string& style = look.hairStyle;
    Sketch back;
    const auto strand = [&](Vector2 a, Vector2 b, Vector2 c, Vector2 d) {
        back.LineWithin(Curve(a, b, c, d), 7, Strand());
    };
    if (style == "tail") {
        back.Form({Lock(At(60, 396), At(320, 230), At(410, 780), At(262, 1190), 74),
                   Lock(At(60, 396), At(300, 250), At(350, 760), At(352, 1090), 50),
                   Lock(At(70, 392), At(260, 280), At(260, 760), At(196, 1040), 46)},
                  hair);
        strand(At(200, 350), At(330, 440), At(350, 800), At(290, 1080));
        strand(At(180, 380), At(280, 480), At(290, 780), At(250, 960));
    }
    if (style == "twin")
        for (const float side : {-1.0f, 1.0f}) {
            back.Form({Lock(At(side * 150, 450), At(side * 340, 310), At(side * 392, 800), At(side * 262, 1250), 66),
                       Lock(At(side * 150, 455), At(side * 300, 350), At(side * 310, 820), At(side * 350, 1150), 44),
                       Lock(At(side * 150, 460), At(side * 255, 390), At(side * 255, 800), At(side * 200, 1100), 40)},
                      hair);
            strand(At(side * 220, 440), At(side * 320, 520), At(side * 330, 860), At(side * 285, 1120));
        }
    if (style == "bun") {
        back.Form(Ellipse(At(10, 284), {84, 74}), hair);
        strand(At(-44, 306), At(-20, 250), At(40, 250), At(66, 290));
    }
    const Tone deep(hair.shade, Mix(hair.shade, INK, 0.35f));
    if (style == "long") {
        back.Form(Both({{0, 335},
                        {140, 396},
                        {186, 560},
                        {204, 900},
                        {226, 1240},
                        {196, 1400, true},
                        {150, 1300},
                        {96, 1416, true},
                        {40, 1310},
                        {0, 1400}}),
                  deep);
        for (const float side : {-1.0f, 1.0f}) {
            strand(At(side * 160, 720), At(side * 180, 900), At(side * 190, 1100), At(side * 186, 1330));
            strand(At(side * 130, 900), At(side * 130, 1000), At(side * 120, 1160), At(side * 104, 1330));
        }
    } else if (style == "bob") {
        back.Form(Both({{0, 335}, {140, 396}, {190, 560}, {204, 720}, {160, 812, true}, {120, 790}, {0, 800}}), deep);
    } else if (style == "short" || style == "spiky") {
        back.Form(Both({{0, 335},
                        {140, 396},
                        {180, 540},
                        {184, 650, true},
                        {160, 640},
                        {152, 720, true},
                        {118, 690},
                        {86, 744, true},
                        {0, 720}}),
                  deep);
    } else {
        back.Form(Both({{0, 335}, {140, 396}, {172, 540}, {160, 660}, {110, 730, true}, {0, 720}}), deep);
    }
    return back;
}

Sketch FigureArtist::DrawSideHair(float side) const {
    const std::string& style = look.hairStyle;
    Sketch locks;
    if (style == "crest" || (look.fringe == "up" && style == "short"))
        return locks;
    const bool isShort = style == "short" || style == "spiky";
    const float low = style == "long" ? 1040.0f : style == "bob" ? 806.0f : isShort ? 690.0f : 850.0f;
    const float out = style == "bob" ? 190.0f : 176.0f;
    locks.Form({Lock(At(side * 122, 430), At(side * out, 500), At(side * (out + 2), Mix(480.0f, low, 0.7f)),
                     At(side * (isShort ? 142.0f : 132.0f), low), 29),
                Lock(At(side * 112, 420), At(side * 162, 490), At(side * 150, Mix(480.0f, low, 0.6f)),
                     At(side * 116, low - (isShort ? 30.0f : 90.0f)), 20)},
               hair, Sketch::LINE, {8, 6});
    return locks;
}

Path FigureArtist::FringeOutline() const {
    const std::string& style = look.hairStyle;
    std::vector<Knot> around;
    // Over the head from the left to the right
    if (style == "spiky") {
        constexpr int SPIKES = 7;
        around.push_back({-172, 540});
        for (int i = 0; i < SPIKES; i++) {
            const float angle = -1.45f + 2.95f * static_cast<float>(i) / (SPIKES - 1), reach = i % 2 ? 296.0f : 254.0f;
            const float tip = angle + 0.16f, gap = angle + 0.26f;
            around.push_back({std::sin(tip) * reach * 1.04f, 506 - std::cos(tip) * reach, true});
            if (i + 1 < SPIKES)
                around.push_back({std::sin(gap) * 196, 506 - std::cos(gap) * 200, true});
        }
        around.push_back({174, 540});
    } else if (style == "crest") {
        around = {{-160, 560},      {-150, 430},      {-112, 380, true}, {-152, 250},    {-150, 196, true},
                  {-84, 262, true}, {-60, 130, true}, {-10, 236, true},  {52, 96, true}, {66, 246, true},
                  {140, 170, true}, {122, 380, true}, {152, 430},        {160, 560}};
    } else {
        around = {{-178, 540}, {-162, 424}, {-96, 340}, {0, CROWN}, {96, 340}, {162, 424}, {178, 540}};
    }
    // Back along the forehead, lock by lock
    const float lean = look.fringe == "swept" ? -12.0f : look.fringe == "parted" ? 0.0f : 7.0f;
    const std::vector<FringeTip> tips = FringeOf(look);
    Knot last = around.back();
    for (const FringeTip& tip : tips) {
        around.push_back({(last.x + tip.x) / 2 + lean, (last.y + tip.y) / 2});
        around.push_back({tip.x, tip.y, true});
        around.push_back({(tip.x + tip.gapX) / 2 + lean, (tip.y + tip.gapY) / 2});
        around.push_back({tip.gapX, tip.gapY, true});
        last = around.back();
    }
    around.push_back({-150, tips.front().y, true});
    return Knots(around);
}

Sketch FigureArtist::DrawFringe() const {
    Sketch fringe;
    fringe.Form(FringeOutline(), hair, Sketch::LINE, {13, 10});
    const float part = look.fringe == "parted" ? 14.0f : look.fringe == "swept" ? 70.0f : 12.0f;
    if (look.fringe != "up") {
        // A band of light goes round the head, torn at its lower edge
        std::vector<Knot> band;
        for (int i = 0; i <= 8; i++) {
            const float x = -128 + 32 * static_cast<float>(i);
            band.push_back({x, 396 + x * x * 0.0042f});
        }
        for (int i = 8; i >= 0; i--) {
            const float x = -128 + 32 * static_cast<float>(i);
            band.push_back(
                {x, 396 + x * x * 0.0042f + (i % 2 ? 40.0f : 14.0f) * (i == 0 || i == 8 ? 0.2f : 1.0f), true});
        }
        fringe.Within(Knots(band), HairLight());
    }
    for (const FringeTip& tip : FringeOf(look))
        fringe.LineWithin(Curve(At(part + (tip.gapX - part) * 0.25f, CROWN + 40),
                                At(part + (tip.gapX - part) * 0.7f, CROWN + 60),
                                At(tip.gapX * 1.06f, Mix(CROWN, tip.gapY, 0.7f)), At(tip.gapX, tip.gapY + 6)),
                          7, Strand());
    return fringe;
}

void FigureArtist::DrawHair(std::vector<FigurePiece>& pieces) {
    for (const float side : {-1.0f, 1.0f})
        pieces.push_back({FigurePart::SideHair, static_cast<int>(side), DrawSideHair(side)});
    pieces.push_back({FigurePart::Fringe, 0, DrawFringe()});
    for (const float side : {-1.0f, 1.0f}) // what a face says must be seen through the hair
        pieces.push_back({FigurePart::BrowThrough, static_cast<int>(side), DrawBrow(side)});
}
