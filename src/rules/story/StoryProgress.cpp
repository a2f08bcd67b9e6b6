#include "rules/story/StoryFunction.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/NumberedText.hpp"

#include <algorithm>

namespace {

constexpr std::array DIFFICULTIES{DifficultyType::Normal, DifficultyType::Hard, DifficultyType::VeryHard,
                                  DifficultyType::God};

std::int32_t IdOf(const story_event_group& battle) {
    return battle.story_event_story_master_normal_id;
}

StoryClearInfo ClearInfoOf(std::int32_t storyMasterId, bool isDisplayable) {
    if (!isDisplayable)
        return {};
    return {StoryFunction::IsClear(storyMasterId), StoryFunction::GetChallengeNum(storyMasterId), 1};
}

/// Battles that the player has yet to reach count too, once he has reached any: a victory never lowers his progress.
StoryClearInfo OutOf(std::int32_t all, StoryClearInfo reached) {
    reached.battleNum = reached.battleNum > 0 ? all : 0;
    return reached;
}

std::int32_t Points(const StoryClearInfo& info) {
    return info.battleClearNum + info.challengeClearNum;
}

}

bool StoryFunction::IsClearEpisodeBattle(const Episode& episode, DifficultyType difficulty) {
    return IsDisplayableEpisodeBattle(episode, difficulty) && IsClear(GetStoryMasterId(episode, difficulty));
}

bool StoryFunction::IsClearEventBattle(const EventBattle& battle) {
    return IsDisplayableEventBattle(battle) && IsClear(IdOf(battle));
}

std::int32_t StoryFunction::GetChallengeNumEpisodeBattle(const Episode& episode, DifficultyType difficulty) {
    return GetClearInfoEpisodeBattle(episode, difficulty).challengeClearNum;
}

std::int32_t StoryFunction::GetChallengeNumEventBattle(const EventBattle& battle) {
    return GetClearInfoEventBattle(battle).challengeClearNum;
}

StoryFunction::ChallengeFlags StoryFunction::GetChallengeFlags(std::int32_t storyMasterId) {
    const auto& infos = Player().storyData.masterInfo;
    const auto found = infos.find(storyMasterId);
    return found != infos.end() ? found->second.challengeFlags : ChallengeFlags();
}

StoryFunction::ChallengeFlags StoryFunction::GetChallengeFlagsEpisodeBattle(const Episode& episode,
                                                                            DifficultyType difficulty) {
    return IsDisplayableEpisodeBattle(episode, difficulty) ? GetChallengeFlags(GetStoryMasterId(episode, difficulty))
                                                           : ChallengeFlags();
}

StoryFunction::ChallengeFlags StoryFunction::GetChallengeFlagsTrainBattle(const TrainBattle& battle) {
    return IsDisplayableTrainBattle(battle) ? GetChallengeFlags(battle.story_master_id) : ChallengeFlags();
}

StoryFunction::ChallengeFlags StoryFunction::GetChallengeFlagsEventBattle(const EventBattle& battle) {
    return IsDisplayableEventBattle(battle) ? GetChallengeFlags(IdOf(battle)) : ChallengeFlags();
}

StoryClearInfo StoryFunction::GetClearInfoEpisodeBattle(const Episode& episode, DifficultyType difficulty) {
    return ClearInfoOf(GetStoryMasterId(episode, difficulty), IsDisplayableEpisodeBattle(episode, difficulty));
}

StoryClearInfo StoryFunction::GetClearInfoEpisodeArea(const Rows<Episode>& episodes, DifficultyType difficulty) {
    StoryClearInfo sum;
    std::int32_t all = 0;
    for (const auto& episode : episodes) {
        sum = sum + GetClearInfoEpisodeBattle(*episode, difficulty);
        all += IsOutEpisodeBattle(*episode, difficulty);
    }
    return OutOf(all, sum);
}

StoryClearInfo StoryFunction::GetClearInfoEventBattle(const EventBattle& battle) {
    return ClearInfoOf(IdOf(battle), IsDisplayableEventBattle(battle));
}

StoryClearInfo StoryFunction::GetClearInfoEventCategory(const EventCategory& category) {
    StoryClearInfo sum;
    std::int32_t all = 0;
    if (IsDisplayableEventCategory(category))
        for (const EventBattle& battle : EventBattle::data())
            if (battle.story_event_group_id == category.story_event_group_id) {
                sum = sum + GetClearInfoEventBattle(battle);
                all++;
            }
    return OutOf(all, sum);
}

float StoryFunction::GetClearRate(const StoryClearInfo& info) {
    return info.battleNum < 1 ? 0 : IsAllClear(info) ? 100 : float(Points(info)) / float(5 * info.battleNum) * 100;
}

bool StoryFunction::IsAllClear(const StoryClearInfo& info) {
    return info.battleNum >= 1 && Points(info) == 5 * info.battleNum;
}

std::string StoryFunction::GetClearRateString(const StoryClearInfo& info, bool sizeUp) {
    std::string text = Localized("CMN_0406");
    constexpr std::string_view NUMBER = "{0}", LARGE_NUMBER = "<size=25>{0}</size>";
    if (sizeUp)
        for (std::size_t at = 0; (at = text.find(NUMBER, at)) != std::string::npos; at += LARGE_NUMBER.size())
            text.replace(at, NUMBER.size(), LARGE_NUMBER);
    return Format(text, {std::int64_t(GetClearRate(info))});
}

std::string StoryFunction::GetChallengeName(std::int32_t challengeId, std::int32_t param1, std::int32_t param2) {
    if (challengeId < 0)
        return "";
    const std::string id = Format("TRI_{0:D4}", {challengeId});
    switch (challengeId) {
    case 1:
    case 2:
        return Localized(id);
    case 12: // the second number names somebody, as it is judged
        return Localized(id, {NumberedText("CHA_{0:D4}", param2)});
    case 16:
        return Localized(id, {NumberedText("PRM_{0:D4}", param2 + 200), param1});
    case 17:
    case 18:
    case 21:
    case 22:
    case 23:
    case 24:
        return Localized(id, {NumberedText("CSN_{0:D5}", param2), param1});
    default:
        if (challengeId > 32)
            return Localized(id);
        return Localized(id, {FormatNumber(std::int64_t(param1), "N0")});
    }
}

std::array<StoryChallengeInfo, 4> StoryFunction::GetChallengeInfos(std::int32_t storyMasterId) {
    const auto battle = story_master::GetData(storyMasterId);
    const auto row = battle ? story_challenge_master::GetData(battle->story_challenge_master_id) : nullptr;
    if (!row)
        return {};
    const auto item = [](std::int32_t category, std::int32_t id, std::int32_t count) {
        return Zephyk::Api::UserItemWT{.itemType = std::uint8_t(category), .itemId = id, .itemNum = count};
    };
    return {{{GetChallengeName(row->challenge1_id, row->challenge1_param1, row->challenge1_param2),
              item(row->challenge1_item_category_id, row->challenge1_item_id, row->challenge1_item_num)},
             {GetChallengeName(row->challenge2_id, row->challenge2_param1, row->challenge2_param2),
              item(row->challenge2_item_category_id, row->challenge2_item_id, row->challenge2_item_num)},
             {GetChallengeName(row->challenge3_id, row->challenge3_param1, row->challenge3_param2),
              item(row->challenge3_item_category_id, row->challenge3_item_id, row->challenge3_item_num)},
             {Localized("TRI_9999"), item(row->challenge_complete_item_category_id, row->challenge_complete_item_id,
                                          row->challenge_complete_item_num)}}};
}

bool StoryFunction::IsShowAttention(std::int32_t storyMasterId) {
    return !GetNotPlayableMessage(storyMasterId, false) && Saves().storyData.IsShowAttention(storyMasterId);
}

bool StoryFunction::IsShowEpisodeBattleAttention(const Episode& episode, DifficultyType difficulty) {
    return IsDisplayableEpisodeBattle(episode, difficulty) && IsShowAttention(GetStoryMasterId(episode, difficulty));
}

bool StoryFunction::IsShowEpisodeAreaAttention(const Rows<Episode>& episodes, DifficultyType difficulty) {
    return std::ranges::any_of(episodes,
                               [&](const auto& one) { return IsShowEpisodeBattleAttention(*one, difficulty); });
}

bool StoryFunction::IsShowTrainBattleAttention(const TrainBattle& battle) {
    return IsDisplayableTrainBattle(battle) && IsShowAttention(battle.story_master_id);
}

bool StoryFunction::IsShowTrainCategoryAttention(const TrainCategory& category) {
    return IsDisplayableTrainCategory(category) &&
           std::ranges::any_of(TrainBattle::data(), [&](const TrainBattle& battle) {
               return battle.category_id == category.category_id && IsShowTrainBattleAttention(battle);
           });
}

bool StoryFunction::IsShowTrainAttention() {
    return std::ranges::any_of(TrainCategory::data(), IsShowTrainCategoryAttention);
}

bool StoryFunction::IsShowEventBattleAttention(const EventBattle& battle) {
    return IsDisplayableEventBattle(battle) && IsShowAttention(IdOf(battle));
}

bool StoryFunction::IsShowEventCategoryAttention(const EventCategory& category) {
    return IsDisplayableEventCategory(category) &&
           std::ranges::any_of(EventBattle::data(), [&](const EventBattle& battle) {
               return battle.story_event_group_id == category.story_event_group_id &&
                      IsShowEventBattleAttention(battle);
           });
}

bool StoryFunction::IsShowTutorialAttention() {
    return std::ranges::any_of(story_master::data(), [](const story_master& battle) {
        return StoryType(battle.story_type) == StoryType::Instruction && IsShowAttention(battle.story_master_id);
    });
}

bool StoryFunction::IsShowTopAttention(const story_top& top) {
    switch (GetStoryType(top.id)) {
    case StoryType::Episode:
        return std::ranges::any_of(Episode::data(), [&](const Episode& episode) {
            return episode.story_part_id == top.id && std::ranges::any_of(DIFFICULTIES, [&](DifficultyType difficulty) {
                       return IsShowEpisodeBattleAttention(episode, difficulty);
                   });
        });
    case StoryType::Train:
        return IsShowTrainAttention();
    case StoryType::Event:
        return std::ranges::any_of(EventCategory::data(), [&](const EventCategory& category) {
            return category.story_event_part_id == top.id && IsShowEventCategoryAttention(category);
        });
    default:
        return false;
    }
}

bool StoryFunction::IsShowHomeAttention() {
    return std::ranges::any_of(story_top::data(), IsShowTopAttention);
}

bool StoryFunction::IsNew(std::int32_t storyMasterId) {
    const auto battle = story_master::GetData(storyMasterId);
    return battle && battle->show_dialog_flag > 0 && !GetNotPlayableMessage(storyMasterId, false) &&
           Saves().storyData.IsNew(storyMasterId);
}

std::vector<std::int32_t> StoryFunction::GetNewIds(const story_top& top) {
    std::vector<std::int32_t> ids;
    const auto add = [&](std::int32_t id, bool isDisplayable) {
        if (isDisplayable && IsNew(id))
            ids.push_back(id);
    };
    switch (GetStoryType(top.id)) {
    case StoryType::Episode:
        for (const Episode& episode : Episode::data())
            if (episode.story_part_id == top.id)
                for (const DifficultyType difficulty : DIFFICULTIES)
                    add(GetStoryMasterId(episode, difficulty), IsDisplayableEpisodeBattle(episode, difficulty));
        break;
    case StoryType::Train:
        for (const TrainCategory& category : TrainCategory::data())
            if (IsDisplayableTrainCategory(category))
                for (const TrainBattle& battle : TrainBattle::data())
                    if (battle.category_id == category.category_id)
                        add(battle.story_master_id, IsDisplayableTrainBattle(battle));
        break;
    case StoryType::Event:
        for (const EventCategory& category : EventCategory::data())
            if (category.story_event_part_id == top.id && IsDisplayableEventCategory(category))
                for (const EventBattle& battle : EventBattle::data())
                    if (battle.story_event_group_id == category.story_event_group_id)
                        add(IdOf(battle), IsDisplayableEventBattle(battle));
        break;
    default:
        break;
    }
    return ids;
}
