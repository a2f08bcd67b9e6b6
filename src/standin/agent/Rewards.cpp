#include "standin/agent/Rewards.hpp"

#include "engine/format/Format.hpp"
#include "standin/Refusal.hpp"
#include "standin/StatusCode.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/Items.hpp"

#include <algorithm>
#include <limits>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

/// With so many a character joins.
std::int32_t FirstShards(std::int32_t characterId) {
    const std::int64_t rarity =
        FindDesign("CharacterGroup", "character_property_master", "character_id", characterId)["character_rarity"];
    return std::int32_t(std::int64_t(FindDesign("CommonGroup", "shard_master", "rarity", rarity)["shard_num"]));
}

bool Joins(Player& player, std::int32_t characterId, std::int32_t shards) {
    if (std::ranges::count(player.Get<Characters>().owned, characterId, &CharacterInfo::characterId))
        return false;
    return shards >= FirstShards(characterId);
}

/// Further forms of somebody have none of their own.
std::optional<std::int32_t> PhraseOf(std::int32_t characterId) {
    for (const DesignRow& phrase : DesignTable("ItemGroup", "item_assist_phrase"))
        if (phrase["character_id"] == characterId)
            return std::int32_t(phrase["item_id"]);
    return std::nullopt;
}

/// What the player holds then.
std::int64_t Add(Items& items, const Item& item) {
    switch (ItemCategory::Type(item.categoryId)) {
    case ItemCategory::STONE:
        items.stones.freeStone += item.itemCount;
        return items.StoneCount();
    case ItemCategory::ZENY:
        return items.zeny += item.itemCount;
    case ItemCategory::VZ_Point:
        return items.vzpt += item.itemCount;
    default:
        return items.counts[{ItemCategory::Type(item.categoryId), item.itemId}] += item.itemCount;
    }
}

}

void GiveFirstShards(Player& player) {
    for (const CharacterInfo& friendOfHis : player.Get<Characters>().owned)
        if (Characters::IsKnown(friendOfHis.characterId)) {
            std::int32_t& shards = player.Get<Items>().counts[{ItemCategory::SHARD, friendOfHis.characterId}];
            shards = std::max(shards, FirstShards(friendOfHis.characterId));
        }
}

void GivePhrases(Player& player) {
    for (const CharacterInfo& friendOfHis : player.Get<Characters>().owned)
        if (const std::optional<std::int32_t> phrase = PhraseOf(friendOfHis.characterId))
            player.Get<Items>().counts[{ItemCategory::ASSIST_PHRASE, *phrase}] = 1;
}

RewardResult GiveAsPresent(Player& player, const Item& item, Presents::Reason reason) {
    player.Get<Presents>().Add(item, reason);
    return {StatusCode::ERROR_GIVE_ITEMS_OVERFLOW_TO_PBOX, item, {}};
}

RewardResult Give(Player& player, const Item& item) {
    if (!HasRoom(player, item))
        return GiveAsPresent(player, item, Presents::Reason::NoRoom);
    RewardResult reward{.item = item};
    if (item.categoryId == ItemCategory::EQUIPMENT) {
        for (int i = 0; i < item.itemCount; i++)
            reward.itemInsList.push_back(
                {player.Get<Equipment>().Add(item.itemId).equipmentInsId, item.categoryId, item.itemId, 1, 1, 1});
        return reward;
    }
    const auto held = static_cast<std::int32_t>(Add(player.Get<Items>(), item));
    reward.itemInsList.push_back({0, item.categoryId, item.itemId, held, item.itemCount, item.itemCount});
    if (item.categoryId == ItemCategory::SHARD && Joins(player, item.itemId, held)) {
        player.Get<Characters>().Add(static_cast<std::int16_t>(item.itemId));
        reward.itemInsList.push_back({0, ItemCategory::CREATE_UNIT, item.itemId, 1, 1, 1});
        if (const std::optional<std::int32_t> phrase = PhraseOf(item.itemId)) {
            player.Get<Items>().counts[{ItemCategory::ASSIST_PHRASE, *phrase}] = 1;
            reward.itemInsList.push_back({0, ItemCategory::ASSIST_PHRASE, *phrase, 1, 1, 1});
        }
    }
    return reward;
}

std::int64_t RoomFor(Player& player, const Item& item) {
    const auto category = ItemCategory::Type(item.categoryId);
    const Items& items = player.Get<Items>();
    if (category == ItemCategory::ZENY)
        return DesignSetting("zeny_limit") - items.zeny;
    const auto table = ItemCategory::Tables().find(category);
    if (table == ItemCategory::Tables().end())
        return std::numeric_limits<std::int64_t>::max();
    const auto design = TryFindDesign("ItemGroup", table->second, "item_id", item.itemId);
    if (!design)
        return 0;                              // it has left the tables
    if (category == ItemCategory::EQUIPMENT) { // each bag has room for one more
        const auto bags = items.counts.find({ItemCategory::GENERAL, 1});
        return DesignSetting("max_equipment_num") + (bags == items.counts.end() ? 0 : bags->second) -
               std::int64_t(player.Get<Equipment>().owned.size());
    }
    if (category == ItemCategory::GENERAL)
        return std::numeric_limits<std::int64_t>::max();
    const std::int64_t limit = (*design)["num_limit"];
    const auto held = items.counts.find({category, item.itemId});
    return limit == 0 ? std::numeric_limits<std::int64_t>::max()
                      : limit - (held == items.counts.end() ? 0 : held->second);
}

std::int64_t Pay(Player& player, const Item& price) {
    Items& items = player.Get<Items>();
    const auto category = ItemCategory::Type(price.categoryId);
    if (category == ItemCategory::ZENY) {
        if (items.zeny < price.itemCount)
            throw Refusal{StatusCode::ERROR_IMPL_NOT_ENOUGH_ITEM};
        return items.zeny -= price.itemCount;
    }
    if (category == ItemCategory::VZ_Point) {
        if (items.vzpt < price.itemCount)
            throw Refusal{StatusCode::ERROR_NOT_ENOUGH_VZPT};
        return items.vzpt -= price.itemCount;
    }
    if (category != ItemCategory::STONE)
        return items.Take(category, {price.itemId, price.itemCount});
    if (items.StoneCount() < price.itemCount)
        throw Refusal{StatusCode::ERROR_LACK_OF_STONE};
    const std::int32_t free = std::min(items.stones.freeStone, price.itemCount); // which go first
    items.stones.freeStone -= free;
    items.stones.paidStone -= price.itemCount - free;
    return items.StoneCount();
}

std::vector<UserItemWT> PayAll(Player& player, const std::vector<Item>& prices) {
    const Items before = player.Get<Items>();
    std::vector<UserItemWT> left;
    try {
        for (const Item& price : prices) {
            const auto count = std::int32_t(Pay(player, price));
            left.push_back({std::uint8_t(price.categoryId), price.itemId, count});
        }
    } catch (const Refusal&) {
        player.Get<Items>() = before;
        throw;
    }
    return left;
}

Item ItemIn(const DesignRow& row, const std::string& category, const std::string& id, const std::string& count) {
    const std::int64_t kind = row[category];
    if (kind <= 0)
        return {};
    return {static_cast<std::int16_t>(kind), static_cast<std::int32_t>(row[id]), static_cast<std::int32_t>(row[count])};
}

std::vector<Item> ItemsIn(const DesignRow& row, std::string_view columns, int places) {
    std::vector<Item> items;
    for (int place = 1; place <= places; place++) {
        const auto column = [&](const char* what) { return Format(columns, {place, what}); };
        if (const Item item = ItemIn(row, column("type"), column("id"), column("num"));
            item.itemId >= 0 && item.itemCount > 0)
            items.push_back(item);
    }
    return items;
}

}
