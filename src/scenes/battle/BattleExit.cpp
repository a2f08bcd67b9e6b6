#include "scenes/battle/BattleExit.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/Application.hpp"
#include "engine/core/Scenes.hpp"
#include "requests/TutorialFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/online/OnlineBattleTop.hpp"
#include "scenes/story/BattleWay.hpp"
#include "scenes/story/StoryList.hpp"
#include "scenes/story/StoryTop.hpp"
#include "shell/dialogs/OpenDialog.hpp"

namespace {

/// Until there is such a screen, to where all battles against others begin.
Routine GoToFriendScreen(std::string tag) {
    if (!Application::Current().GetScenes().HasFile(tag)) {
        co_yield BattleExit::GoOnline();
        co_return;
    }
    while (!SceneRoot::Instance()->ChangeInstantScene(tag, {}, {}, SceneRoot::SceneChangeProductionType::Fade))
        co_yield NextFrame;
}

}

Routine BattleExit::GoOnline(bool hasResult) {
    const auto from = hasResult ? OnlineBattleTop::From::Result : OnlineBattleTop::From::Default;
    while (!ChangeTo<OnlineBattleTop>([from](OnlineBattleTop& top) { top.Setup(from); }, OnlineBattleTop::TAG,
                                      SceneRoot::SceneChangeProductionType::Fade))
        co_yield NextFrame;
}

Routine BattleExit::GoToLobby() {
    co_yield GoToFriendScreen("FriendBattleLobby");
}

Routine BattleExit::GoToFriends() {
    co_yield GoToFriendScreen("FriendBattleTop");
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
