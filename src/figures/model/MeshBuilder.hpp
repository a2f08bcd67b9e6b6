#pragma once

#include "engine/drawing/SpaceMesh.hpp"

#include <functional>

// What light does to a corner, as its colour's alpha tells the shaders.
inline Color Glowing(Color color) {
    return {color.r, color.g, color.b, 0.25f};
}
inline Color Unlit(Color color) {
    return {color.r, color.g, color.b, 0};
}
inline Color Darker(Color color, float rest) {
    return {color.r * rest, color.g * rest, color.b * rest, color.a};
}

/// The bones that a corner follows.
struct Joint {
    std::uint8_t first = 0, second = 0;
    float share = 0; // of the second one
};

/// A cross-section of something long or round.
struct Ring {
    Vector3 center;
    float side, front; // half its width and half its depth
    Color color;
    Joint joint{};
    Vector3 along{0, 1, 0}; // to the next ring
    float square = 0;       // 0 is round, 1 has corners
};

/// Makes the corners and triangles of a mesh.
class MeshBuilder {
public:
    float outline = 1; // of what is added from now on
    float sway = 1;    // how much the ends of locks follow

    /// A skin around the rings. Colours change at once, not from ring to ring.
    void Loft(const std::vector<Ring>& rings, int sides = 12, bool isClosed = true);
    void Ball(Vector3 center, Vector3 radii, Color color, Joint joint = {}, int sides = 12, int rows = 8);
    /// Hair, a horn or a ribbon along a curve, thick at its root.
    struct Lock {
        Vector3 root, pull, tip;
        float width, endWidth = 0;
        Color color;
        Joint joint{};
        float flat = 0.6f; // its depth, in parts of the width
        int sides = 7, steps = 6;
    };
    void Add(const Lock& lock);
    void Box(Vector3 center, Vector3 half, Color color);
    /// Thin hair or cloth: a grid from the upper edge to the lower one, with a line along that. The columns run from
    /// the front to the character's right.
    struct Sheet {
        int columns, rows;
        bool isRound; // the last column lies beside the first
        float thickness = 0.006f;
        Color color, inside;
        Joint joint{};
        std::function<Vector3(int column, float down)> at;
        std::function<float(int column, float down)> sway{};
    };
    void Add(const Sheet& sheet);

    std::size_t AddCorner(Vector3 place, Color color, Joint joint = {}, Vector3 normal = {});
    void Triangle(std::size_t a, std::size_t b, std::size_t c);
    void Quad(std::size_t a, std::size_t b, std::size_t c, std::size_t d);
    /// A band through all pairs of corners that were added since there were so many.
    void JoinPairs(std::size_t first);

    /// What follows is drawn with the next material.
    void EndSection() { parts.sectionEnds.push_back(parts.indices.size()); }
    std::vector<SpaceVertex>& Vertices() { return parts.vertices; }
    std::vector<std::uint16_t>& Indices() { return parts.indices; }

    std::shared_ptr<const SpaceMesh> Finish(float scale = 1, std::vector<Bone> bones = {},
                                            std::shared_ptr<const Texture> picture = nullptr);

private:
    /// Normals from the triangles; corners of one place share theirs, or outlines tear.
    void Smooth(std::size_t firstCorner, std::size_t firstIndex);

    SpaceMesh::Parts parts;
};
