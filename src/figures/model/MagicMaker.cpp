#include "figures/model/MagicMaker.hpp"

#include "figures/Numbers.hpp"
#include "figures/model/MeshBuilder.hpp"

#include <algorithm>
#include <cmath>
#include <functional>

namespace {

/// A band between two edges, each a way from 0 to 1, with how much is seen of them.
struct Edge {
    Vector3 place;
    float alpha;
};
void AddBand(MeshBuilder& mesh, int steps, const std::function<Edge(float)>& one,
             const std::function<Edge(float)>& other) {
    std::size_t last = 0;
    for (int i = 0; i <= steps; i++) {
        const float part = static_cast<float>(i) / static_cast<float>(steps);
        const Edge a = one(part), b = other(part);
        const std::size_t first = mesh.AddCorner(a.place, {1, 1, 1, a.alpha}, {}, {0, 1, 0});
        mesh.AddCorner(b.place, {1, 1, 1, b.alpha}, {}, {0, 1, 0});
        if (i > 0)
            mesh.Quad(last, first, first + 1, last + 1);
        last = first;
    }
}

/// Thin at both ends.
float Swelling(float part) {
    return std::sin(PI * part);
}

/// Always the same for one number, from 0 to 1.
float Uneven(int number) {
    const float value = std::sin(static_cast<float>(number) * 12.9898f) * 43758.547f;
    return value - std::floor(value);
}

/// Part of a sickle whose back is a circle: from its edge inwards, in parts of its width.
void AddSickle(MeshBuilder& mesh, float aside, float width, float from, float to, float inwards) {
    constexpr float REACH = PI * 0.62f; // from ahead, both ways
    const auto edge = [=](float share, float alpha) {
        return [=](float part) {
            const float angle = REACH * (2 * part - 1), radius = 1 - width * Swelling(part) * share;
            return Edge{{aside, std::sin(angle) * radius, std::cos(angle) * radius}, alpha};
        };
    };
    AddBand(mesh, 28, edge(from, 1), edge(to, inwards));
}

void AddCrescent(MeshBuilder& mesh) {
    AddSickle(mesh, 0, 0.46f, 0, 0.55f, 0.85f);
    AddSickle(mesh, 0, 0.46f, 0.55f, 1, 0);
    mesh.EndSection();
    AddSickle(mesh, 0, 0.46f, 0.08f, 0.34f, 1);
}

void AddClaws(MeshBuilder& mesh) {
    for (const float inner : {0.1f, 0.034f})
        for (int claw = -1; claw <= 1; claw++) {
            const auto edge = [=](float side) {
                return [=](float part) {
                    const float across = 0.36f * static_cast<float>(claw) + side * inner * Swelling(part);
                    const float longer = claw == 0 ? 1 : 0.82f, bow = 0.16f * Swelling(part);
                    return Edge{{0, (1 - 2 * part) * longer, across + bow}, 1};
                };
            };
            AddBand(mesh, 14, edge(-1), edge(1));
            if (claw == 1 && inner > 0.05f)
                mesh.EndSection();
        }
}

/// Blades around a circle that bend outwards, uneven as a splash.
void AddTeeth(MeshBuilder& mesh, int count, float radius, float lean, float height, float wide) {
    constexpr int STEPS = 5;
    for (int i = 0; i < count; i++) {
        const float step = 2 * PI / static_cast<float>(count),
                    angle = step * (static_cast<float>(i) + 0.4f * Uneven(i));
        const float high = height * (i % 2 ? 0.4f + 0.25f * Uneven(i) : 0.75f + 0.25f * Uneven(i));
        const auto edge = [=](float side) {
            return [=](float part) {
                const float far = radius + lean * high / height * part * part, turn = angle + 0.2f * step * part;
                const float around = turn + side * step * wide * (1 - part) * (1 - 0.35f * part);
                return Edge{{std::cos(around) * far, high * part * (1.25f - 0.25f * part), std::sin(around) * far}, 1};
            };
        };
        AddBand(mesh, STEPS, edge(-1), edge(1));
    }
}

void AddCrown(MeshBuilder& mesh) {
    AddTeeth(mesh, 11, 0.78f, 0.5f, 1, 0.5f);
    const auto ground = [](float radius, float alpha) {
        return [=](float part) {
            return Edge{{std::cos(2 * PI * part) * radius, 0.02f, std::sin(2 * PI * part) * radius}, alpha};
        };
    };
    AddBand(mesh, 32, ground(0.35f, 0), ground(0.75f, 0.8f));
    mesh.EndSection();
    AddTeeth(mesh, 11, 0.775f, 0.4f, 0.8f, 0.22f);
}

/// The ground breaks open: jagged ways from its middle, each with a branch.
void AddCracks(MeshBuilder& mesh) {
    constexpr int WAYS = 9, BENDS = 5;
    const auto way = [&](Vector3 from, float angle, float length, float wide, int number) {
        std::vector<Vector3> places{from};
        for (int i = 1; i <= BENDS; i++) {
            const float bent = angle + (i % 2 ? 0.42f : -0.42f) * (0.6f + 0.8f * Uneven(number * 7 + i));
            places.push_back(places.back() + Vector3{std::cos(bent), 0, std::sin(bent)} * (length / BENDS));
        }
        const auto edge = [&](float side) {
            return [&, side](float part) {
                const float across = side * wide * (1 - part);
                const Vector3 place = places[static_cast<std::size_t>(part * BENDS + 0.5f)];
                return Edge{place + Vector3{-std::sin(angle), 0, std::cos(angle)} * across, 1};
            };
        };
        AddBand(mesh, BENDS, edge(-1), edge(1));
        return places[2];
    };
    for (const float inner : {0.062f, 0.026f}) {
        for (int i = 0; i < WAYS; i++) {
            const float angle = 2 * PI * (static_cast<float>(i) + 0.5f * Uneven(i)) / WAYS;
            const float length = 0.68f + 0.32f * Uneven(i + 20);
            const Vector3 fork = way({0, 0.03f, 0}, angle, length, inner, i);
            way(fork, angle + (i % 2 ? 0.8f : -0.8f), length * 0.4f, inner * 0.6f, i + 40);
        }
        if (inner > 0.05f)
            mesh.EndSection();
    }
}

/// Both ends of its head, as the weapon itself lies in a hand.
void AddHammer(MeshBuilder& mesh) {
    const Vector3 along = Vector3{0.18f, 0.42f, 0.9f}.Normalized(), aside = Cross(along, {0, 1, 0}).Normalized();
    constexpr Color LIGHT{1, 1, 1, 1};
    for (const bool isWithin : {false, true}) {
        const float from = isWithin ? 0.16f : 0.115f, to = isWithin ? 0.178f : 0.17f, wide = isWithin ? 0.062f : 0.1f;
        for (const float end : {-1.0f, 1.0f})
            mesh.Loft({{along * 0.54f + aside * (end * from), wide, wide, LIGHT, {}, aside, 1},
                       {along * 0.54f + aside * (end * to), wide, wide, LIGHT, {}, aside, 1}},
                      12);
        if (!isWithin)
            mesh.EndSection();
    }
}

void AddPillar(MeshBuilder& mesh) {
    const auto wall = [&](float radius, float foot, float head) {
        const auto at = [=](float high, float alpha) {
            return [=](float part) {
                const float wide = radius * (1 + 0.25f * (1 - high) * (1 - high)); // wider where it meets the ground
                return Edge{{std::cos(2 * PI * part) * wide, high, std::sin(2 * PI * part) * wide}, alpha};
            };
        };
        AddBand(mesh, 24, at(0, foot), at(0.12f, foot));
        AddBand(mesh, 24, at(0.12f, foot), at(1, head));
    };
    wall(1, 0.42f, 0.3f);
    wall(0.78f, 0.6f, 0.5f);
    mesh.EndSection();
    wall(0.5f, 1, 0.9f);
}

void AddWhirl(MeshBuilder& mesh) {
    constexpr int BANDS = 5;
    for (const float width : {0.13f, 0.035f}) {
        for (int band = 0; band < BANDS; band++) {
            const auto edge = [=](float side) {
                return [=](float part) {
                    const float high = 0.85f * part + 0.03f * static_cast<float>(band);
                    const float angle = 2 * PI * (static_cast<float>(band) / BANDS + 1.15f * part);
                    const float radius = 0.4f + 0.6f * high; // a funnel
                    return Edge{{std::cos(angle) * radius, high + side * width * 0.5f * Swelling(part),
                                 std::sin(angle) * radius},
                                0.9f};
                };
            };
            AddBand(mesh, 26, edge(-1), edge(1));
        }
        if (width > 0.1f)
            mesh.EndSection();
    }
}

void AddLance(MeshBuilder& mesh) {
    const auto cone = [&](float radius, float from, float to, float alpha, float end) {
        const auto at = [=](float along, float wide, float seen) {
            return [=](float part) {
                return Edge{{std::cos(2 * PI * part) * wide, std::sin(2 * PI * part) * wide, along}, seen};
            };
        };
        const float middle = to - (to - from) * 0.3f;
        AddBand(mesh, 16, at(to, 0, alpha), at(middle, radius, alpha));
        AddBand(mesh, 16, at(middle, radius, alpha), at(from, radius * 0.3f, end));
    };
    cone(0.2f, -1.6f, 1, 0.85f, 0);
    mesh.EndSection();
    cone(0.09f, -1.1f, 0.96f, 1, 0.2f);
}

/// The air parts before a lance.
void AddRings(MeshBuilder& mesh) {
    for (const float part : {1.0f, 0.35f}) {
        for (int i = 0; i < 3; i++) {
            const auto edge = [i](float wider) {
                return [=](float along) {
                    const float radius = 0.34f + 0.18f * static_cast<float>(i) + wider, angle = 2 * PI * along;
                    const float back = 0.25f - 0.5f * static_cast<float>(i) - wider * 1.6f;
                    return Edge{{std::cos(angle) * radius, std::sin(angle) * radius, back}, 1};
                };
            };
            AddBand(mesh, 28, edge(0), edge(0.07f * part));
        }
        if (part == 1)
            mesh.EndSection();
    }
}

/// A fan of thrusts, faster than the eye.
void AddNeedles(MeshBuilder& mesh) {
    constexpr int COUNT = 9;
    for (const float part : {1.0f, 0.5f}) {
        for (int i = 1; i <= COUNT; i++) {
            const float turn = 2.39996f * static_cast<float>(i), off = 0.44f * std::sqrt(static_cast<float>(i) / COUNT);
            const Vector3 way = Vector3{std::cos(turn) * off, std::sin(turn) * off, 1}.Normalized();
            const float start = 0.3f * Uneven(i), end = 0.8f + 0.2f * Uneven(i + 9), wide = 0.022f * part;
            const float thick = end - 0.22f;
            mesh.Loft({{way * (start + 0.1f * (1 - part)), 0, 0, {1, 1, 1, 1}, {}, way},
                       {way * thick, wide, wide, {1, 1, 1, 1}, {}, way},
                       {way * (end - 0.05f * (1 - part)), 0, 0, {1, 1, 1, 1}, {}, way}},
                      4, false);
        }
        if (part == 1)
            mesh.EndSection();
    }
}

void AddStar(MeshBuilder& mesh) {
    constexpr int SPIKES = 22;
    for (const bool isWithin : {false, true}) {
        for (int i = 0; i < SPIKES; i++) { // evenly over a ball
            const float high = 1 - 2 * (static_cast<float>(i) + 0.5f) / SPIKES,
                        angle = 2.39996f * static_cast<float>(i);
            const float flat = std::sqrt(1 - high * high);
            const Vector3 way{std::cos(angle) * flat, high, std::sin(angle) * flat};
            const float length = (0.5f + 0.5f * Uneven(i)) * (isWithin ? 0.62f : 1), wide = isWithin ? 0.05f : 0.11f;
            mesh.Loft({{{}, wide, wide, {1, 1, 1, 1}, {}, way}, {way * length, 0, 0, {1, 1, 1, 1}, {}, way}}, 3, false);
        }
        if (!isWithin)
            mesh.EndSection();
    }
}

}

std::shared_ptr<const SpaceMesh> MakeMagic(const std::string& name) {
    MeshBuilder mesh;
    if (name == "crescent")
        AddCrescent(mesh);
    else if (name == "claws")
        AddClaws(mesh);
    else if (name == "crown")
        AddCrown(mesh);
    else if (name == "cracks")
        AddCracks(mesh);
    else if (name == "hammer")
        AddHammer(mesh);
    else if (name == "pillar")
        AddPillar(mesh);
    else if (name == "whirl")
        AddWhirl(mesh);
    else if (name == "lance")
        AddLance(mesh);
    else if (name == "needles")
        AddNeedles(mesh);
    else if (name == "rings")
        AddRings(mesh);
    else if (name == "star")
        AddStar(mesh);
    else
        return nullptr;
    return mesh.Finish();
}
