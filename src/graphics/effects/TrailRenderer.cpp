#include "graphics/effects/TrailRenderer.hpp"

#include "engine/core/FrameClock.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "graphics/effects/SparkMesh.hpp"

#include <algorithm>

namespace {

/// A round way through four places, between the second and the third.
Vector3 Curve(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float part) {
    const float part2 = part * part, part3 = part2 * part;
    return b + (c - a) * (part * 0.5f) + (a * 2 - b * 5 + c * 4 - d) * (part2 * 0.5f) +
           (b * 3 - c * 3 + d - a) * (part3 * 0.5f);
}

}

void TrailRenderer::OnEnable() {
    samples.clear();
    hasLast = false;
    emitting = true;
}

void TrailRenderer::LateUpdate() {
    const float seconds = Clock().DeltaTime() * simulationSpeed;
    for (Sample& sample : samples)
        sample.age += seconds;
    while (!samples.empty() && samples.back().age >= time)
        samples.pop_back();
    const Matrix place = GetTransform().LocalToWorld();
    const Sample before = std::exchange(last, {place.Point(from), place.Point(to)});
    if (emitting && seconds > 0) {
        if (samples.empty() && hasLast) // the strike began there
            samples.push_front({before.from, before.to, seconds});
        samples.push_front(last);
    }
    hasLast = true;
    if (auto* const renderer = GetGameObject().Get<MeshRenderer>()) {
        // A strike lasts a few frames only, so what lies between them is made up.
        constexpr int STEPS = 5;
        constexpr float TIP = 0.15f; // of its length: so far it comes up again once the blade has left it
        const float length = float(samples.size()) - 1 - 1.0f / STEPS; // up to the last edge
        std::vector<SparkMesh::Edge> edges;
        for (std::size_t i = 0; i + 1 < samples.size(); i++) {
            const Sample &before = samples[i > 0 ? i - 1 : 0], &here = samples[i], &next = samples[i + 1],
                         &after = samples[std::min(i + 2, samples.size() - 1)];
            for (int step = 0; step < STEPS; step++) {
                const float part = float(step) / STEPS, age = here.age + (next.age - here.age) * part;
                const float way = (float(i) + part) / length;
                const Vector3 inner = Curve(before.from, here.from, next.from, after.from, part);
                const Vector3 outer = Curve(before.to, here.to, next.to, after.to, part);
                const float rest = std::max(1 - age / time, 0.0f), width = 1 - way * way;
                const float light = rest * (1 - way * way) * (emitting ? 1 : std::min(way / TIP, 1.0f));
                const Vector3 middle = Mix(inner, outer, ridge);
                edges.push_back({Mix(middle, inner, width),
                                 middle,
                                 Mix(middle, outer, width),
                                 {color.r, color.g, color.b, color.a * light}});
            }
        }
        SparkMesh mesh;
        mesh.AddRibbon(edges);
        renderer->SetMesh(mesh.Finish());
    }
}
