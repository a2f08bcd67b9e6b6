#include "scenes/battle/BattleExit.hpp"

#include "engine/Application.hpp"
#include "engine/core/Scenes.hpp"
#include "scenes/story/NvTmpData.hpp"
#include "scenes/story/StoryFunction.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <string>

void BattleExit::Go(std::int32_t storyMasterId) {
    const std::int32_t top = StoryFunction::GetStoryTopId(storyMasterId);
    const StoryType type = StoryFunction::GetStoryType(top);
    if (NvTmpData::IsExist())
        NvTmpData::Instance()->storyData = {.storyType = type,
                                            .storyTopId = top,
                                            .storyMasterId = storyMasterId,
                                            .from = NvTmpData::Story::From::Result,
                                            .difficulty = StoryFunction::GetDifficultyType(storyMasterId)};
    const bool isListed = StoryFunction::IsDisplayable(storyMasterId);
    const Scenes& scenes = Application::Current().GetScenes();
    for (const char* const tag :
         {isListed ? type == StoryType::Event ? "StoryEventList" : "StoryList" : "StoryTop", "StoryTop", "Home"})
        if (scenes.HasFile(tag))
            return void(SceneRoot::Instance()->ChangeInstantScene(tag));
    SceneRoot::Instance()->ForceHomeBack();
}
