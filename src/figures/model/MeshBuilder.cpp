#include "figures/model/MeshBuilder.hpp"

#include "figures/Numbers.hpp"

#include <algorithm>
#include <cmath>
#include <map>
#include <stdexcept>

namespace {

std::uint8_t Byte(float part) {
    return static_cast<std::uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f);
}

}

std::size_t MeshBuilder::AddCorner(Vector3 place, Color color, Joint joint, Vector3 normal) {
    parts.vertices.push_back({.position = place,
                              .normal = normal,
                              .color = {Byte(color.r), Byte(color.g), Byte(color.b), Byte(color.a)},
                              .skin = {joint.first, joint.second, Byte(joint.share), Byte(outline)}});
    return parts.vertices.size() - 1;
}

void MeshBuilder::Triangle(std::size_t a, std::size_t b, std::size_t c) {
    for (const std::size_t index : {a, b, c})
        parts.indices.push_back(static_cast<std::uint16_t>(index));
}

void MeshBuilder::Quad(std::size_t a, std::size_t b, std::size_t c, std::size_t d) {
    Triangle(a, b, c);
    Triangle(a, c, d);
}

void MeshBuilder::JoinPairs(std::size_t first) {
    for (; first + 3 < parts.vertices.size(); first += 2)
        Quad(first, first + 2, first + 3, first + 1);
}

void MeshBuilder::Loft(const std::vector<Ring>& given, int sides, bool isClosed) {
    const std::size_t first = parts.vertices.size(), firstIndex = parts.indices.size();
    std::vector<Ring> rings;
    for (const Ring& ring : given) {
        if (!rings.empty() && rings.back().color != ring.color) {
            rings.push_back(ring);
            rings.back().color = rings[rings.size() - 2].color;
        }
        rings.push_back(ring);
    }
    // One direction for all rings, or the form would twist between them
    Vector3 steepest;
    for (const Ring& ring : rings) {
        const Vector3 along = ring.along.Normalized();
        steepest = {0, std::max(steepest.y, std::abs(along.y)), std::max(steepest.z, std::abs(along.z))};
    }
    const bool isLevel = steepest.z > 0.9f && steepest.y < steepest.z;
    for (const Ring& ring : rings) {
        const Vector3 along = ring.along.Normalized();
        const Vector3 side = Cross(along, isLevel ? Vector3{0, -1, 0} : Vector3{0, 0, 1}).Normalized();
        const Vector3 front = Cross(side, along);
        for (int i = 0; i < sides; i++) {
            const float angle = 2 * PI * static_cast<float>(i) / static_cast<float>(sides);
            const float x = std::cos(angle), y = std::sin(angle);
            const float corner = std::min(1 / std::max(std::abs(x), std::abs(y)), 1.25f);
            const float reach = 1 + (corner - 1) * ring.square;
            AddCorner(ring.center + side * (x * ring.side * reach) + front * (y * ring.front * reach), ring.color,
                      ring.joint);
        }
    }
    const auto count = static_cast<std::size_t>(sides);
    const auto corner = [&](std::size_t ring, std::size_t i) { return first + ring * count + i % count; };
    for (std::size_t ring = 0; ring + 1 < rings.size(); ring++)
        for (std::size_t i = 0; i < count; i++)
            Quad(corner(ring, i), corner(ring + 1, i), corner(ring + 1, i + 1), corner(ring, i + 1));
    for (const bool isEnd : {false, true}) {
        if (!isClosed)
            break;
        const std::size_t ring = isEnd ? rings.size() - 1 : 0;
        const std::size_t middle = AddCorner(rings[ring].center, rings[ring].color, rings[ring].joint);
        for (std::size_t i = 0; i < count; i++)
            isEnd ? Triangle(corner(ring, i + 1), corner(ring, i), middle)
                  : Triangle(corner(ring, i), corner(ring, i + 1), middle);
    }
    Smooth(first, firstIndex);
}

void MeshBuilder::Ball(Vector3 center, Vector3 radii, Color color, Joint joint, int sides, int rows) {
    std::vector<Ring> rings;
    for (int i = 0; i <= rows; i++) {
        const float angle = PI * (static_cast<float>(i) / static_cast<float>(rows) - 0.5f);
        const float wide = std::max(std::cos(angle), 0.02f);
        rings.push_back(
            {center + Vector3{0, std::sin(angle) * radii.y, 0}, radii.x * wide, radii.z * wide, color, joint});
    }
    Loft(rings, sides);
}

void MeshBuilder::Add(const Lock& lock) {
    const std::size_t first = parts.vertices.size();
    std::vector<Ring> rings;
    for (int i = 0; i <= lock.steps; i++) {
        const float part = static_cast<float>(i) / static_cast<float>(lock.steps);
        const Vector3 place = Mix(Mix(lock.root, lock.pull, part), Mix(lock.pull, lock.tip, part), part);
        const float full = (0.3f + 0.7f * std::min(part * 3, 1.0f)) * std::sqrt(1 - part * part * part);
        const float width = std::max(0.003f, (lock.width + (lock.endWidth - lock.width) * part) * full);
        rings.push_back({place, width, width * lock.flat, lock.color, lock.joint,
                         Mix(lock.pull - lock.root, lock.tip - lock.pull, part)});
    }
    Loft(rings, lock.sides);
    const float length = (lock.tip - lock.root).Length();
    for (std::size_t i = first; i < parts.vertices.size(); i++) {
        const float part = std::min((parts.vertices[i].position - lock.root).Length() / length, 1.0f);
        parts.vertices[i].sway = part * part * length * sway;
    }
}

void MeshBuilder::Box(Vector3 center, Vector3 half, Color color) {
    const std::array<Vector3, 3> edges{Vector3{half.x, 0, 0}, {0, half.y, 0}, {0, 0, half.z}};
    for (std::size_t axis = 0; axis < 3; axis++)
        for (const float sign : {-1.0f, 1.0f}) {
            const std::size_t first = parts.vertices.size(), firstIndex = parts.indices.size();
            const Vector3 out = edges[axis] * sign, a = edges[(axis + 1) % 3], b = edges[(axis + 2) % 3] * sign;
            for (const Vector3 corner : {a * -1 - b, a - b, a + b, b - a})
                AddCorner(center + out + corner, color);
            Quad(first, first + 1, first + 2, first + 3);
            Smooth(first, firstIndex);
        }
}

void MeshBuilder::Add(const Sheet& sheet) {
    const auto columns = static_cast<std::size_t>(sheet.columns), rows = static_cast<std::size_t>(sheet.rows);
    const std::size_t quads = sheet.isRound ? columns : columns - 1;
    const auto addSide = [&](bool isInside) {
        const std::size_t first = parts.vertices.size(), firstIndex = parts.indices.size();
        for (std::size_t column = 0; column < columns; column++)
            for (std::size_t row = 0; row <= rows; row++) {
                const float down = static_cast<float>(row) / static_cast<float>(rows);
                const int index = static_cast<int>(column);
                AddCorner(sheet.at(index, down), isInside ? sheet.inside : sheet.color, sheet.joint);
                parts.vertices.back().sway = sheet.sway ? sheet.sway(index, down) * sway : 0;
            }
        const auto corner = [=](std::size_t column, std::size_t row) {
            return first + column % columns * (rows + 1) + row;
        };
        for (std::size_t column = 0; column < quads; column++)
            for (std::size_t row = 0; row < rows; row++) {
                const std::size_t a = corner(column, row), b = corner(column + 1, row), c = corner(column + 1, row + 1),
                                  d = corner(column, row + 1);
                isInside ? Quad(a, b, c, d) : Quad(a, d, c, b);
            }
        Smooth(first, firstIndex);
        return corner;
    };
    addSide(false);
    const auto corner = addSide(true);
    // The line along the edges is the inner side, which looks out beyond the outer one.
    for (std::size_t column = 0; column < columns; column++)
        for (std::size_t row = 0; row <= rows; row++) {
            SpaceVertex& inner = parts.vertices[corner(column, row)];
            const bool isAside = !sheet.isRound && (column == 0 || column + 1 == columns),
                       isEdge = row == rows || isAside;
            inner.position += inner.normal * (row == rows ? 0 : sheet.thickness);
            inner.skin[3] = isEdge ? Byte(outline) : 0;
            const auto awayFrom = [&](std::size_t otherColumn, std::size_t otherRow) {
                return (inner.position - parts.vertices[corner(otherColumn, otherRow)].position).Normalized();
            };
            if (isEdge)
                inner.normal = ((row == rows ? awayFrom(column, row - 1) : Vector3()) +
                                (isAside ? awayFrom(column == 0 ? 1 : column - 1, row) : Vector3()))
                                   .Normalized();
        }
}

void MeshBuilder::Smooth(std::size_t firstCorner, std::size_t firstIndex) {
    const auto key = [](Vector3 place) {
        constexpr float FINEST = 20000;
        return std::array{std::lround(place.x * FINEST), std::lround(place.y * FINEST), std::lround(place.z * FINEST)};
    };
    std::map<std::array<long, 3>, Vector3> sums;
    for (std::size_t i = firstIndex; i + 2 < parts.indices.size(); i += 3) {
        const Vector3 a = parts.vertices[parts.indices[i]].position, b = parts.vertices[parts.indices[i + 1]].position,
                      c = parts.vertices[parts.indices[i + 2]].position;
        const Vector3 normal = Cross(b - a, c - a);
        for (const Vector3 place : {a, b, c})
            sums[key(place)] += normal;
    }
    for (std::size_t i = firstCorner; i < parts.vertices.size(); i++)
        parts.vertices[i].normal = sums[key(parts.vertices[i].position)].Normalized();
}

std::shared_ptr<const SpaceMesh> MeshBuilder::Finish(float scale, std::vector<Bone> bones,
                                                     std::shared_ptr<const Texture> picture) {
    constexpr std::size_t MOST = 65535; // that an index can tell
    if (parts.vertices.size() > MOST)
        throw std::runtime_error("a mesh with too many corners");
    for (SpaceVertex& vertex : parts.vertices) {
        vertex.position = vertex.position * scale;
        vertex.sway *= scale;
    }
    for (Bone& bone : bones)
        bone.rest = bone.rest * scale;
    if (parts.sectionEnds.empty() || parts.sectionEnds.back() != parts.indices.size())
        EndSection();
    parts.bones = std::move(bones);
    parts.picture = std::move(picture);
    return std::make_shared<const SpaceMesh>(std::move(parts));
}
