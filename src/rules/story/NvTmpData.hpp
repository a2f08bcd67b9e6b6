#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "rules/equipment/BoostCostData.hpp"
#include "rules/equipment/EquipTempData.hpp"
#include "rules/story/StoryDefinitions.hpp"

/// What one screen leaves for the next, until the player leaves their part of the game. Never saved.
class NvTmpData : public SingletonComponent<NvTmpData> {
public:
    /// The battle of the story that the player looks at. Team select begins it.
    struct Story {
        enum class From { Top, Detail, Result, ExchangeShop };

        StoryType storyType = StoryType::Episode;
        std::int32_t storyTopId = -1, storyMasterId = -1;
        From from = From::Top;
        DifficultyType difficulty = DifficultyType::Normal;
        std::int32_t modeParamStory = 0; // the stage of a ranking event, as a BattleSetting takes it
        bool isPlayDemo = true;          // scenes that belong to the battle are told
    };
    /// What the player last wrote about somebody. The next report begins with it.
    struct Report {
        int category = 0; // by its place in the table
        std::string comment;
    };
    FIELDS()

    EquipTempData equipData;
    BoostCostData boostData; // of the panels that are selected
    Story storyData;
    Report reportData;

    void Clear() {
        equipData.Clear();
        boostData = {};
        storyData = {};
    }
};
