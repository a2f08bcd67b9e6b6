#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

struct EventGroup;

/// What a campaign raises, and for whom.
struct event_buff_effect : MasterRow<EventGroup, event_buff_effect> {
    std::int32_t event_buff_effect_id = 0;
    std::int16_t event_buff_effect_type_id = 0;    // of EventGroup::Buff_Type
    std::int32_t event_buff_effect_type_param = 0; // in ten-thousandths
    /// 0 all; by days of login: 1 at most, 2 at least; 3 by rating points; 4 by rating rank; 5 at most this level
    std::int16_t event_buff_effect_target_id = 0;
    std::int16_t event_buff_effect_target_param1 = 0, event_buff_effect_target_param2 = 0;
    std::int32_t event_buff_effect_detail_id = 0;
    FIELDS(event_buff_effect_id, event_buff_effect_type_id, event_buff_effect_type_param, event_buff_effect_target_id,
           event_buff_effect_target_param1, event_buff_effect_target_param2, event_buff_effect_detail_id)
};

/// When and where a campaign applies.
struct event_buff_master : MasterRow<EventGroup, event_buff_master> {
    std::int32_t event_buff_id = 0;
    std::string begin_date, end_date;
    std::int16_t event_buff_gamemode_id = 0;
    std::int16_t event_buff_gamemode_param1 = 0; // of the table `story_top`; below 0 for all
    std::int16_t event_buff_gamemode_param2 = 0, event_buff_gamemode_param3 = 0;
    std::int32_t event_buff_effect_id = 0;
    FIELDS(event_buff_id, begin_date, end_date, event_buff_gamemode_id, event_buff_gamemode_param1,
           event_buff_gamemode_param2, event_buff_gamemode_param3, event_buff_effect_id)
};

/// A character that is worth more in a ranking event.
struct event_special_character : MasterRow<EventGroup, event_special_character> {
    std::int32_t id = 0;
    std::int16_t event_type = 0;
    std::int32_t event_group_id = 0, special_character_id = 0, battle_bonus_value = 0, score_bonus_value = 0;
    FIELDS(id, event_type, event_group_id, special_character_id, battle_bonus_value, score_bonus_value)

    using Row = std::shared_ptr<const event_special_character>;

    static std::vector<Row> GetEventSpecialCharacterDataList(std::int32_t eventGroupId, std::int32_t eventType);
    static Row GetEventSpecialCharacterData(std::int32_t charaId, std::int32_t eventGroupId, std::int32_t eventType);

    /// A character counts as often as it is named.
    static std::int32_t GetScoreBonusOfParty(const std::vector<std::int32_t>& charaIds, std::int32_t eventGroupId,
                                             std::int32_t eventType);
};

/// Campaigns.
struct EventGroup : MasterGroup<11, event_buff_effect, event_buff_master, event_special_character> {
    enum Buff_Type { Exp, Money, Item, FriendShipPt, VZPt, RatingPt, All, EventPt };
};
