#pragma once

#include "battle/replay/BattleRecord.hpp"
#include "engine/core/SingletonComponent.hpp"

/// Keeps a record of the battle that is fought, and has one be fought again. It outlives the battle, whose ReplayInfo
/// says what is wanted.
class BattleRecorder : public SingletonComponent<BattleRecorder> {
public:
    using ReplayMode = ReplayInfo::ReplayMode;

    FIELDS()

    /// Nothing unless this is what the battle wants.
    static Ref<BattleRecorder> For(ReplayMode mode);

    void Begin(const BattleSetting& battle);
    /// What a side has decided for a turn. Turns that are skipped stay empty.
    void AddInput(const Sequence::PhaseInput& input, std::int32_t turn, bool isPlayer);
    /// What a side did in a turn. It passes where the record says nothing.
    ReservedInfo FindCommand(std::int32_t turn, bool isPlayer) const;
    // Of the mini-games, counted from 1
    void AddScores(std::int32_t player, std::int32_t enemy);
    std::int32_t FindScore(std::size_t game, bool isPlayer) const;
    void End(std::int32_t result);

    // The files lie on the device, each under a number of its own.
    static std::vector<std::string> GetReplayFileList();
    /// False when there is no such file, or when it is damaged. The record stays then.
    [[nodiscard]] bool Load(const std::string& name);

    /// The record as a packed block, and back from one. False when that is damaged; the record stays then.
    std::string GetBinary() const;
    [[nodiscard]] bool LoadBinary(const std::string& binary);

    BattleRecord data;

private:
    const BattleRecord::Inputs& InputsOf(bool isPlayer) const {
        return isPlayer ? data.playerInputs : data.enemyInputs;
    }
    void Read(const std::string& text);
    void Save() const;
};
