#include "engine/drawing/ClipMesh.hpp"

#include <utility>

namespace {

Vertex MixVertices(const Vertex& a, const Vertex& b, float part) {
    return {a.position + (b.position - a.position) * part, a.uv + (b.uv - a.uv) * part, Mix(a.color, b.color, part)};
}

/// Keeps what lies on the inner side of one edge, where `inside` is positive.
template <class Inside>
void CutAtEdge(std::vector<Vertex>& polygon, const Inside& inside) {
    std::vector<Vertex> kept;
    for (std::size_t i = 0; i < polygon.size(); i++) {
        const Vertex &from = polygon[i], &to = polygon[(i + 1) % polygon.size()];
        const float a = inside(from.position), b = inside(to.position);
        if (a >= 0)
            kept.push_back(from);
        if ((a < 0) != (b < 0))
            kept.push_back(MixVertices(from, to, a / (a - b)));
    }
    polygon = std::move(kept);
}

}

void ClipMesh(Mesh& mesh, const Rect& clip, const std::vector<Surroundings::Side>& sides) {
    mesh.Unshare();
    const std::vector<Vertex> whole = std::exchange(mesh.vertices, {});
    const Vector2 low = clip.min, high = clip.Max();
    for (std::size_t i = 0; i + 2 < whole.size(); i += 3) {
        std::vector<Vertex> polygon{whole[i], whole[i + 1], whole[i + 2]};
        CutAtEdge(polygon, [&](Vector2 point) { return point.x - low.x; });
        CutAtEdge(polygon, [&](Vector2 point) { return high.x - point.x; });
        CutAtEdge(polygon, [&](Vector2 point) { return point.y - low.y; });
        CutAtEdge(polygon, [&](Vector2 point) { return high.y - point.y; });
        for (const Surroundings::Side& side : sides)
            CutAtEdge(polygon, side);
        for (std::size_t corner = 2; corner < polygon.size(); corner++)
            mesh.vertices.insert(mesh.vertices.end(), {polygon[0], polygon[corner - 1], polygon[corner]});
    }
}
