#include "hud/TurnAnnounceViewManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "hud/HudParameter.hpp"
#include "hud/HudSound.hpp"

#include <algorithm>

void TurnAnnounceViewManager::Start() {
    for (const Ref<Image>& icon : cosmoIcon)
        AddStates(icon->GetGameObject(), "HudMark");
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(*this, EventParam::Flow, EventPriority::Middle);
}

/// What a lesson deals the party isn't its own.
void TurnAnnounceViewManager::OnReceiveEvent(const EventParam& param) {
    if (param.flow != FlowRole::Init)
        return;
    const std::vector<CosmoType>& own = BattleManager::Instance()->playerTeam->status->variableTeamStatus.cosmoLibrary;
    for (std::size_t i = 0; i < partyCosmo.size(); i++)
        partyCosmo[i]->SetText(std::to_string(std::ranges::count(own, CosmoType(i))));
}

void TurnAnnounceViewManager::PlayAnimation(std::int32_t turn, bool isLast, const TeamManager& team) {
    turnWord->Show(turn, isLast);
    const VariableTeamStatus& side = team.status->variableTeamStatus;
    std::vector<CosmoType> drawn;
    for (const std::int32_t index : side.cosmoLibraryHoldIndices)
        if (index >= 0 && std::size_t(index) < side.cosmoLibrary.size())
            drawn.push_back(side.cosmoLibrary[std::size_t(index)]);
    std::ranges::sort(drawn, std::greater());
    for (std::size_t i = 0; i < cosmoIcon.size(); i++) {
        cosmoIcon[i]->GetGameObject().SetActive(i < drawn.size());
        if (i < drawn.size() && HudParameter::IsExist())
            cosmoIcon[i]->sprite = HudParameter::Instance()->GetCosmoIcon(
                team.activeChara().variableStatus().GetChageSkillStatus(drawn[i]).skillAttribute, drawn[i]);
    }
    popup->Show();
    StopAllCoroutines();
    StartCoroutine(ShowCosmos());
}

/// Once their plate is there, each with a movement of its own.
Routine TurnAnnounceViewManager::ShowCosmos() {
    for (const Ref<Image>& icon : cosmoIcon)
        icon->SetEnabled(false);
    while (popup->IsComing())
        co_yield NextFrame;
    for (const Ref<Image>& icon : cosmoIcon) {
        icon->SetEnabled(true);
        icon->GetGameObject().Get<AnimationContller>()->Play("B_Hud_NotChange_In", true);
    }
    PlaySound(SystemSound::Hud_Cosmo_Appear);
}
