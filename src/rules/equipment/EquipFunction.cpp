#include "rules/equipment/EquipFunction.hpp"

#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/Inks.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/text/AddPart.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "rules/characters/Placeholders.hpp"

#include <algorithm>
#include <cmath>

namespace {

using EquipItem = EquipFunction::EquipItem;

std::shared_ptr<EquipItem> Expect(std::int64_t instanceId) {
    if (auto owned = Player().item.GetEquip(instanceId))
        return owned;
    throw std::runtime_error(Format("想定外の装備ID {0}", {instanceId}));
}

std::shared_ptr<const ability_master> Ability(std::int32_t abilityId) {
    return ExpectRow<ability_master>(abilityId, "想定外のアビリティID : {0}");
}

/// The cost of the slot that comes after so many abilities; nothing when there is none.
std::vector<ItemParamData> UnlockCost(const equipment_unlock& row, std::size_t abilityCount) {
    using Item = ItemParamData;
    const auto zeny = [](std::int32_t count) { return Item{.itemType = master::ItemCategory::ZENY, .count = count}; };
    switch (abilityCount) {
    case 0:
        return {zeny(row.equipment_slot1_cost_zeny),
                {row.slot1_1_material_item_type, row.slot1_1_material_item_id, row.slot1_1_material_item_num},
                {row.slot1_2_material_item_type, row.slot1_2_material_item_id, row.slot1_2_material_item_num},
                {row.slot1_3_material_item_type, row.slot1_3_material_item_id, row.slot1_3_material_item_num},
                {row.slot1_4_material_item_type, row.slot1_4_material_item_id, row.slot1_4_material_item_num},
                {row.slot1_5_material_item_type, row.slot1_5_material_item_id, row.slot1_5_material_item_num}};
    case 1:
        return {zeny(row.equipment_slot2_cost_zeny),
                {row.slot2_1_material_item_type, row.slot2_1_material_item_id, row.slot2_1_material_item_num},
                {row.slot2_2_material_item_type, row.slot2_2_material_item_id, row.slot2_2_material_item_num},
                {row.slot2_3_material_item_type, row.slot2_3_material_item_id, row.slot2_3_material_item_num},
                {row.slot2_4_material_item_type, row.slot2_4_material_item_id, row.slot2_4_material_item_num},
                {row.slot2_5_material_item_type, row.slot2_5_material_item_id, row.slot2_5_material_item_num}};
    case 2:
        return {zeny(row.equipment_slot3_cost_zeny),
                {row.slot3_1_material_item_type, row.slot3_1_material_item_id, row.slot3_1_material_item_num},
                {row.slot3_2_material_item_type, row.slot3_2_material_item_id, row.slot3_2_material_item_num},
                {row.slot3_3_material_item_type, row.slot3_3_material_item_id, row.slot3_3_material_item_num},
                {row.slot3_4_material_item_type, row.slot3_4_material_item_id, row.slot3_4_material_item_num},
                {row.slot3_5_material_item_type, row.slot3_5_material_item_id, row.slot3_5_material_item_num}};
    default:
        return {};
    }
}

}

std::shared_ptr<const item_equipment> EquipFunction::GetEquipData(std::int32_t equipMasterId) {
    return ExpectRow<item_equipment>(equipMasterId, "想定外の装備ID:{0}");
}

std::shared_ptr<const item_equipment_base_status> EquipFunction::GetBaseStatusData(std::int32_t equipMasterId) {
    return GetEquipData(equipMasterId)->BaseStatus();
}

std::int32_t EquipFunction::GetBaseStatus(int statusIndex, std::size_t abilityCount,
                                          const item_equipment_base_status& row) {
    return row.Value(statusIndex, abilityCount);
}

std::string EquipFunction::GetBaseStatusName(std::int32_t statusId) {
    if (statusId < 1 || statusId > 7)
        return "";
    return NumberedText("PRM_{0:D4}", statusId + 1);
}

std::string EquipFunction::GetPartName(std::int32_t part) {
    return NumberedText("CMN_{0:D4}", part + 727);
}

const SharedRows<EquipItem>& EquipFunction::UserEquip() {
    return Player().item.equipItems;
}

const EquipItem& EquipFunction::GetEquipItem(std::int64_t instanceId) {
    static const EquipItem NONE;
    return instanceId < 0 ? NONE : *Expect(instanceId);
}

const EquipItem& EquipFunction::GetEquipItemAt(std::int32_t index) {
    static const EquipItem NONE;
    return index < 0 ? NONE : *Player().item.equipItems.Hold(std::size_t(index));
}

std::int32_t EquipFunction::GetEquipItemIndex(std::int64_t instanceId) {
    Expect(instanceId);
    const auto found = std::ranges::find(UserEquip(), instanceId, &EquipItem::id);
    return std::int32_t(std::ranges::distance(UserEquip().begin(), found));
}

bool EquipFunction::CheckCharacterEquip(std::int64_t instanceId) {
    return std::ranges::any_of(Player().party.partyInfo, [&](const auto& party) {
        return std::ranges::any_of(party.characters, [&](const auto& member) {
            return std::ranges::find(member.equips, instanceId) != member.equips.end();
        });
    });
}

float EquipFunction::GetEquipAbilityParam(std::int32_t abilityId, float param, float effectBase) {
    const float product = param * effectBase;
    return abilityId < FLOAT_ABILLITY_ID_MIN ? std::floor(product * 0.01f) : std::floor(product) * 0.01f;
}

std::vector<std::string> EquipFunction::GetAbilityTextList(std::int32_t equipMasterId, std::size_t abilityCount) {
    struct Range {
        std::int32_t abilityId, min, max;
    };
    std::vector<Range> ranges; // of each ability, over all its entries
    const auto table = equipment_ability_table::GetData(
        GetEquipData(equipMasterId)->GetSlotAbilityTableID(abilityCount < 3 ? int(abilityCount) : -1));
    if (!table)
        return {};
    for (const equipment_ability_table::Table& entry : table->table) {
        const std::int32_t min = entry.equipment_effect1_param_min, max = entry.equipment_effect1_param_max;
        const auto found = std::ranges::find(ranges, entry.equipment_ability_id, &Range::abilityId);
        if (found == ranges.end())
            ranges.push_back({entry.equipment_ability_id, min, max});
        else
            *found = {found->abilityId, std::min(found->min, min), std::max(found->max, max)};
    }
    std::vector<std::string> texts;
    for (const Range& range : ranges) {
        const auto ability = Ability(range.abilityId);
        const auto value = [&](std::int32_t param) {
            return GetEquipAbilityParam(range.abilityId, float(param), float(ability->effect1_param));
        };
        texts.push_back(
            Localized(Format("EAN_{0:D4}", {ability->ability_name_id}), {value(range.min), value(range.max)}));
    }
    return texts;
}

std::string EquipFunction::GetAbilityEffectListText(std::int32_t abilityId, const std::array<std::int32_t, 5>& params,
                                                    const equipment_ability_table::Table* row, bool isSet) {
    const auto ability = Ability(abilityId);
    const std::array bases{ability->effect1_param, ability->effect2_param, ability->effect3_param,
                           ability->effect4_param, ability->effect5_param};
    const std::string pattern = NumberedText("EAD_{0:D4}", ability->ability_detail_id);
    std::string lines;
    for (std::size_t i = 0; i < params.size(); i++) {
        if (params[i] <= 0)
            continue;
        const bool isBest = row && row->GetAbilityParameterRange(int(i)).second == params[i];
        const char* const ink = !isSet ? WordInks::MISSING : isBest ? WordInks::BEST : WordInks::COMMON;
        AddPart(lines, "\n",
                InColor(ink, Format(pattern, {GetEquipAbilityParam(abilityId, float(params[i]), float(bases[i]))})));
    }
    return lines;
}

std::string EquipFunction::GetSkillDetail(const std::string& textId, std::int32_t abilityId) {
    const auto ability = Ability(abilityId);
    return FillPlaceholders(Localized(textId), [&](const std::string& key) -> std::string {
        const SkillPlaceholder found = SkillPlaceholder::Find(key.find("pow") == std::string::npos ? key : "pa1");
        switch (found.kind) {
        case SkillPlaceholder::Kind::Param:
            return FormatNumber(std::int64_t(found.ParamOf(*ability)), "N0");
        case SkillPlaceholder::Kind::TurnCount:
            return FormatNumber(std::int64_t(found.TurnCountOf(*ability)), "N0");
        default:
            return "";
        }
    });
}

std::vector<ItemParamData> EquipFunction::GetCostData(std::int32_t equipMasterId, std::size_t abilityCount, MODE mode) {
    const auto equipment = ExpectRow<item_equipment>(equipMasterId, "想定外の装備IDが指定された:{0}");
    std::vector<ItemParamData> cost;
    if (mode == MODE::Create) {
        const auto row =
            ExpectRow<item_equipment_composition>(equipment->composition_id, "想定外のコストIDが指定された:{0}");
        cost = {{.itemType = master::ItemCategory::ZENY, .count = row->cost_zeny},
                {row->material_item_type1, row->material_item_id1, row->material_item_num1},
                {row->material_item_type2, row->material_item_id2, row->material_item_num2},
                {row->material_item_type3, row->material_item_id3, row->material_item_num3},
                {row->material_item_type4, row->material_item_id4, row->material_item_num4}};
    } else if (mode == MODE::Powerup) {
        const auto row = equipment_unlock::GetData(equipment->unlock_cost_id);
        if (row && equipment_ability_table::GetData(equipment->GetSlotAbilityTableID(int(abilityCount))))
            cost = UnlockCost(*row, abilityCount);
    }
    std::erase_if(cost, [](const ItemParamData& item) { return item.IsNone() || item.itemId < 0; });
    return cost;
}

bool EquipFunction::IsCheckCost(const std::vector<ItemParamData>& cost) {
    return !cost.empty() && std::ranges::all_of(cost, [](const ItemParamData& item) {
        return item.itemType == master::ItemCategory::ZENY ||
               ItemParameter::GetItemNum(item.itemType, item.itemId) >= item.count;
    });
}

std::vector<ItemParamData> EquipFunction::GetRemains(const std::vector<std::int64_t>& instanceIds) {
    std::vector<ItemParamData> remains;
    for (const std::int64_t id : instanceIds) {
        const EquipItem& piece = GetEquipItem(id);
        const auto kind = GetEquipData(piece.equipId);
        const auto row =
            ExpectRow<item_equipment_decomposition>(piece.ability.size() > 2   ? kind->unlock2_decomposition_id
                                                    : piece.ability.size() > 1 ? kind->unlock1_decomposition_id
                                                                               : kind->unlock0_decomposition_id,
                                                    "想定外の分解IDが指定された:{0}");
        for (const ItemParamData& item :
             {ItemParamData{row->earn_item_type1, row->earn_item_id1, row->earn_item_num1},
              ItemParamData{row->earn_item_type2, row->earn_item_id2, row->earn_item_num2},
              ItemParamData{row->earn_item_type3, row->earn_item_id3, row->earn_item_num3}}) {
            if (item.IsNone())
                continue;
            const auto known = std::ranges::find_if(remains, [&](const ItemParamData& other) {
                return other.itemType == item.itemType && other.itemId == item.itemId;
            });
            if (known == remains.end())
                remains.push_back(item);
            else
                known->count += item.count;
        }
    }
    return remains;
}

void EquipFunction::Remove(const std::vector<std::int64_t>& instanceIds) {
    const auto isGone = [&](std::int64_t id) { return std::ranges::count(instanceIds, id) > 0; };
    for (auto& party : Player().party.partyInfo)
        for (auto& member : party.characters)
            std::ranges::replace_if(member.equips, isGone, -1);
    Player().item.equipItems.EraseIf([&](const EquipItem& item) { return isGone(item.id); });
}
