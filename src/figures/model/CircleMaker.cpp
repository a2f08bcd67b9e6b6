#include "figures/model/CircleMaker.hpp"

#include "figures/Numbers.hpp"
#include "figures/model/MeshBuilder.hpp"

#include <array>
#include <cmath>

std::shared_ptr<const SpaceMesh> MakeShadow() {
    constexpr std::size_t SIDES = 24;
    MeshBuilder mesh;
    const auto add = [&](float radius, float angle, float alpha) {
        const float x = std::cos(angle) * radius, z = std::sin(angle) * radius, along = (x + z) * 0.7071f,
                    aside = (x - z) * 0.7071f;
        const float longer = along * 1.25f + 0.42f * radius, across = aside * 0.72f; // away from the light
        mesh.AddCorner({(longer + across) * 0.7071f, 0, (longer - across) * 0.7071f}, {0.20f, 0.13f, 0.36f, alpha}, {},
                       {0, 1, 0});
    };
    add(0, 0, 0.62f);
    for (const auto& [radius, alpha] : {std::pair(0.62f, 0.5f), {0.9f, 0.0f}})
        for (std::size_t i = 0; i < SIDES; i++)
            add(radius, 2 * PI * static_cast<float>(i) / SIDES, alpha);
    for (std::size_t i = 1; i <= SIDES; i++) {
        const std::size_t next = i % SIDES + 1;
        mesh.Triangle(0, next, i);
        mesh.Quad(i, next, next + SIDES, i + SIDES);
    }
    return mesh.Finish();
}

std::shared_ptr<const SpaceMesh> MakeMagicCircle() {
    constexpr std::size_t SIDES = 48, POINTS = 8;
    constexpr float HEIGHT = 0.03f; // above the ground
    MeshBuilder mesh;
    const auto at = [](float radius, float part) {
        return Vector3{std::cos(2 * PI * part) * radius, HEIGHT, std::sin(2 * PI * part) * radius};
    };
    const auto addLine = [&](Vector3 a, Vector3 b, Vector3 c, Vector3 d, float alpha) {
        const std::size_t first = mesh.Vertices().size();
        for (const Vector3 place : {a, b, c, d})
            mesh.AddCorner(place, {1, 1, 1, alpha}, {}, {0, 1, 0});
        mesh.Quad(first, first + 1, first + 2, first + 3);
    };
    for (const auto& [inner, outer, alpha] : {std::array{0.93f, 1.0f, 0.9f}, {0.84f, 0.87f, 0.7f}, {0.3f, 0.34f, 0.7f}})
        for (std::size_t i = 0; i < SIDES; i++) {
            const float from = static_cast<float>(i) / SIDES, to = static_cast<float>(i + 1) / SIDES;
            addLine(at(inner, from), at(inner, to), at(outer, to), at(outer, from), alpha);
        }
    // A star between the rings, each side of it a thin line
    for (std::size_t i = 0; i < POINTS; i++) {
        const float from = static_cast<float>(i) / POINTS, to = static_cast<float>(i + 3) / POINTS;
        addLine(at(0.80f, from), at(0.80f, to), at(0.84f, to), at(0.84f, from), 0.5f);
    }
    return mesh.Finish();
}
