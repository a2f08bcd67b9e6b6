#include "battle/TurnDigest.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"

#include <bit>
#include <cstdio>

namespace {

/// Mixes values into one number.
class Fingerprint {
public:
    template <class... Values>
    void Add(Values... values) {
        (AddOne(values), ...);
    }
    template <class Value>
    void AddList(const std::vector<Value>& list) {
        Add(list.size());
        for (const Value& value : list)
            Add(value);
    }
    std::uint64_t State() const { return state; }

private:
    template <class Value>
    void AddOne(Value value) {
        if constexpr (std::is_same_v<Value, float>)
            state ^= std::bit_cast<std::uint32_t>(value);
        else
            state ^= std::uint64_t(value);
        state *= 0x9E3779B97F4A7C15;
        state ^= state >> 32;
    }

    std::uint64_t state = 0;
};

void AddConditions(Fingerprint& print, const ConditionManager::Conditions& conditions, bool isLocal) {
    for (const ConditionManager::AttachedCondition& condition : conditions) {
        print.Add(condition.argument, condition.duration, condition.passedTurn, condition.affectingStatus,
                  condition.consumableCount, condition.isOwnerLocal == isLocal, condition.ownerIndex);
        for (const ConditionManager::ConditionBasicInfo& line : condition.info)
            print.Add(line.kind, line.subType, line.sign);
    }
}

void AddSide(Fingerprint& print, const TeamManager& team, const ConditionManager& conditions) {
    const VariableTeamStatus& side = team.status->variableTeamStatus;
    print.Add(side.CosmoByType(CosmoType::A), side.CosmoByType(CosmoType::B), side.CosmoByType(CosmoType::C),
              side.decideCommandType, side.decideCosmoType, side.decideCosmo, side.isFirstAttack,
              side.TimeupThroughCount(), team.activeCharaIndex, team.syncRandom.Count(), team.syncRandom.LastSample());
    print.AddList(side.cosmoLibraryHoldIndices);
    print.AddList(team.teamCharaIndexQueue);
    for (const VariableCharacterStatus& character : team.status->variableCharaStatus)
        print.Add(character.Health(), character.maxHealth, character.deathCause, character.isForceChanged,
                  character.isClenched, character.supportSkillCoolTime);
    for (int index = 0; std::size_t(index) < team.charaList.size(); index++)
        AddConditions(print, conditions.GetTargetConditions(team.isLocalTeam, index), team.isLocalTeam);
    AddConditions(print, conditions.GetTargetConditions(team.isLocalTeam), team.isLocalTeam);
    for (const AbilityHolder& ability : team.abilityManager.abilities)
        for (const AbilityEffectHolder& holder : ability.effectHolders)
            print.Add(holder.invocationCount, holder.triggerState.hasTriggered);
}

/// Won or lost by the side that comes first for both clients.
BattleManager::Result ResultInOrder(const BattleManager& battle) {
    using enum BattleManager::Result;
    const BattleManager::Result result = battle.battleResult;
    if (battle.battleSetting.playerInitiative || (result != Win && result != Lose))
        return result;
    return result == Win ? Lose : Win;
}

}

void TurnDigest::Write(const BattleManager& battle) {
    Fingerprint print;
    print.Add(battle.currentTurn, ResultInOrder(battle));
    const std::array teams = battle.TeamsInOrder();
    for (const Ref<TeamManager>& team : teams)
        AddSide(print, *team, *battle.conditionManager);
    AddConditions(print, battle.conditionManager->GetTargetConditions(), teams.front()->isLocalTeam);
    lines.push_back({battle.currentTurn, battle.currentFlowRole(), print.State()});
}

std::string TurnDigest::Line::ToString() const {
    std::array<char, 48> text{};
    (void)std::snprintf(text.data(), text.size(), "turn %d role %d %016llx", turn, int(flow),
                        static_cast<unsigned long long>(state));
    return text.data();
}
