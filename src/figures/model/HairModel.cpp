#include "figures/Numbers.hpp"
#include "figures/figure/FigureSketch.hpp"
#include "figures/model/HeadMeasures.hpp"
#include "figures/model/ModelMaker.hpp"

#include <algorithm>
#include <cmath>

namespace {

/// Light on the hair.
Color Shine(const Look& look) {
    return Mix(look.hair, Color{1, 1, 1, 1}, 0.35f);
}

/// Lines in the hair, as they are drawn: darker than it, or lighter where it is almost as dark as ink.
Color Strand(const Look& look) {
    const float light = look.hair.r * 0.3f + look.hair.g * 0.59f + look.hair.b * 0.11f;
    return light < 0.24f ? Mix(look.hair, Color{0.65f, 0.62f, 0.85f, 1}, 0.28f) : Mix(Tone(look.hair).shade, INK, 0.3f);
}

/// It ends at the nape, and lies close to the head: cropped, or tied up.
bool IsClose(const Look& look) {
    return look.hairStyle != "bob" && look.hairStyle != "long";
}

bool IsTied(const Look& look) {
    return IsClose(look) && !IsCropped(look);
}

/// A place along the lower edge of the hair.
struct Hem {
    float angle; // from the front, to the character's right
    float low;
    float ridge; // 1 where a lock ends, -1 in the gap beside it
};

std::vector<Hem> HemOf(const Look& look) {
    std::vector<Hem> knots;
    const auto inFront = [](float x) { return std::asin(std::clamp(-x / HAIR_WIDTH, -0.98f, 0.98f)); };
    for (const FringeTip& tip : FringeOf(look)) {
        knots.push_back({inFront(tip.x), tip.y, 1});
        knots.push_back({inFront(tip.gapX), tip.gapY, -1});
    }
    const std::string& style = look.hairStyle;
    const float side = look.fringe == "up" ? 590.0f : 676.0f;
    const bool isCropped = IsCropped(look), showsEars = ShowsEars(look);
    const float tip = style == "bob" ? 812.0f : IsClose(look) ? 704.0f : 744.0f;
    const float gap = tip - (isCropped ? 20.0f : IsClose(look) ? 6.0f : 46.0f);
    constexpr int LOCKS = 8;
    const float first = 1.15f, last = 2 * PI - 1.15f;
    for (int i = 0; i <= LOCKS; i++) {
        const float angle = first + (last - first) * static_cast<float>(i) / LOCKS;
        const bool isSide = i == 0 || i == LOCKS;
        const bool hangs = style == "long" && i > 1 && i + 1 < LOCKS;
        const int fromSide = std::min(i, LOCKS - i);
        constexpr float OVER_EAR = 562;
        const float low = showsEars && fromSide == 1 ? OVER_EAR : tip;
        knots.push_back({angle, hangs ? 1400.0f : isSide ? side : low, 1});
        const int gapFromSide = std::min(i, LOCKS - 1 - i);
        const bool isByEar = showsEars && gapFromSide < 2;
        if (i < LOCKS)
            knots.push_back({angle + (last - first) / LOCKS / 2,
                             hangs && i + 2 < LOCKS ? 1310.0f
                             : isByEar              ? OVER_EAR + (gapFromSide == 0 ? 10.0f : 70.0f)
                                                    : gap,
                             -1});
    }
    std::vector<Hem> hem;
    for (std::size_t i = 0; i < knots.size(); i++) {
        const Hem &from = knots[i], to = knots[(i + 1) % knots.size()];
        const float way = i + 1 < knots.size() ? to.angle - from.angle : to.angle + 2 * PI - from.angle;
        hem.push_back(from);
        const bool isBehind = std::cos(from.angle) < 0.3f && std::cos(to.angle) < 0.3f; // where locks are full
        const float tip = std::max(from.low, to.low), gap = std::min(from.low, to.low), aside = isBehind ? 0.16f : 0;
        hem.push_back({from.angle + way * (0.5f + (from.ridge > 0 ? aside : -aside)),
                       Mix(tip, gap, isBehind ? 0.3f : 0.5f) - 4, 0});
    }
    return hem;
}

}

/// Where a skin of hair over the head is, at an angle and a height. It is `out` farther out than usual, in parts.
Vector3 ModelMaker::OnHair(float angle, float y, float out, bool hangs) const {
    constexpr float HEIGHT = MIDDLE - CROWN;
    const float up = std::max(MIDDLE - y, 0.0f) / HEIGHT, ahead = std::cos(angle);
    float reach = std::sqrt(std::max(1 - up * up, 0.0f)) * (1 + out);
    if (hangs)
        reach *= 1 + 0.22f * Ramp(760, 1400, y);
    else if (IsClose(look)) {
        const float beside = 0.1f + (IsCropped(look) ? 0 : 0.16f) * Ramp(0.35f, 0, ahead);
        reach *= 1 - Mix(beside, 0.4f, Ramp(0, -0.7f, ahead)) * Ramp(500, 720, y); // as the head does
    } else
        reach *= 1 - (0.06f + 0.12f * Ramp(0.2f, -0.5f, ahead)) * Ramp(MIDDLE + 20, 790, y); // follows the neck
    return OnHead(-std::sin(angle) * HAIR_WIDTH * reach, y,
                  ahead * (ahead > 0 ? HAIR_FRONT : HAIR_BACK) * reach - 8 - (hangs ? 34 * Ramp(700, 860, y) : 0));
}

/// A line on the hair, thick in its middle. Places are an angle and a height.
void ModelMaker::AddStrand(MeshBuilder& mesh, Vector2 from, Vector2 pull, Vector2 to, float width, float out,
                           bool hangs) const {
    constexpr int STEPS = 7;
    const auto reach = [](float y) {
        const float up = std::clamp((MIDDLE - y) / (MIDDLE - CROWN), 0.0f, 0.95f);
        return HAIR_WIDTH * std::sqrt(1 - up * up);
    };
    const std::size_t first = mesh.Vertices().size();
    for (int i = 0; i <= STEPS; i++) {
        const float part = static_cast<float>(i) / STEPS;
        const Vector2 at = Mix(Mix(from, pull, part), Mix(pull, to, part), part),
                      way = Mix(pull - from, to - pull, part);
        const float round = reach(at.y), length = std::hypot(way.x * round, way.y);
        const float half = width * std::sqrt(std::sin(PI * std::clamp(part, 0.01f, 0.99f))) / 2;
        for (const float side : {-1.0f, 1.0f}) {
            const Vector3 place = OnHair(at.x + side * half * way.y / length / round,
                                         at.y - side * half * way.x * round / length, out, hangs);
            const Vector3 off = Vector3{place.x, std::max(place.y - RISE, 0.0f), place.z}.Normalized();
            mesh.AddCorner(place + off * 0.004f, Strand(look), {}, off);
        }
    }
    mesh.JoinPairs(first);
}

/// One skin of hair over the head, which ends in locks all round.
void ModelMaker::AddCap(MeshBuilder& mesh) const {
    constexpr float HEIGHT = MIDDLE - CROWN, ARCH = HEIGHT * PI / 2;
    const std::vector<Hem> hem = HemOf(look);
    const bool isClose = IsClose(look);
    const auto lengthOf = [](const Hem& end) {
        return end.low < MIDDLE ? ARCH * std::acos((MIDDLE - end.low) / HEIGHT) / (PI / 2) : ARCH + end.low - MIDDLE;
    };
    const auto heightOf = [](float way) {
        return way < ARCH ? MIDDLE - HEIGHT * std::cos(way / ARCH * PI / 2) : MIDDLE + way - ARCH;
    };
    const auto at = [&](int column, float down) {
        const Hem& end = hem[static_cast<std::size_t>(column)];
        return OnHair(end.angle, heightOf(lengthOf(end) * down), end.ridge * 0.022f * down, end.low > 900);
    };
    const auto sway = [&](int column, float down) {
        const float length = std::max(hem[static_cast<std::size_t>(column)].low - 640, 0.0f) * POINT;
        return length * down * down;
    };
    mesh.Add({.columns = static_cast<int>(hem.size()),
              .rows = 9,
              .isRound = true,
              .color = look.hair,
              .inside = Tone(look.hair).shade,
              .at = at,
              .sway = sway});

    // Below it the head is covered down to the neck: who bows shows his nape.
    if (!isClose)
        mesh.Ball(OnHead(0, 600, -50), Vector3{138, 150, 116} * POINT, look.hair, {}, 14, 9);

    // Creases between the locks
    struct Edge {
        float down, width; // the width in parts of the way to the next columns
    };
    const auto addStripe = [&](std::size_t column, std::initializer_list<Edge> edges, Color color) {
        constexpr float OVER = 0.004f;
        const std::size_t first = mesh.Vertices().size();
        for (const auto& [down, width] : edges)
            for (const std::size_t beside : {column + hem.size() - 1, column + 1}) {
                const int here = static_cast<int>(column), next = static_cast<int>(beside % hem.size());
                const Vector3 place = Mix(at(here, down), at(next, down), width);
                const Vector3 out = Vector3{place.x, std::max(place.y - RISE, 0.0f), place.z}.Normalized();
                mesh.AddCorner(place + out * OVER, color, {}, out);
                mesh.Vertices().back().sway = sway(here, down);
            }
        mesh.JoinPairs(first);
    };
    mesh.outline = 0;
    for (std::size_t column = 0; column < hem.size(); column++) {
        if (hem[column].ridge > 0 && hem[column].low > 900) // strands of what hangs down the back
            addStripe(column, {{0.52f, 0}, {0.62f, 0.4f}, {0.78f, 0.3f}, {0.92f, 0}},
                      Mix(look.hair, Shine(look), 0.4f));
        if (hem[column].ridge < 0 && (look.hairStyle == "spiky" || std::cos(hem[column].angle) > -0.1f))
            addStripe(column, {{0.6f, 0}, {0.8f, 0.16f}, {0.97f, 0.3f}}, Strand(look));
    }
    mesh.outline = 1;
}

/// What is seen from behind, as players see their own friend: light, and hair that is combed to where it is tied.
void ModelMaker::AddBackHair(MeshBuilder& mesh) const {
    const std::string& style = look.hairStyle;
    // A band of light on the side of the sun, which ends in points as locks do
    constexpr float SUNNY = 1.2f * PI, HALF = 1.3f, HIGH = 424;
    constexpr std::array<float, 9> POINTS{12, 30, 8, 22, 42, 12, 34, 10, 26};
    const std::size_t first = mesh.Vertices().size();
    mesh.outline = 0;
    for (std::size_t i = 0; i <= 2 * POINTS.size(); i++) {
        const float part = static_cast<float>(i) / POINTS.size() - 1,
                    thick = std::sqrt(std::max(1 - part * part, 0.0f));
        const float point = i % 2 ? POINTS[i / 2] : 0;
        for (const float y : {HIGH + thick * (6 + point), HIGH - thick * (8 + point * 0.3f)}) {
            const Vector3 place = OnHair(SUNNY + part * HALF, y, 0), out = (place - OnHead(0, MIDDLE, 0)).Normalized();
            mesh.AddCorner(place + out * 0.004f, Shine(look), {}, out);
        }
    }
    mesh.JoinPairs(first);

    const auto strand = [&](Vector2 from, Vector2 pull, Vector2 to) {
        AddStrand(mesh, {PI + from.x, from.y}, {PI + pull.x, pull.y}, {PI + to.x, to.y}, 7, 0.01f);
    };
    if (style == "twin") { // parted, and combed to both sides
        strand({0, 350}, {0.03f, 520}, {0, 712});
        for (const float side : {-1.0f, 1.0f})
            for (const auto& [from, to] : {std::pair(470.0f, 440.0f), {570.0f, 470.0f}, {655.0f, 505.0f}})
                strand({side * 0.14f, from}, {side * 0.75f, from + 26}, {side * 1.25f, to});
    }
    if (style == "tail" || style == "bun")
        for (int i = -4; i <= 4; i++) {
            const float aside = 0.36f * static_cast<float>(i), tie = style == "tail" ? 0.2f : 0.0f;
            strand({aside, 690}, {aside * 1.05f, 560}, {Mix(aside, tie, 0.45f), 480 - 20 * Hash(i, 3)});
        }
    mesh.outline = 1;
}

/// Shorter ones over the hair behind, with narrow gaps, some longer than others. Their tips lie a little aside.
void ModelMaker::AddUpperLocks(MeshBuilder& mesh) const {
    struct Place {
        float aside, down;
    };
    constexpr std::array<Place, 5> FORM{{{0, 0}, {0.12f, 0.42f}, {0.36f, 0.76f}, {0.72f, 1}, {0.9f, 0.6f}}};
    constexpr std::array<Place, 5> LOCKS{{{0.85f, 0.62f}, {1.2f, 1}, {0.85f, 0.66f}, {1.25f, 0.94f}, {0.85f, 0.56f}}};
    const bool isLong = look.hairStyle == "long", isBob = look.hairStyle == "bob";
    const float top = isLong ? 500.0f : 460.0f, low = isLong ? 800.0f : isBob ? 736.0f : 620.0f;
    const float gap = low - (isLong ? 140.0f : isBob ? 130.0f : 96.0f), from = isLong ? 2.1f : 1.75f;
    std::vector<Hem> hem;
    float angle = from;
    for (const Place& lock : LOCKS) {
        const float width = lock.aside / LOCKS.size() * (2 * PI - 2 * from);
        for (const auto& [aside, down] : FORM)
            hem.push_back({angle + width * aside, Mix(gap, low, down * lock.down), 2 * down - 1});
        angle += width;
    }
    hem.push_back({angle, gap, -1});
    const auto at = [&](int column, float down) {
        const Hem& end = hem[static_cast<std::size_t>(column)];
        const float fromSide = std::min(end.angle - from, 2 * PI - from - end.angle);
        const float out = Mix(-0.04f, isLong ? 0.07f : 0.05f, Ramp(0, 0.7f, down)) + 0.015f * end.ridge * down;
        return OnHair(end.angle, Mix(top, end.low, down), out - 0.16f * Ramp(0.55f, 0.1f, fromSide), isLong);
    };
    mesh.Add({.columns = static_cast<int>(hem.size()),
              .rows = 5,
              .isRound = false,
              .color = look.hair,
              .inside = Tone(look.hair).shade,
              .at = at});
    mesh.outline = 0;
    for (std::size_t i = FORM.size(); i + 1 < hem.size(); i += FORM.size()) { // the gaps go on as lines
        const float aside = hem[i].angle;
        AddStrand(mesh, {aside, gap + 4}, {aside, gap - 40}, {aside + 0.03f, gap - 84}, 7, 0.05f, isLong);
    }
    mesh.outline = 1;
}

void ModelMaker::AddLocks(MeshBuilder& mesh) const {
    const std::string& style = look.hairStyle;
    const auto place = [](Vector3 drawn) { return OnHead(drawn.x, drawn.y, drawn.z); };
    const auto lock = [&](Vector3 root, Vector3 pull, Vector3 tip, float width, float endWidth, float flat, int steps) {
        mesh.Add({.root = place(root),
                  .pull = place(pull),
                  .tip = place(tip),
                  .width = width * POINT,
                  .endWidth = endWidth * POINT,
                  .color = look.hair,
                  .flat = flat,
                  .sides = 8,
                  .steps = steps});
    };
    /// The same light runs down what hangs from it.
    const auto hanging = [&](Vector3 root, Vector3 pull, Vector3 tip, float width, float endWidth) {
        lock(root, pull, tip, width, endWidth, 0.8f, 12);
        constexpr float FROM = 0.4f, TO = 0.75f;
        const auto on = [&](float a, float b) {
            return Mix(Mix(root, pull, a), Mix(pull, tip, a), b) + Vector3{0.5f, 0, -0.7f} * width;
        };
        const std::size_t first = mesh.Vertices().size();
        const float whole = (tip - root).Length() * POINT;
        mesh.outline = 0;
        mesh.Add({.root = place(on(FROM, FROM)),
                  .pull = place(on(FROM, TO)),
                  .tip = place(on(TO, TO)),
                  .width = 0.24f * width * POINT,
                  .color = Shine(look),
                  .flat = 0.6f,
                  .steps = 6});
        mesh.outline = 1;
        for (std::size_t i = first; i < mesh.Vertices().size(); i++) {
            const float part = (mesh.Vertices()[i].position - place(root)).Length() / whole;
            mesh.Vertices()[i].sway = part * part * whole;
        }
    };
    const bool isShort = style == "short" || style == "spiky" || style == "crest";
    for (const float side : {-1.0f, 1.0f}) {
        if (!isShort && style != "bob") // beside the face
            lock({side * 128, 480, 50}, {side * 186, 620, 122}, {side * 132, style == "long" ? 1010.0f : 850.0f, 132},
                 36, 30, 0.7f, 8);
        if (style == "twin") {
            hanging({side * 150, 455, -40}, {side * 420, 240, -70}, {side * 262, 1230, -90}, 74, 66);
            lock({side * 150, 460, -30}, {side * 300, 380, -20}, {side * 330, 1090, -40}, 48, 44, 0.8f, 12);
            mesh.Ball(OnHead(side * 178, 446, -40), Vector3{24, 32, 32} * POINT, look.metal, {}, 10, 6);
        }
    }
    if (style == "tail") {
        const float behind = look.extra == "cape" ? 110 : 0; // which it would sink into
        hanging({30, 400, -150}, {230, 120, -430 - behind}, {190, 1150, -330 - behind}, 80, 74);
        lock({30, 410, -150}, {320, 240, -330 - behind}, {300, 990, -270 - behind}, 54, 50, 0.8f, 12);
        mesh.Ball(OnHead(36, 386, -186), Vector3{34, 34, 30} * POINT, look.metal, {}, 10, 6);
    }
    if (style == "bun")
        mesh.Ball(OnHead(0, 290, -70), Vector3{86, 76, 80} * POINT, look.hair, {}, 14, 9);
    const auto spike = [&](float aside, float back, float reach, float width) {
        // From the middle of the head outwards, the tip a little lower, and more so at the temples
        const float drop = 26 + 40 * Ramp(0.8f, 1.2f, std::abs(aside));
        const Vector3 way{std::sin(aside), std::cos(aside) * std::cos(back), -std::cos(aside) * std::sin(back)};
        const auto on = [&](float length, float sink) {
            return Vector3{way.x * length, 506 - way.y * length + sink, way.z * length};
        };
        lock(on(120, 0), on(reach * 0.8f, -14), on(reach, drop), width, 0, 0.8f, 4);
    };
    /// Behind, they lie on the head like feathers, and only their tips stand off.
    const auto feather = [&](float around, float down, float reach, float width) {
        const auto on = [&](float bend, float length) {
            return Vector3{std::sin(bend) * std::sin(around) * length, 506 - std::cos(bend) * length,
                           -std::sin(bend) * std::cos(around) * length};
        };
        lock(on(down, 150), on(down + 0.42f, reach - 10), on(down + 0.8f, reach), width, 0, 0.5f, 5);
    };
    if (style == "spiky") {
        for (const auto& [back, count, reach] : {std::tuple(-0.35f, 5, 262.0f), {0.25f, 7, 302.0f}})
            for (int i = 0; i < count; i++)
                spike(-1.35f + 2.7f * (static_cast<float>(i) + 0.5f) / static_cast<float>(count), back,
                      reach - (i % 2 ? 0.0f : 26.0f), 66);
        for (const auto& [down, count, reach] : {std::tuple(0.35f, 4, 262.0f), {0.75f, 5, 258.0f}, {1.15f, 6, 236.0f}})
            for (int i = 0; i < count; i++)
                feather(-1.45f + 2.9f * (static_cast<float>(i) + 0.5f) / static_cast<float>(count), down, reach, 56);
    }
    if (style == "crest") {
        for (int i = 0; i < 4; i++) // the first four stand side by side, as they are drawn
            for (const float side : {-0.29f, 0.29f}) {
                const float aside = side + (i % 2 ? 0.12f : -0.16f);
                spike(aside, -0.3f + 0.3f * static_cast<float>(i),
                      420 - 170 * std::abs(aside) - 20 * static_cast<float>(i / 2), 66);
            }
        for (const auto& [around, down] : {std::pair(-0.3f, 0.45f), {0.3f, 0.45f}, {0.0f, 0.8f}})
            feather(around, down, 290 - 40 * down, 62);
    }
}

std::shared_ptr<const SpaceMesh> ModelMaker::Hair() const {
    MeshBuilder mesh;
    AddCap(mesh);
    if (look.hairStyle != "spiky") // which has feathers there
        AddBackHair(mesh);
    if (look.hairStyle != "spiky" && !IsTied(look))
        AddUpperLocks(mesh);
    AddLocks(mesh);
    AddHeadwear(mesh);
    if (look.beard == "full")
        AddBeard(mesh);
    return mesh.Finish(MODEL_SCALE);
}
