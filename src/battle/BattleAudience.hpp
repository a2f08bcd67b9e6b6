#pragma once

#include "battle/tutorial/GuidedBattles.hpp"
#include "engine/core/Routine.hpp"
#include "rules/battle/BattleDefinitions.hpp"

#include <string>

class TeamManager;
enum class EffectResult;
struct AbilityEffectHolder;
struct ReservedInfo;

/// When it is told what abilities have done.
enum class FlushTiming {
    Anytime,
    OnProc,       // what it does can be seen
    PostAttack,   // its last hit lands
    PlayerClench, // a character of the player's side rises again, and one of the other
    EnemyClench,
    Backup4_local = 5, // the cut-in of who helps from outside: three of the player's side, then three of the other
    Backup4_enemy = 8
};

/// Who looks on while a battle is fought, and shows it to the player. A battle tells it what happens, and waits for its
/// routines, so that nobody misses anything. It decides nothing: the battle comes out the same with any audience. This
/// one sees and says nothing, and keeps nobody waiting.
class BattleAudience {
public:
    BattleAudience() = default;
    BattleAudience(const BattleAudience&) = delete;
    BattleAudience& operator=(const BattleAudience&) = delete;
    virtual ~BattleAudience() = default;

    /// A player looks on, and needs his time.
    virtual bool IsWatching() const { return false; }

    // The battle begins
    virtual Routine TellGoal(std::string) { co_return; }
    virtual Routine ShowSides() { co_return; }
    virtual void TellFight() {}

    // A turn begins, and each side chooses
    virtual Routine ShowCommands() { co_return; }
    virtual Routine TellTurn() { co_return; }
    virtual Routine OpenChoice() { co_return; }
    virtual Routine CloseChoice() { co_return; }

    // Actions
    /// Both sides' plates make way, until there is something to see there.
    virtual void HideSides() {}
    virtual void OnAction(const TeamManager&, const ReservedInfo&) {}
    /// It takes the place of the other side's skill, which would have been so fast.
    virtual void OnCounter(const TeamManager&, const ReservedInfo&, [[maybe_unused]] std::int32_t speed) {}
    /// The rules know it before it is seen to land.
    virtual void OnAttack([[maybe_unused]] const TeamManager& attacker, [[maybe_unused]] std::int32_t damage) {}
    virtual void OnDodge(const TeamManager&) {}
    /// All that it gives, even if less was missing.
    virtual void OnHeal(const TeamManager&, [[maybe_unused]] int charaIndex, [[maybe_unused]] std::int32_t heal) {}
    /// Something has hurt or healed who fights, but his health stays as it is.
    virtual void OnNoChange(const TeamManager&, [[maybe_unused]] bool isHealing) {}

    // Abilities
    virtual void OnAbility(const TeamManager&, const AbilityEffectHolder&, EffectResult, FlushTiming) {}
    virtual void TellAbilities(FlushTiming) {}
    /// Somebody has helped from outside.
    virtual void OnHelp(const TeamManager&, [[maybe_unused]] int position) {}
    virtual Routine ShowHelpers() { co_return; }

    // The game that decides between two equally fast skills
    virtual void ShowJudgmentGame(bool) {}
    virtual void ShowJudgmentTimer(bool) {}

    // The battle ends
    virtual void TellTimeUp() {}
    /// Until all words over the field have gone.
    virtual Routine LetRead() { co_return; }
    virtual Routine TellResult(BattleResult) { co_return; }
    /// White comes over the field, and goes again.
    virtual Routine Cover(bool) { co_return; }
    virtual Routine Leave() { co_return; }

    // Guided battles
    virtual bool IsExplaining() const { return false; }
    /// Until the player has read the text, with a frame around what it speaks of.
    virtual Routine Explain(std::string, GuideTarget) { co_return; }
};
