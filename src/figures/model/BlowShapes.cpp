#include "figures/model/MagicShapes.hpp"

#include <array>
#include <cmath>

namespace {

/// Part of what a blade's cut leaves, along a circle: how far it is seen, and its edges in parts of the circle. It
/// reaches as far from ahead, both ways.
void AddSickle(MeshBuilder& mesh, float forwards, Color color, float from, float to, float outer, float inner,
               float reach = PI * 0.6f) {
    const auto edge = [=](float radius) {
        return [=](float part) {
            const float along = from + (to - from) * part, angle = reach * (1 - 2 * along);
            const float middle = (outer + inner) / 2; // the ends are points, and the far one is the longer
            const float here = middle + (radius - middle) * std::pow(Swelling(std::pow(part, 1.2f)), 1.2f);
            return Vector3{0, std::sin(angle) * here, std::cos(angle) * here + forwards};
        };
    };
    AddBand(mesh, 30, color, edge(outer), edge(inner));
}

void AddCrescent(MeshBuilder& mesh, float forwards) {
    AddSickle(mesh, forwards, LINE, 0, 1, 1.03f, 0.62f);
    AddSickle(mesh, forwards, LIGHT, 0.01f, 0.985f, 1, 0.66f);
    for (const auto& [from, to, outer, inner] :
         {std::array{0.3f, 0.92f, 0.62f, 0.555f}, {0.45f, 1.0f, 0.53f, 0.49f}, {0.12f, 0.5f, 1.12f, 1.08f}})
        AddSickle(mesh, forwards, LIGHT, from, to, outer, inner); // the blade tears the air beside it, too
    mesh.EndSection();
    AddSickle(mesh, forwards, LIGHT, 0.1f, 0.93f, 0.975f, 0.79f);
}

/// What a fan throws: thin, and drawn out to a point at both ends, with torn air behind it.
void AddBlade(MeshBuilder& mesh) {
    struct Arc {
        float forwards, reach, half; // reach in parts of a half circle
    };
    constexpr Arc ARCS[] = {{-1, 0.62f, 0.115f}, {-1.24f, 0.4f, 0.022f}, {-1.36f, 0.24f, 0.014f}};
    const auto arcs = [&](Color color, float wider, float line, float shorter) {
        for (const Arc& arc : ARCS) {
            const auto edge = [=](float side) {
                return [=](float part) {
                    const float angle = PI * arc.reach * shorter * (1 - 2 * part), swelling = Swelling(part);
                    const float half = arc.half * wider * std::pow(swelling, 1.4f) + line * std::sqrt(swelling);
                    const float radius = 1 + side * half;
                    return Vector3{0, std::sin(angle) * radius, std::cos(angle) * radius + arc.forwards};
                };
            };
            AddBand(mesh, 36, color, edge(1), edge(-1));
        }
    };
    arcs(LINE, 1, 0.022f, 1);
    arcs(LIGHT, 1, 0.002f, 0.99f);
    mesh.EndSection();
    arcs(LIGHT, 0.5f, 0, 0.8f);
}

/// What a heavy head leaves: short, with the air pressed together before it.
void AddBump(MeshBuilder& mesh) {
    constexpr float REACH = PI * 0.36f;
    AddSickle(mesh, -1, LINE, 0, 1, 1.05f, 0.72f, REACH);
    AddSickle(mesh, -1, LINE, 0.16f, 0.84f, 1.27f, 1.13f, REACH);
    AddSickle(mesh, -1, LIGHT, 0.025f, 0.975f, 1, 0.77f, REACH);
    AddSickle(mesh, -1, LIGHT, 0.19f, 0.81f, 1.23f, 1.17f, REACH);
    mesh.EndSection();
    AddSickle(mesh, -1, LIGHT, 0.12f, 0.9f, 0.96f, 0.86f, REACH);
}

/// Three arcs of wind, one behind the other.
void AddGust(MeshBuilder& mesh) {
    struct Arc {
        float forwards, from, to, radius;
    };
    constexpr Arc ARCS[] = {{-1, 0.06f, 0.94f, 1}, {-1.2f, 0.2f, 1, 0.8f}, {-1.42f, 0, 0.72f, 0.6f}};
    const auto arcs = [&](Color color, float half, float shorter) {
        for (const Arc& arc : ARCS)
            AddSickle(mesh, arc.forwards, color, arc.from + shorter, arc.to - shorter, arc.radius + half,
                      arc.radius - half);
    };
    arcs(LINE, 0.12f, 0);
    arcs(LIGHT, 0.085f, 0.02f);
    mesh.EndSection();
    arcs(LIGHT, 0.035f, 0.1f);
}

/// What a staff leaves: a ring of light that burst, with rays around it.
void AddHalo(MeshBuilder& mesh) {
    constexpr int RAYS = 10;
    const auto at = [](float angle, float radius) {
        return Vector3{0, std::cos(angle) * radius, std::sin(angle) * radius};
    };
    const auto ring = [&](Color color, float outer, float inner) {
        AddBand(
            mesh, 32, color, [=](float part) { return at(2 * PI * part, outer); },
            [=](float part) { return at(2 * PI * part, inner); });
    };
    const auto rays = [&](Color color, float wider) {
        for (int i = 0; i < RAYS; i++) {
            const float angle = 2 * PI * (static_cast<float>(i) + 0.5f) / RAYS, half = 0.13f + wider;
            const std::size_t first = mesh.AddCorner(at(angle - half, 0.74f - wider), color, {}, {0, 1, 0});
            mesh.AddCorner(at(angle + half, 0.74f - wider), color, {}, {0, 1, 0});
            mesh.AddCorner(at(angle, (i % 2 == 0 ? 1.3f : 1) + wider * 2.4f), color, {}, {0, 1, 0});
            mesh.Triangle(first, first + 1, first + 2);
        }
    };
    rays(LINE, 0.04f);
    ring(LINE, 0.66f, 0.36f);
    rays(LIGHT, 0);
    ring(LIGHT, 0.62f, 0.4f);
    mesh.EndSection();
    ring(LIGHT, 0.56f, 0.47f);
}

/// Flies ahead, with a torn tail. From all sides it has a line around it, a darker rim, and is white within.
void AddOrb(MeshBuilder& mesh) {
    constexpr int TONGUES = 7;
    constexpr Color RIM{0.62f, 0.6f, 0.8f, 1};
    const auto orb = [&](Color color, float radius, float tail, Vector3 middle) {
        for (int i = 0; i < TONGUES; i++) {
            const float angle = 2 * PI * static_cast<float>(i) / TONGUES, off = i % 2 ? 0.5f : 0.3f;
            const Vector3 aside = Vector3{std::cos(angle) * off, std::sin(angle) * off, 0} * radius;
            const float length = tail * (0.6f + 0.4f * Hash(i, 0)), wide = radius * 0.5f;
            mesh.Loft(
                {{middle + aside * 0.9f, wide, wide, color, {}, {0, 0, -1}},
                 {middle + aside + Vector3{0, 0, -length * 0.3f}, wide * 0.82f, wide * 0.82f, color, {}, {0, 0, -1}},
                 {middle + aside + Vector3{0, 0, -length * 0.65f}, wide * 0.42f, wide * 0.42f, color, {}, {0, 0, -1}},
                 {middle + aside * 1.2f + Vector3{0, 0, -length}, 0, 0, color, {}, {0, 0, -1}}},
                10, false);
        }
        mesh.Ball(middle, {radius, radius, radius}, color, {}, 28, 16);
    };
    orb(LINE, 1.08f, 3.1f, {});
    orb(RIM, 1, 2.9f, {});
    orb(LIGHT, 0.84f, 2.4f, {0, 0, 0.06f});
    mesh.EndSection();
    orb(LIGHT, 0.56f, 1.5f, {0, 0, 0.16f});
}

/// A single straight one, upright as a cut: a long point ahead, and a line of torn air on both sides.
void AddThrust(MeshBuilder& mesh) {
    const auto spike = [&](Color color, float high, float from, float to, float wide) {
        const auto edge = [=](float side) {
            return [=](float part) { // widest before its end
                return Vector3{0, high + side * wide * Swelling(std::pow(part, 2.4f)), from + (to - from) * part};
            };
        };
        AddBand(mesh, 24, color, edge(-1), edge(1));
    };
    constexpr float BESIDE = 0.27f;
    spike(LINE, 0, -1.55f, 0.36f, 0.165f);
    for (const float side : {-1.0f, 1.0f}) {
        spike(LINE, side * BESIDE, -1.1f, -0.06f, 0.062f);
        spike(LIGHT, side * BESIDE, -1.02f, -0.1f, 0.032f);
    }
    spike(LIGHT, 0, -1.45f, 0.3f, 0.13f);
    mesh.EndSection();
    spike(LIGHT, 0, -1.2f, 0.2f, 0.065f);
}

/// What one claw tears, from above downwards: wide, then thinner and thinner, with splinters at its edges.
void AddTear(MeshBuilder& mesh, Color color, float aside, float length, float width) {
    const auto edge = [=](float side) {
        return [=](float part) {
            const float torn =
                1 + 0.55f * (Hash(static_cast<int>(part * 14.5f) + static_cast<int>(side + 3), 0) - 0.5f);
            const float half = width * std::pow(Swelling(std::pow(part, 0.7f)), 0.8f) * torn;
            const float high = 1 - 2 * part;
            return Vector3{aside + 0.09f * (1 - high * high) + side * half, high * length, -0.2f * high * high};
        };
    };
    AddBand(mesh, 14, color, edge(-1), edge(1));
}

void AddClaws(MeshBuilder& mesh, float width) {
    constexpr float APART = 0.29f;
    const auto tears = [&](Color color, float wide, float longer) {
        for (int claw = -1; claw <= 1; claw++)
            AddTear(mesh, color, APART * static_cast<float>(claw) - 0.05f, (claw == 0 ? 1.08f : 0.86f) + longer, wide);
    };
    tears(LINE, width * 1.2f + 0.012f, 0.04f);
    tears(LIGHT, width, 0);
    mesh.EndSection();
    tears(LIGHT, width * 0.48f, -0.12f);
}

}

std::span<const MagicShape> BlowShapes() {
    static constexpr MagicShape SHAPES[] = {{"crescent", [](MeshBuilder& mesh) { AddCrescent(mesh, 0); }},
                                            {"cut", [](MeshBuilder& mesh) { AddCrescent(mesh, -1); }},
                                            {"claws", [](MeshBuilder& mesh) { AddClaws(mesh, 0.056f); }},
                                            {"scratches", [](MeshBuilder& mesh) { AddClaws(mesh, 0.032f); }},
                                            {"blade", AddBlade},
                                            {"bump", AddBump},
                                            {"gust", AddGust},
                                            {"thrust", AddThrust},
                                            {"halo", AddHalo},
                                            {"orb", AddOrb}};
    return SHAPES;
}
