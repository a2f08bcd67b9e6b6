#include "rules/equipment/SEquipPlayerData.hpp"

#include "data/master/CharacterGroup.hpp"
#include "data/master/ExpectRow.hpp"
#include "protocol/api/Parties.hpp"
#include "rules/equipment/EquipFunction.hpp"

#include <algorithm>
#include <set>

namespace {

constexpr std::int32_t NONE = -1;

std::set<std::int32_t> ElementsOf(std::int32_t characterId) {
    std::set<std::int32_t> elements;
    for (const character_element_correlation_master& row : character_element_correlation_master::data())
        if (row.character_id == characterId)
            elements.insert(row.element_id);
    return elements;
}

/// The character has an element of each group that names any.
bool MeetsConditions(const item_equipment& item, const std::set<std::int32_t>& elements) {
    const std::array groups{
        std::array{item.cond_element_id_a1, item.cond_element_id_a2, item.cond_element_id_a3},
        std::array{item.cond_element_id_b1, item.cond_element_id_b2, item.cond_element_id_b3},
        std::array{item.cond_element_id_c1, item.cond_element_id_c2, item.cond_element_id_c3},
    };
    return std::ranges::all_of(groups, [&](const std::array<std::int32_t, 3>& group) {
        const auto isNamed = [](std::int32_t id) { return character_element_master::GetData(id) != nullptr; };
        return std::ranges::none_of(group, isNamed) ||
               std::ranges::any_of(group, [&](std::int32_t id) { return elements.contains(id); });
    });
}

}

SEquipPlayerData::SEquipPlayerData(std::int32_t partyId, const Mirror::Party::PartyInfo::PartyCharacter& member)
    : party_id(partyId), party_index(member.number), character_id(member.characterId) {
    if (character_id != NONE)
        ExpectRow<character_spec_master_novir>(character_id, "想定外のキャラクターID:{0}");
    const SharedRows<EquipFunction::EquipItem>& owned = EquipFunction::UserEquip();
    for (const std::int64_t instanceId : member.equips) {
        const auto place = std::ranges::find(owned, instanceId, &EquipFunction::EquipItem::id);
        equip_data_list.push_back(place == owned.end() ? NONE : std::int32_t(std::distance(owned.begin(), place)));
    }
    UpdateCondList();
}

SEquipPlayerData::SEquipPlayerData(std::int32_t partyId, const Zephyk::Api::BattleCharacterInfo& member)
    : party_id(partyId), party_index(member.partyMemberId), character_id(member.characterId),
      equip_size(std::int32_t(member.equipmentInfoList.size())), character_lv(member.charaLevel),
      character_rank(member.charaRank) {
    const std::set<std::int32_t> elements = ElementsOf(character_id);
    for (const Zephyk::Api::BattleCharacterEquipmentInfo& worn : member.equipmentInfoList) {
        equip_data_list.push_back(worn.equipmentId);
        const auto item = item_equipment::GetData(worn.equipmentId);
        if (!item || character_lv < item->cond_level || !MeetsConditions(*item, elements))
            cond_disable_list.push_back(worn.equipmentId);
    }
}

std::vector<std::int64_t> SEquipPlayerData::GetEquipUniqeIdList() const {
    std::vector<std::int64_t> ids;
    for (const std::int32_t place : equip_data_list)
        ids.push_back(EquipFunction::GetEquipItemAt(place).id);
    return ids;
}

std::vector<std::int32_t> SEquipPlayerData::GetEquipIdList() const {
    std::vector<std::int32_t> ids;
    for (const std::int32_t place : equip_data_list)
        ids.push_back(EquipFunction::GetEquipItemAt(place).equipId);
    return ids;
}

bool SEquipPlayerData::Suits(std::int32_t characterId, const item_equipment& kind) {
    return MeetsConditions(kind, ElementsOf(characterId));
}

void SEquipPlayerData::UpdateCondList() {
    cond_disable_list.clear();
    if (character_id == NONE)
        return;
    const std::set<std::int32_t> elements = ElementsOf(character_id);
    for (const EquipFunction::EquipItem& item : EquipFunction::UserEquip())
        if (!MeetsConditions(*EquipFunction::GetEquipData(item.equipId), elements))
            cond_disable_list.push_back(item.equipId);
}
