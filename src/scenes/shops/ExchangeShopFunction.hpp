#pragma once

#include "engine/core/Routine.hpp"
#include "protocol/messages/shop/TradingMessages.hpp"

/// What all exchanges share. Each takes one kind of item, such as bells.
struct ExchangeShopFunction {
    using Group = Zephyk::Api::TradingGroupSummary;
    using Groups = std::vector<Group>;
    enum MedalGroupId { BattleMedal, WarriorMedal, Num }; // whose banners lie in "localize"

    /// Those of events first, the newest before the others; the oldest medals last.
    static void TradingGroupSort(Groups& groups);
    /// Those that take something the client knows. The others are logged.
    static Groups Known(const Groups& groups);
    /// The item that it takes; -1 when the tables don't tell.
    static std::int32_t CurrencyOf(const Group& group);
    /// Its goods change with each game day.
    static bool IsDaily(const Group& group) { return group.groupCategory == 1; }
    /// How long its goods stay.
    static std::string LimitText(const Group& group);

    // Its banner. One that the tables don't know has none.
    static Routine AssetLoad(Groups groups);
    static std::string GetSprite(std::int32_t groupId);
};
