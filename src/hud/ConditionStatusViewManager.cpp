#include "hud/ConditionStatusViewManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/rules/Calculator.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/format/Format.hpp"
#include "hud/HudParameter.hpp"
#include "hud/HudSound.hpp"

#include <algorithm>

void ResistConditionContent::Start() {
    if (HudParameter::IsExist())
        iconImage->sprite = HudParameter::Instance()->GetResistIcon(condition);
}

void ResistConditionContent::UpdateResistConditionView(const TeamManager& team) const {
    const float resist = BattleManager::Instance()->conditionManager->GetValue(team.isLocalTeam, team.activeCharaIndex,
                                                                               condition, ConditionSubType::Resist);
    arrowUpObject->SetActive(resist > 0);
    arrowDownObject->SetActive(resist < 0);
}

void ConditionStatusView::Update() {
    if (!BattleManager::IsExist() || !BattleManager::Instance()->isBattleStart)
        return;
    const TeamManager& team = BattleManager::Instance()->GetTeam(IsLocalTeam);
    const auto show = [&team](TextExpansion& text, AttackParameterType against) {
        const std::int32_t defence =
            Calculator::Status::AttackOrDefense(*team.status, team.activeCharaIndex, false, against);
        text.SetText(Format("{0:#,0}", {std::min(defence, MaxParameter)}));
    };
    show(*PhysicalDefense, AttackParameterType::StrikeAttack);
    show(*ForceDefense, AttackParameterType::ForceAttack);
    for (const Ref<ResistConditionContent>& content : resistContents)
        content->UpdateResistConditionView(team);
}

void ConditionStatusViewManager::Start() {
    conditionStatusButton->onClick.Add(Bound(this, [this] {
        if (panel->IsPlaying())
            return;
        PlaySound(SystemSound::Hud_Ingame_Toggle_Buttom);
        OpenConditionStatusView(!isOpen);
    }));
    if (BattleManager::IsExist()) // a lesson shows nothing that it doesn't explain
        conditionStatusButton->GetGameObject().SetActive(!BattleManager::Instance()->isTutorial());
    OpenConditionStatusView(isOpen);
}

void ConditionStatusViewManager::OpenConditionStatusView(bool open) {
    isOpen = open;
    lamp->SetEnabled(open);
    panel->Play(open ? HudControlTop::PlayType::In : HudControlTop::PlayType::Out,
                open ? "B_Hud_Top_In" : "B_Hud_Top_Out");
}
