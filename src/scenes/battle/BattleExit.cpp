#include "scenes/battle/BattleExit.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/Application.hpp"
#include "engine/core/Scenes.hpp"
#include "scenes/events/RankEventFunction.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/startup/TutorialFunction.hpp"
#include "scenes/story/StoryList.hpp"
#include "scenes/story/StoryTop.hpp"
#include "shell/dialogs/OpenDialog.hpp"

bool BattleExit::GoOnline() {
    constexpr const char* TOP = "OnlineBattleTop";
    const bool hasTop = Application::Current().GetScenes().HasFile(TOP);
    return SceneRoot::Instance()->ChangeInstantScene(hasTop ? TOP : Home::TAG, {}, {},
                                                     SceneRoot::SceneChangeProductionType::Fade);
}

void BattleExit::Go(std::int32_t storyMasterId) {
    using State = TutorialFunction::State;
    if (TutorialFunction::GetState() == State::FinishedSelectBattle)
        return TutorialFunction::SetState(State::FinishedSecondBattle, Free([] { TutorialFunction::GoNext(); }));
    const std::int32_t top = StoryFunction::GetStoryTopId(storyMasterId);
    const StoryType type = StoryFunction::GetBattleType(storyMasterId);
    const std::int32_t event = UserDataRoot::Instance()->userData->rankEventData.status;
    if (type == StoryType::RankEvent && event != std::int32_t(RankEventStatus::Open)) {
        SceneRoot::Instance()->ChangeInstantScene(Home::TAG);
        return;
    }
    const bool isAlwaysListed = type == StoryType::RankEvent || type == StoryType::Instruction;
    if (isAlwaysListed || StoryFunction::IsDisplayable(storyMasterId))
        StoryList::Open(type, top, StoryList::From::Result, storyMasterId);
    else
        ChangeTo<StoryTop>([top](StoryTop& scene) { scene.Setup(top); });
}
