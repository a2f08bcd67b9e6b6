#include "scenes/story/StoryEntries.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/FindRow.hpp"
#include "data/master/RankEventGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/Inks.hpp"
#include "data/texts/NumberedText.hpp"
#include "data/texts/PeriodText.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/StoryRows.hpp"
#include "shell/platform/GeneralFunction.hpp"

#include <algorithm>

namespace {

using Rule = StoryFunction;

/// What all kinds of battles say of themselves. What only the first victory brings is told before the battle.
StoryBattleEntry EntryOf(std::int32_t storyMasterId, std::string title, std::optional<std::string> lock) {
    return {.storyMasterId = storyMasterId,
            .title = std::move(title),
            .lock = std::move(lock),
            .isTold = Rule::IsDemo(storyMasterId),
            .isNew = Rule::IsShowAttention(storyMasterId),
            .isClear = Rule::IsClear(storyMasterId),
            .stageId = Rule::GetStageId(storyMasterId),
            .enemies = Rule::GetEnemyIds(storyMasterId, false),
            .rewards = Rule::GetRewardInfos(storyMasterId, true)};
}

class EpisodeEntries : public StoryEntries {
public:
    explicit EpisodeEntries(std::int32_t storyTopId) : storyTopId(storyTopId) {}

    std::vector<StoryAreaEntry> Areas(DifficultyType difficulty) const override {
        std::vector<StoryAreaEntry> areas;
        for (const Rule::Rows<story_main>& episodes : Chapters(difficulty)) {
            const std::int32_t chapter = episodes[0]->story_chapter_id;
            const StoryClearInfo info =
                Rule::GetClearInfoEpisodeArea(StoryRows::EpisodesOf(storyTopId, chapter), difficulty);
            areas.push_back({.key = chapter,
                             .name = Rule::GetEpisodeAreaName(episodes),
                             .details = LevelText(*episodes[0], difficulty),
                             .guide = Rule::GetClearRateString(info, false),
                             .isNew = Rule::IsShowEpisodeAreaAttention(episodes, difficulty),
                             .isAllClear = Rule::IsAllClear(info),
                             .stageId = Rule::GetStageIdEpisodeArea(episodes, difficulty),
                             .characterId = CharacterOf(Rule::GetEnemyIdEpisodeArea(episodes, difficulty))});
        }
        return areas;
    }

    std::vector<StoryBattleEntry> Battles(std::int32_t areaKey, DifficultyType difficulty) const override {
        std::vector<StoryBattleEntry> battles;
        for (const Rule::Rows<story_main>& episodes : Chapters(difficulty)) {
            if (episodes[0]->story_chapter_id != areaKey)
                continue;
            for (const auto& episode : episodes) {
                const std::int32_t id = Rule::GetStoryMasterId(*episode, difficulty);
                StoryBattleEntry& entry =
                    battles.emplace_back(EntryOf(id, Rule::GetEpisodeBattleName(*episode),
                                                 Rule::GetNotPlayableMessageEpisodeBattle(*episode, difficulty)));
                entry.difficulty = difficulty;
                entry.challenges = Rule::GetChallengeFlagsEpisodeBattle(*episode, difficulty);
                entry.timesLeft = Rule::GetEpisodeBattleCanPlayTimes(id);
                if (const auto row = story_master::GetData(id))
                    entry.times = row->try_count_max_day;
            }
        }
        return battles;
    }

    std::int32_t AreaOf(std::int32_t storyMasterId) const override {
        for (const story_main& episode : story_main::data())
            for (int difficulty = 0; difficulty < int(DifficultyType::Num); difficulty++)
                if (Rule::GetStoryMasterId(episode, DifficultyType(difficulty)) == storyMasterId)
                    return episode.story_chapter_id;
        return -1;
    }

    DifficultyType FirstDifficulty(DifficultyType from) const override {
        constexpr int COUNT = int(DifficultyType::Num);
        const int first = int(from) >= 0 && int(from) < COUNT ? int(from) : 0;
        for (int i = 0; i < COUNT; i++)
            if (const auto difficulty = DifficultyType((first + i) % COUNT); !Chapters(difficulty).empty())
                return difficulty;
        return DifficultyType(first);
    }
    bool HasDifficulties() const override { return true; }

private:
    /// The episodes that are shown, by chapter. A chapter whose first steps the player can't take yet stays hidden.
    std::vector<Rule::Rows<story_main>> Chapters(DifficultyType difficulty) const {
        std::map<std::pair<std::int32_t, std::int32_t>, Rule::Rows<story_main>> chapters;
        const MasterRows<story_main> rows = story_main::data();
        for (const story_main& episode : rows)
            if (episode.story_part_id == storyTopId && Rule::IsDisplayableEpisodeBattle(episode, difficulty)) {
                const auto area = AreaRow(episode);
                chapters[{area ? area->screen_display_id : 0, episode.story_chapter_id}].push_back(rows.Hold(&episode));
            }
        std::vector<Rule::Rows<story_main>> shown;
        for (auto& [place, episodes] : chapters) {
            const bool isPlayable = std::ranges::any_of(episodes, [](const auto& episode) {
                return Rule::GetNotPlayableMessage(episode->story_master_normal_id, false).value_or("").empty();
            });
            std::ranges::sort(episodes, {}, [](const auto& episode) { return episode->id; });
            if (isPlayable)
                shown.push_back(std::move(episodes));
        }
        return shown;
    }

    static std::shared_ptr<const story_area> AreaRow(const story_main& episode) {
        const MasterRows<story_area> rows = story_area::data();
        return rows.Hold(std::ranges::find_if(rows, [&](const story_area& area) {
            return area.story_part_id == episode.story_part_id && area.story_chapter_id == episode.story_chapter_id;
        }));
    }

    static std::string LevelText(const story_main& episode, DifficultyType difficulty) {
        const auto area = AreaRow(episode);
        if (!area)
            return "";
        const std::array levels{area->normal_display_Lv, area->hard_display_Lv, area->veryhard_display_Lv,
                                area->god_display_Lv};
        const auto level = levels.at(std::size_t(difficulty));
        return level < 0 ? "" : Localized("STR_0900", {std::int64_t(level)});
    }

    std::int32_t storyTopId;
};

class TrainEntries : public StoryEntries {
public:
    std::vector<StoryAreaEntry> Areas(DifficultyType) const override {
        const MasterRows<story_train_group> rows = story_train_group::data();
        std::vector<std::pair<std::pair<bool, std::int32_t>, StoryAreaEntry>> areas; // open ones first
        for (const story_train_group& category : rows) {
            const TrainCategoryInfoLocal info = Rule::GetTrainCategoryInfo(category);
            const bool isOpen = Rule::IsOpenTrainCategory(info);
            const bool isBonus = category.is_bonus == 1;
            if (!Rule::IsDisplayableTrainCategory(category) || (isBonus && !isOpen))
                continue;
            areas.push_back({{!isOpen, category.display_order},
                             {.key = category.category_id,
                              .name = Rule::GetTrainCategoryName(category),
                              .guide = GuideOf(info),
                              .isNew = Rule::IsShowTrainCategoryAttention(category),
                              .stageId = Rule::GetStageIdTrainCategory(category),
                              .pictureIndex = category.image_index,
                              .isClosed = !isOpen,
                              .mayOpen = !isOpen && info.openStoneRemainTimes > 0,
                              .isHidden = isBonus && !Rule::HasTrainPlaysToday(category.category_id)}});
        }
        std::ranges::stable_sort(areas, {}, [](const auto& area) { return area.first; });
        std::vector<StoryAreaEntry> sorted;
        for (auto& [order, area] : areas)
            sorted.push_back(std::move(area));
        return sorted;
    }

    std::vector<StoryBattleEntry> Battles(std::int32_t areaKey, DifficultyType) const override {
        std::vector<StoryBattleEntry> battles;
        for (const story_train& battle : story_train::data()) {
            if (battle.category_id != areaKey || !Rule::IsDisplayableTrainBattle(battle))
                continue;
            StoryBattleEntry& entry =
                battles.emplace_back(EntryOf(battle.story_master_id, Rule::GetTrainBattleName(battle),
                                             Rule::GetNotPlayableMessageTrainBattle(battle)));
            entry.challenges = Rule::GetChallengeFlagsTrainBattle(battle);
            entry.timesLeft = Rule::GetTrainBattleInfo(battle).canPlayTimes;
            entry.times = battle.init_times;
            entry.isClear = false; // the plays that are left say more
        }
        return battles;
    }

    std::int32_t AreaOf(std::int32_t storyMasterId) const override {
        const auto battle = StoryRows::TrainBattleOf(storyMasterId);
        return battle ? battle->category_id : -1;
    }

private:
    /// What the player has paid for stands out.
    static std::string GuideOf(const TrainCategoryInfoLocal& info) {
        const std::string time = TimeText(info);
        return info.status == TrainCategoryStatus::SpecialOpen ? InColor(WordInks::PAID, time) : time;
    }
};

class EventEntries : public StoryEntries {
public:
    explicit EventEntries(std::int32_t storyTopId) : storyTopId(storyTopId) {}

    std::vector<StoryAreaEntry> Areas(DifficultyType) const override {
        std::vector<StoryAreaEntry> areas;
        for (const story_event& category : story_event::data()) {
            if (category.story_event_part_id != storyTopId || !Rule::IsDisplayableEventCategory(category))
                continue;
            const StoryClearInfo info = Rule::GetClearInfoEventCategory(category);
            areas.push_back({.key = category.story_event_group_id,
                             .name = Rule::GetEventCategoryName(category),
                             .guide = Rule::GetClearRateString(info, false),
                             .isNew = Rule::IsShowEventCategoryAttention(category),
                             .isAllClear = Rule::IsAllClear(info),
                             .stageId = Rule::GetStageIdEventCategory(category),
                             .characterId = CharacterOf(Rule::GetEnemyIdEventCategory(category))});
        }
        return areas;
    }

    std::vector<StoryBattleEntry> Battles(std::int32_t areaKey, DifficultyType) const override {
        std::vector<StoryBattleEntry> battles;
        for (const story_event_group& battle : story_event_group::data()) {
            if (battle.story_event_group_id != areaKey || !Rule::IsDisplayableEventBattle(battle))
                continue;
            const std::int32_t id = battle.story_event_story_master_normal_id;
            StoryBattleEntry& entry = battles.emplace_back(
                EntryOf(id, Rule::GetEventBattleName(battle), Rule::GetNotPlayableMessageEventBattle(battle)));
            entry.challenges = Rule::GetChallengeFlagsEventBattle(battle);
            entry.timesLeft = Rule::GetEventBattleCanPlayTimes(battle);
            if (const auto row = story_master::GetData(id))
                entry.times = row->try_count_max_day;
        }
        return battles;
    }

    std::int32_t AreaOf(std::int32_t storyMasterId) const override {
        const auto battle = StoryRows::EventBattleOf(storyMasterId);
        return battle ? battle->story_event_group_id : -1;
    }

private:
    std::int32_t storyTopId;
};

/// The stages of the player's ranking event, the hardest first. The last one has to be earned, and nothing else opens
/// it.
class RankEventEntries : public StoryEntries {
public:
    std::vector<StoryBattleEntry> Battles(std::int32_t, DifficultyType) const override {
        const auto& event = Player().rankEventData;
        const MasterRows<ranking_event_stages> rows = ranking_event_stages::data();
        std::vector<std::shared_ptr<const ranking_event_stages>> stages;
        for (const ranking_event_stages& stage : rows)
            if (stage.ranking_event_group_id == event.groupId && story_master::GetData(stage.story_master_id) &&
                (stage.need_ex_pt < 1 ? Rule::IsUnlock(stage.story_master_id)
                                      : event.exPoint >= RankEventFunction::GetExPointMax()))
                stages.push_back(rows.Hold(&stage));
        std::ranges::sort(stages, std::greater(), [](const auto& stage) { return stage->stage_id; });
        std::vector<StoryBattleEntry> battles;
        for (const auto& stage : stages) {
            StoryBattleEntry& entry =
                battles.emplace_back(EntryOf(stage->story_master_id, RankEventFunction::GetModeName(stage.get()), {}));
            if (story_master::GetData(stage->story_master_id)->story_challenge_master_id >= 0)
                entry.challenges = Rule::GetChallengeFlags(stage->story_master_id);
        }
        return battles;
    }
};

class LessonEntries : public StoryEntries {
public:
    std::vector<StoryBattleEntry> Battles(std::int32_t, DifficultyType) const override {
        std::vector<StoryBattleEntry> battles;
        for (const story_master& battle : story_master::data())
            if (StoryType(battle.story_type) == StoryType::Instruction) {
                battles.push_back(EntryOf(battle.story_master_id, Rule::GetInstructionBattleName(battle), {}));
                battles.back().rewards = Rule::GetRewardInfos(battle.story_master_id, false);
            }
        return battles;
    }
};

}

std::unique_ptr<StoryEntries> StoryEntries::Of(StoryType type, std::int32_t storyTopId) {
    switch (type) {
    case StoryType::Episode:
        return std::make_unique<EpisodeEntries>(storyTopId);
    case StoryType::Event:
        return std::make_unique<EventEntries>(storyTopId);
    case StoryType::Train:
        return std::make_unique<TrainEntries>();
    case StoryType::RankEvent:
        return std::make_unique<RankEventEntries>();
    case StoryType::Instruction:
        return std::make_unique<LessonEntries>();
    default:
        return nullptr;
    }
}

bool StoryEntries::LeadsOn(std::int32_t areaKey, DifficultyType difficulty) const {
    const std::vector<StoryAreaEntry> areas = Areas(difficulty);
    const auto area = std::ranges::find(areas, areaKey, &StoryAreaEntry::key);
    if (area == areas.end() || area + 1 == areas.end())
        return false;
    const auto isClear = [](const StoryBattleEntry& battle) { return battle.isClear; };
    return std::ranges::all_of(Battles(areaKey, difficulty), isClear) &&
           std::ranges::none_of(Battles((area + 1)->key, difficulty), isClear);
}

std::int32_t StoryEntries::CharacterOf(std::int32_t cardId) {
    const auto enemy =
        cardId < 0 ? nullptr : FindRow(&story_character_master::card_id, StoryFunction::GetCardId(cardId));
    return enemy ? enemy->base_character_id : -1;
}

std::string TimeText(const TrainCategoryInfoLocal& info) {
    if (info.status == TrainCategoryStatus::LimitlessOpen || info.timeSpan.ticks < 0)
        return "";
    if (Rule::IsOpenTrainCategory(info))
        return GeneralFunction::MakeTimeSpanText(info.timeSpan, GeneralFunction::TimeSpanTextOption::Limit);
    return SpanText(info.timeSpan, {"STR_0152", "STR_0153", "STR_0154"});
}
