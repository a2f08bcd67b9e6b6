#include "engine/ui/Graphic.hpp"

#include "engine/Application.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/drawing/Renderer.hpp"
#include "engine/ui/Mesh.hpp"

void Graphic::MakeMesh(Mesh& mesh) const {
    mesh.texture = nullptr;
    mesh.showsGlyphs = false;
    mesh.opacity.reset();
    mesh.vertices.clear();
    mesh.triangles.clear();
    FillMesh(mesh);
    for (const auto& component : GetGameObject().Components())
        if (auto* effect = component->As<MeshEffect>(); effect && component->IsActiveAndEnabled()) {
            mesh.Unshare();
            effect->ModifyMesh(mesh);
        }
}

std::optional<Rect> Graphic::Reach() const {
    std::optional<Rect> reach = OwnReach();
    for (const auto& component : GetGameObject().Components())
        if (const auto* effect = component->As<MeshEffect>(); effect && reach && component->IsActiveAndEnabled()) {
            const float spread = effect->Spread();
            reach = {reach->min - Vector2{spread, spread}, reach->size + Vector2{spread, spread} * 2};
        }
    return reach;
}
