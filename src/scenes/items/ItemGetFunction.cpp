#include "scenes/items/ItemGetFunction.hpp"

#include "rules/story/StoryFunction.hpp"
#include "scenes/story/StoryDetail.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

ItemGetFunction::Battle ItemGetFunction::GetSearchItem(const std::vector<std::int32_t>& storyIds, StoryType type) {
    for (const std::int32_t id : storyIds)
        if (const Battle battle = story_master::GetData(id);
            battle && StoryType(battle->story_type) == type && !StoryFunction::GetNotPlayableMessage(id, true))
            return battle;
    return nullptr;
}

void ItemGetFunction::JumpScene(const Battle& battle, const NvChangeSceneData& back) {
    SceneRoot::Instance()->StartCoroutine(GoTo<StoryDetail>([battle, back](StoryDetail& detail) {
        const std::int32_t id = battle->story_master_id;
        detail.Setup(StoryType(battle->story_type), StoryFunction::GetStoryTopId(id), id,
                     DifficultyType(battle->difficulty_type));
        SceneRoot::Instance()->ChangeSceneData() = back;
    }));
}
