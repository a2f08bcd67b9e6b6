#pragma once

#include "battle/sequence/ReservedInfo.hpp"
#include "data/CosmoType.hpp"
#include "rules/battle/BattleDefinitions.hpp"

#include <array>
#include <vector>

/// What changes of a side during a battle: its cosmos, where they come from, and what it decided to do.
class VariableTeamStatus {
public:
    static constexpr std::int32_t cosmoMax = 7;

    /// How a turn's cosmos are picked from the library.
    enum class NextCosmoSelectingMethod { AtRandom, Sequentially, Fixed };

    VariableTeamStatus() = default;
    VariableTeamStatus(std::vector<CosmoType> cosmoLibrary, std::int32_t supplyCosmo);

    /// From now on cosmos are dealt from these.
    void ResetCosmoLibrary(std::vector<CosmoType> library, NextCosmoSelectingMethod method);

    /// 0 for a type that isn't one.
    std::int32_t CosmoByType(CosmoType type) const;
    /// Kept between 0 and 7.
    void SetCosmo(CosmoType type, std::int32_t value);
    bool IsCosmoMax() const;

    /// What the side does this turn, once both sides have agreed on the order.
    void SetDecideInput(const ReservedInfo& command, bool isFirst);
    std::int32_t TimeupThroughCount() const { return timeupThroughCount; }
    /// Nobody has chosen for so long that a battle between players ends.
    bool IsAway() const { return timeupThroughCount > 1; }

    std::vector<CosmoType> cosmoLibrary;
    std::vector<std::int32_t> cosmoLibraryHoldIndices; // what the last supply picked; -1 for nothing
    std::int32_t cosmoLibraryNextIndex = -1;           // the last that was picked
    NextCosmoSelectingMethod nextCosmoSelectingMethod = NextCosmoSelectingMethod::AtRandom;

    bool isSelectedCommand = false;
    bool isSelectedCommandInactivity = false; // it passes, because it can't act
    CommandType decideCommandType = CommandType::None;
    CosmoType decideCosmoType = CosmoType::A;
    std::int32_t decideCosmo = 0; // what the command spends
    bool isFirstAttack = false;

private:
    std::array<std::int32_t, 3> cosmo{};
    std::int32_t timeupThroughCount = 0; // turns in a row
};
