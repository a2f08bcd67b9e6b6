#include "hud/SupportSkillViewManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "hud/HudParameter.hpp"

void SupportSkillViewManager::Update() {
    if (!BattleManager::IsExist() || !BattleManager::Instance()->isBattleStart)
        return;
    const TeamManager& team = *BattleManager::Instance()->playerTeam;
    for (std::size_t i = 0; i < supportSkillDesc.size(); i++) {
        const SkillButton& button = *supportSkillDesc[i];
        const CharacterBase* const waiting = team.GetCharacterInQueue(int(i) + 1, true);
        const bool isThere = waiting && !waiting->IsDeadCause();
        button.icon->GetGameObject().Parent()->SetActive(isThere);
        if (!isThere)
            continue;
        const VariableCharacterStatus& status = waiting->variableStatus();
        // One that has just helped waits from the end of the turn on.
        const std::int32_t turns =
            status.supportSkillCoolTime < 0 ? status.supportDefaultCool : status.supportSkillCoolTime;
        button.icon->sprite = HudParameter::GetFace(waiting->charaMaster().LookName());
        button.Show(*waiting, status.supportSkillCosmoType, turns == 0);
        button.coolTime->GetGameObject().SetActive(turns > 0);
        button.coolTime->SetValue(turns);
    }
}
