#pragma once

#include "battle/tutorial/GuidedBattles.hpp"
#include "data/CosmoType.hpp"
#include "engine/core/Routine.hpp"

#include <set>

class BattleManager;
class VariableTeamStatus;

/// Leads the player through a guided battle. Its phases ask what is to be explained, and the rules whether chance plays
/// a part.
class Tutorial {
public:
    Tutorial(BattleManager& battle, GuidedBattle script);

    /// Nothing for a battle that isn't guided, or that nobody has written.
    static std::unique_ptr<Tutorial> Of(BattleManager& battle);

    /// Before the cosmos of a turn are dealt.
    void BeginTurn(std::int32_t turn);
    /// Everything stands still until the player has read it. Nothing is explained twice.
    Routine Explain(GuideMoment moment);
    bool EndsWith(std::int32_t turn) const { return turn == script.lastTurn; }

    /// Attacks are critical or dodged only when the battle wants it.
    bool IsManagedDamage() const;
    bool IsForcedCritical() const;
    bool IsForcedDodge() const { return IsPlayersAttackIn(script.dodgedTurn); }

private:
    void LevelSpeeds(bool isTied);
    bool IsPlayersAttackIn(std::int32_t turn) const;
    bool IsDue(const GuidedBattle::Explanation& explanation, GuideMoment moment) const;

    BattleManager& battle;
    GuidedBattle script;
    std::set<std::int32_t> told;
    bool isCriticalOver = false;
    std::vector<std::int32_t> speeds;                   // of all skills, while they are equally fast
    std::vector<CosmoType> playerLibrary, enemyLibrary; // with which the sides began
};
