#include "shell/widgets/GradationTint.hpp"

#include "engine/ui/Axis.hpp"

#include <algorithm>

void QUIVA::GradationMesh::ModifyMesh(Mesh& mesh) {
    if (mesh.vertices.empty())
        return;
    const Axis axis = GradientType == GradationType::Vertical ? Axis::Vertical : Axis::Horizontal;
    const auto place = [axis](const Vertex& vertex) { return Along(vertex.position, axis); };
    const auto [first, last] = std::ranges::minmax(mesh.vertices, {}, place);
    const float start = place(first), length = place(last) - start;
    for (Vertex& vertex : mesh.vertices) {
        const float part = length > 0 ? (place(vertex) - start) / length : 0;
        vertex.color = vertex.color * EffectGradient.Evaluate(part - Offset);
    }
}
