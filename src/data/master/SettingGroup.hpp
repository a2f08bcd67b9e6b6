#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

struct SettingGroup;

/// A number or text that can be tuned without a new version of the game.
struct common_setting : MasterRow<SettingGroup, common_setting, std::string> {
    std::string keyname, value;
    FIELDS(keyname, value)
};

/// A hint for the time of loading.
struct tips_master : MasterRow<SettingGroup, tips_master> {
    std::int32_t id = 0;
    std::int16_t type = 0; // on which of the loading screens
    std::int32_t localize_id = 0;
    std::int16_t priority = 0;  // 1: comes first
    std::int16_t show_flag = 0; // 1 always, 2 in its period, others never
    std::string begin_date, end_date;
    FIELDS(id, type, localize_id, priority, show_flag, begin_date, end_date)
};

/// A document that players in some countries agree to.
struct gdpr_master : MasterRow<SettingGroup, gdpr_master> {
    std::int32_t id = 0, name_id = 0;
    std::int16_t check_flag = 0;
    std::string url_en, url_fr, url_es, url_zhtw, url_ptbr;
    std::string keyname; // of the setting that holds its version
    std::string begin_date, end_date;
    FIELDS(id, name_id, check_flag, url_en, url_fr, url_es, url_zhtw, url_ptbr, keyname, begin_date, end_date)
};

/// Settings. Loaded before all other groups.
struct SettingGroup : MasterGroup<14, common_setting, tips_master, gdpr_master> {};
