#include "rules/missions/MissionFunction.hpp"

#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/master/FindRow.hpp"
#include "data/master/GashaGroup.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/master/RatingGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/text/AddPart.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "rules/story/StoryRows.hpp"

#include <algorithm>
#include <set>

namespace {

using Param = MissionFunction::MissionParamType;

/// Conditions whose texts don't say how often.
const std::set<std::int32_t> NoneTitleCountIdList{2,  16, 20, 21, 22, 23, 24, 25, 26, 27, 28, 29, 30,
                                                  31, 41, 42, 43, 44, 45, 46, 47, 48, 49, 76, 98};

std::string StoryText(std::int32_t value, bool isRankEventMission) {
    if (isRankEventMission) {
        const std::int32_t group = Player().rankEventData.groupId;
        const MasterRows<ranking_event_stages> stages = ranking_event_stages::data();
        const auto stage = stages.Hold(std::ranges::find_if(stages, [&](const ranking_event_stages& row) {
            return row.story_master_id == value && row.ranking_event_group_id == group;
        }));
        return RankEventFunction::GetModeName(ExpectRow(stage, value, "想定外のstory_master_id:{0}").get());
    }
    const auto battle = ExpectRow<story_master>(value, "想定外のstory_master_id:{0}");
    const auto type = StoryType(battle->story_type);
    std::string name = type == StoryType::Event ? "" : StoryFunction::GetAreaOrCategoryName(value);
    AddPart(name, " · ", StoryFunction::GetBattleName(value));
    return type == StoryType::Train ? name
                                    : StoryFunction::WithDifficulty(name, DifficultyType(battle->difficulty_type));
}

std::string TextOfRange(std::int32_t value, std::int32_t count, std::int32_t firstId, const char* error) {
    if (value < 0 || value >= count)
        throw std::runtime_error(Format(error, {value}));
    return NumberedText("COM_{0:D4}", firstId + value);
}

}

std::shared_ptr<const mission_master> MissionFunction::GetMissionData(std::int32_t missionId) {
    return ExpectRow<mission_master>(missionId, "想定外のミッションID:{0}");
}

std::shared_ptr<const mission_condition> MissionFunction::GetConditionData(std::int32_t conditionId) {
    return ExpectRow<mission_condition>(conditionId, "想定外のコンディションID:{0}");
}

std::shared_ptr<const mission_set_master> MissionFunction::GetMissionSetData(std::int32_t setId) {
    return ExpectRow<mission_set_master>(setId, "想定外のセットID:{0}");
}

std::int32_t MissionFunction::GetMissionLimitTurn(const mission_master& mission) {
    return ExpectRow<story_master>(mission.param2_value, "想定外のstory_master_id:{0}")->battle_limit_turn -
           mission.param1_value;
}

std::string MissionFunction::GetMissionDetail(std::int32_t missionId) {
    const auto mission = GetMissionData(missionId);
    const auto condition = GetConditionData(mission->mission_condition_id);
    const auto set = GetMissionSetData(mission->mission_set_id);
    const std::array types{mission->param2_type, mission->param3_type, mission->param4_type};
    const std::array values{mission->param2_value, mission->param3_value, mission->param4_value};
    const auto slotOf = [&](Param type) {
        return std::size_t(std::ranges::find(types, std::int32_t(type)) - types.begin());
    };
    const std::size_t itemSlot = slotOf(Param::ITEM_ID), categorySlot = slotOf(Param::ITEM_CATEGORY_ID);

    std::vector<FormatValue> texts;
    const bool isCounted = !NoneTitleCountIdList.contains(condition->mission_condition_id);
    if (isCounted) {
        const bool isTurn = condition->mission_condition_id == TURNS_TO_SPARE;
        const std::int64_t need = isTurn ? GetMissionLimitTurn(*mission) : mission->param1_value;
        texts.push_back(FormatNumber(need, "N0"));
    }
    for (std::size_t i = 0; i < types.size(); i++) {
        if (values[i] < 0 || (types[i] >= 0 && i == itemSlot)) // an item is named by its category's slot
            texts.push_back(std::string());
        else if (types[i] < 0)
            texts.push_back(std::to_string(values[i]));
        else if (i == categorySlot && itemSlot < types.size() && values[itemSlot] >= 0) // else any item of it
            texts.push_back(ItemParameter::GetItemName(values[categorySlot], values[itemSlot]));
        else
            texts.push_back(GetParamTypeText(types[i], values[i], IsRankEventMission(MissionType(set->mission_type))));
    }
    const std::int32_t own = mission->overwite_condition_text_id;
    return Localized(Format("MST_{0:D4}", {own >= 0 ? own : condition->mission_condition_text_id}), texts);
}

std::string MissionFunction::GetParamTypeText(std::int32_t type, std::int32_t value, bool isRankEventMission) {
    switch (Param(type)) {
    case Param::GAME_MODE_ID:
        return "未対応";
    case Param::MISSION_SET_ID:
        return NumberedText("MISSION_SET_NAME_{0:D4}",
                            ExpectRow<mission_set_master>(value, "想定外のmission_set_id:{0}")->mission_set_id);
    case Param::ITEM_CATEGORY_ID:
        return NumberedText("COM_{0:D4}",
                            ExpectRow<item_category>(value, "想定外のitem_category_id:{0}")->item_category_name_id +
                                10000);
    case Param::ITEM_ID:
        throw std::runtime_error("特殊処理を行っています。ここにきているのは異常です");
    case Param::CHARACTER_ID:
        return NumberedText(
            "CHA_{0:D4}", ExpectRow<character_property_master>(value, "想定外のcharacter_id:{0}")->character_group_id);
    case Param::CHARACTER_ATTRIBUTE_ID:
        return NumberedText(
            "PRM_{0:D4}", ExpectRow<character_attribute_master>(value, "想定外のattribute_id:{0}")->attribute_name_id);
    case Param::CHARACTER_RARITY_ID:
        return NumberedText("ELEMENT_NAME_{0:D4}", value + 12000);
    case Param::EQUIP_RARITY_ID:
        return NumberedText("CMN_{0:D4}", value + 737);
    case Param::STORY_MASTER_ID:
        return StoryText(value, isRankEventMission);
    case Param::CHARACTER_GROUP_ID:
        ExpectRow(FindRow(&character_property_master::character_group_id, value), value,
                  "想定外のcharacter_group_id:{0}");
        return NumberedText("CHA_{0:D4}", value);
    case Param::CHARACTER_BATTLESTYLE_ID:
        return NumberedText("ELEMENT_NAME_{0:D4}", value + 13000);
    case Param::CHARACTER_TRIBE_ID:
        return NumberedText("ELEMENT_NAME_{0:D4}", value + 20000);
    case Param::MEDAL_SHOP_ID:
        return "";
    case Param::GASHA_SERIES_ID:
        return NumberedText("GASHA_SERIES_NAME_{0:D4}",
                            ExpectRow<gasha_series>(value, "想定外のgasha_series_id:{0}")->gasha_series_name_id);
    case Param::ARTS_GROUP_ID: {
        const auto skill = ExpectRow(FindRow(&character_skill_spec_master::skill_group_id, value), value,
                                     "想定外のskill_group_id:{0}");
        return NumberedText("ARTS_NAME_{0:D4}", skill->skill_name_id);
    }
    case Param::ARTS_TYPE_ID:
        return TextOfRange(value == 100 ? 4 : value == 4 ? -1 : value, 5, 2300, "想定外のarts_type:{0}");
    case Param::CHARACTER_AILMENT:
        return TextOfRange(value, 5, 2500, "想定外の状態異常:{0}");
    case Param::TEAM_AILMENT:
        return TextOfRange(value, 4, 2505, "想定外の状態異常:{0}");
    case Param::CHARACTER_ELEMENT_ID:
        return NumberedText("ELEMENT_NAME_{0:D4}",
                            ExpectRow<character_element_master>(value, "想定外のattribute_id:{0}")->element_name_id);
    case Param::CHARACTER_CLASS_ID:
        return NumberedText("PRM_{0:D4}", value + 100);
    case Param::EVENT_STORY_MASTER_ID:
        ExpectRow(StoryRows::EventBattleOf(value), value, "想定外のstory_master_id:{0}");
        return StoryText(value, false);
    case Param::BATTLE_RANK_ID:
        return NumberedText("CMN_{0:D4}",
                            ExpectRow<rating_battle_rank>(value, "想定外のbattle_rank:{0}")->battle_rank_name_id + 900);
    case Param::RANK_EVENT_GROUP_ID:
        return RankEventFunction::GetRankEventName(value);
    case Param::RATING_BATTLE_SEASON_ID: {
        const auto season = ExpectRow<rating_battle_season>(value, "想定外のseason_id:{0}");
        return Localized(season->name_id, {season->times_id});
    }
    case Param::STORY_TOP_ID:
        return Localized(ExpectRow<story_top>(value, "想定外のstory_top_id:{0}")->localize_name);
    default:
        throw std::runtime_error("想定外のパラムタイプ:");
    }
}
