#pragma once

#include "data/master/StoryGroup.hpp"

struct ranking_event_stages;

/// The rows of the story's other tables that belong together, or point at a battle; nothing when there is none.
struct StoryRows {
    template <class Row>
    using Held = std::shared_ptr<const Row>;

    static constexpr std::int32_t ALL_CHAPTERS = -1;

    static std::vector<Held<story_main>> EpisodesOf(std::int32_t storyTopId, std::int32_t chapterId = ALL_CHAPTERS);
    static Held<story_main> EpisodeOf(const story_master& battle); // at the battle's difficulty
    static Held<story_train> TrainBattleOf(std::int32_t storyMasterId);
    static Held<story_train_group> TrainCategoryOf(std::int32_t storyMasterId);
    static Held<story_event_group> EventBattleOf(std::int32_t storyMasterId);
    static Held<story_event> EventCategoryOf(std::int32_t storyMasterId);
    static Held<ranking_event_stages> RankEventStageOf(std::int32_t storyMasterId);
};
