#include "battle/flow/CommandPhases.hpp"

#include "battle/rules/AbilityManager.hpp"

void Flow_CommandEnd::OnStart(BattleManager&) {
    AbilityManager::TriggerPassives(AbilityManager::AllMembers, AbilityTrigger::Commanded);
}
