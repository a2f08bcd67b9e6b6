// Who has won.

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"

#include <algorithm>

using Conditions = SWinLossCondition::Conditions;

bool BattleManager::CheckBattleContinuity() const {
    const SWinLossCondition& condition = battleSetting.winLossCondition;
    return (condition.conditions == Conditions::Sharpen && SharpenWinLoseJudg()) ||
           (condition.conditions == Conditions::Survival && currentTurn >= condition.survivalTime);
}

/// Without the character that is meant, the first enemy counts.
bool BattleManager::SharpenWinLoseJudg() const {
    const auto& enemies = enemyTeam->teamInfo.battleCharacters;
    const auto found =
        std::ranges::find(enemies, battleSetting.winLossCondition.sharpenEnemyId, &CharacterMasterProxy::character_id);
    const VariableCharacterStatus& target =
        enemyTeam->GetCharacter(found == enemies.end() ? 0 : int(found - enemies.begin())).variableStatus();
    const float rate = float(target.Health()) / float(target.maxHealth) * 10000;
    return rate <= float(battleSetting.winLossCondition.sharpenHealthRatePermyriad);
}

/// Where nobody of the other side will stand for sure either, the turn goes on to its end.
void BattleManager::DecideByBlow() {
    const auto stands = [](const TeamManager& team) {
        return std::ranges::any_of(team.status->variableCharaStatus,
                                   [](const VariableCharacterStatus& character) { return !character.IsDead(); });
    };
    const bool isWon = enemyTeam->status->GetAliveCharacterNum() == 0 && stands(*playerTeam);
    const bool isLost = playerTeam->status->GetAliveCharacterNum() == 0 && stands(*enemyTeam);
    if (IsDecided() || (!isWon && !isLost))
        return;
    battleResult = isWon ? Result::Win : Result::Lose;
    ConfirmStatistics(); // what the blow has done counts
}

BattleManager::Result BattleManager::FinalResult() const {
    return FinalResult(playerTeam->status->GetAliveCharacterNum(), enemyTeam->status->GetAliveCharacterNum());
}

BattleManager::Result BattleManager::FinalResult(int playerAlive, int enemyAlive) const {
    switch (battleResult) {
    case Result::PendByClear:
        return Result::Win;
    case Result::PendByTimeup:
        return ResultByTimeup(playerAlive, enemyAlive);
    case Result::PendByStandbyPhase:
        return playerAlive == 0 && enemyAlive == 0 && isOnline() ? Result::Draw
               : playerAlive > 0                                 ? Result::Win
                                                                 : Result::Lose;
    default:
        return battleResult;
    }
}

BattleManager::Result BattleManager::ResultByTimeup(int playerAlive, int enemyAlive) const {
    const Conditions condition = battleSetting.winLossCondition.conditions;
    if (condition == Conditions::Survival)
        return Result::Win;
    if (condition != Conditions::Normal || !isOnline())
        return Result::Lose;
    return playerAlive > enemyAlive ? Result::Win : playerAlive < enemyAlive ? Result::Lose : Result::Draw;
}
