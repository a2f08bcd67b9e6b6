#pragma once

#include "battle/sequence/Result.hpp"

class CharacterBase;

/// Makes an action happen on the field: abilities, damage, changes, and what the characters play.
class SequencePlayer {
public:
    void Start(const Sequence::Result& result);
    /// What a skill does besides damage is shown once its user has acted: false when all that is over too.
    bool Continue();
    bool HasFollowUps() const { return !attackerActions.empty() || !defenderActions.empty(); }

    /// The action is over. Whoever it struck down falls now, if no hit has said so; hits still on their way miss.
    void ProcessLastHit();

private:
    void ProcAbilities();
    void CollectFollowUps();
    static void ReserveAction(CharacterBase& chara, const Sequence::ResultAction& action);
    bool IsPlayingAction() const;
    bool StartAfter();

    // Before and after a change. For a support skill the first is the supporter.
    Ref<CharacterBase> attackerBeforeChara, attackerAfterChara, defenderBeforeChara, defenderAfterChara;
    Ref<TeamManager> attackerTeam, defenderTeam;
    std::vector<std::string> attackerActions, defenderActions; // that follow
};
