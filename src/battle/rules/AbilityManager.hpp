#pragma once

#include <cstdint>
#include <functional>
#include <vector>

class CharacterBase;
class TeamManager;

/// The moments of a battle at which abilities can work.
enum class AbilityTrigger : std::int32_t {
    INVALID = -1,
    Init = 0,
    Standby = 50,
    StandbyPostProcess = 51,
    AnyCosmo = 60,
    PlayerHealthRate = 100,
    EnemyHealthRate = 101,
    PlayerDead = 130,
    EnemyDead = 131,
    Commanded = 150,
    Marrowfall = 200,
    MarrowfallWin = 201,
    ProcChargeSkill = 250,
    UseCharge = 251,
    CounterSpeed = 252,
    ChangeIn = 260,
    ChangeOut = 261,
    PlayerDown = 270,
    EnemyDown = 271,
    Hit = 280,
    Critical = 281,
    Dodge = 283,
    TurnEnd = 300
};

/// One effect of an ability of a battle character.
struct AbilityEffectHolder {
    std::int32_t ownerIndex;
    AbilityTrigger trigger;
    std::function<void(CharacterBase& owner)> effect;
};

/// The abilities of one side. Everything that they draw depends on the order in which they are triggered.
class AbilityManager {
public:
    /// Positions in the team: the character on the field, those who wait, those who only help from outside.
    enum TriggerTargetRange : std::uint32_t { Active = 1, BattleMembers = 7, BackupMembers = 56, AllMembers = 63 };

    explicit AbilityManager(TeamManager& teamManager) : teamManager(teamManager) {}

    void TriggerAbilitiesOf(TriggerTargetRange range, AbilityTrigger trigger);
    /// Of both sides, position by position. The side that has the initiative this turn goes first.
    static void TriggerPassives(TriggerTargetRange range, AbilityTrigger trigger);

    std::vector<AbilityEffectHolder> abilities;

private:
    void TriggerAbilitiesAt(int position, AbilityTrigger trigger);

    TeamManager& teamManager;
};
