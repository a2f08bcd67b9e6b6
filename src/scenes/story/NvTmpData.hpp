#pragma once

#include "scenes/equipment/BoostCostData.hpp"
#include "scenes/story/StoryDefinitions.hpp"
#include "shell/framework/SingletonComponent.hpp"

/// What one screen leaves for the next, until the player leaves their part of the game. Never saved.
class NvTmpData : public SingletonComponent<NvTmpData> {
public:
    /// Where the player was in the story when he went shopping.
    struct Story {
        enum class From { Top, Detail, Result, ExchangeShop };

        StoryType storyType = StoryType::Episode;
        std::int32_t storyTopId = -1, storyMasterId = -1;
        From from = From::Top;
        DifficultyType difficulty = DifficultyType::Normal;
    };
    FIELDS()

    BoostCostData boostData; // of the panels that are selected
    Story storyData;

    void Clear() {
        boostData = {};
        storyData = {};
    }
};
