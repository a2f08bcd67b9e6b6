#pragma once

#include "engine/core/Component.hpp"
#include "engine/ui/Mesh.hpp"

#include <algorithm>
#include <cmath>

/// Draws a graphic a second time, behind it and moved.
class Shadow : public Component, public MeshEffect {
public:
    Color effectColor{0, 0, 0, 0.5f};
    Vector2 effectDistance{1, -1};
    bool useGraphicAlpha = true;
    FIELDS(effectColor, effectDistance, useGraphicAlpha)

    void ModifyMesh(Mesh& mesh) override;
    float Spread() const override { return std::max(std::abs(effectDistance.x), std::abs(effectDistance.y)); }

protected:
    /// Makes a shadow of the vertices from `start` to `end`, and puts the vertices themselves behind all others, to be
    /// drawn on top.
    void AddShadow(std::vector<Vertex>& vertices, const Color& color, std::size_t start, std::size_t end,
                   Vector2 distance) const;
};
