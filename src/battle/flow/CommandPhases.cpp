#include "battle/flow/CommandPhases.hpp"

#include "battle/hud/ActionReadyView.hpp"
#include "battle/hud/HudController.hpp"
#include "battle/rules/AbilityManager.hpp"

Routine Flow_CommandBegin::OnUpdate(Ref<BattleManager> mgr) {
    co_yield NextFrame;
    std::vector<HudType> groups{HudType::ConditionStatus, HudType::ActionReady};
    if (!mgr->isTimeStop())
        groups.push_back(HudType::Timer);
    co_yield HudController::PlayGroups(std::move(groups), HudController::PlayType::In);
}

Routine Flow_CommandPhase::OnUpdate(Ref<BattleManager> mgr) {
    co_yield mgr->Explain(GuideMoment::Command);
    co_yield FlowUntil::OnUpdate(mgr);
}

void Flow_CommandEnd::OnStart(BattleManager&) {
    AbilityManager::TriggerPassives(AbilityManager::AllMembers, AbilityTrigger::Commanded);
}

Routine Flow_CommandEnd::OnUpdate(Ref<BattleManager>) {
    do
        co_yield NextFrame;
    while (ActionReadyViewManager::IsExist() && ActionReadyViewManager::Instance()->IsPlayingInAnimation());
    co_yield HudController::PlayGroups(
        {HudType::Timer, HudType::MainSkill, HudType::SupportSkill, HudType::ConditionStatus, HudType::ActionReady},
        HudController::PlayType::Out);
}
