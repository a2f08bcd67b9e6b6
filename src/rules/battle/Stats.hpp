#pragma once

#include "data/CosmoType.hpp"

#include <array>
#include <cstdint>
#include <vector>

// What a side did in a battle, for missions, challenges and events that ask afterwards.

namespace Stats {

enum class Counter : std::int32_t {
    _Invalid = -1,
    Turn,
    CharaCount,
    KO,                 // characters of the other side
    FinishedOpponentNo, // 1 more than the index of the other side's last character to fall
    Through,
    UsedCharge,
    SentDamage,
    SentSlipDamage,
    ReceivedDamage,
    ReceivedSlipDamage,
    OccurredCritical,
    OccurredWeak,   // hits at an advantage of attributes
    OccurredResist, // at a disadvantage
    UsedChargeSkillByPhysical,
    UsedChargeSkillByForce,
    UsedSSA, // skills with all cosmos
    UsedSupportSkill,
    UsedChargeSkillA,
    UsedChargeSkillB,
    UsedChargeSkillC,
    UsedChargeSkillABySSA,
    UsedChargeSkillBBySSA,
    UsedChargeSkillCBySSA,
    DodgeSucceeded,
    CharaChange, // by command
    ForcedChange,
    JudgmentGameWin,
    JudgmentGameLose,
    ConsumptionCosmoA,
    ConsumptionCosmoB,
    ConsumptionCosmoC,
    AddPoison, // conditions that the side attached, from here on
    AddBleed,
    AddBurn,
    AddStun,
    AddFreeze,
    AddStone,
    AddBlockChange,
    AddHellfire,
    _Num
};

/// What is true of an action, or of another stretch of the battle that was counted by itself.
enum class Situation : std::int32_t {
    OwnCharacter0, // the side's character on the field, by its index
    OwnCharacter1,
    OwnCharacter2,
    OwnDown,
    OwnDownAndFinish, // the last character of the side fell
    OwnReceivedAilment,
    OpponentCharacter0,
    OpponentCharacter1,
    OpponentCharacter2,
    OpponentDown,
    OpponentDownAndFinish,
    OpponentReceivedAilment,
    JudgmentGame,
    ActionFirst, // the side acted first in this turn
    ActionAfter,
    Through,
    Charge,
    ChargeSkillA,
    ChargeSkillB,
    ChargeSkillC,
    SupportSkill,
    Change,
    SSA
};

/// A set of counters or of situations: a bit for each.
using Flags = std::uint64_t;

template <class... Values>
constexpr Flags MakeFlag(Values... values) {
    return (Flags(0) | ... | (Flags(1) << (std::uint32_t(values) & 63)));
}

/// The counts of one side: a confirmed entry for each action, and the one that is being written.
class Manager {
public:
    void AddPhaseLog(Counter counter, std::int32_t count = 1);
    void AddPhaseSituationFlag(Situation situation) { log.situations |= MakeFlag(situation); }
    void AddPhaseSituationFlag(Flags flags) { log.situations |= flags; }
    /// Only what is confirmed can be asked for. The entry goes on until it is cleared.
    void ConfirmPhaseLog(std::int32_t turn);
    void ClearPhaseLog() { log = {}; }

    std::int32_t LastConfirmedTurn() const { return lastConfirmedTurn; }

    // Over all entries in which every one of these situations was true
    std::int32_t GetCount(Counter counter, Flags situations = 0) const;
    std::int32_t GetMax(Counter counter, Flags situations = 0) const; // of one entry; at least 0
    // Several counters at once: their sum, or the largest of them
    std::int32_t GetCount(Flags counters, Flags situations) const;
    std::int32_t GetMax(Flags counters, Flags situations) const;

private:
    struct SLog {
        Flags situations = 0;
        std::array<std::int32_t, std::size_t(Counter::_Num)> counts{};
    };

    std::vector<SLog> logs; // confirmed, the oldest first
    SLog log;
    std::int32_t lastConfirmedTurn = 0;
};

Counter GetCounterUsedChargeSkill(CosmoType type, bool isSSA);
Counter GetCounterConsumption(CosmoType type);

/// Compares a count with a value.
struct Evaluator {
    enum class Method : std::int32_t { L, LE, E, GE, G };

    static bool Evaluate(const Manager& manager, Flags counters, Flags situations, Method method, std::int32_t value);
};

}
