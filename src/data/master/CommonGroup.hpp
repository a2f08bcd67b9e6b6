#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

struct CommonGroup;

/// The experience of a level. The levels 1 to 999 of a rarity lie together, in order.
struct exp_master : MasterRow<CommonGroup, exp_master> {
    std::int32_t id = 0;
    std::int16_t rarity = 0;
    std::int32_t chara_level = 0;
    std::int32_t exp_num = 0; // from the first level on
    FIELDS(id, rarity, chara_level, exp_num)
};

/// A level of the player. The first row is level 2.
struct sparking_point_master : MasterRow<CommonGroup, sparking_point_master> {
    std::int32_t sparking_point_reward_id = 0;
    std::int32_t need_sparking_point = 0; // from the first level on
    std::int16_t sparking_point_reward_item_category = 0;
    std::int32_t sparking_point_reward_item_id = 0, sparking_point_reward_item_num = 0;
    std::int16_t sparking_point_reward_item_display = 0; // 1: shown as the next goal
    std::int32_t reward_free_stone_num = 0;
    std::int16_t increase_stamina_max = 0, increase_subtank_max = 0;
    FIELDS(sparking_point_reward_id, need_sparking_point, sparking_point_reward_item_category,
           sparking_point_reward_item_id, sparking_point_reward_item_num, sparking_point_reward_item_display,
           reward_free_stone_num, increase_stamina_max, increase_subtank_max)

    static std::int32_t GetMaxUserRank() { return std::int32_t(data().size()) + 1; }
};

/// The shards that a character of a rarity needs for a rank.
struct shard_master : MasterRow<CommonGroup, shard_master> {
    std::int16_t rarity = 0, chara_rank = 0;
    std::int32_t shard_num = 0; // from rank 0 on
    FIELDS(rarity, chara_rank, shard_num)
};

/// The price of the day's next recovery, by place in the table.
struct stamina_recover : MasterRow<CommonGroup, stamina_recover> {
    std::int32_t healing_count = 0, healing_cost = 0;
    FIELDS(healing_count, healing_cost)
};

/// A place where battles are fought.
struct stage_master : MasterRow<CommonGroup, stage_master> {
    std::int32_t battle_stage_id = 0;
    std::string battle_stage_asset_name;
    std::int32_t battle_stage_name_id = 0;
    std::int16_t show_flag = 0; // 1: may be drawn at random; above 0: may be chosen
    std::int16_t release_flag = 0;
    FIELDS(battle_stage_id, battle_stage_asset_name, battle_stage_name_id, show_flag, release_flag)
};

/// What a level of friendship brings.
struct friendship_item_master : MasterRow<CommonGroup, friendship_item_master> {
    std::int32_t id = 0, friendship_item_group_id = 0, friendship_laps_num = 0;
    std::int16_t friendship_level = 0;
    std::int16_t level_type = 0; // 2: stands for all levels without a row
    std::int32_t friendship_item_drop_table_id = 0;
    std::int16_t friendship_item1_category_id = 0;
    std::int32_t friendship_item1_id = 0, friendship_item1_count = 0;
    std::int16_t friendship_item2_category_id = 0;
    std::int32_t friendship_item2_id = 0, friendship_item2_count = 0;
    std::int16_t friendship_item3_category_id = 0;
    std::int32_t friendship_item3_id = 0, friendship_item3_count = 0;
    FIELDS(id, friendship_item_group_id, friendship_laps_num, friendship_level, level_type,
           friendship_item_drop_table_id, friendship_item1_category_id, friendship_item1_id, friendship_item1_count,
           friendship_item2_category_id, friendship_item2_id, friendship_item2_count, friendship_item3_category_id,
           friendship_item3_id, friendship_item3_count)
};

/// The points that the levels of friendship need, 11 in each lap.
struct friendship_point_master : MasterRow<CommonGroup, friendship_point_master> {
    struct Table {
        std::int32_t id = 0, friendship_laps_num = 0;
        std::int16_t friendship_level = 0;
        std::int32_t friendship_point = 0;
        FIELDS(id, friendship_laps_num, friendship_level, friendship_point)
    };

    std::int32_t friendship_table_id = 0;
    std::vector<Table> table;
    FIELDS(friendship_table_id, table)

    const Table* GetTable(std::int32_t id) const { return FindEntry(table, id); }
};

/// When a mode of the game opens.
struct game_mode_unlock_master : MasterRow<CommonGroup, game_mode_unlock_master> {
    std::int32_t game_mode_id = 0, game_mode_name_id = 0, mode_unlock_param = 0;
    std::int16_t unlock_type = 0, sort_param = 0;
    FIELDS(game_mode_id, game_mode_name_id, mode_unlock_param, unlock_type, sort_param)
};

/// Things of which a level of friendship brings one.
struct friendship_item_drop_table : MasterRow<CommonGroup, friendship_item_drop_table> {
    struct Table {
        std::int32_t drop_id = 0;
        std::int16_t friendship_item_category_id = 0;
        std::int32_t friendship_item_id = 0, friendship_item_count = 0;
        FIELDS(drop_id, friendship_item_category_id, friendship_item_id, friendship_item_count)
    };

    std::int32_t friendship_item_drop_table_id = 0;
    std::vector<Table> table;
    FIELDS(friendship_item_drop_table_id, table)

    const Table* GetTable(std::int32_t id) const { return FindEntry(table, id); }
};

/// What a total of event points brings.
struct total_event_point_reward : MasterRow<CommonGroup, total_event_point_reward> {
    std::int32_t event_point_id = 0, reward_id = 0, need_event_point = 0;
    std::int16_t event_point_reward_item_category = 0;
    std::int32_t event_point_reward_item_id = 0, event_point_reward_item_num = 0;
    std::int16_t event_point_reward_item_display = 0;
    FIELDS(event_point_id, reward_id, need_event_point, event_point_reward_item_category, event_point_reward_item_id,
           event_point_reward_item_num, event_point_reward_item_display)
};

/// Levels, stages and friendship.
struct CommonGroup : MasterGroup<1, exp_master, sparking_point_master, shard_master, stamina_recover, stage_master,
                                 friendship_item_master, friendship_point_master, game_mode_unlock_master,
                                 friendship_item_drop_table, total_event_point_reward> {};
