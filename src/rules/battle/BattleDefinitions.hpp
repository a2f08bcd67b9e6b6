#pragma once

#include <cstdint>

/// A phase of the battle as everyone else sees it. Several phases can have one role; demos have none.
enum class FlowRole : std::int32_t {
    None = -1,
    Preload,
    Init,
    Start,
    Restore,
    Fadein,
    Ready,
    Fight,
    StandbyBegin,
    StandbyPhase,
    StandbyEnd,
    CommandBegin,
    CommandPhase,
    CommandEnd,
    ActionsBegin,
    ActionsPhase,
    ActionsEnd,
    TurnEnd,
    Finish,
    Result,
    Terminate,
    Reset
};

/// What a side does in a turn.
enum class CommandType : std::int32_t {
    Invalid = -1,
    None,
    Through, // the side passes
    Charge,
    ChargeSkill,
    SupportSkill,
    Change,
    CounterChargeSkill
};

constexpr bool IsDecideInput(CommandType type) {
    return type >= CommandType::Through && type <= CommandType::CounterChargeSkill;
}
constexpr bool IsConsumeCosmo(CommandType type) {
    return type == CommandType::ChargeSkill || type == CommandType::CounterChargeSkill;
}
constexpr bool IsInvolvedCosmoType(CommandType type) {
    return IsConsumeCosmo(type) || type == CommandType::SupportSkill;
}
constexpr bool IsCounterTarget(CommandType type) {
    return type == CommandType::ChargeSkill || type == CommandType::SupportSkill;
}

/// Why a side passed.
enum class CommandThroughCause : std::int32_t { Skip, TimeUp, InactivityAilment };

enum class DeathCause : std::int32_t { Undecided = -1, NormalDamage, SlipDamage, SuicideExplosion };

/// How a battle ends. Those below Undecided say that the battle is over, but not yet for whom.
enum class BattleResult {
    PendByStandbyPhase = -4,
    PendByTimeup,
    PendByClear,
    Undecided,
    Lose,
    Win,
    Draw,
    Unjust // the player broke the link
};

/// How an attack ended for the one who was struck.
enum class HitResult : std::int32_t { None, Hit, Guard, Miss, Clash, Drain, Flip };

/// The clocks that stand still. Requests aren't counted: a bit is set or not, whoever set it.
enum PauseFlag : std::uint32_t {
    PausePlayer = 2,
    PauseOpponent = 4,
    PauseLogic = 8,
    PauseHud = 16,
    PauseCharacter = PausePlayer | PauseOpponent,
    PauseBattle = PauseCharacter | PauseLogic,
    PauseAll = PauseBattle | PauseHud
};
