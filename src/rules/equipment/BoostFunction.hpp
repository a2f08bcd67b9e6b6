#pragma once

#include "data/master/BoostGroup.hpp"
#include "rules/equipment/BoostCostData.hpp"

#include <map>

/// The rules of the boost boards. Look-ups throw when there is no such row. Classes count from 1.
struct BoostFunction {
    /// What a panel raises.
    enum ParamType : std::int32_t { None = -1, Health, StrikeAtk, ShotAtk, StrikeDef, ShotDef, Dodge, Classup };
    /// What a new class raises.
    enum ClassupParamtype : std::int32_t { LevelMax };

    static std::shared_ptr<const boost_panel_master> GetPanelData(std::int32_t panelMasterId);
    static const boost_panel_master::Table& GetPanelCondition(const boost_panel_master& board, std::int32_t boostId);
    static std::shared_ptr<const boost_param_master> GetParamData(std::int32_t paramMasterId);
    static const boost_param_master::Table& GetParamTable(const boost_param_master& params, std::int32_t boostId,
                                                          std::int32_t characterClassId);
    static std::shared_ptr<const boost_class_up_master> GetClassupData(std::int32_t classUpMasterId);
    /// Without `isThrow` a missing one gives nothing.
    static const boost_class_up_master::Table* GetClassupTable(std::int32_t characterClassId,
                                                               const boost_class_up_master& classUpData, bool isThrow);

    /// A panel is reached through any of its conditions. True when only `removeId` leads to it: none of its other
    /// ways in is among the selected panels.
    static bool IsConditionRelationship(const boost_panel_master& board, std::int32_t panelId, std::int32_t removeId,
                                        const std::vector<std::int32_t>& selection);

    // What panels, or a new class, raise together, by ParamType or ClassupParamtype
    static std::map<std::int32_t, std::int32_t> GetParamParam(const boost_param_master& params,
                                                              std::int32_t characterClassId,
                                                              const std::vector<std::int32_t>& boostIds);
    static std::map<std::int32_t, std::int32_t> GetClassupParam(std::int32_t classUpMasterId,
                                                                std::int32_t characterClassId);

    static std::string GetParamName(std::int32_t statusId); // empty for an unknown one
    static std::string GetClassupParamName(std::int32_t statusId);
    static std::string GetClassName(std::int32_t characterClassId);

    /// What these panels cost together.
    static BoostCostData GetCost(std::int32_t paramMasterId, std::int32_t classId,
                                 const std::vector<std::int32_t>& panelIds);
    /// The player can pay it for at least one panel.
    static bool IsCost(std::int32_t paramMasterId, std::int32_t classId, const std::vector<std::int32_t>& panelIds);

    /// The class of a character whose boards the client doesn't know, by its level: 0 for the first.
    static std::int32_t GetBoostRank(std::int32_t characterId, std::int32_t level);
};
