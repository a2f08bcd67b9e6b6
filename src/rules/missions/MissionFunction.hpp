#pragma once

#include "data/master/MissionGroup.hpp"

#include <memory>

enum class MissionType { Beginner, Normal, Event, Daily, RankEvDaily, RankEvChallenge };

inline bool IsRankEventMission(MissionType type) {
    return type >= MissionType::RankEvDaily;
}

/// Texts of missions, and the ways to the screens where they are played. Look-ups throw when there is no such row.
struct MissionFunction {
    /// What the further parameters of a mission name.
    enum class MissionParamType {
        GAME_MODE_ID,
        MISSION_SET_ID,
        ITEM_CATEGORY_ID,
        ITEM_ID,
        CHARACTER_ID,
        CHARACTER_ATTRIBUTE_ID,
        CHARACTER_RARITY_ID,
        EQUIP_RARITY_ID,
        STORY_MASTER_ID,
        CHARACTER_GROUP_ID,
        CHARACTER_BATTLESTYLE_ID,
        CHARACTER_TRIBE_ID,
        AVATAR_COSTUME_ID,
        AVATAR_ACCESSORY_ID,
        MEDAL_SHOP_ID,
        GASHA_SERIES_ID,
        TRAINING_ID,
        DISPATCH_ID,
        DISPATCH_CATEGORY_ID,
        DISPATCH_MISSION_ID,
        DISPATCH_PLACE_ID,
        ARTS_GROUP_ID,
        ARTS_TYPE_ID,
        CHARACTER_AILMENT,
        TEAM_AILMENT,
        CHARACTER_ELEMENT_ID,
        CHARACTER_CLASS_ID,
        EVENT_STORY_MASTER_ID,
        BATTLE_RANK_ID,
        RANK_EVENT_GROUP_ID,
        RATING_BATTLE_SEASON_ID,
        STORY_TOP_ID,
        MAX
    };

    // Conditions: to sign in on the publisher's page, and to win with turns to spare
    static constexpr std::int32_t ACCOUNT_IS_LINKED = 1, TURNS_TO_SPARE = 1031;

    static std::shared_ptr<const mission_master> GetMissionData(std::int32_t missionId);
    static std::shared_ptr<const mission_condition> GetConditionData(std::int32_t conditionId);
    static std::shared_ptr<const mission_set_master> GetMissionSetData(std::int32_t setId);

    /// What there is to do, as the player reads it.
    static std::string GetMissionDetail(std::int32_t missionId);
    /// Of a mission to win with turns to spare: the last turn that counts.
    static std::int32_t GetMissionLimitTurn(const mission_master& mission);
    static std::string GetParamTypeText(std::int32_t type, std::int32_t value, bool isRankEventMission);

    /// A type that leads to no screen: the one that offers it waits until it is done.
    static constexpr std::int32_t LINK_ACCOUNT = 23;
    /// To where the mission can be played. Some have no such place.
    static bool HasScene(std::int32_t type);
    static void SceneJump(std::int32_t type, std::int32_t value);
};
