#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

struct GashaGroup;

/// One way to draw from a series, with its price.
struct gasha_pack : MasterRow<GashaGroup, gasha_pack> {
    std::int32_t gasha_pack_id = 0;
    std::int16_t gasha_pack_type = 0;
    std::int32_t gasha_pack_name_id = 0, gasha_pack_detail_id = 0, gasha_series_id = 0, offer_mode = 0;
    std::int32_t logic_type = 0;
    std::int16_t step_number = 0;
    std::int32_t creative_image_id = 0;
    std::int16_t draw_limit = 0, consume_item_type = 0;
    std::int32_t consume_item_id = 0, consume_item_num = 0;
    std::int32_t reward_pack_id = 0; // of the table `gasha_reward`
    std::int16_t sale_type = 0;
    std::string begin_date, end_date;
    FIELDS(gasha_pack_id, gasha_pack_type, gasha_pack_name_id, gasha_pack_detail_id, gasha_series_id, offer_mode,
           logic_type, step_number, creative_image_id, draw_limit, consume_item_type, consume_item_id, consume_item_num,
           reward_pack_id, sale_type, begin_date, end_date)
};

/// What a pack gives beside the draws.
struct gasha_reward : MasterRow<GashaGroup, gasha_reward> {
    std::int32_t reward_id = 0, reward_pack_id = 0;
    std::int16_t reward_group_id = 0, item_type = 0;
    std::int32_t item_id = 0, item_num = 0;
    FIELDS(reward_id, reward_pack_id, reward_group_id, item_type, item_id, item_num)
};

/// An entry of the draw screen.
struct gasha_series : MasterRow<GashaGroup, gasha_series> {
    std::int32_t gasha_series_id = 0, gasha_series_name_id = 0;
    std::int16_t gasha_type_id = 0, gasha_demo_type = 0, display_order = 0;
    std::int16_t return_to_head_flag = 0; // 1: goes up in steps
    std::int16_t reset_mode = 0, key_item_type = 0;
    std::int32_t key_item_id = 0, info_uri = 0;
    std::int16_t end_date_display_flag = 0, chara_list_display_flag = 0;
    std::string begin_date, end_date;
    FIELDS(gasha_series_id, gasha_series_name_id, gasha_type_id, gasha_demo_type, display_order, return_to_head_flag,
           reset_mode, key_item_type, key_item_id, info_uri, end_date_display_flag, chara_list_display_flag, begin_date,
           end_date)

    bool IsStepupGasha() const { return return_to_head_flag == 1; }
};

/// What a pack draws from.
struct gasha_table : MasterRow<GashaGroup, gasha_table> {
    std::int32_t gasha_table_id = 0, gasha_pack_id = 0, notice_text_id = 0;
    std::int16_t lottery_num = 0; // how many of the pack's draws come from here
    FIELDS(gasha_table_id, gasha_pack_id, notice_text_id, lottery_num)
};

/// One lot of a draw table. All lots of a table share its id.
struct gasha_table_item : MasterRow<GashaGroup, gasha_table_item> {
    std::int32_t gasha_table_id = 0;
    std::int16_t gasha_item_id = 0, pickup_flag = 0, featured_flag = 0, new_flag = 0;
    std::int32_t weight = 0; // its chance is this part of the sum over the table
    std::int16_t item_type = 0;
    std::int32_t item_id = 0, item_num = 0;
    FIELDS(gasha_table_id, gasha_item_id, pickup_flag, featured_flag, new_flag, weight, item_type, item_id, item_num)
};

/// Draws. A series has packs, a pack draws from tables.
struct GashaGroup : MasterGroup<7, gasha_pack, gasha_reward, gasha_series, gasha_table, gasha_table_item> {};
