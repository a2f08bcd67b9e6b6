#pragma once

#include "engine/drawing/SpaceMesh.hpp"

/// What "Spark.glsl" draws, made anew in each frame.
class SparkMesh {
public:
    /// Faces the camera. A long one leads both ways from its middle.
    void Add(Vector3 middle, Vector3 halfLength, float halfWidth, Color color, std::uint8_t shape);
    /// From edge to edge. Each is brightest on its ridge, and goes out towards its two ends.
    struct Edge {
        Vector3 from, ridge, to;
        Color color;
    };
    void AddRibbon(const std::vector<Edge>& edges);
    void AddTriangle(Vector3 a, Vector3 b, Vector3 c, Color color);

    /// Nothing when nothing was added.
    std::shared_ptr<const SpaceMesh> Finish();

private:
    std::size_t AddCorner(Vector3 place, Color color);
    void AddIndices(std::size_t a, std::size_t b, std::size_t c);

    SpaceMesh::Parts parts;
};
