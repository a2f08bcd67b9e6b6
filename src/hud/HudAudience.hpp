/*
 * Declares the listener through which a battle reaches its interface. HudController creates one
 * and hands it to the battle, which owns it from then on. It has no fields: all state lies in the
 * views, which are looked up anew for each call, so views may come and go during a battle.
 */
#pragma once

#include "battle/BattleAudience.hpp"

/// Shows a battle in its interface. Whatever part of that is missing shows nothing, and keeps nobody waiting.
class HudAudience : public BattleAudience {
public:
    bool IsWatching() const override;

    Routine TellGoal(std::string text) override;
    Routine ShowSides() override;
    void TellFight() override;

    // From here to CloseChoice these are routines, so the battle can wait for each step of a turn
    // before it takes the next.
    Routine ShowCommands() override;
    Routine TellTurn() override;
    Routine OpenChoice() override;
    Routine CloseChoice() override;

    void HideSides() override;
    void OnAction(const TeamManager& team, const ReservedInfo& command) override;
    void OnCounter(const TeamManager& team, const ReservedInfo& command, std::int32_t speed) override;
    void OnAttack(const TeamManager& attacker, std::int32_t damage) override;
    void OnDodge(const TeamManager& team) override;
    void OnHeal(const TeamManager& team, int charaIndex, std::int32_t heal) override;
    void OnNoChange(const TeamManager& team, bool isHealing) override;

    // Only collects the announcement; it appears when TellAbilities is called with the timing
    // under which it was stored.
    void OnAbility(const TeamManager& team, const AbilityEffectHolder& effect, EffectResult result,
                   FlushTiming timing) override;
    void TellAbilities(FlushTiming timing) override;
    void OnHelp(const TeamManager& team, int position) override;
    Routine ShowHelpers() override;

    void ShowJudgmentGame(bool isShown) override;
    void ShowJudgmentTimer(bool isShown) override;

    void TellTimeUp() override;
    Routine LetRead() override;
    Routine TellResult(BattleResult result) override;
    // Calls belong in pairs: true covers the picture in white, false uncovers it and sets the fade
    // back to black.
    Routine Cover(bool isCovered) override;
    Routine Leave() override;

    bool IsExplaining() const override;
    Routine Explain(std::string textId, GuideTarget target) override;
};
