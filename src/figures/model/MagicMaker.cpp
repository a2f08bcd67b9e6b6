#include "figures/model/MagicMaker.hpp"

#include "figures/model/MagicShapes.hpp"

#include <algorithm>
#include <cmath>

void AddBand(MeshBuilder& mesh, int steps, const std::function<Edge(float)>& one,
             const std::function<Edge(float)>& other) {
    const std::size_t first = mesh.Vertices().size();
    for (int i = 0; i <= steps; i++) {
        const float part = static_cast<float>(i) / static_cast<float>(steps);
        const Edge a = one(part), b = other(part);
        mesh.AddCorner(a.place, {1, 1, 1, a.alpha}, {}, {0, 1, 0});
        mesh.AddCorner(b.place, {1, 1, 1, b.alpha}, {}, {0, 1, 0});
    }
    mesh.JoinPairs(first);
}

void AddBand(MeshBuilder& mesh, int steps, Color color, const std::function<Vector3(float)>& one,
             const std::function<Vector3(float)>& other) {
    const std::size_t first = mesh.Vertices().size();
    for (int i = 0; i <= steps; i++) {
        const float part = static_cast<float>(i) / static_cast<float>(steps);
        mesh.AddCorner(one(part), color, {}, {0, 1, 0});
        mesh.AddCorner(other(part), color, {}, {0, 1, 0});
    }
    mesh.JoinPairs(first);
}

float Swelling(float part) {
    return std::sin(PI * part);
}

std::shared_ptr<const SpaceMesh> MakeMagic(const std::string& name) {
    for (const std::span<const MagicShape> shapes : {BlowShapes(), SkillShapes()})
        if (const auto found = std::ranges::find(shapes, name, &MagicShape::name); found != shapes.end()) {
            MeshBuilder mesh;
            found->add(mesh);
            return mesh.Finish(found->scale);
        }
    return nullptr;
}
