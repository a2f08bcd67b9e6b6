#include "graphics/stage/Background.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/drawing/MeshRenderer.hpp"
#include "graphics/effects/EffectTime.hpp"

void Background::Start() {
    for (MeshRenderer* const renderer : GetGameObject().GetInChildren<MeshRenderer>())
        for (const std::shared_ptr<Material>& material : renderer->OwnMaterials())
            if (material->shader && material->shader->HasProperty("_ElapsedTime"))
                materials.push_back(material);
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(*this, EventParam::Flow, EventPriority::Middle);
}

void Background::OnDestroy() {
    if (BattleManager::IsExist())
        BattleManager::Instance()->UnregisterEventListener(*this);
}

void Background::OnReceiveEvent(const EventParam& param) {
    if (param.flow == FlowRole::Finish)
        enableUpdate = false;
}

void Background::LateUpdate() {
    if (!enableUpdate)
        return;
    if (BattleManager::IsExist() && !BattleManager::Instance()->playerTeam->charaList.empty()) {
        const CharacterBase& player = BattleManager::Instance()->playerTeam->activeChara();
        if (!player.IsDeadCause())
            GetTransform().SetPosition(player.GetTransform().Position() + offset);
    }
    elapsedTime += EffectSeconds();
    for (const std::shared_ptr<Material>& material : materials)
        material->values["_ElapsedTime"] = {elapsedTime};
}
