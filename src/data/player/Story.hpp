#pragma once

#include "engine/format/DateTime.hpp"
#include "protocol/messages/story/StoryMessages.hpp"
#include "protocol/messages/story/TrainingBattleMessages.hpp"

#include <map>

namespace Mirror {

enum class StoryProgress { None, NotClear, Clear };

/// How far the player is in the story and in the trainings. Each list comes in pages: whoever asks for the first one
/// empties the list before.
struct Story {
    struct TrainGroupInfo {
        DateTime updateDate, expireDate;
        std::int32_t openStoneCount = 0, openItemCount = 0;
    };
    struct TrainInfo {
        DateTime updateDate;
        std::int32_t remainingPlayTimes = 0, recoverStoneCount = 0, recoverItemCount = 0;
    };
    struct MasterInfo {
        StoryProgress progress = StoryProgress::None;
        std::array<bool, 4> challengeFlags{}; // the last one: all three others
        DateTime updateDate;
        std::int32_t remainingPlayTimes = 0; // today; 0 or less when there is no limit
        std::int32_t victories = 0;          // today
    };

    std::map<std::int32_t, TrainGroupInfo> trainGroupInfo; // by the id of the category
    std::map<std::int32_t, TrainInfo> trainInfo;           // by the id of the training battle
    std::map<std::int32_t, MasterInfo> masterInfo;         // by the id of the story battle

    void UpdateTrainGroupInfo(const Zephyk::Api::GetTrainCategoryInfoResponse& page);
    void UpdateTrainGroupInfo(const Zephyk::Api::TrainCategoryInfo& info);
    void UpdateTrainInfo(const Zephyk::Api::GetTrainBattleInfoResponse& page);
    void UpdateTrainInfo(const Zephyk::Api::TrainBattleInfo& info);
    void UpdateMasterInfo(const Zephyk::Api::GetStoryModeStatusResponse& page);
    /// A battle that the design tables lack is left out.
    void UpdateMasterInfo(const Zephyk::Api::StoryModeStatus& status);
};

}
