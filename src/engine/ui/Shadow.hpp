#pragma once

#include "engine/core/ToolkitComponent.hpp"
#include "engine/ui/Mesh.hpp"

/// The base of effects that draw the graphic beside them several times, moved and in one colour, below itself.
class Shadow : public ToolkitComponent, public MeshEffect {
public:
    Color effectColor{0, 0, 0, 0.5f};
    Vector2 effectDistance{1, -1};
    bool useGraphicAlpha = true; // a faint graphic throws a faint shadow
    FIELDS(effectColor, effectDistance, useGraphicAlpha)

protected:
    /// Makes a shadow of the vertices from `start` to `end`, and adds them again behind all others.
    void ApplyShadow(std::vector<Vertex>& vertices, const Color& color, std::size_t start, std::size_t end,
                     Vector2 offset) const;
};
