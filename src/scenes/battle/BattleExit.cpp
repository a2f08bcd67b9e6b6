#include "scenes/battle/BattleExit.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/Application.hpp"
#include "engine/core/Scenes.hpp"
#include "requests/TutorialFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/story/BattleWay.hpp"
#include "scenes/story/StoryList.hpp"
#include "scenes/story/StoryTop.hpp"
#include "shell/dialogs/OpenDialog.hpp"

#include <algorithm>

namespace {

/// To the first of these screens that there is, or else home.
Routine GoToFirst(std::vector<std::string> tags) {
    const auto tag =
        std::ranges::find_if(tags, [](const auto& tag) { return Application::Current().GetScenes().HasFile(tag); });
    while (!SceneRoot::Instance()->ChangeInstantScene(tag != tags.end() ? *tag : Home::TAG, {}, {},
                                                      SceneRoot::SceneChangeProductionType::Fade))
        co_yield NextFrame;
}

}

Routine BattleExit::GoOnline() {
    co_yield GoToFirst({"OnlineBattleTop"});
}

Routine BattleExit::GoToLobby() {
    co_yield GoToFirst({"FriendBattleLobby", "OnlineBattleTop"});
}

Routine BattleExit::GoToFriends() {
    co_yield GoToFirst({"FriendBattleTop", "OnlineBattleTop"});
}

void BattleExit::Go(std::int32_t storyMasterId) {
    SceneRoot::Instance()->StartCoroutine(GoProc(storyMasterId));
}

/// A dialog that opens just now, such as that of a lost connection, would else keep the player from leaving.
Routine BattleExit::GoProc(std::int32_t storyMasterId) {
    while (SceneRoot::Instance()->IsChange())
        co_yield NextFrame;
    using State = TutorialFunction::State;
    if (TutorialFunction::GetState() == State::FinishedSelectBattle)
        co_return TutorialFunction::SetState(State::FinishedSecondBattle, Free([] { TutorialFunction::GoNext(); }));
    if (BattleWay::Return())
        co_return;
    const std::int32_t top = StoryFunction::GetStoryTopId(storyMasterId);
    const StoryType type = StoryFunction::GetBattleType(storyMasterId);
    const std::int32_t event = UserDataRoot::Instance()->userData->rankEventData.status;
    if (type == StoryType::RankEvent && event != std::int32_t(RankEventStatus::Open)) {
        SceneRoot::Instance()->ChangeInstantScene(Home::TAG);
        co_return;
    }
    const bool isAlwaysListed = type == StoryType::RankEvent || type == StoryType::Instruction;
    if (isAlwaysListed || StoryFunction::IsDisplayable(storyMasterId))
        StoryList::Open(type, top, StoryList::From::Result, storyMasterId);
    else
        ChangeTo<StoryTop>([top](StoryTop& scene) { scene.Setup(top); });
}
