#include "rules/story/StoryFunction.hpp"

#include "data/CharacterParameterGenerator.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/NumberedText.hpp"
#include "engine/text/Ascii.hpp"
#include "rules/story/StoryRows.hpp"

#include <algorithm>

namespace {

/// The start of the game day, as a date without a time.
DateTime GameDay(DateTime time) {
    const DateTime shifted = time - TimeSpan::FromHours(TimeFunction::SPANNING_HOURS);
    return {shifted.ticks - shifted.ticks % TimeSpan::DAY, shifted.kind};
}

/// 0 for Sunday.
std::int64_t Weekday(DateTime time) {
    return (time.ticks / TimeSpan::DAY + 1) % 7; // the year 1 began on a Monday
}

/// What the server counted today; nothing when it counted that on another day.
template <class Info>
const Info* OfToday(const std::map<std::int32_t, Info>& infos, std::int32_t id) {
    const auto found = infos.find(id);
    return found == infos.end() || StoryFunction::IsOvernight(found->second.updateDate) ? nullptr : &found->second;
}

std::int32_t TriesToday(const story_master& battle) {
    const auto* const today = OfToday(Player().storyData.masterInfo, battle.story_master_id);
    return today ? today->remainingPlayTimes : battle.try_count_max_day;
}

std::int32_t PlaysToday(const story_train& battle) {
    const auto* const today = OfToday(Player().storyData.trainInfo, battle.battle_id);
    return today ? today->remainingPlayTimes : battle.init_times;
}

/// A limit less what was used of it today. Below 0 there is none, but for an item there must be such an item.
std::int32_t Remaining(std::int32_t limit, std::int32_t used, std::int32_t itemId = 0) {
    if (limit < 0)
        return itemId >= 0 ? NO_LIMIT : 0;
    return std::max(limit - used, 0);
}

/// Days from this game day on until the category is open, or closed; nothing when that never comes.
std::optional<int> DaysUntil(const std::string& playTiming, std::string weekNumber, bool isOpen) {
    for (int days = 1; days <= 7; days++) {
        weekNumber = StoryFunction::GetNextWeekNumber(weekNumber);
        if ((playTiming.find(weekNumber) != std::string::npos) == isOpen)
            return days;
    }
    return std::nullopt;
}

bool HasCharacterOfLevel(std::int32_t groupId, std::int32_t level) {
    return std::ranges::any_of(Player().unit.unitInfo, [&](const Mirror::UserUnit::UnitInfo& unit) {
        const auto property = character_property_master::GetData(unit.id);
        return property && property->character_group_id == groupId && unit.level >= level;
    });
}

std::string NameToWin(std::int32_t storyMasterId) {
    const std::string name = StoryFunction::GetBattleName(storyMasterId);
    return StoryFunction::GetBattleType(storyMasterId) == StoryType::Episode
               ? name + " (" + StoryFunction::GetDifficultyName(StoryFunction::GetDifficultyType(storyMasterId)) + ")"
               : name;
}

/// Why the first condition of a battle isn't met; nothing when it is.
std::optional<std::string> UnmetCondition(const story_master& battle) {
    const std::int32_t p1 = battle.story_playable1_param1, p2 = battle.story_playable1_param2;
    const auto text = [](const char* id, std::vector<FormatValue> values) { return Localized(id, values); };
    if (battle.story_playable1_id < 0)
        return std::nullopt;
    switch (battle.story_playable1_id) {
    case 0:
        if (StoryFunction::IsClear(p1))
            return std::nullopt;
        return story_master::GetData(p1) ? text("STR_0800", {NameToWin(p1)}) : "";
    case 1:
        if (HasCharacterOfLevel(p1, p2))
            return std::nullopt;
        return text("STR_0801", {NumberedText("CHA_{0:D4}", p1), p2});
    case 2:
        if (StoryFunction::GetChallengeNum(p1) == 4)
            return std::nullopt;
        return text("STR_0802", {StoryFunction::GetBattleName(p1)});
    default:
        return "";
    }
}

constexpr std::array DIFFICULTIES{DifficultyType::Normal, DifficultyType::Hard, DifficultyType::VeryHard,
                                  DifficultyType::God};

}

StoryType StoryFunction::GetStoryType(std::int32_t storyTopId) {
    return storyTopId < StoryTopId::Train       ? StoryType::Episode
           : storyTopId < StoryTopId::Event     ? StoryType::Train
           : storyTopId < StoryTopId::RankEvent ? StoryType::Event
                                                : StoryType::RankEvent;
}

StoryType StoryFunction::GetBattleType(std::int32_t storyMasterId) {
    const auto battle = story_master::GetData(storyMasterId);
    return battle ? StoryType(battle->story_type) : StoryType::Sub;
}

std::int32_t StoryFunction::GetStoryTopId(std::int32_t storyMasterId) {
    switch (GetBattleType(storyMasterId)) {
    case StoryType::Episode: {
        const auto episode = StoryRows::EpisodeOf(*story_master::GetData(storyMasterId));
        return episode ? episode->story_part_id : 0;
    }
    case StoryType::Event: {
        const auto category = StoryRows::EventCategoryOf(storyMasterId);
        return category ? category->story_event_part_id : 0;
    }
    case StoryType::Train:
        return StoryTopId::Train;
    case StoryType::RankEvent:
        return StoryTopId::RankEvent;
    case StoryType::Instruction:
        return StoryTopId::Instruction;
    default:
        return 0;
    }
}

DifficultyType StoryFunction::GetDifficultyType(std::int32_t storyMasterId) {
    const auto battle = story_master::GetData(storyMasterId);
    return battle ? DifficultyType(battle->difficulty_type) : DifficultyType::Normal;
}

std::int32_t StoryFunction::GetStoryMasterId(const Episode& episode, DifficultyType difficulty) {
    return NumberedColumn(std::array{&episode.story_master_normal_id, &episode.story_master_hard_id,
                                     &episode.story_master_zephyk_id, &episode.story_master_despair_id},
                          int(difficulty) + 1, -1);
}

DateTime StoryFunction::GetDate(const std::string& text) {
    DateTime date;
    try {
        date = TimeFunction::GetUnixDateDateTime(text, true);
    } catch (const std::exception&) {
        date = {};
    }
    date.kind = DateTimeKind::Utc;
    return date;
}

DateTime StoryFunction::GetNow() {
    return TimeFunction::NowDateTime();
}

bool StoryFunction::IsInPeriod(const std::string& beginDate, const std::string& endDate) {
    const DateTime now = GetNow();
    return GetDate(beginDate) <= now && now <= GetDate(endDate);
}

std::string StoryFunction::GetWeekNumber(DateTime time) {
    const auto setting = common_setting::GetData("play_timing_start_day");
    const DateTime start = GetDate(setting ? setting->value : "2018-06-18 00:00");
    return std::to_string((Weekday(GameDay(time)) - Weekday(start) + 7) % 7 + 1);
}

std::string StoryFunction::GetNextWeekNumber(const std::string& weekNumber) {
    if (weekNumber.size() != 1 || weekNumber < "1" || weekNumber > "7")
        return "error";
    return weekNumber == "7" ? "1" : std::string(1, char(weekNumber[0] + 1));
}

bool StoryFunction::IsOvernight(DateTime time) {
    return GameDay(time) < GameDay(GetNow());
}

bool StoryFunction::IsClear(std::int32_t storyMasterId) {
    const auto& infos = Player().storyData.masterInfo;
    const auto found = infos.find(storyMasterId);
    return found != infos.end() && found->second.progress == Mirror::StoryProgress::Clear;
}

bool StoryFunction::IsWonToday(std::int32_t storyMasterId) {
    const auto* const info = OfToday(Player().storyData.masterInfo, storyMasterId);
    return info && info->victories > 0;
}

std::int32_t StoryFunction::GetChallengeNum(std::int32_t storyMasterId) {
    return std::int32_t(std::ranges::count(GetChallengeFlags(storyMasterId), true));
}

bool StoryFunction::IsUnlock(std::int32_t storyMasterId) {
    const auto battle = story_master::GetData(storyMasterId);
    if (!battle)
        return false;
    const auto isClear = [](std::int32_t id) { return IsClear(id); };
    switch (battle->story_unlock_id) {
    case 0:
        return isClear(battle->story_unlock_param1);
    case 1:
        return isClear(battle->story_unlock_param1) && isClear(battle->story_unlock_param2);
    case 2:
        return isClear(battle->story_unlock_param1) || isClear(battle->story_unlock_param2);
    default:
        return battle->story_unlock_id < 0;
    }
}

bool StoryFunction::IsDisplayableTop(const story_top& top) {
    switch (GetStoryType(top.id)) {
    case StoryType::Episode:
        return std::ranges::any_of(story_main::data(), [&](const Episode& episode) {
            return episode.story_part_id == top.id && std::ranges::any_of(DIFFICULTIES, [&](DifficultyType difficulty) {
                       return IsDisplayableEpisodeBattle(episode, difficulty);
                   });
        });
    case StoryType::Train:
        return std::ranges::any_of(story_train_group::data(), IsDisplayableTrainCategory);
    case StoryType::Event:
        return std::ranges::any_of(story_event::data(), [&](const EventCategory& category) {
            return category.story_event_part_id == top.id && IsDisplayableEventCategory(category);
        });
    default:
        return false;
    }
}

bool StoryFunction::IsDisplayableEpisodeBattle(const Episode& episode, DifficultyType difficulty) {
    return IsUnlock(GetStoryMasterId(episode, difficulty)) && IsOutEpisodeBattle(episode, difficulty);
}

bool StoryFunction::IsOutEpisodeBattle(const Episode& episode, DifficultyType difficulty) {
    const std::string beginDate = NumberedColumn(std::array{&episode.begin_date, &episode.hard_begin_date,
                                                            &episode.zephyk_begin_date, &episode.despair_begin_date},
                                                 int(difficulty) + 1, std::string());
    return story_master::GetData(GetStoryMasterId(episode, difficulty)) && IsInPeriod(beginDate, episode.end_date);
}

bool StoryFunction::IsDisplayableTrainCategory(const TrainCategory& category) {
    return IsInPeriod(category.begin_date, category.end_date) &&
           category.play_timing.find_first_of("01234567") != std::string::npos &&
           std::ranges::any_of(story_train::data(), [&](const TrainBattle& battle) {
               return battle.category_id == category.category_id && IsDisplayableTrainBattle(battle);
           });
}

bool StoryFunction::IsDisplayableEventCategory(const EventCategory& category) {
    const auto isForPlayer = [&] {
        const std::int64_t comebackEnd = Player().login.GetCheckNewDayResponse().comebackEventCloseDatetime;
        return category.event_type == 0 ||
               (category.event_type == 1 && GetNow() <= TimeFunction::FromUnixTime(comebackEnd));
    };
    return IsInPeriod(category.event_display_begin_date, category.event_display_end_date) && isForPlayer() &&
           std::ranges::any_of(story_event_group::data(), [&](const EventBattle& battle) {
               return battle.story_event_group_id == category.story_event_group_id && IsDisplayableEventBattle(battle);
           });
}

bool StoryFunction::IsDisplayableEventBattle(const EventBattle& battle) {
    return IsUnlock(battle.story_event_story_master_normal_id);
}

bool StoryFunction::IsDisplayable(std::int32_t storyMasterId) {
    const auto battle = story_master::GetData(storyMasterId);
    switch (battle ? StoryType(battle->story_type) : StoryType::Sub) {
    case StoryType::Train: {
        const auto category = StoryRows::TrainCategoryOf(storyMasterId);
        return category && IsDisplayableTrainCategory(*category);
    }
    case StoryType::Event: {
        const auto category = StoryRows::EventCategoryOf(storyMasterId);
        return category && IsDisplayableEventCategory(*category);
    }
    case StoryType::Episode: {
        const auto episode = StoryRows::EpisodeOf(*battle);
        return episode && IsDisplayableEpisodeBattle(*episode, DifficultyType(battle->difficulty_type));
    }
    default:
        return false;
    }
}

bool StoryFunction::ExistsDisplayableEvent() {
    return std::ranges::any_of(story_top::data(), [](const story_top& top) {
        return GetStoryType(top.id) == StoryType::Event && IsDisplayableTop(top);
    });
}

StoryFunction::Rows<story_top> StoryFunction::GetDisplayableEpisodeOrEvent() {
    Rows<story_top> shown;
    const MasterRows<story_top> tops = story_top::data();
    for (const StoryType type : {StoryType::Event, StoryType::Episode})
        for (const story_top& top : tops)
            if (GetStoryType(top.id) == type && IsDisplayableTop(top))
                shown.push_back(tops.Hold(&top));
    return shown;
}

TrainCategoryInfoLocal StoryFunction::GetTrainCategoryInfo(const TrainCategory& category) {
    TrainCategoryInfoLocal info;
    if (!IsDisplayableTrainCategory(category))
        return info;
    const DateTime now = GetNow();
    const std::string playTiming = Trimmed(category.play_timing), weekNumber = GetWeekNumber(now);
    const bool isOpenToday = playTiming.find(weekNumber) != std::string::npos;
    const std::optional<int> days = DaysUntil(playTiming, weekNumber, !isOpenToday);
    if (playTiming == "0" || (isOpenToday && !days)) {
        info.status = TrainCategoryStatus::LimitlessOpen;
        return info;
    }
    if (days) {
        const DateTime change = GameDay(now) + TimeSpan{*days * TimeSpan::DAY};
        info.timeSpan = change - (now - TimeSpan::FromHours(TimeFunction::SPANNING_HOURS));
    }
    if (isOpenToday) {
        info.status = TrainCategoryStatus::NormalOpen;
        return info;
    }
    const auto& infos = Player().storyData.trainGroupInfo;
    const auto found = infos.find(category.category_id);
    if (found != infos.end() && now <= found->second.expireDate) {
        info.status = TrainCategoryStatus::SpecialOpen;
        info.timeSpan = found->second.expireDate - now;
        return info;
    }
    const auto* const today = OfToday(infos, category.category_id);
    info.status = TrainCategoryStatus::NotOpen;
    info.openStoneTimes = today ? today->openStoneCount : 0;
    info.openStoneRemainTimes = Remaining(category.open_stone_limit, info.openStoneTimes);
    info.openItemRemainTimes =
        Remaining(category.open_item_limit, today ? today->openItemCount : 0, category.open_item_id);
    return info;
}

bool StoryFunction::IsOpenTrainCategory(const TrainCategoryInfoLocal& info) {
    return info.status >= TrainCategoryStatus::LimitlessOpen;
}

bool StoryFunction::HasTrainPlaysToday(std::int32_t categoryId) {
    return std::ranges::any_of(story_train::data(), [categoryId](const story_train& battle) {
        const auto story = story_master::GetData(battle.story_master_id);
        return battle.category_id == categoryId && IsDisplayableTrainBattle(battle) && story &&
               !UnmetCondition(*story) && PlaysToday(battle) > 0;
    });
}

TrainBattleInfoLocal StoryFunction::GetTrainBattleInfo(const TrainBattle& battle) {
    TrainBattleInfoLocal info;
    if (!IsDisplayableTrainBattle(battle))
        return info;
    info.status = TrainBattleStatus::NotPlay;
    if (GetNotPlayableMessageTrainBattle(battle))
        return info;
    info.status = TrainBattleStatus::Play;
    const auto* const today = OfToday(Player().storyData.trainInfo, battle.battle_id);
    info.canPlayTimes = PlaysToday(battle); // the category is open, else no play
    if (info.canPlayTimes < 1) {
        info.recoverStoneTimes = today ? today->recoverStoneCount : 0;
        info.recoverStoneRemainTimes = Remaining(battle.recover_stone_limit, info.recoverStoneTimes);
        info.recoverItemRemainTimes =
            Remaining(battle.recover_item_limit, today ? today->recoverItemCount : 0, battle.recover_item_id);
    }
    return info;
}

std::int32_t StoryFunction::GetEventBattleCanPlayTimes(const EventBattle& battle) {
    const auto row = story_master::GetData(battle.story_event_story_master_normal_id);
    return row ? TriesToday(*row) : 0;
}

std::int32_t StoryFunction::GetEpisodeBattleCanPlayTimes(std::int32_t storyMasterId) {
    const auto row = story_master::GetData(storyMasterId);
    return row && row->try_count_max_day > 0 ? TriesToday(*row) : -1;
}

std::optional<std::string> StoryFunction::GetNotPlayableMessage(std::int32_t storyMasterId, bool fromParty) {
    const auto battle = story_master::GetData(storyMasterId);
    if (!battle)
        return "";
    if (auto message = UnmetCondition(*battle))
        return message;
    bool isPlayable = !fromParty || GetEpisodeBattleCanPlayTimes(storyMasterId) != 0;
    if (StoryType(battle->story_type) == StoryType::Event && fromParty) {
        const auto event = StoryRows::EventBattleOf(storyMasterId);
        isPlayable = event && GetEventBattleCanPlayTimes(*event) != 0;
    } else if (StoryType(battle->story_type) == StoryType::Train) {
        const auto category = StoryRows::TrainCategoryOf(storyMasterId);
        isPlayable = isPlayable && category && IsOpenTrainCategory(GetTrainCategoryInfo(*category)) &&
                     (!fromParty || GetTrainBattleInfo(*StoryRows::TrainBattleOf(storyMasterId)).canPlayTimes > 0);
    }
    return isPlayable ? std::nullopt : std::optional(std::string());
}

std::optional<std::string> StoryFunction::GetNotPlayableMessageEpisodeBattle(const Episode& episode,
                                                                             DifficultyType difficulty) {
    return GetNotPlayableMessage(GetStoryMasterId(episode, difficulty), false);
}

std::optional<std::string> StoryFunction::GetNotPlayableMessageTrainBattle(const TrainBattle& battle) {
    return GetNotPlayableMessage(battle.story_master_id, false);
}

std::optional<std::string> StoryFunction::GetNotPlayableMessageEventBattle(const EventBattle& battle) {
    return GetNotPlayableMessage(battle.story_event_story_master_normal_id, false);
}

bool StoryFunction::IsDemo(std::int32_t storyMasterId) {
    const auto battle = story_master::GetData(storyMasterId);
    return battle && std::max({battle->before_story_demo_id, battle->after_story_demo_id,
                               battle->story_battle_start_demo_id, battle->story_battle_end_demo_id}) >= 0;
}

bool StoryFunction::IsDemoEpisodeBattle(const Episode& episode, DifficultyType difficulty) {
    return IsDemo(GetStoryMasterId(episode, difficulty));
}

bool StoryFunction::IsDemoEventBattle(const EventBattle& battle) {
    return IsDemo(battle.story_event_story_master_normal_id);
}
