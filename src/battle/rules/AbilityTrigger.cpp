#include "battle/rules/AbilityTrigger.hpp"

#include "battle/BattleManager.hpp"

bool AbilityTriggerBase::Evaluate(AbilityTrigger fired, int param, State& state) const {
    return fired == trigger && OnCheckTriggerParam(param, state) &&
           (battles == Battles::All || BattleManager::Instance()->isOnline() == (battles == Battles::OnlyOnline));
}

bool AbilityTriggerCommon::OnCheckTriggerParam(int param, State&) const {
    if (!useParameter)
        return true;
    switch (method) {
    case ComparisonMethod::Equal:
        return param == parameter;
    case ComparisonMethod::AtLeast:
        return param >= parameter;
    case ComparisonMethod::AtMost:
        return param <= parameter;
    }
    return false;
}

bool AbilityTriggerOnEnable::OnCheckTriggerParam(int param, State& state) const {
    const bool isMet = AbilityTriggerCommon::OnCheckTriggerParam(param, state);
    return !std::exchange(state.hasTriggered, isMet) && isMet;
}
