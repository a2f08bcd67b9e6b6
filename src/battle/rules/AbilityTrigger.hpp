#pragma once

#include "engine/assets/DataAsset.hpp"

class TeamManager;

/// The moments of a battle at which abilities can work. Some bring a number along.
enum class AbilityTrigger : std::int32_t {
    INVALID = -1,
    Init = 0,
    Standby = 50,            // the turn
    StandbyPostProcess = 51, // the turn
    AnyCosmo = 60,           // how many cosmos the side has of the kind of which it has most
    PlayerHealthRate = 100,  // of the side's active character, in percent
    EnemyHealthRate = 101,   // of the other side's
    PlayerDead = 130,
    EnemyDead = 131,
    Commanded = 150, // the turn
    Marrowfall = 200,
    MarrowfallWin = 201,
    ProcChargeSkill = 250, // the ability of the skill, as for Hit and Critical
    UseCharge = 251,
    CounterSpeed = 252, // of the action that is countered
    ChangeIn = 260,
    ChangeOut = 261,
    PlayerDown = 270, // how many of the side are down
    EnemyDown = 271,  // of the other side
    Hit = 280,
    Critical = 281,
    Dodge = 283,
    TurnEnd = 300 // the turn
};

/// Where the owner of an ability must stand for it to work.
enum class TriggerPosition : std::int32_t { NEVER = -1, Anywhere, Active, Inactive };

/// Says when an effect works: at this moment, and perhaps only for some numbers.
class AbilityTriggerBase : public DataAsset {
public:
    /// What each effect remembers by itself.
    struct State {
        std::int32_t ownerAbilityId = -1;
        bool belongChargeSkill = false;
        bool hasTriggered = false;
    };
    enum class Battles { All, OnlyOnline, OnlyOffline };

    AbilityTrigger trigger = AbilityTrigger::INVALID;
    Battles battles = Battles::All;
    FIELDS(trigger, battles)

    bool Evaluate(AbilityTrigger fired, int param, State& state) const;

private:
    virtual bool OnCheckTriggerParam(int, State&) const { return true; }
};

/// Compares the number.
class AbilityTriggerCommon : public AbilityTriggerBase {
public:
    enum class ComparisonMethod { Equal, AtLeast, AtMost };

    bool useParameter = false;
    std::int32_t parameter = 0;
    ComparisonMethod method = ComparisonMethod::Equal;
    FIELDS_OF(AbilityTriggerBase, useParameter, parameter, method)

protected:
    bool OnCheckTriggerParam(int param, State& state) const override;
};

/// Works once, and again only after the comparison has failed.
class AbilityTriggerOnEnable : public AbilityTriggerCommon {
    bool OnCheckTriggerParam(int param, State& state) const override;
};

/// An ability of a charge skill works only for that skill. Others work for all.
class AbilityTriggerChargeSkill : public AbilityTriggerBase {
    bool OnCheckTriggerParam(int param, State& state) const override {
        return !state.belongChargeSkill || param == state.ownerAbilityId;
    }
};
