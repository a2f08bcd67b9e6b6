#include "standin/agent/Friendship.hpp"

#include "standin/agent/Characters.hpp"
#include "standin/agent/Rewards.hpp"

#include <algorithm>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

/// Some levels have a row of their own, and one row stands for all others.
std::vector<RewardResult> GivePresents(Player& player, std::int64_t group, std::int64_t level) {
    constexpr std::int64_t ALL_OTHER_LEVELS = 2;
    const std::vector<DesignRow> rows = DesignTable("CommonGroup", "friendship_item_master");
    const auto find = [&](auto isMeant) {
        return std::ranges::find_if(
            rows, [&](const DesignRow& row) { return row["friendship_item_group_id"] == group && isMeant(row); });
    };
    auto row = find([&](const DesignRow& one) {
        return one["friendship_level"] == level && one["level_type"] != ALL_OTHER_LEVELS;
    });
    if (row == rows.end())
        row = find([](const DesignRow& one) { return one["level_type"] == ALL_OTHER_LEVELS; });
    std::vector<RewardResult> presents;
    for (const std::string column : {"friendship_item1_", "friendship_item2_", "friendship_item3_"})
        if (row == rows.end())
            break;
        else if (const Item item = ItemIn(*row, column + "category_id", column + "id", column + "count");
                 item.itemCount > 0)
            presents.push_back(Give(player, item));
    return presents;
}

}

std::optional<FriendshipPointStatus> Befriend(Player& player, std::int32_t characterId, std::int32_t points) {
    constexpr int LAST_LEVEL = 10;
    const DesignRow design = FindDesign("CharacterGroup", "character_property_master", "character_id", characterId);
    if (design["friendship_table_id"] < 0)
        return std::nullopt;
    const std::vector<DesignRow> steps =
        FindDesign("CommonGroup", "friendship_point_master", "friendship_table_id", design["friendship_table_id"])
            .Table("table");
    CharacterInfo& character = player.Get<Characters>().Find(characterId);
    character.friendshipPoint += points;
    FriendshipPointStatus status{.characterId = character.characterId, .gainPoint = points};
    const auto reached = [&] { // the next level, if the points suffice
        const std::int64_t lap =
            std::min<std::int64_t>(character.friendshipLapNum, steps.back()["friendship_laps_num"]); // goes on for ever
        return std::ranges::find_if(steps, [&](const DesignRow& step) {
            return step["friendship_laps_num"] == lap && step["friendship_level"] == character.friendshipLevel + 1 &&
                   step["friendship_point"] <= character.friendshipPoint;
        });
    };
    for (auto step = reached(); step != steps.end(); step = reached()) {
        for (RewardResult& present :
             GivePresents(player, design["friendship_item_group_id"], ++character.friendshipLevel))
            status.reawrds.push_back(std::move(present));
        if (character.friendshipLevel == LAST_LEVEL) {
            character.friendshipPoint -= std::int32_t((*step)["friendship_point"]);
            character.friendshipLevel = 0;
            character.friendshipLapNum++;
        }
    }
    status.lapNum = character.friendshipLapNum;
    status.level = character.friendshipLevel;
    status.point = character.friendshipPoint;
    return status;
}

}
