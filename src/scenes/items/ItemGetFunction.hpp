#pragma once

#include "data/master/StoryGroup.hpp"
#include "rules/story/StoryDefinitions.hpp"
#include "shell/framework/NvChangeSceneData.hpp"

/// From an item to a battle of the story that brings it.
struct ItemGetFunction {
    using Battle = std::shared_ptr<const story_master>;

    /// The first of these battles that is of this kind and that the player may fight now; nothing when there is none.
    static Battle GetSearchItem(const std::vector<std::int32_t>& storyIds, StoryType type);
    /// Goes there. Whoever wants the player back says so in the record.
    static void JumpScene(const Battle& battle, const NvChangeSceneData& back = {});
};
