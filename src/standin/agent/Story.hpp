#pragma once

#include "protocol/messages/story/StoryMessages.hpp"
#include "protocol/messages/story/TrainingBattleMessages.hpp"
#include "standin/DesignTables.hpp"

namespace StandIn {

/// How far a player is in the story, and the battle that he fights.
struct Story {
    struct Battle {
        std::int32_t storyId = 0, partyId = 0;
        std::vector<std::int32_t> characterIds;
        std::string sessionKey;   // empty: there is none
        std::int64_t stamina = 0; // that was paid
        FIELDS(storyId, partyId, characterIds, sessionKey, stamina)
    };

    std::map<std::int32_t, Zephyk::Api::StoryModeStatus> battles;           // those that he has tried, by their ids
    std::map<std::int32_t, Zephyk::Api::TrainCategoryInfo> trainCategories; // those that he has opened
    std::map<std::int32_t, Zephyk::Api::TrainBattleInfo> trainings;         // those that he has tried
    Battle battle;
    FIELDS(battles, trainCategories, trainings, battle)
};

/// To which event a battle belongs, whatever its difficulty.
std::optional<DesignRow> EventOf(std::int32_t storyId);

}
