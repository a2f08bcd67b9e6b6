#pragma once

#include "protocol/api/Rewards.hpp"
#include "standin/DesignTables.hpp"
#include "standin/Player.hpp"
#include "standin/agent/Presents.hpp"

namespace StandIn {

/// Puts an item of any category among the player's holdings, and tells what has changed there. What there is no room
/// for comes as a present, whole.
Zephyk::Api::RewardResult Give(Player& player, const Zephyk::Api::Item& item);
/// Tells that it is there, too.
Zephyk::Api::RewardResult GiveAsPresent(Player& player, const Zephyk::Api::Item& item,
                                        Presents::Reason reason = Presents::Reason::Thanks);
/// Those of all who have joined: some did so before friends told them.
void GivePhrases(Player& player);

/// Each character joins with some. So do the first ones, when the player is created.
void GiveFirstShards(Player& player);

/// How many more of such items the player can hold.
std::int64_t RoomFor(Player& player, const Zephyk::Api::Item& item);
inline bool HasRoom(Player& player, const Zephyk::Api::Item& item) {
    return item.itemCount <= RoomFor(player, item);
}

/// Returns what is left. Refuses when the player has less.
std::int64_t Pay(Player& player, const Zephyk::Api::Item& price);

/// Takes all of the prices or none. Returns what is left of each.
std::vector<Zephyk::Api::UserItemWT> PayAll(Player& player, const std::vector<Zephyk::Api::Item>& prices);

/// The item that three columns of a design table name. Its count is 0 where they name none.
Zephyk::Api::Item ItemIn(const DesignRow& row, const std::string& category, const std::string& id,
                         const std::string& count);

/// Those that the row names in up to so many places. In the columns' pattern {0} stands for the place, and {1} for
/// "type", "id" and "num".
std::vector<Zephyk::Api::Item> ItemsIn(const DesignRow& row, std::string_view columns, int places);

}
