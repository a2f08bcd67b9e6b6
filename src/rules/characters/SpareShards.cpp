#include "rules/characters/SpareShards.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "protocol/api/ItemCategory.hpp"

#include <algorithm>
#include <limits>

namespace {

/// None while it isn't known what the last rank takes.
std::int32_t Beyond(std::int32_t characterId, std::int32_t count) {
    constexpr std::int32_t ALL = std::numeric_limits<std::int32_t>::max();
    const auto lastRank = CharacterParameterGenerator::GetShardMaster(characterId, ALL);
    return lastRank ? count - lastRank->shard_num : 0;
}

}

SpareShards SpareShards::Find() {
    constexpr std::int32_t MEDALS = master::ItemCategory::EXCHANGE, MEDAL = ItemParameter::MEDAL_ID;
    const std::int64_t room =
        ItemParameter::GetItemCountLimit(MEDALS, MEDAL) - ItemParameter::GetItemNum(MEDALS, MEDAL);
    SpareShards spare;
    const UserData& player = Player();
    for (const auto& [id, count] : player.item.characterShards) {
        const std::int32_t rest = player.unit.GetUnit(id) ? Beyond(id, count) : 0;
        if (rest <= 0)
            continue;
        spare.characters.push_back(id);
        spare.count += rest;
        if (spare.count >= room) {
            spare.count = std::max<std::int64_t>(room, 0);
            spare.isLimited = true;
            break;
        }
    }
    return spare;
}
