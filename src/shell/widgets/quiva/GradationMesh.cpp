#include "shell/widgets/quiva/GradationMesh.hpp"

#include <algorithm>

namespace QUIVA {

void GradationMesh::ModifyMesh(Mesh& mesh) {
    const auto place = [this](const Vertex& vertex) {
        return GradientType == GradationType::Vertical ? vertex.position.y : vertex.position.x;
    };
    if (mesh.vertices.empty())
        return;
    const auto [lowest, highest] = std::ranges::minmax_element(mesh.vertices, {}, place);
    const float start = place(*lowest), length = place(*highest) - start;
    for (Vertex& vertex : mesh.vertices) {
        const float part = length > 0 ? (place(vertex) - start) / length : 0;
        vertex.color = vertex.color * EffectGradient.Evaluate(part - Offset);
    }
}

}
