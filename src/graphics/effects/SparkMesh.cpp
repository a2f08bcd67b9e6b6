#include "graphics/effects/SparkMesh.hpp"

#include <algorithm>
#include <cmath>
#include <limits>

namespace {

constexpr std::uint16_t LOW = 0, MIDDLE = 32768, HIGH = 65535; // of a corner's uv
constexpr std::size_t MOST = std::numeric_limits<std::uint16_t>::max();

std::array<std::uint8_t, 4> ToBytes(Color color) {
    const auto toByte = [](float part) { return std::uint8_t(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
    return {toByte(color.r), toByte(color.g), toByte(color.b), toByte(color.a)};
}

}

std::size_t SparkMesh::AddCorner(Vector3 place, Color color) {
    parts.vertices.push_back(
        {.position = place, .normal = {}, .color = ToBytes(color), .skin = {}, .uv = {MIDDLE, MIDDLE}, .sway = 0});
    return parts.vertices.size() - 1;
}

void SparkMesh::AddIndices(std::size_t a, std::size_t b, std::size_t c) {
    if (parts.vertices.size() <= MOST)
        for (const std::size_t index : {a, b, c})
            parts.indices.push_back(std::uint16_t(index));
}

void SparkMesh::Add(Vector3 middle, Vector3 halfLength, float halfWidth, Color color, std::uint8_t shape) {
    const std::size_t first = parts.vertices.size();
    constexpr std::array<std::array<std::uint16_t, 2>, 4> CORNERS{{{LOW, LOW}, {LOW, HIGH}, {HIGH, HIGH}, {HIGH, LOW}}};
    for (const auto& corner : CORNERS)
        parts.vertices.push_back({.position = middle,
                                  .normal = halfLength,
                                  .color = ToBytes(color),
                                  .skin = {shape, 0, 0, 0},
                                  .uv = corner,
                                  .sway = halfWidth});
    AddIndices(first, first + 1, first + 2);
    AddIndices(first, first + 2, first + 3);
}

void SparkMesh::AddRibbon(const std::vector<Edge>& edges) {
    constexpr std::size_t CORNERS = 3;
    for (std::size_t i = 0; i < edges.size(); i++) {
        const auto& [from, ridge, to, color] = edges[i];
        const Color out{color.r, color.g, color.b, 0};
        const std::size_t first = AddCorner(from, out);
        AddCorner(ridge, color);
        AddCorner(to, out);
        for (std::size_t here = first; i > 0 && here < first + CORNERS - 1; here++) {
            AddIndices(here - CORNERS, here - CORNERS + 1, here + 1);
            AddIndices(here - CORNERS, here + 1, here);
        }
    }
}

void SparkMesh::AddTriangle(Vector3 a, Vector3 b, Vector3 c, Color color) {
    const std::size_t first = AddCorner(a, color), second = AddCorner(b, color);
    AddIndices(first, second, AddCorner(c, color));
}

std::shared_ptr<const SpaceMesh> SparkMesh::Finish() {
    if (parts.indices.empty())
        return nullptr;
    parts.sectionEnds = {parts.indices.size()};
    return std::make_shared<const SpaceMesh>(std::move(parts));
}
