#include "graphics/character/CharacterCircleShadow.hpp"

#include "engine/drawing/MeshRenderer.hpp"
#include "figures/model/CharacterNode.hpp"
#include "graphics/character/CharacterModelManager.hpp"
#include "graphics/character/CharacterRig.hpp"

#include <algorithm>

namespace {

constexpr float DISC = 0.15f, BODY = 4 * DISC, FOOT = 1.1f * DISC;

}

void CharacterCircleShadow::Create(GameObject& character) {
    for (const int id : {CharacterNode::b_C_Pelvis, CharacterNode::b_R_Foot, CharacterNode::b_L_Foot}) {
        GameObject* const node = CharacterRig::FindNode(character, id);
        if (!node)
            continue;
        GameObject& object = character.AddChild("shadow");
        auto& renderer = object.Add<MeshRenderer>();
        renderer.mesh = "shadow";
        renderer.materials = {"shadow"};
        auto& shadow = object.Add<CharacterCircleShadow>();
        shadow.model = character.Get<CharacterModelManager>();
        shadow.Follow(id);
        shadow.model->onNewBody.Add(Bound(&shadow, [shadow = &shadow, id] { shadow->Follow(id); }));
        shadow.isFoot = id != CharacterNode::b_C_Pelvis;
        shadow.ground = node->GetTransform().Position().y;
    }
}

void CharacterCircleShadow::Follow(int nodeId) {
    GameObject* const node = CharacterRig::FindNode(*GetGameObject().Parent(), nodeId);
    ModelNodeTransform = node ? &node->GetTransform() : nullptr;
}

void CharacterCircleShadow::SetVisible(const GameObject& character, bool value) {
    for (CharacterCircleShadow* const shadow : character.GetInChildren<CharacterCircleShadow>(true))
        shadow->GetGameObject().SetActive(value);
}

void CharacterCircleShadow::LateUpdate() {
    if (!ModelNodeTransform)
        return;
    auto& renderer = *GetGameObject().Get<MeshRenderer>();
    renderer.SetEnabled(!model || model->isVisible());
    constexpr float GROUND_LEVEL = 0.018f, HIGHEST = 3;
    const Vector3 node = ModelNodeTransform->Position();
    GetTransform().SetPosition({node.x, GROUND_LEVEL, node.z});
    const float size = isFoot ? FOOT : BODY * std::clamp(1.25f - node.y / HIGHEST, 0.0f, 1.0f);
    GetTransform().localScale = {size, 1, size};
    if (!isFoot)
        return;
    for (const std::shared_ptr<Material>& material : renderer.OwnMaterials())
        material->values["_Tint"] = {1, 1, 1, std::clamp(1 - (node.y - ground), 0.0f, 1.0f)};
}
