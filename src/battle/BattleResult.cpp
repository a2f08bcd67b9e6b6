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

void BattleManager::ModifyResult(int playerAlive, int enemyAlive) {
    if (battleResult == Result::PendByClear)
        battleResult = Result::Win;
    else if (battleResult == Result::PendByTimeup)
        battleResult = ResultByTimeup(playerAlive, enemyAlive);
    else if (battleResult == Result::PendByStandbyPhase) {
        const bool isNobodyLeft = playerAlive == 0 && enemyAlive == 0;
        battleResult = isNobodyLeft && isOnline() ? Result::Draw : playerAlive > 0 ? Result::Win : Result::Lose;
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
