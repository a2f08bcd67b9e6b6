#pragma once

#include "engine/math/Vector.hpp"

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

class Texture;
struct Material;

struct Vertex {
    Vector2 position; // in the graphic's own coordinates, from its pivot
    Vector2 uv;
    Color color;
};

/// What a graphic is drawn of: three vertices a triangle, unless triangles share them. A quad has six, in the order
/// bottom left, top left, top right, top right, bottom right, bottom left.
struct Mesh {
    static constexpr std::size_t QUAD = 6; // vertices

    std::shared_ptr<const Texture> texture; // plain colours when absent
    bool showsGlyphs = false;               // the texture is the atlas of all glyphs
    std::vector<Vertex> vertices;
    std::optional<float> opacity;         // of one whose parts overlap: it fades as one picture
    std::vector<std::uint32_t> triangles; // the numbers of their vertices, where those are shared; else empty

    void AddQuad(const Rect& place, const Rect& uv, const Color& color) {
        const Vector2 a = place.min, b = place.Max(), ua = uv.min, ub = uv.Max();
        const Vertex bottomLeft{a, ua, color}, topLeft{{a.x, b.y}, {ua.x, ub.y}, color};
        const Vertex topRight{b, ub, color}, bottomRight{{b.x, a.y}, {ub.x, ua.y}, color};
        vertices.insert(vertices.end(), {bottomLeft, topLeft, topRight, topRight, bottomRight, bottomLeft});
    }

    /// Gives each triangle vertices of its own.
    void Unshare() {
        if (triangles.empty())
            return;
        std::vector<Vertex> own;
        own.reserve(triangles.size());
        for (const std::uint32_t vertex : triangles)
            own.push_back(vertices[vertex]);
        vertices = std::move(own);
        triangles.clear();
    }

    /// A rectangle with level sides, and nothing else.
    static bool IsStraightQuad(std::span<const Vertex> vertices) {
        if (vertices.size() != QUAD)
            return false;
        const Vector2 low = vertices[0].position, high = vertices[2].position;
        return vertices[1].position == Vector2{low.x, high.y} && vertices[4].position == Vector2{high.x, low.y};
    }
};

/// A component beside a graphic that changes its mesh before it is drawn. Each triangle has vertices of its own then.
class MeshEffect {
public:
    virtual ~MeshEffect() = default;
    virtual void ModifyMesh(Mesh& mesh) = 0;
    /// How far the new mesh may go beyond the old one.
    virtual float Spread() const { return 0; }
};
