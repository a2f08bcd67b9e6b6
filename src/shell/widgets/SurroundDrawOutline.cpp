#include "shell/widgets/SurroundDrawOutline.hpp"

#include <algorithm>

namespace Korvane::Utility::UI {

namespace {

constexpr float FINEST_STEP = 0.5f;

}

void SurroundDrawOutline::Awake() {
    Shadow::Awake();
    effectDistance.x = std::max(effectDistance.x, 0.0f);
    effectDistance.y = effectDistance.y <= 0 ? 1 : std::max(effectDistance.y, FINEST_STEP);
}

void SurroundDrawOutline::ModifyMesh(Mesh& mesh) {
    const float radius = effectDistance.x, step = effectDistance.y;
    if (radius < 0 || step < FINEST_STEP)
        return;
    std::size_t start = 0;
    const auto addCopy = [&](float x, float y) {
        const std::size_t end = mesh.vertices.size();
        ApplyShadow(mesh.vertices, effectColor, start, end, {x, y});
        start = end;
    };
    const auto addRow = [&](float y) {
        for (float x = -radius; x < radius; x += step)
            addCopy(x, y);
        addCopy(radius, y);
    };
    addRow(radius);
    for (float y = step - radius; y < radius; y += step) {
        addCopy(-radius, y);
        addCopy(radius, y);
    }
    addRow(-radius);
}

}
