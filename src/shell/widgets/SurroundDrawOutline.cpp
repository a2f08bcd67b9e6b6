#include "shell/widgets/SurroundDrawOutline.hpp"

namespace {

constexpr float FINEST_STEP = 0.5f;

}

void SurroundDrawOutline::Awake() {
    float& radius = effectDistance.x;
    float& step = effectDistance.y;
    if (radius < 0)
        radius = 0;
    if (step <= 0)
        step = 1;
    else if (step < FINEST_STEP)
        step = FINEST_STEP;
}

void SurroundDrawOutline::ModifyMesh(Mesh& mesh) {
    const float radius = effectDistance.x, step = effectDistance.y;
    if (radius < 0 || step < FINEST_STEP)
        return;
    std::size_t start = 0;
    const auto addCopy = [&](float x, float y) {
        const std::size_t end = mesh.vertices.size();
        AddShadow(mesh.vertices, effectColor, start, end, {x, y});
        start = end;
    };
    const auto addEdge = [&](float y) {
        for (float x = -radius; x < radius; x += step)
            addCopy(x, y);
        addCopy(radius, y);
    };
    addEdge(radius);
    for (float y = step - radius; y < radius; y += step) {
        addCopy(-radius, y);
        addCopy(radius, y);
    }
    addEdge(-radius);
}
