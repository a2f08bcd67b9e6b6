#include "rules/battle/BattleSetting.hpp"

#include "rules/story/StoryFunction.hpp"

#include <algorithm>

std::int32_t BattleSetting::GetEventGroupID() const {
    const MasterRows<story_event_group> rows = story_event_group::data();
    const auto found = std::ranges::find(rows, spec.storyId, &story_event_group::story_event_story_master_normal_id);
    return found == rows.end() ? -1 : found->story_event_group_id;
}

std::vector<std::int32_t> BattleSetting::GetEventBoostAbilityID() const {
    if (spec.eventSpecialItemId < 0)
        return {};
    const auto ids = StoryFunction::GetStoryBoostItemAbilityIds(spec.storyId);
    return {ids.begin(), std::ranges::find_if(ids, [](std::int32_t id) { return id < 0; })};
}
