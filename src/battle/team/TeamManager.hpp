#pragma once

#include "battle/rules/AbilityManager.hpp"
#include "battle/sequence/CommandLauncher.hpp"
#include "battle/team/CharacterBase.hpp"
#include "battle/team/TeamStatus.hpp"
#include "rules/battle/Stats.hpp"
#include "rules/battle/TeamInfo.hpp"

class AIEngine;

/// One side of the battle. Its characters keep their index in the team. The queue says where they stand: the first is
/// on the field, the others wait.
class TeamManager : public Component {
public:
    using HealthUpdateReason = VariableCharacterStatus::HealthUpdateReason;

    Maybe<TeamManager> OpponentTeam;
    Ref<TeamStatus> status;
    Ref<CommandLauncher> command;
    Maybe<AIEngine> aiEngine; // for when the computer plays the side
    FIELDS(OpponentTeam, status, command, aiEngine)

    void Awake() override;

    /// Also seeds the side's dice.
    void SetTeamInfo(TeamInfo info);
    /// Puts the characters of the team on the field, one a frame.
    Routine InstantiateChara();
    /// The graph that chooses for the side. The player's own follows the character on the field.
    void LoadAI();
    /// All others of the side leave the field.
    void SetInitialActiveChara(int charaIndex);

    CharacterBase& GetCharacter(int charaIndex) const { return *charaList.at(std::size_t(charaIndex)); }
    CharacterBase& activeChara() const { return GetCharacter(activeCharaIndex); }
    /// Nothing when the queue is shorter. By true index a supporter counts as still waiting, and whom it stands in for
    /// as still on the field.
    CharacterBase* GetCharacterInQueue(int position, bool getByTrueIndex = false) const;
    int CharacterIndexToPositionIndex(int charaIndex) const; // -1: not in the queue
    int PositionIndexToCharacterIndex(int position) const;   // -1: the queue is shorter
    /// Seconds that pass on its side in this frame.
    float DeltaTime() const;

    // What the side can do
    bool CanMove(int charaIndex) const;
    bool CanDoSomething(int charaIndex) const;
    bool CanCharaChange(int charaIndexChangeTo) const;
    bool CanSupportSkillChange(int charaIndex) const;
    bool CanProcSkill(CosmoType type) const;
    /// It holds on, whatever its health.
    bool IsClench(int charaIndex) const;

    /// Between 0 and the character's most. Returns by how much it changed.
    std::int32_t UpdateHealthAndHud(int charaIndex, std::int32_t newHealth, HealthUpdateReason reason);
    std::int32_t UpdateHealthAndHudByDiff(int charaIndex, std::int32_t healthDiff, HealthUpdateReason reason);
    /// As above, and the player is told how much it gives.
    std::int32_t Heal(int charaIndex, std::int32_t heal, HealthUpdateReason reason);

    /// The character has fallen for good. It is counted once.
    void Fall(int charaIndex, DeathCause cause);
    std::vector<std::int32_t> GetDeadCharacterId() const;

    /// The side's action strikes. The other side's health drops at once, before any hit is shown. Returns the damage.
    std::int32_t AttackProcess();

    // Who is on the field
    void StartCharaChange(int indexChangeTo);
    void StartSupportSkillChange(int indexChangeTo);
    void EndSupportSkillChange(bool entryAction, bool exitAction);
    /// The next one who can takes the place of the active character, which died or was driven off.
    void DeadCharaChange(bool byDieing, bool entryAction);
    void DeadCharaClench(bool isSSA);
    /// The active character gets back the health for which it clenched.
    void HealClenched();
    /// So it does at the end of the actions, at the latest. One that gets none falls after the next action. Not to be
    /// called from an action, whose end nothing may depend on.
    void SettleClench();
    /// The active character comes back from its charge skill.
    void EndChargeSkillIn();

    TeamInfo teamInfo;
    RandomGenerator syncRandom{0};
    AbilityManager abilityManager{*this};
    Stats::Manager statsMgr;
    bool isLocalTeam = false; // the player's, on this device
    std::vector<Ref<CharacterBase>> charaList;
    std::vector<int> teamCharaIndexQueue;
    int activeCharaIndex = 0;
    int beforeCharaIndex = 0; // on the field before the last change
    bool activeCharacterIsSupport = false;

private:
    std::vector<CosmoType> MakeCosmoLibrary() const;
    std::string AiName() const;
    void MakeAbilities();
    void TriggerAfterHit(bool isCritical, bool isTargetDown);

    void SetActiveChara(int charaIndex);
    bool HandleCharaChange(int indexChangeTo, bool entryAction, bool exitAction, bool camera);
    Routine HandleChangeOut(Ref<CharacterBase> chara);
    void SwapInQueue(int indexChangeTo, int indexLeaving);
};
