#include "engine/drawing/MeshRenderer.hpp"

#include "engine/Application.hpp"
#include "engine/core/GameObject.hpp"
#include "engine/drawing/Renderer.hpp"

#include <algorithm>

namespace {

/// The renderer's names are followed as they change, and each is tried once.
template <class Name>
bool IsNew(const Name& asked, Name& known) {
    if (asked == known)
        return false;
    known = asked;
    return true;
}

}

void MeshRenderer::SetMesh(std::shared_ptr<const SpaceMesh> value) {
    loadedMesh = mesh;
    asset = {};
    shown = std::move(value);
}

void MeshRenderer::SetMaterials(std::vector<MaterialReference> value) {
    loadedMaterials = materials;
    used = std::move(value);
    own.clear();
}

std::shared_ptr<const SpaceMesh> MeshRenderer::Mesh() const {
    if (IsNew(mesh, loadedMesh)) {
        asset = {};
        Guard("mesh " + mesh, [&] { asset = Application::Current().GetRenderer().Meshes().Get(mesh); });
        shown = asset.Get();
    }
    return shown;
}

const std::vector<MeshRenderer::MaterialReference>& MeshRenderer::Materials() const {
    if (IsNew(materials, loadedMaterials)) {
        used.clear();
        for (const std::string& name : materials)
            Guard("material " + name,
                  [&] { used.push_back(Application::Current().GetRenderer().Materials().Get(name).Get()); });
    }
    return used;
}

const std::vector<std::shared_ptr<Material>>& MeshRenderer::OwnMaterials() {
    Materials();
    if (!std::ranges::equal(own, used)) {
        own.clear();
        for (MaterialReference& material : used) {
            own.push_back(std::make_shared<Material>(*material));
            material = own.back();
        }
    }
    return own;
}

void MeshRenderer::FindNodes() const {
    nodes.clear();
    const auto add = [&](const auto& self, Transform& transform) -> std::ptrdiff_t {
        const auto known = std::ranges::find(nodes, &transform, [](const Node& node) { return node.transform.Get(); });
        if (known != nodes.end())
            return known - nodes.begin();
        const std::ptrdiff_t parent = &transform == &GetTransform() ? -1 : self(self, *transform.Parent());
        nodes.push_back({Ref<Transform>(&transform), parent, -1});
        return std::ssize(nodes) - 1;
    };
    add(add, GetTransform());
    const std::vector<Bone>& bones = shown->Bones();
    for (std::size_t i = 0; i < bones.size(); i++)
        if (GameObject* const object = GetGameObject().Find(bones[i].path))
            nodes[static_cast<std::size_t>(add(add, object->GetTransform()))].bone = static_cast<std::ptrdiff_t>(i);
        else
            Log("mesh", GetGameObject().Name() + " lacks the node " + bones[i].path);
}

std::vector<float> MeshRenderer::Pose() const {
    constexpr std::size_t NUMBERS = 12;
    const std::vector<Bone>& bones = Mesh()->Bones();
    const auto isGone = [](const Node& node) { return !node.transform; };
    if (std::exchange(nodesOf, shown.get()) != shown.get() || std::ranges::any_of(nodes, isGone))
        FindNodes();
    std::vector<float> pose(std::max<std::size_t>(bones.size(), 1) * NUMBERS);
    std::vector<Matrix> places;
    places.reserve(nodes.size());
    for (const Node& node : nodes) {
        // Each from its parent: climbing to the root from each takes several times as long.
        places.push_back(node.parent < 0
                             ? GetTransform().LocalToWorld()
                             : places[static_cast<std::size_t>(node.parent)] * node.transform->LocalToParent());
        if (node.bone < 0 && !bones.empty())
            continue;
        const std::size_t bone = bones.empty() ? 0 : static_cast<std::size_t>(node.bone);
        const auto& [x, y, z] = places.back().axes;
        const Vector3 origin = bones.empty() ? places.back().origin : places.back().Point(bones[bone].rest * -1);
        const std::array<float, NUMBERS> rows{x.x, y.x,      z.x, origin.x, x.y, y.y,
                                              z.y, origin.y, x.z, y.z,      z.z, origin.z};
        std::ranges::copy(rows, pose.begin() + static_cast<std::ptrdiff_t>(bone * NUMBERS));
    }
    return pose;
}
