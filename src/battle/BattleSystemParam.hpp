#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "engine/math/Vector.hpp"

/// The tuning values of the battle.
class BattleSystemParam : public SingletonComponent<BattleSystemParam> {
public:
    // What a setting takes that leaves them at 0
    std::int32_t defaultLastTurn = 10, defaultTimeLimit = 8, defaultSupplyCosmo = 7;

    float attackCoefficient1 = 0, attackCoefficient2 = 0;
    float defenseCoefficient1 = 0.1f, defenseCoefficient2 = 10, defenseCoefficient3 = 0;
    std::int32_t levelCorrectionThreshold = 100, levelCorrectionMaxDiff = 200;
    float levelCorrectionPerLevel = 0.125f, maxDamageNegation = 0.9f;
    float criticalCoefficient1 = 4, criticalCoefficient2 = 9, criticalCoefficient3 = 0;
    float baseCriticalDamage = 1.2f, minCriticalDamage = 1;
    std::int32_t damageRangeMin = 95, damageRangeMax = 105; // percent

    float characterDistance = 3;                        // as far as shots fly that have a limit
    Vector3 opponentCharaInstantiatePosition{0, 0, 10}; // the player's character stands at the origin

    FIELDS(defaultLastTurn, defaultTimeLimit, defaultSupplyCosmo, attackCoefficient1, attackCoefficient2,
           defenseCoefficient1, defenseCoefficient2, defenseCoefficient3, levelCorrectionThreshold,
           levelCorrectionMaxDiff, levelCorrectionPerLevel, maxDamageNegation, criticalCoefficient1,
           criticalCoefficient2, criticalCoefficient3, baseCriticalDamage, minCriticalDamage, damageRangeMin,
           damageRangeMax, characterDistance, opponentCharaInstantiatePosition)
};
