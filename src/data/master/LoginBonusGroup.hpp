/*
 * Describes login bonuses as plain rows: some say when a bonus runs, others what it gives. The
 * monthly, special-day and event rows hold no rewards themselves but carry a
 * login_bonus_item_table_id, the key of login_bonus_item_table, where the days are nested entries.
 * The comeback and first-login bonuses each have a pair of row types that share a bonus id. The
 * group at the end binds all the row types together.
 */
#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

// Named ahead, since the rows refer to the group before it can be defined from them.
struct LoginBonusGroup;

/// When new players get a bonus.
struct login_bonus_first_master : MasterRow<LoginBonusGroup, login_bonus_first_master> {
    // Only 16 bits wide, while login_bonus_first_item_master keeps the same id in 32 bits; an id
    // above 32767 would not fit here.
    std::int16_t login_bonus_first_id = 0;
    // Dates stay as text in these rows, so they have to be parsed before they can be compared with
    // a time.
    std::string start_date, end_date;
    // Names each member in the order of declaration; a column added above belongs here too.
    FIELDS(login_bonus_first_id, start_date, end_date)
};

/// One day of the bonus for players who come back.
struct login_bonus_comeback_item : MasterRow<LoginBonusGroup, login_bonus_comeback_item> {
    // Not unique by itself: a bonus of seven days takes seven rows with this same id, told apart
    // by login_bonus_comeback_days.
    std::int32_t login_bonus_comeback_id = 0;
    std::int16_t login_bonus_comeback_days = 0; // the rows of a bonus share its id
    std::string icon_asset_name;
    // From here on, four columns belong to each item: sort_param, item_category, id and item_num.
    // The nine items are flat columns rather than a list, so code that goes through them has to
    // name each one.
    std::int32_t item1_sort_param = 0;
    std::int16_t item1_item_category = 0;
    std::int32_t item1_id = 0, item1_item_num = 0, item2_sort_param = 0;
    std::int16_t item2_item_category = 0;
    std::int32_t item2_id = 0, item2_item_num = 0, item3_sort_param = 0;
    std::int16_t item3_item_category = 0;
    std::int32_t item3_id = 0, item3_item_num = 0, item4_sort_param = 0;
    std::int16_t item4_item_category = 0;
    std::int32_t item4_id = 0, item4_item_num = 0, item5_sort_param = 0;
    std::int16_t item5_item_category = 0;
    std::int32_t item5_id = 0, item5_item_num = 0, item6_sort_param = 0;
    std::int16_t item6_item_category = 0;
    std::int32_t item6_id = 0, item6_item_num = 0, item7_sort_param = 0;
    std::int16_t item7_item_category = 0;
    std::int32_t item7_id = 0, item7_item_num = 0, item8_sort_param = 0;
    std::int16_t item8_item_category = 0;
    std::int32_t item8_id = 0, item8_item_num = 0, item9_sort_param = 0;
    std::int16_t item9_item_category = 0;
    std::int32_t item9_id = 0, item9_item_num = 0;
    // The order goes item by item, with all four columns of item1 before those of item2, as in the
    // declarations.
    FIELDS(login_bonus_comeback_id, login_bonus_comeback_days, icon_asset_name, item1_sort_param, item1_item_category,
           item1_id, item1_item_num, item2_sort_param, item2_item_category, item2_id, item2_item_num, item3_sort_param,
           item3_item_category, item3_id, item3_item_num, item4_sort_param, item4_item_category, item4_id,
           item4_item_num, item5_sort_param, item5_item_category, item5_id, item5_item_num, item6_sort_param,
           item6_item_category, item6_id, item6_item_num, item7_sort_param, item7_item_category, item7_id,
           item7_item_num, item8_sort_param, item8_item_category, item8_id, item8_item_num, item9_sort_param,
           item9_item_category, item9_id, item9_item_num)
};

/// When players who come back get a bonus.
struct login_bonus_comeback_master : MasterRow<LoginBonusGroup, login_bonus_comeback_master> {
    // The same id as in login_bonus_comeback_item: this row has the period and conditions, those
    // rows the items of each day.
    std::int32_t login_bonus_comeback_id = 0, blank_date_count = 0, reset_flag = 0;
    // The period starts with begin_date here and in the monthly row, but with start_date in the
    // first-login and event rows.
    std::string begin_date, end_date;
    FIELDS(login_bonus_comeback_id, blank_date_count, reset_flag, begin_date, end_date)
};

/// The bonus of a special day.
struct login_bonus_specific_day_master : MasterRow<LoginBonusGroup, login_bonus_specific_day_master> {
    std::int32_t login_bonus_specific_day_id = 0;
    std::int16_t year = 0, month = 0;
    // Leads to the rewards in login_bonus_item_table; rows with the same value here share one list
    // of rewards.
    std::int32_t login_bonus_item_table_id = 0;
    FIELDS(login_bonus_specific_day_id, year, month, login_bonus_item_table_id)
};

/// The rewards of a login bonus, day by day.
struct login_bonus_item_table : MasterRow<LoginBonusGroup, login_bonus_item_table> {
    // One day of rewards, with up to five items side by side, each made of category, id and count.
    struct Table {
        // Counted from 1, so the first day is 1 and not the 0 of a default entry.
        std::int32_t login_days = 0; // from 1
        std::string icon_asset_name;
        std::int16_t item1_category_id = 0; // the only one that is shown
        std::int32_t item1_id = 0, item1_count = 0;
        std::int16_t item2_category_id = 0;
        std::int32_t item2_id = 0, item2_count = 0;
        std::int16_t item3_category_id = 0;
        std::int32_t item3_id = 0, item3_count = 0;
        std::int16_t item4_category_id = 0;
        std::int32_t item4_id = 0, item4_count = 0;
        std::int16_t item5_category_id = 0;
        std::int32_t item5_id = 0, item5_count = 0;
        FIELDS(login_days, icon_asset_name, item1_category_id, item1_id, item1_count, item2_category_id, item2_id,
               item2_count, item3_category_id, item3_id, item3_count, item4_category_id, item4_id, item4_count,
               item5_category_id, item5_id, item5_count)
    };

    // The key of the whole list, to which the monthly, special-day and event rows refer.
    std::int32_t login_bonus_item_table_id = 0;
    // The days lie inside the row, unlike the comeback bonus, where each day is a row of its own.
    std::vector<Table> table;
    FIELDS(login_bonus_item_table_id, table)

    const Table* GetTable(std::int32_t id) const { return FindEntry(table, id); }
};

/// The login bonus of a month.
struct login_bonus_monthly_master : MasterRow<LoginBonusGroup, login_bonus_monthly_master> {
    std::int32_t login_bonus_monthly_id = 0;
    std::int16_t year = 0, month = 0;
    // The rewards are looked up by this id, not by login_bonus_monthly_id.
    std::int32_t login_bonus_item_table_id = 0;
    std::int16_t appearance_type = 0;
    std::string begin_date, end_date;
    FIELDS(login_bonus_monthly_id, year, month, login_bonus_item_table_id, appearance_type, begin_date, end_date)
};

/// The login bonus of an event.
struct login_bonus_event_master : MasterRow<LoginBonusGroup, login_bonus_event_master> {
    std::int32_t login_bonus_event_id = 0, title_id = 0, get_text_id = 0;
    std::string start_date, end_date;
    // Changing the rewards behind this id also changes any other bonus that refers to it.
    std::int32_t login_bonus_item_table_id = 0;
    FIELDS(login_bonus_event_id, title_id, get_text_id, start_date, end_date, login_bonus_item_table_id)
};

/// What new players get, day by day.
struct login_bonus_first_item_master : MasterRow<LoginBonusGroup, login_bonus_first_item_master> {
    struct Table {
        // Both are 8 bits wide, so they hold 0 to 255, and a stream would print them as characters
        // unless they are converted to int.
        std::uint8_t item_day_id = 0, day_type = 0;
        std::int16_t item_category = 0;
        // An entry has room for a single item, where login_bonus_item_table has room for five.
        std::int32_t item_id = 0, item_num = 0;
        FIELDS(item_day_id, day_type, item_category, item_id, item_num)
    };

    // Matches login_bonus_first_id of login_bonus_first_master, which has the dates.
    std::int32_t login_bonus_first_id = 0;
    std::vector<Table> table;
    FIELDS(login_bonus_first_id, table)

    const Table* GetTable(std::int32_t id) const { return FindEntry(table, id); }
};

/// What players get for coming back each day.
struct LoginBonusGroup
    : MasterGroup<8, login_bonus_first_master, login_bonus_comeback_item, login_bonus_comeback_master,
                  login_bonus_specific_day_master, login_bonus_item_table, login_bonus_monthly_master,
                  login_bonus_event_master, login_bonus_first_item_master> {};
