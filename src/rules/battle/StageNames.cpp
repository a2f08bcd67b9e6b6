#include "rules/battle/StageNames.hpp"

#include "data/master/CommonGroup.hpp"
#include "engine/math/FreeRandom.hpp"

#include <algorithm>

std::string StageNames::GetAssetNameFromId(std::int32_t id) {
    const MasterRows<stage_master> rows = stage_master::data();
    const auto found = std::ranges::find(rows, id, &stage_master::battle_stage_id);
    return found == rows.end() ? "" : found->battle_stage_asset_name;
}

std::int32_t StageNames::GetIdFromAssetName(const std::string& name) {
    const MasterRows<stage_master> rows = stage_master::data();
    const auto found = std::ranges::find(rows, name, &stage_master::battle_stage_asset_name);
    return found == rows.end() ? -1 : found->battle_stage_id;
}

std::map<std::int32_t, std::string> StageNames::GetStageList(bool isShowOnly) {
    std::map<std::int32_t, std::string> stages;
    for (const stage_master& row : stage_master::data())
        if (row.show_flag == 1 || !isShowOnly)
            stages.emplace(row.battle_stage_id, row.battle_stage_asset_name);
    return stages;
}

std::int32_t StageNames::GetRandomStageId() {
    const std::map<std::int32_t, std::string> stages = GetStageList(true);
    return stages.empty() ? 0 : std::next(stages.begin(), FreeRandom::Next(0, std::int32_t(stages.size())))->first;
}
