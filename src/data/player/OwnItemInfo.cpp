#include "data/player/OwnItemInfo.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/math/CappedSum.hpp"
#include "protocol/api/ItemCategory.hpp"

#include <algorithm>

namespace Mirror {

namespace {

/// The slots that hold an ability. Each message names them alike.
template <class Message>
std::vector<OwnItemInfo::EquipItem::Ability> AbilitiesOf(const Message& piece) {
    std::vector<OwnItemInfo::EquipItem::Ability> abilities{
        {piece.slot1AbilityId,
         {piece.slot1Effect1Param, piece.slot1Effect2Param, piece.slot1Effect3Param, piece.slot1Effect4Param,
          piece.slot1Effect5Param}},
        {piece.slot2AbilityId,
         {piece.slot2Effect1Param, piece.slot2Effect2Param, piece.slot2Effect3Param, piece.slot2Effect4Param,
          piece.slot2Effect5Param}},
        {piece.slot3AbilityId,
         {piece.slot3Effect1Param, piece.slot3Effect2Param, piece.slot3Effect3Param, piece.slot3Effect4Param,
          piece.slot3Effect5Param}},
    };
    std::erase_if(abilities, [](const auto& ability) { return ability.ability_id < 0; });
    return abilities;
}

}

OwnItemInfo::EquipItem::EquipItem(const Zephyk::Api::EquipmentInfo& owned)
    : id(owned.equipmentInsId), equipId(owned.equipmentId), favorite(owned.lockFlag == 1), ability(AbilitiesOf(owned)) {
}

OwnItemInfo::EquipItem::EquipItem(const Zephyk::Api::BattleCharacterEquipmentInfo& worn)
    : equipId(worn.equipmentId), ability(AbilitiesOf(worn)) {}

void OwnItemInfo::UpdateZeny(std::int64_t value) {
    zeny = value;
    changed();
}

void OwnItemInfo::UpdateVzpt(std::int64_t value) {
    vzpt = value;
    changed();
}

void OwnItemInfo::UpdateStones(std::int32_t value) {
    stones = value;
    changed();
}

void OwnItemInfo::UpdateStoneStatus(const Zephyk::Api::StoneStatus& status) {
    stoneStatus = status;
    UpdateStones(CappedSum(status.freeStone, status.paidStone));
}

std::shared_ptr<OwnItemInfo::CharacterShard> OwnItemInfo::GetShard(std::int32_t characterId) {
    if (auto known = characterShards.Find(&CharacterShard::id, characterId))
        return known;
    characterShards.emplace_back(characterId);
    return characterShards.Hold(characterShards.size() - 1);
}

std::int32_t OwnItemInfo::ShardCount(std::int32_t characterId) const {
    const auto known = characterShards.Find(&CharacterShard::id, characterId);
    return known ? known->count : 0;
}

void OwnItemInfo::UpdateCharacterShard(std::int32_t characterId, std::int32_t count) {
    GetShard(characterId)->count = count;
    changed();
}

std::int32_t OwnItemInfo::GetOtherItemNum(std::int32_t itemType, std::int32_t id) const {
    const auto category = otherItem.find(itemType);
    if (category == otherItem.end())
        return 0;
    const auto item = std::ranges::find(category->second, id, &ItemParam::id);
    return item == category->second.end() ? 0 : item->num;
}

void OwnItemInfo::UpdateOtherItem(std::int32_t itemType, std::int32_t id, std::int32_t num) {
    if (itemType == master::ItemCategory::STAMINA_RECOVER)
        Saves().timeOutItem.UpdateData(id, num);
    std::vector<ItemParam>& items = otherItem[itemType];
    const auto item = std::ranges::find(items, id, &ItemParam::id);
    if (item == items.end())
        items.push_back({id, num});
    else
        item->num = num;
    changed();
}

void OwnItemInfo::UpdateEquip(std::int64_t id, const EquipItem::Ability& ability) {
    const std::shared_ptr<EquipItem> piece = GetEquip(id);
    if (!piece)
        throw std::out_of_range("no owned equipment " + std::to_string(id));
    piece->ability.push_back(ability);
}

}
