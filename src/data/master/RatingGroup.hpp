#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

struct RatingGroup;

/// A rank of rated battles. The rows ascend.
struct rating_battle_rank : MasterRow<RatingGroup, rating_battle_rank> {
    std::int32_t battle_rank = 0, battle_rank_name_id = 0;
    std::int32_t rank_up_point = 0;   // from here on when rising
    std::int32_t rank_down_point = 0; // down to here when falling
    std::int32_t first_rank_up_reward_table_id = 0;
    std::int32_t rank_up_cond_type = 0;   // above 0: after promotion games
    std::int32_t rank_up_cond_value1 = 0; // of so many games
    std::int32_t rank_up_cond_value2 = 0; // so many are to be won
    FIELDS(battle_rank, battle_rank_name_id, rank_up_point, rank_down_point, first_rank_up_reward_table_id,
           rank_up_cond_type, rank_up_cond_value1, rank_up_cond_value2)
};

/// A season of rated battles.
struct rating_battle_season : MasterRow<RatingGroup, rating_battle_season> {
    std::int32_t season_id = 0, season_name_id = 0;
    std::string name_id;
    std::int32_t times_id = 0;
    std::string begin_date, end_date;
    FIELDS(season_id, season_name_id, name_id, times_id, begin_date, end_date)
};

/// Whom a player meets in a rated battle, by rank and by power.
struct rating_matching_table : MasterRow<RatingGroup, rating_matching_table> {
    std::int32_t matching_group = 0;
    std::int16_t matching_type = 0, rate_matchig_group = 0, rank_min = 0, rank_max = 0;
    std::int32_t wp_min = 0, wp_max = 0, bp_min = 0;
    std::string ghost_id_min_1; // the parties that the computer may play
    std::string ghost_id_max_1, ghost_id_min_2, ghost_id_max_2, ghost_id_min_3, ghost_id_max_3, ai_asset_name;
    FIELDS(matching_group, matching_type, rate_matchig_group, rank_min, rank_max, wp_min, wp_max, bp_min,
           ghost_id_min_1, ghost_id_max_1, ghost_id_min_2, ghost_id_max_2, ghost_id_min_3, ghost_id_max_3,
           ai_asset_name)
};

/// A reason to report another player.
struct alert_category_master : MasterRow<RatingGroup, alert_category_master> {
    std::int32_t alert_category_id = 0;
    FIELDS(alert_category_id)
};

/// Rated battles.
struct RatingGroup
    : MasterGroup<10, rating_battle_rank, rating_battle_season, rating_matching_table, alert_category_master> {};
