/*
 * Stores training groups, training battles and story battles in maps by their ids. Each overload
 * for a page hands its entries one by one to the overload for a single entry. An entry replaces
 * the whole record of its id, so the last one wins, and records that a page doesn't name stay as
 * they are. Times are converted on the way in, and story battles also get their challenge flags
 * and remaining tries worked out.
 */
#include "data/player/Story.hpp"

#include "data/TimeFunction.hpp"
#include "data/master/StoryGroup.hpp"

namespace Mirror {

namespace {

/// The text counts its challenges from the end.
std::array<bool, 4> ChallengeFlags(const std::string& text) {
    // The first challenge is at place 6, the second at 5, the third at 4. "0000011" gives {true,
    // true, false, false}. A place beyond a short or empty text counts as not done.
    constexpr std::size_t LAST = 6;
    const auto isDone = [&text](std::size_t place) { return place < text.size() && text[place] == '1'; };
    const std::array done{isDone(LAST), isDone(LAST - 1), isDone(LAST - 2)};
    return {done[0], done[1], done[2], done[0] && done[1] && done[2]};
}

}

void Story::UpdateTrainGroupInfo(const Zephyk::Api::GetTrainCategoryInfoResponse& page) {
    for (const Zephyk::Api::TrainCategoryInfo& info : page.trainCategoryInfoList)
        UpdateTrainGroupInfo(info);
}

void Story::UpdateTrainGroupInfo(const Zephyk::Api::TrainCategoryInfo& info) {
    trainGroupInfo[info.trainCategoryId] = {.updateDate = TimeFunction::FromUnixTime(info.updateDate),
                                            .expireDate = TimeFunction::FromUnixTime(info.ExpireDate),
                                            .openStoneCount = info.OpenStoneCount,
                                            .openItemCount = info.OpenItemCount};
}

void Story::UpdateTrainInfo(const Zephyk::Api::GetTrainBattleInfoResponse& page) {
    for (const Zephyk::Api::TrainBattleInfo& info : page.trainBattleInfoList)
        UpdateTrainInfo(info);
}

void Story::UpdateTrainInfo(const Zephyk::Api::TrainBattleInfo& info) {
    // The open counts of the message are stored as the recover counts of the battle.
    trainInfo[info.trainBattleId] = {.updateDate = TimeFunction::FromUnixTime(info.updateDate),
                                     .remainingPlayTimes = info.remainingPlayTimes,
                                     .recoverStoneCount = info.OpenStoneCount,
                                     .recoverItemCount = info.OpenItemCount};
}

void Story::UpdateMasterInfo(const Zephyk::Api::GetStoryModeStatusResponse& page) {
    for (const Zephyk::Api::StoryModeStatus& status : page.storyModeStatusList)
        UpdateMasterInfo(status);
}

void Story::UpdateMasterInfo(const Zephyk::Api::StoryModeStatus& status) {
    // The daily limit comes from this row. Without it the entry is dropped, and an earlier record
    // of the battle stays.
    const auto story = story_master::GetData(status.storyMasterId);
    if (!story)
        return;
    // With a limit of 3, two tries leave 1 and five leave 0 rather than -2. A limit below 1 means
    // none and is stored unchanged.
    const std::int32_t most = story->try_count_max_day;
    masterInfo[status.storyMasterId] = {.progress = StoryProgress(status.currentStoryProgressStatus),
                                        .challengeFlags = ChallengeFlags(status.currentChallengeDetailIdList.Text()),
                                        .updateDate = TimeFunction::FromUnixTime(status.updateDate),
                                        .remainingPlayTimes = most >= 1 ? std::max(most - status.tryCountDay, 0) : most,
                                        .victories = status.clearCountDay};
}

}
