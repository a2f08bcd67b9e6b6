/*
 * Turns the existing vertices into the shadow where they stand and appends untouched copies, so
 * one mesh draws both in the right order.
 */
#include "engine/ui/Shadow.hpp"

void Shadow::ModifyMesh(Mesh& mesh) {
    AddShadow(mesh.vertices, effectColor, 0, mesh.vertices.size(), effectDistance);
}

void Shadow::AddShadow(std::vector<Vertex>& vertices, const Color& color, std::size_t start, std::size_t end,
                       Vector2 distance) const {
    vertices.reserve(vertices.size() + end - start);
    for (std::size_t i = start; i < end; i++) {
        vertices.push_back(vertices[i]);
        Vertex& shadow = vertices[i];
        // Read before the colour is overwritten: an effect alpha of 0.5 on a vertex of 0.5 gives
        // 0.25.
        const float graphicAlpha = useGraphicAlpha ? shadow.color.a : 1;
        shadow.position += distance;
        shadow.color = color;
        shadow.color.a *= graphicAlpha;
    }
}
