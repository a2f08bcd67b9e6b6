#include "battle/rules/AbilityManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/CharacterBase.hpp"
#include "battle/team/TeamManager.hpp"

namespace {

constexpr int POSITIONS = 6;

template <class Visit>
void VisitPositions(AbilityManager::TriggerTargetRange range, Visit&& visit) {
    for (int position = 0; position < POSITIONS; position++)
        if (range & (1U << position))
            visit(position);
}

}

void AbilityManager::TriggerPassives(TriggerTargetRange range, AbilityTrigger trigger) {
    const BattleManager& battle = *BattleManager::Instance();
    TeamManager& first = battle.GetTeam(battle.HasInitiativeInThisTurn());
    VisitPositions(range, [&](int position) {
        first.abilityManager.TriggerAbilitiesAt(position, trigger);
        first.OpponentTeam->abilityManager.TriggerAbilitiesAt(position, trigger);
    });
}

void AbilityManager::TriggerAbilitiesOf(TriggerTargetRange range, AbilityTrigger trigger) {
    VisitPositions(range, [&](int position) { TriggerAbilitiesAt(position, trigger); });
}

void AbilityManager::TriggerAbilitiesAt(int position, AbilityTrigger trigger) {
    CharacterBase* const owner = teamManager.GetCharacterInQueue(position, true);
    if (!owner)
        return;
    for (const AbilityEffectHolder& holder : abilities)
        if (holder.ownerIndex == owner->charaIndex && holder.trigger == trigger)
            holder.effect(*owner);
}
