#pragma once

#include "battle/action/OrvelEngine.hpp"
#include "battle/team/TeamStatus.hpp"
#include "rules/battle/BattleDefinitions.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"

#include <optional>

/// What a hit does besides its damage.
struct DamageReaction {
    std::string action;                         // what the struck character plays
    float attackHitStop = 0, damageHitStop = 0; // seconds for which the two stand still
    std::string deadBranchAction;               // in place of how it falls otherwise
};

/// A character on the field. Without an action engine everything that it plays is over at once.
class CharacterBase : public Component {
public:
    FIELDS()

    void Initialize(TeamManager& team, int index, const CharacterMasterProxy& master);

    const CharacterMasterProxy& charaMaster() const { return *master; }
    VariableCharacterStatus& variableStatus() const;
    bool IsDeadCause() const { return variableStatus().IsDeadCause(); }
    /// The other side's active character.
    CharacterBase& GetTargetChara() const;

    // Actions
    /// Unless it is forced it waits for no other: it isn't played while one is in progress.
    void PlayAction(const std::string& actionName, int startFrame = 0, bool isForce = false);
    /// One after the other, whatever it does now.
    void PlayContinuousAction(const std::vector<std::string>& actionNames);
    void PlayDefaultAction() { PlayAction(OrvelEngine::IDLE, 0, true); }
    std::string GetActionName() const { return orvelEngine ? orvelEngine->GetActionName() : std::string(); }
    bool HasHalted() const { return orvelEngine && orvelEngine->HasHalted(); }
    /// Who has halted does nothing more by itself.
    bool isActionInProgress() const { return orvelEngine && orvelEngine->IsActionInProgress() && !HasHalted(); }
    bool isActionInProgressOverFrame() const {
        return isActionInProgress() || (orvelEngine && orvelEngine->IsOverFrame());
    }
    /// It stands in the pose of a condition, which loops until something else is played.
    bool IsActionStateIsProgress() const;
    /// Whether a phase has to wait for it. Poses never end, and who has been switched off plays nothing.
    bool IsActing() const;

    // What it is heard with, its voice too
    bool IsHeard() const;
    void StopSounds();

    /// The last hit of this character's action strikes another. Earlier ones are only shown.
    void OnSendHit(const DamageReaction& reaction, CharacterBase& other);
    /// The other wards it off.
    void OnSendGuard(const CharacterBase& other, bool isLastHit);

    Ref<TeamManager> teamManager;
    Ref<OrvelEngine> orvelEngine;          // may be absent
    int charaIndex = 0;                    // in its team
    HitResult hitResult = HitResult::None; // of its attack, until all that follows has been played
    bool isProcessedLastHit = false;       // of its attack

private:
    void ApplyDamageReaction(const CharacterBase& sender, const DamageReaction& reaction, bool isSSA);
    /// The side loses the command that it still had.
    void FallOrLeave();

    std::optional<CharacterMasterProxy> master;
};
