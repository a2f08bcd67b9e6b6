#include "battle/flow/FlowManager.hpp"

#include "battle/BattleManager.hpp"

#include <algorithm>

Routine FlowBase::OnUpdate(Ref<BattleManager>) {
    co_yield NextFrame;
}

void FlowManager::Transition(int nextFlow, BattleManager& mgr) {
    if (nextFlow == currentFlow)
        return;
    const auto next = flowObjs.find(nextFlow);
    if (next == flowObjs.end()) {
        End(mgr);
        return mgr.OnTerminateBattleFlow();
    }
    mgr.StopCoroutine(std::exchange(flowUpdateHandler, nullptr));
    const auto guard = [&](auto&& hook) { Guard("battle phase " + std::to_string(currentFlow), hook); };
    if (const auto left = currentBattleFlowObj)
        guard([&] { left->OnEnd(mgr); });
    const std::shared_ptr<FlowBase> entered = next->second;
    currentFlow = nextFlow;
    flowTransitionCount++;
    currentBattleFlowObj = entered;
    guard([&] { entered->OnInit(mgr); });
    mgr.BroadcastEvent({.type = EventParam::Flow, .flow = entered->flowRole()});
    guard([&] { entered->OnStart(mgr); });
    if (flowUpdateHandler || currentBattleFlowObj != entered)
        return; // a hook has already gone on to another phase
    const RoutineHandle started = mgr.StartCoroutine(HandleUpdateFlow(&mgr));
    if (currentBattleFlowObj == entered) // else the phase was over at once
        flowUpdateHandler = started;
}

void FlowManager::TransitionByRole(FlowRole role, BattleManager& mgr) {
    const auto found =
        std::ranges::find_if(flowObjs, [role](const auto& entry) { return entry.second->flowRole() == role; });
    Transition(found == flowObjs.end() ? int(Terminate) : found->first, mgr);
}

void FlowManager::End(BattleManager& mgr) {
    mgr.StopCoroutine(std::exchange(flowUpdateHandler, nullptr));
    flowObjs.clear();
    currentBattleFlowObj = nullptr;
}

Routine FlowManager::HandleUpdateFlow(Ref<BattleManager> mgr) {
    const std::shared_ptr<FlowBase> phase = currentBattleFlowObj;
    co_yield phase->OnUpdate(mgr);
    if (phase->isNextFlowSync()) {
        mgr->checkpoint.Reach(currentFlow, flowTransitionCount, phase->isVerifyCheckHealth());
        while (mgr->checkpoint.IsWaiting())
            co_yield NextFrame;
    }
    Transition(phase->nextFlow, *mgr);
}
