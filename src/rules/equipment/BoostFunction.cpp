#include "rules/equipment/BoostFunction.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"

#include <algorithm>

std::vector<ItemParamData> BoostCostData::Items() const {
    std::vector<ItemParamData> items = cost;
    items.push_back({.itemType = master::ItemCategory::ZENY, .itemId = 0, .count = zeny});
    items.push_back({.itemType = master::ItemCategory::VZ_Point, .itemId = 0, .count = vzpt});
    return items;
}

std::shared_ptr<const boost_panel_master> BoostFunction::GetPanelData(std::int32_t panelMasterId) {
    return ExpectRow<boost_panel_master>(panelMasterId, "想定外のボードID:{0}");
}

const boost_panel_master::Table& BoostFunction::GetPanelCondition(const boost_panel_master& board,
                                                                  std::int32_t boostId) {
    if (const boost_panel_master::Table* const panel = board.GetTable(boostId))
        return *panel;
    throw std::runtime_error(Format("想定外のパネルID:{0}", {boostId}));
}

std::shared_ptr<const boost_param_master> BoostFunction::GetParamData(std::int32_t paramMasterId) {
    return ExpectRow<boost_param_master>(paramMasterId, "想定外のパラメーターID:{0}");
}

const boost_param_master::Table& BoostFunction::GetParamTable(const boost_param_master& params, std::int32_t boostId,
                                                              std::int32_t characterClassId) {
    for (const boost_param_master::Table& panel : params.table)
        if (panel.boost_id == boostId && panel.character_class_id == characterClassId)
            return panel;
    throw std::runtime_error(
        Format("想定外ID boostId:{0} characterClassId:{1} masterId:{2} count:{3}",
               {boostId, characterClassId, params.boost_param_master_id, std::int64_t(params.table.size())}));
}

std::shared_ptr<const boost_class_up_master> BoostFunction::GetClassupData(std::int32_t classUpMasterId) {
    return ExpectRow<boost_class_up_master>(classUpMasterId, "想定外のクラスID:{0}");
}

const boost_class_up_master::Table*
BoostFunction::GetClassupTable(std::int32_t characterClassId, const boost_class_up_master& classUpData, bool isThrow) {
    const boost_class_up_master::Table* const found = classUpData.GetTable(characterClassId);
    if (!found && isThrow)
        throw std::runtime_error(Format("想定外のクラス:{0}", {characterClassId}));
    return found;
}

bool BoostFunction::IsConditionRelationship(const boost_panel_master& board, std::int32_t panelId,
                                            std::int32_t removeId, const std::vector<std::int32_t>& selection) {
    const boost_panel_master::Table& panel = GetPanelCondition(board, panelId);
    const std::array conditions{panel.boost_unlock_condition1, panel.boost_unlock_condition2,
                                panel.boost_unlock_condition3, panel.boost_unlock_condition4,
                                panel.boost_unlock_condition5, panel.boost_unlock_condition6};
    return std::ranges::find_first_of(conditions, selection) == conditions.end() &&
           std::ranges::find(conditions, removeId) != conditions.end();
}

std::map<std::int32_t, std::int32_t> BoostFunction::GetParamParam(const boost_param_master& params,
                                                                  std::int32_t characterClassId,
                                                                  const std::vector<std::int32_t>& boostIds) {
    std::map<std::int32_t, std::int32_t> sums;
    for (const std::int32_t id : boostIds)
        if (const auto& panel = GetParamTable(params, id, characterClassId); panel.boost_status1_id >= 0)
            sums[panel.boost_status1_id] += panel.boost_status1_param;
    return sums;
}

std::map<std::int32_t, std::int32_t> BoostFunction::GetClassupParam(std::int32_t classUpMasterId,
                                                                    std::int32_t characterClassId) {
    const auto classes = GetClassupData(classUpMasterId);
    const boost_class_up_master::Table& row = *GetClassupTable(characterClassId, *classes, true);
    std::map<std::int32_t, std::int32_t> effects;
    for (const auto& [id, param] : {std::pair(row.boost_status1_id, row.boost_status1_param),
                                    {row.boost_status2_id, row.boost_status2_param},
                                    {row.boost_status3_id, row.boost_status3_param},
                                    {row.boost_status4_id, row.boost_status4_param},
                                    {row.boost_status5_id, row.boost_status5_param},
                                    {row.boost_status6_id, row.boost_status6_param},
                                    {row.boost_status7_id, row.boost_status7_param}})
        if (id >= 0)
            effects[id] = param;
    return effects;
}

std::string BoostFunction::GetParamName(std::int32_t statusId) {
    static constexpr std::array NAMES{"PRM_0002", "PRM_0003", "PRM_0004", "PRM_0005",
                                      "PRM_0006", "PRM_0008", "BST_0007"}; // by ParamType
    return statusId < 0 || statusId > Classup ? "" : Localized(NAMES[std::size_t(statusId)]);
}

std::string BoostFunction::GetClassupParamName(std::int32_t statusId) {
    return statusId == LevelMax ? Localized("BST_0008") : "";
}

std::string BoostFunction::GetClassName(std::int32_t characterClassId) {
    return Localized(Format("PRM_010{0}", {characterClassId}));
}

BoostCostData BoostFunction::GetCost(std::int32_t paramMasterId, std::int32_t classId,
                                     const std::vector<std::int32_t>& panelIds) {
    BoostCostData sum;
    const auto params = GetParamData(paramMasterId);
    const auto add = [&](std::int32_t materialId, std::int32_t count) {
        if (materialId < 0 || count < 1)
            return;
        const auto found = std::ranges::find(sum.cost, materialId, &ItemParamData::itemId);
        if (found == sum.cost.end())
            sum.cost.push_back(
                {.itemType = master::ItemCategory::GENERIC_MATERIAL, .itemId = materialId, .count = count});
        else
            found->count += count;
    };
    for (const std::int32_t id : panelIds) {
        const boost_param_master::Table& panel = GetParamTable(*params, id, classId);
        sum.zeny += panel.boost_cost_zeny;
        sum.vzpt += panel.boost_cost_vzpt;
        add(panel.boost_cost_material1_id, panel.boost_cost_material1_num);
        add(panel.boost_cost_material2_id, panel.boost_cost_material2_num);
        add(panel.boost_cost_material3_id, panel.boost_cost_material3_num);
        add(panel.boost_cost_material4_id, panel.boost_cost_material4_num);
    }
    return sum;
}

bool BoostFunction::IsCost(std::int32_t paramMasterId, std::int32_t classId,
                           const std::vector<std::int32_t>& panelIds) {
    const Mirror::OwnItemInfo& owned = Player().item;
    const BoostCostData sum = GetCost(paramMasterId, classId, panelIds);
    return !panelIds.empty() && owned.Zeny() >= sum.zeny && (sum.vzpt < 1 || owned.Vzpt() >= sum.vzpt) &&
           std::ranges::all_of(sum.cost, [&](const ItemParamData& material) {
               return owned.GetOtherItemNum(material.itemType, material.itemId) >= material.count;
           });
}

std::int32_t BoostFunction::GetBoostRank(std::int32_t characterId, std::int32_t level) {
    if (characterId == -1)
        return 0;
    const auto spec = ExpectRow<character_spec_master_novir>(characterId, "想定外のキャラクターID:{0}");
    const auto classes = GetClassupData(spec->boost_class_up_master_id);
    for (std::size_t i = classes->table.size(); i-- > 1;)
        if (classes->table[i].base_unlock_level <= level)
            return std::int32_t(i);
    return 0;
}
