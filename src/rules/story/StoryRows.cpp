#include "rules/story/StoryRows.hpp"

#include "data/master/FindRow.hpp"
#include "data/master/RankEventGroup.hpp"
#include "rules/story/StoryFunction.hpp"

std::vector<StoryRows::Held<story_main>> StoryRows::EpisodesOf(std::int32_t storyTopId, std::int32_t chapterId) {
    const MasterRows<story_main> rows = story_main::data();
    std::vector<Held<story_main>> episodes;
    for (const story_main& episode : rows)
        if (episode.story_part_id == storyTopId && (chapterId == ALL_CHAPTERS || episode.story_chapter_id == chapterId))
            episodes.push_back(rows.Hold(&episode));
    return episodes;
}

StoryRows::Held<story_main> StoryRows::EpisodeOf(const story_master& battle) {
    const MasterRows<story_main> episodes = story_main::data();
    for (const story_main& episode : episodes)
        if (StoryFunction::GetStoryMasterId(episode, DifficultyType(battle.difficulty_type)) == battle.story_master_id)
            return episodes.Hold(&episode);
    return nullptr;
}

StoryRows::Held<story_train> StoryRows::TrainBattleOf(std::int32_t storyMasterId) {
    return FindRow(&story_train::story_master_id, storyMasterId);
}

StoryRows::Held<story_train_group> StoryRows::TrainCategoryOf(std::int32_t storyMasterId) {
    const auto battle = TrainBattleOf(storyMasterId);
    return battle ? story_train_group::GetData(battle->category_id) : nullptr;
}

StoryRows::Held<story_event_group> StoryRows::EventBattleOf(std::int32_t storyMasterId) {
    return FindRow(&story_event_group::story_event_story_master_normal_id, storyMasterId);
}

StoryRows::Held<story_event> StoryRows::EventCategoryOf(std::int32_t storyMasterId) {
    const auto battle = EventBattleOf(storyMasterId);
    return battle ? FindRow(&story_event::story_event_group_id, battle->story_event_group_id) : nullptr;
}

StoryRows::Held<ranking_event_stages> StoryRows::RankEventStageOf(std::int32_t storyMasterId) {
    return FindRow(&ranking_event_stages::story_master_id, storyMasterId);
}
