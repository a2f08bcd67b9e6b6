#pragma once

#include "data/records/ListRecords.hpp"
#include "rules/characters/NvUnitInfo.hpp"

/// What a list of characters may show. A character must match one condition of each group: of the attributes, of the
/// battle styles, and of whether the player has it. So a group without a condition lets nobody pass.
enum class SearchCondition {
    AcquiredChara,
    UnacquiredChara,
    All, // whether or not the player has it
    Red,
    RedPlus,
    Green,
    GreenPlus,
    Blue,
    BluePlus,
    White,
    WhitePlus,
    Black,
    BlackPlus,
    Offense,
    Defense,
    Buffer,
    Jamer
};

struct CharacterSearcher {
    using Conditions = std::vector<SearchCondition>;

    /// All that the player hasn't excluded.
    static Conditions GetSearchConditions(const Saved::CharacterSearchParam& param);
    static bool IsHit(const NvUnitInfo& unit, const Conditions& conditions);
    /// Marks the units that pass.
    static void Search(std::vector<NvUnitInfo>& units, const Conditions& conditions);
};
