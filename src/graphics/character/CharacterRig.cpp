/*
 * Builds a character's nodes from its look, hangs the weapon meshes on them, and sets how its
 * clothes hang and how it breathes. MadeUp has to run first: it stores the base and the height
 * from which LateUpdate shifts the whole figure. The FindNode functions need neither, and the one
 * by path goes through the one by id.
 */
#include "graphics/character/CharacterRig.hpp"

#include "engine/core/GameObject.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "figures/Look.hpp"
#include "figures/Weapon.hpp"
#include "figures/model/CharacterNode.hpp"
#include "figures/model/Rig.hpp"
#include "graphics/character/Breath.hpp"
#include "graphics/character/Garment.hpp"
#include "graphics/character/Looks.hpp"

#include <numeric>

void CharacterRig::MadeUp() {
    const Look look = Look::Read(*Looks(), character);
    const Rig rig(look);
    rig.Build(GetGameObject());
    // Found only after Build, which makes the nodes.
    base = &GetGameObject().Find("Base")->GetTransform();
    tall = look.tall;
    auto& garment = GetGameObject().Add<Garment>();
    garment.length = (rig.At("LSkirtFront").y - rig.Hem()) * MODEL_SCALE;
    garment.flare = look.outfit == "robe" ? 1 : Build::Of(look).flare;
    auto& breath = GetGameObject().Add<Breath>();
    breath.weapon = look.weapon;
    // A broad figure with tall 1.1 gets 0.88 / 1.1 = 0.8.
    breath.pace = (look.build == "slight" ? 1.1f : look.IsBroad() ? 0.88f : 1) / look.tall;
    breath.zest = look.mouth == "calm" ? 0.85f : look.mouth == "grin" || look.mouth == "fang" ? 1.2f : 1;
    // Taken from the name, so a character has the same phase each time: "ab" gives (97 + 98) % 10
    // / 10 = 0.5.
    breath.phase = static_cast<float>(std::accumulate(character.begin(), character.end(), 0) % 10) / 10;
    const auto addWeapon = [&](const char* mesh, const char* node) {
        auto& weapon = GetGameObject().Find(rig.PathOf(node))->AddChild(mesh).Add<MeshRenderer>();
        weapon.mesh = character + "/" + mesh;
        weapon.materials = {"cloth"};
    };
    addWeapon("weapon", "RWeapon");
    if (Weapon::Named(look.weapon).isWorn)
        addWeapon("left-weapon", "LWeapon");
}

void CharacterRig::LateUpdate() {
    // With tall 1.2, a base at -0.5 lowers the figure by another 0.1.
    if (base) // else nobody can be seen
        GetTransform().anchoredPosition.y = base->anchoredPosition.y * (tall - 1);
}

GameObject* CharacterRig::FindNode(GameObject& object, int nodeId) {
    const std::string& path = CharacterNode::GetNodePath(nodeId);
    if (path.empty())
        return &object;
    GameObject* const found = object.Find(path);
    // The object's own path wins; after it only the first child is tried.
    return found || object.Children().empty() ? found : object.Children().front()->Find(path);
}

GameObject* CharacterRig::FindNode(GameObject& object, const std::string& path) {
    const int id = CharacterNode::GetNodeIdFromPath(path);
    return id == CharacterNode::Null ? nullptr : FindNode(object, id);
}
