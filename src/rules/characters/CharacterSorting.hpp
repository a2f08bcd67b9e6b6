#pragma once

#include "data/records/ListRecords.hpp"
#include "rules/characters/NvUnitInfo.hpp"

/// Orders lists of characters.
struct CharacterSorting {
    /// As the device keeps it for all lists.
    enum class SortingCondition {
        DateOffset,
        Level,
        Shard,
        Class,
        Combat,
        Health,
        HitAttack,
        SpiritAttack,
        HitDefence,
        SpiritDefence,
        Luck,
        Dodge,
        CosmoA,
        CosmoB,
        CosmoC,
        FriendPoint,
        CharaId
    };
    struct Condition {
        SortingCondition sortingCondition = SortingCondition::DateOffset;
        Saved::SortingType sortingType = Saved::SortingType::Ascending;
    };

    static void Sort(std::vector<NvUnitInfo>& units, const Condition& condition);
    /// Below 0 when `a` comes first. Throws for an unknown condition.
    static int OrderByCondition(const NvUnitInfo& a, const NvUnitInfo& b, const Condition& condition);
};
