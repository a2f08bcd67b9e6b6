#include "shell/widgets/FillingShadow.hpp"

#include <algorithm>
#include <cmath>

void FillingShadow::ModifyMesh(Mesh& mesh) {
    constexpr float FINEST = 0.5f;
    if (effectResolution < FINEST)
        return;
    const float length = std::max(std::abs(effectDistance.x), std::abs(effectDistance.y));
    const float lastAlpha = alphaGradation ? 0 : effectColor.a;
    std::vector<Vertex>& vertices = mesh.vertices;
    std::size_t start = 0;
    const auto addLayer = [&](float part) {
        Color color = effectColor;
        color.a += (lastAlpha - color.a) * part;
        const std::size_t end = vertices.size();
        AddShadow(vertices, color, start, end, effectDistance * part);
        start = end;
    };
    for (float way = 0; way < length; way += effectResolution)
        addLayer(way / length);
    if (!alphaGradation)
        addLayer(1);
}
