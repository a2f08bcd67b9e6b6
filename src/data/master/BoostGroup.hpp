#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

struct BoostGroup;

/// What a character needs for its next class, and what that adds.
struct boost_class_up_master : MasterRow<BoostGroup, boost_class_up_master> {
    struct Table {
        std::int16_t character_class_id = 0;
        std::int16_t boost_panel_master_id = 0; // the board of this class
        std::int16_t base_unlock_level = 0, base_unlock_condition = 0, base_unlock_rank = 0;
        std::int16_t boost_status1_id = 0;
        std::int32_t boost_status1_param = 0;
        std::int16_t boost_status2_id = 0;
        std::int32_t boost_status2_param = 0;
        std::int16_t boost_status3_id = 0;
        std::int32_t boost_status3_param = 0;
        std::int16_t boost_status4_id = 0;
        std::int32_t boost_status4_param = 0;
        std::int16_t boost_status5_id = 0;
        std::int32_t boost_status5_param = 0;
        std::int16_t boost_status6_id = 0;
        std::int32_t boost_status6_param = 0;
        std::int16_t boost_status7_id = 0;
        std::int32_t boost_status7_param = 0;
        FIELDS(character_class_id, boost_panel_master_id, base_unlock_level, base_unlock_condition, base_unlock_rank,
               boost_status1_id, boost_status1_param, boost_status2_id, boost_status2_param, boost_status3_id,
               boost_status3_param, boost_status4_id, boost_status4_param, boost_status5_id, boost_status5_param,
               boost_status6_id, boost_status6_param, boost_status7_id, boost_status7_param)
    };

    std::int32_t boost_class_up_master_id = 0;
    std::vector<Table> table;
    FIELDS(boost_class_up_master_id, table)

    const Table* GetTable(std::int32_t id) const { return FindEntry(table, id); }
};

/// The panels of a boost board and their links.
struct boost_panel_master : MasterRow<BoostGroup, boost_panel_master> {
    struct Table {
        std::int32_t boost_id = 0, boost_unlock_condition1 = 0, boost_unlock_condition2 = 0;
        std::int32_t boost_unlock_condition3 = 0, boost_unlock_condition4 = 0, boost_unlock_condition5 = 0;
        std::int32_t boost_unlock_condition6 = 0;
        FIELDS(boost_id, boost_unlock_condition1, boost_unlock_condition2, boost_unlock_condition3,
               boost_unlock_condition4, boost_unlock_condition5, boost_unlock_condition6)
    };

    std::int32_t boost_panel_master_id = 0;
    std::vector<Table> table;
    FIELDS(boost_panel_master_id, table)

    const Table* GetTable(std::int32_t id) const { return FindEntry(table, id); }
};

/// What each panel of a boost board adds and costs. The entries come in a file of their own.
struct boost_param_master : MasterRow<BoostGroup, boost_param_master> {
    struct Table {
        std::int16_t character_class_id = 0, boost_id = 0, boost_status1_id = 0;
        std::int32_t boost_status1_param = 0, boost_cost_zeny = 0, boost_cost_vzpt = 0;
        std::int32_t boost_cost_material1_type = 0, boost_cost_material1_id = 0, boost_cost_material1_num = 0;
        std::int32_t boost_cost_material2_type = 0, boost_cost_material2_id = 0, boost_cost_material2_num = 0;
        std::int32_t boost_cost_material3_type = 0, boost_cost_material3_id = 0, boost_cost_material3_num = 0;
        std::int32_t boost_cost_material4_type = 0, boost_cost_material4_id = 0, boost_cost_material4_num = 0;
        std::int32_t boost_cost_soul1_id = 0, boost_cost_soul1_count = 0, boost_cost_soul2_id = 0;
        std::int32_t boost_cost_soul2_count = 0, boost_cost_soul3_id = 0, boost_cost_soul3_count = 0;
        std::int32_t boost_cost_soul4_id = 0, boost_cost_soul4_count = 0, boost_cost_soul5_id = 0;
        std::int32_t boost_cost_soul5_count = 0;
        FIELDS(character_class_id, boost_id, boost_status1_id, boost_status1_param, boost_cost_zeny, boost_cost_vzpt,
               boost_cost_material1_type, boost_cost_material1_id, boost_cost_material1_num, boost_cost_material2_type,
               boost_cost_material2_id, boost_cost_material2_num, boost_cost_material3_type, boost_cost_material3_id,
               boost_cost_material3_num, boost_cost_material4_type, boost_cost_material4_id, boost_cost_material4_num,
               boost_cost_soul1_id, boost_cost_soul1_count, boost_cost_soul2_id, boost_cost_soul2_count,
               boost_cost_soul3_id, boost_cost_soul3_count, boost_cost_soul4_id, boost_cost_soul4_count,
               boost_cost_soul5_id, boost_cost_soul5_count)
    };

    std::int32_t boost_param_master_id = 0;
    std::vector<Table> table;
    FIELDS(boost_param_master_id, table)

    const Table* GetTable(std::int32_t id) const { return FindEntry(table, id); }

    /// The name of the file that holds the entries.
    std::string format() const { return "boost_param_master_table_" + std::to_string(boost_param_master_id); }
};

/// The boards on which characters grow.
struct BoostGroup : MasterGroup<0, boost_class_up_master, boost_panel_master, boost_param_master> {};
