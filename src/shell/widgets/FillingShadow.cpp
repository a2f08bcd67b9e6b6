#include "shell/widgets/FillingShadow.hpp"

#include <algorithm>
#include <cmath>

namespace Korvane::Utility::UI {

void FillingShadow::ModifyMesh(Mesh& mesh) {
    constexpr float FINEST = 0.5f;
    if (m_EffectResolution < FINEST)
        return;
    const float length = std::max(std::abs(effectDistance.x), std::abs(effectDistance.y));
    const float step = m_EffectResolution / length; // infinite without a distance: one layer
    const float endAlpha = m_AlphaGradation ? 0 : effectColor.a;
    std::size_t start = 0;
    const auto addLayer = [&](float part) {
        Color color = effectColor;
        color.a += (endAlpha - color.a) * part;
        const std::size_t end = mesh.vertices.size();
        ApplyShadow(mesh.vertices, color, start, end, effectDistance * part);
        start = end;
    };
    for (float part = 0; part < 1; part += step)
        addLayer(part);
    if (!m_AlphaGradation)
        addLayer(1);
}

}
