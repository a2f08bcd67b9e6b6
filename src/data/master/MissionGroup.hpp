#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

struct MissionGroup;

/// What missions may ask for.
struct mission_condition : MasterRow<MissionGroup, mission_condition> {
    std::int32_t mission_condition_id = 0, mission_condition_text_id = 0;
    std::int16_t update_func_type = 0, update_mode_type = 0;
    FIELDS(mission_condition_id, mission_condition_text_id, update_func_type, update_mode_type)
};

/// Which missions a set of daily missions is drawn from.
struct mission_daily_master : MasterRow<MissionGroup, mission_daily_master> {
    std::int32_t mission_set_id = 0, mission_daily_id = 0;
    std::int16_t mission_id = 0;
    FIELDS(mission_set_id, mission_daily_id, mission_id)
};

/// A mission.
struct mission_master : MasterRow<MissionGroup, mission_master> {
    std::int32_t mission_id = 0, mission_set_id = 0;
    std::int16_t mission_sort_id = 0;
    std::int32_t reward_item1_id = 0, reward_item1_count = 0, reward_item2_id = 0, reward_item2_count = 0;
    std::int32_t reward_item3_id = 0, reward_item3_count = 0, reward_sparking_point = 0;
    std::int16_t mission_condition_id = 0;
    std::int32_t param1_value = 0; // how often it is to be done
    std::int32_t param2_type = 0, param2_value = 0, param3_type = 0, param3_value = 0, param4_type = 0;
    std::int32_t param4_value = 0;
    std::int32_t overwite_condition_text_id = 0; // instead of the condition's; -1 for none
    std::int16_t jump_type = 0;
    std::int32_t jump_param = 0;
    FIELDS(mission_id, mission_set_id, mission_sort_id, reward_item1_id, reward_item1_count, reward_item2_id,
           reward_item2_count, reward_item3_id, reward_item3_count, reward_sparking_point, mission_condition_id,
           param1_value, param2_type, param2_value, param3_type, param3_value, param4_type, param4_value,
           overwite_condition_text_id, jump_type, jump_param)
};

/// Missions that are shown together.
struct mission_set_master : MasterRow<MissionGroup, mission_set_master> {
    std::int32_t mission_set_id = 0, mission_name = 0;
    std::int16_t mission_type = 0; // 0 beginner, 1 normal, 2 event, 3 daily, 4 and 5 ranking event: daily, challenge
    std::string mission_start_date, mission_end_date;
    std::int16_t release_flag = 0;
    FIELDS(mission_set_id, mission_name, mission_type, mission_start_date, mission_end_date, release_flag)
};

/// Missions.
struct MissionGroup : MasterGroup<4, mission_condition, mission_daily_master, mission_master, mission_set_master> {};
