#pragma once

#include <cstdint>

/// Sorts the effects of abilities by the number of their group.
struct AbilityEffectGroup {
    enum Attribute : std::uint32_t {
        Positive = 1,
        Negative = 2,
        BuffDebuff = 4,
        Condition = 8, // luck decides whether it takes hold
        Unremovable = 16,
        ImmutableArgument = 32,
        PassTheTurn = 64,
        GameLogicChanges = 128
    };

    /// Each digit says one thing, from the thousands down. -1 is no group.
    static constexpr std::uint32_t ToAttribute(std::int16_t group) {
        if (group == -1)
            return Unremovable;
        const auto take = [&group](std::int16_t value) { return group >= value && (group -= value, true); };
        std::uint32_t attribute = take(1000) ? ImmutableArgument : 0;
        attribute |= take(100) ? Unremovable : 0;
        attribute |= take(10) ? Condition : BuffDebuff;
        return attribute | (group == 0 ? Positive : Negative);
    }
};
