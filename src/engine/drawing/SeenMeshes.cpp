#include "engine/drawing/SeenMeshes.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/core/Log.hpp"
#include "engine/drawing/Camera.hpp"
#include "engine/drawing/MeshRenderer.hpp"

#include <GLES3/gl3.h>

#include <algorithm>
#include <ranges>

namespace {

bool IsBlended(const Material& material) {
    return material.shader->GetPass(0, material.keywords).blending.IsOn();
}

/// Depth counts from here to the end of the scope. Front sides turn clockwise on the screen, for z runs forwards.
class DepthTest {
public:
    explicit DepthTest(bool isBlended) {
        glEnable(GL_DEPTH_TEST);
        glFrontFace(GL_CW);
        glDepthMask(!isBlended);
        glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, !isBlended); // alpha says what glows
    }
    DepthTest(const DepthTest&) = delete;
    DepthTest& operator=(const DepthTest&) = delete;
    ~DepthTest() {
        glDisable(GL_DEPTH_TEST);
        glDisable(GL_CULL_FACE);
        glDepthMask(GL_TRUE);
        glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    }
};

void Use(Culling culling) {
    if (culling == Culling::Nothing)
        return glDisable(GL_CULL_FACE);
    glEnable(GL_CULL_FACE);
    glCullFace(culling == Culling::Back ? GL_BACK : GL_FRONT);
}

}

SeenMeshes::SeenMeshes(const Camera& camera, const std::vector<MeshRenderer*>& all) : projection(camera.Projection()) {
    const Matrix toCamera = camera.WorldToCamera();
    const auto isSeen = [&](const MeshRenderer* renderer) {
        return renderer->IsActiveAndEnabled() && (camera.cullingMask >> renderer->GetGameObject().layer & 1) != 0;
    };
    for (const MeshRenderer* renderer : all | std::views::filter(isSeen))
        Guard(renderer->GetGameObject().Name(), [&] {
            Seen seen{.mesh = renderer->Mesh(),
                      .opaque = {},
                      .blended = {},
                      .sortingOrder = renderer->sortingOrder,
                      .distance = 0,
                      .pose = {},
                      .sway = {renderer->sway.x, renderer->sway.y, renderer->sway.z, renderer->ripple}};
            const auto& materials = renderer->Materials();
            for (std::size_t i = 0; seen.mesh && i < std::min(seen.mesh->SectionCount(), materials.size()); i++)
                if (materials[i] && materials[i]->shader)
                    (IsBlended(*materials[i]) ? seen.blended : seen.opaque).push_back({materials[i].get(), i});
            if (seen.opaque.empty() && seen.blended.empty())
                return;
            seen.pose = renderer->Pose();
            seen.distance = toCamera.Point({seen.pose[3], seen.pose[7], seen.pose[11]}).z;
            if (!seen.blended.empty())
                sortingOrders.insert(seen.sortingOrder);
            meshes.push_back(std::move(seen));
        });
    // Front to back, so that what is hidden costs little; a sky says by its order that it comes last.
    std::ranges::stable_sort(meshes, {}, [](const Seen& seen) { return std::pair(seen.sortingOrder, seen.distance); });
}

std::size_t SeenMeshes::DrawOpaque(const ShaderValues& values, const Texture& white) const {
    const DepthTest depth(false);
    std::size_t calls = 0;
    for (const Seen& seen : meshes)
        for (const Section& section : seen.opaque)
            calls += Draw(seen, section, values, white);
    return calls;
}

std::size_t SeenMeshes::DrawBlended(int sortingOrder, const ShaderValues& values, const Texture& white) const {
    const DepthTest depth(true);
    std::size_t calls = 0;
    for (const Seen& seen : meshes | std::views::reverse)
        if (seen.sortingOrder == sortingOrder)
            for (const Section& section : seen.blended)
                calls += Draw(seen, section, values, white);
    return calls;
}

std::size_t SeenMeshes::Draw(const Seen& seen, const Section& section, const ShaderValues& values,
                             const Texture& white) const {
    const std::array<ShaderArray, 3> arrays{{{"_View", projection}, {"_Bones", seen.pose}, {"_Sway", seen.sway}}};
    const Shader& shader = *section.material->shader;
    const Texture& picture = seen.mesh->Picture() ? *seen.mesh->Picture() : white;
    std::size_t calls = 0;
    for (std::size_t pass = 0; pass < shader.PassCount(); pass++) {
        if (!section.material->Use(pass, picture, values, arrays))
            continue;
        Use(shader.GetPass(pass, section.material->keywords).culling);
        seen.mesh->Draw(section.index);
        calls++;
    }
    return calls;
}
