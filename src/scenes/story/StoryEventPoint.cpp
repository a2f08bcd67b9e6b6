#include "scenes/story/StoryEventPoint.hpp"

#include "data/ItemParameter.hpp"
#include "data/master/FindRow.hpp"
#include "data/master/StoryGroup.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "shell/util/Utility.hpp"

using master::ItemCategory;

std::int32_t StoryEventPoint::Of(std::int32_t storyTopId) {
    const auto event = FindRow(&story_event::story_event_part_id, storyTopId);
    return event ? event->event_point_id : -1;
}

void StoryEventPoint::Setup(std::int32_t storyTopId) {
    const std::int32_t point = Of(storyTopId);
    GetGameObject().SetActive(point >= 0);
    if (point < 0)
        return;
    icon->sprite = ItemParameter::GetItemSprite(ItemCategory::EVENT_POINT, point, true);
    countText->SetText(Utility::NumberText(ItemParameter::GetItemNum(ItemCategory::EVENT_POINT, point)));
}
