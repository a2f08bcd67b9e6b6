#include "engine/ui/Shadow.hpp"

void Shadow::ApplyShadow(std::vector<Vertex>& vertices, const Color& color, std::size_t start, std::size_t end,
                         Vector2 offset) const {
    vertices.reserve(vertices.size() + (end - start));
    for (std::size_t i = start; i < end; i++) {
        vertices.push_back(vertices[i]);
        Vertex& shadow = vertices[i];
        shadow.position += offset;
        const float graphicAlpha = useGraphicAlpha ? shadow.color.a : 1;
        shadow.color = color;
        shadow.color.a *= graphicAlpha;
    }
}
