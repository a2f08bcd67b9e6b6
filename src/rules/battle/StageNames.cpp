#include "rules/battle/StageNames.hpp"

#include "data/master/CommonGroup.hpp"
#include "data/master/FindRow.hpp"
#include "engine/math/FreeRandom.hpp"

std::string StageNames::GetAssetNameFromId(std::int32_t id) {
    const auto stage = FindRow(&stage_master::battle_stage_id, id);
    return stage ? stage->battle_stage_asset_name : "";
}

std::int32_t StageNames::GetIdFromAssetName(const std::string& name) {
    const auto stage = FindRow(&stage_master::battle_stage_asset_name, name);
    return stage ? stage->battle_stage_id : -1;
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
