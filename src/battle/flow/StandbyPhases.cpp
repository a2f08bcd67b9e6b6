#include "battle/flow/StandbyPhases.hpp"

#include "battle/BattleManager.hpp"
#include "battle/action/ActionNames.hpp"
#include "battle/rules/Calculator.hpp"
#include "battle/team/TeamManager.hpp"

#include <algorithm>

using Kind = Btl::Condition;
using HealthUpdateReason = VariableCharacterStatus::HealthUpdateReason;

namespace {

/// The pose in which a character shows that it can't act, or what hurts it.
const char* ToActionStateName(std::optional<Kind> condition) {
    switch (condition.value_or(Kind::Attack)) {
    case Kind::Poison:
        return ActionNames::POISONED;
    case Kind::Bleed:
        return ActionNames::BLEEDING;
    case Kind::Burn:
        return ActionNames::BURNING;
    case Kind::Stun:
        return ActionNames::STUNNED;
    case Kind::Freeze:
        return ActionNames::FROZEN;
    case Kind::Stone:
        return ActionNames::PETRIFIED;
    case Kind::Hellfire:
        return ActionNames::IN_HELLFIRE;
    default:
        return OrvelEngine::IDLE;
    }
}

bool HasDied(const TeamManager& team) {
    return team.activeChara().variableStatus().IsDead();
}

/// Numbers can be read, and bars have moved, before the next thing comes.
Routine LetRead(Ref<BattleManager> mgr) {
    constexpr float SHOWN = 0.6f;
    if (mgr->audience->IsWatching())
        co_yield mgr->Wait(SHOWN);
}

}

void Flow_StandbyBegin::OnStart(BattleManager& mgr) {
    mgr.UpdateStandbyBegin();
}

Routine Flow_StandbyPhase::OnUpdate(Ref<BattleManager> mgr) {
    co_yield NextFrame;
    co_yield ShowConditionFlow(mgr);
    if (mgr->battleResult == BattleManager::Result::PendByStandbyPhase)
        co_return;
    mgr->ConfirmStatistics(); // whom a condition has felled is no merit of the next skill
    co_yield ShowTurn(mgr);
    for (const auto range : {AbilityManager::BattleMembers, AbilityManager::BackupMembers})
        for (const auto trigger :
             {AbilityTrigger::Standby, AbilityTrigger::PlayerHealthRate, AbilityTrigger::EnemyHealthRate,
              AbilityTrigger::StandbyPostProcess, AbilityTrigger::AnyCosmo})
            AbilityManager::TriggerPassives(range, trigger);
    co_yield mgr->audience->ShowHelpers();
}

Routine Flow_StandbyPhase::ShowTurn(Ref<BattleManager> mgr) {
    co_yield mgr->audience->ShowCommands();
    co_yield mgr->Explain(GuideMoment::EnterCosmoOut);
    co_yield mgr->audience->TellTurn();
}

Routine Flow_StandbyPhase::ShowConditionFlow(Ref<BattleManager> mgr) {
    const std::array sides{Side{mgr->playerTeam, mgr->playerTeam->activeCharaIndex},
                           Side{mgr->enemyTeam, mgr->enemyTeam->activeCharaIndex}};
    co_yield ShowSlipDamages(mgr, sides);
    if (HasDied(*mgr->playerTeam) || HasDied(*mgr->enemyTeam)) {
        TriggerDeaths(*mgr);
        co_yield ShowDeaths(mgr);
    }
    if (mgr->battleResult == BattleManager::Result::PendByStandbyPhase)
        co_return;
    bool isRegenerating = false;
    for (const Side& side : sides)
        isRegenerating |= Regenerate(side);
    if (isRegenerating)
        co_yield LetRead(mgr);
    for (const Side& side : sides)
        PlayConditionAction(*side.team,
                            mgr->conditionManager->GetDisablingConditionIfHas(side.team->isLocalTeam, side.charaIndex));
}

/// One of each side at a time, so that players see what hurts. What can kill comes last.
Routine Flow_StandbyPhase::ShowSlipDamages(Ref<BattleManager> mgr, std::array<Side, 2> sides) {
    const ConditionManager& conditions = *mgr->conditionManager;
    for (const auto getKinds : {&ConditionManager::GetSlipDamages, &ConditionManager::GetHighRankSlipDamage}) {
        std::array<std::vector<Kind>, 2> kinds;
        for (std::size_t side = 0; side < sides.size(); side++)
            kinds[side] = (conditions.*getKinds)(sides[side].team->isLocalTeam, sides[side].charaIndex);
        for (std::size_t i = 0; i < std::max(kinds[0].size(), kinds[1].size()); i++) {
            for (std::size_t side = 0; side < sides.size(); side++)
                if (i < kinds[side].size())
                    ApplySlipDamage(*mgr, sides[side], kinds[side][i]);
            co_yield LetRead(mgr);
        }
    }
}

void Flow_StandbyPhase::ApplySlipDamage(BattleManager& mgr, const Side& side, Kind kind) {
    TeamManager& team = *side.team;
    const std::int32_t difference = Calculator::Damage::HealthRateEffect(kind, *team.status, side.charaIndex);
    if (difference != 0)
        PlayConditionAction(team, kind);
    else
        mgr.audience->OnNoChange(team, false);
    team.UpdateHealthAndHudByDiff(side.charaIndex, difference, HealthUpdateReason::Slip);
    team.statsMgr.AddPhaseLog(Stats::Counter::ReceivedSlipDamage, -difference);
    team.OpponentTeam->statsMgr.AddPhaseLog(Stats::Counter::SentSlipDamage, -difference);
    if (Btl::IsSlipDamage(kind) && team.GetCharacter(side.charaIndex).variableStatus().Health() == 1)
        mgr.conditionManager->ExpireSlipsByMinHealth(team.isLocalTeam, side.charaIndex, kind);
}

void Flow_StandbyPhase::TriggerDeaths(BattleManager& mgr) {
    const std::array teams = mgr.TeamsInOrder();
    const std::array hasDied{HasDied(*teams[0]), HasDied(*teams[1])};
    for (std::size_t dead = 0; dead < teams.size(); dead++)
        if (hasDied[dead])
            for (const auto range : {AbilityManager::BattleMembers, AbilityManager::BackupMembers})
                for (const Ref<TeamManager>& team : teams)
                    team->abilityManager.TriggerAbilitiesOf(range, team == teams[dead] ? AbilityTrigger::PlayerDead
                                                                                       : AbilityTrigger::EnemyDead);
}

Routine Flow_StandbyPhase::ShowDeaths(Ref<BattleManager> mgr) {
    const std::array teams = mgr->TeamsInOrder();
    for (const Ref<TeamManager>& team : teams) {
        if (!HasDied(*team))
            continue;
        if (team->IsClench(team->activeCharaIndex)) {
            team->DeadCharaClench(false);
            team->SettleClench();
            continue;
        }
        team->Fall(team->activeCharaIndex, DeathCause::SlipDamage);
        team->activeChara().PlayAction(ActionNames::FALL_BY_SLIP, 0, true);
    }
    if (std::ranges::any_of(teams,
                            [](const Ref<TeamManager>& team) { return team->status->GetAliveCharacterNum() == 0; })) {
        mgr->battleResult = BattleManager::Result::PendByStandbyPhase;
        mgr->ConfirmStatistics();
        nextFlow = FlowManager::Finish;
    }
    if (std::ranges::any_of(teams, [](const Ref<TeamManager>& team) { return team->activeChara().IsDeadCause(); }))
        mgr->BroadcastCharacterDied();
    co_yield mgr->WaitForActiveCharas();

    if (mgr->IsDecided())
        co_return;
    for (const Ref<TeamManager>& team : teams) {
        if (team->activeChara().IsDeadCause())
            team->DeadCharaChange(true, true);
        team->activeChara().variableStatus().isClenched = false;
    }
    co_yield mgr->WaitForActiveCharas();
    co_yield mgr->audience->ShowSides(); // they made way for who has fallen
}

bool Flow_StandbyPhase::Regenerate(const Side& side) {
    if (side.team->status->Buff(side.charaIndex, Kind::HealthRegeneration) <= 0)
        return false;
    const std::int32_t difference =
        Calculator::Damage::HealthRateEffect(Kind::HealthRegeneration, *side.team->status, side.charaIndex);
    if (difference > 0)
        side.team->UpdateHealthAndHudByDiff(side.charaIndex, difference, HealthUpdateReason::Regeneration);
    else
        BattleManager::Instance()->audience->OnNoChange(*side.team, true);
    return true;
}

void Flow_StandbyPhase::PlayConditionAction(TeamManager& team, std::optional<Kind> condition) {
    const std::string name = ToActionStateName(condition);
    if (team.activeChara().GetActionName() != name)
        team.activeChara().PlayAction(name, 0, true);
}

void Flow_StandbyEnd::OnStart(BattleManager& mgr) {
    mgr.turnDigest.Write(mgr);
}
