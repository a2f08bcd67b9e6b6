#include "battle/flow/CommandPhases.hpp"

#include "battle/rules/AbilityManager.hpp"

Routine Flow_CommandBegin::OnUpdate(Ref<BattleManager> mgr) {
    co_yield NextFrame;
    co_yield mgr->audience->OpenChoice();
}

Routine Flow_CommandPhase::OnUpdate(Ref<BattleManager> mgr) {
    co_yield mgr->Explain(GuideMoment::Command);
    co_yield FlowUntil::OnUpdate(mgr);
}

void Flow_CommandEnd::OnStart(BattleManager&) {
    AbilityManager::TriggerPassives(AbilityManager::AllMembers, AbilityTrigger::Commanded);
}

Routine Flow_CommandEnd::OnUpdate(Ref<BattleManager> mgr) {
    co_yield NextFrame;
    co_yield mgr->audience->CloseChoice();
}
