#include "scenes/battle/BattleExit.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "requests/TutorialFunction.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "scenes/friends/FriendBattleLobby.hpp"
#include "scenes/friends/FriendBattleTop.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/online/OnlineBattleTop.hpp"
#include "scenes/story/StoryList.hpp"
#include "scenes/story/StoryTop.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/framework/WayBack.hpp"

namespace {

constexpr auto FADE = SceneChangeProductionType::Fade;

/// As soon as nothing refuses it. The screens of the battle no longer count among those by which the player came.
Routine ReturnTo(std::string tag, Callback setUp = {}) {
    const auto change = [&] {
        const Claim returning = WayBack::Instance()->Return();
        return ChangeTo(tag, setUp, {}, FADE);
    };
    while (!change())
        co_yield NextFrame;
}

Routine OpenLobby(FriendBattleLobby::Mode mode, BattleSetting::FriendBattleType type) {
    const auto setUp = [=](FriendBattleLobby& lobby) { lobby.Setup(FriendBattleLobby::From::Default, mode, type, ""); };
    return ReturnTo(FriendBattleLobby::TAG, FillScene<FriendBattleLobby>(setUp, &ActiveScene));
}

}

Routine BattleExit::GoOnline(bool hasResult) {
    const auto from = hasResult ? OnlineBattleTop::From::Result : OnlineBattleTop::From::Default;
    return ReturnTo(OnlineBattleTop::TAG,
                    FillScene<OnlineBattleTop>([from](OnlineBattleTop& top) { top.Setup(from); }, &ActiveScene));
}

Routine BattleExit::FightAgain(BattleSetting::FriendBattleType type) {
    return OpenLobby(FriendBattleLobby::Mode::ReMatch, type);
}

Routine BattleExit::GoToLobby() {
    return OpenLobby(FriendBattleLobby::Mode::Default, BattleSetting::FriendBattleType::Host);
}

Routine BattleExit::GoToFriends() {
    return ReturnTo(FriendBattleTop::TAG);
}

void BattleExit::Go(std::int32_t storyMasterId) {
    SceneRoot::Instance()->StartCoroutine(GoProc(storyMasterId));
}

bool BattleExit::Return() {
    const NvChangeSceneData back = SceneRoot::Instance()->ChangeSceneData();
    if (!WayBack::Instance()->Knows(back.Wanted()) || !WayBack::ChangeBackTo(back.Wanted(), back))
        return false;
    SceneRoot::Instance()->ChangeSceneData() = {};
    return true;
}

/// A dialog that opens just now, such as that of a lost connection, would else keep the player from leaving.
Routine BattleExit::GoProc(std::int32_t storyMasterId) {
    co_yield UntilSettled();
    using State = TutorialFunction::State;
    if (TutorialFunction::GetState() == State::FinishedSelectBattle)
        co_return TutorialFunction::SetState(State::FinishedSecondBattle, Free([] { TutorialFunction::GoNext(); }));
    if (Return())
        co_return;
    const std::int32_t top = StoryFunction::GetStoryTopId(storyMasterId);
    const StoryType type = StoryFunction::GetBattleType(storyMasterId);
    const std::int32_t event = Player().rankEventData.status;
    if (type == StoryType::RankEvent && event != std::int32_t(RankEventStatus::Open)) {
        co_yield GoTo(Home::TAG);
        co_return;
    }
    const bool isAlwaysListed = type == StoryType::RankEvent || type == StoryType::Instruction;
    if (isAlwaysListed || StoryFunction::IsDisplayable(storyMasterId))
        co_yield StoryList::OpenProc(type, top, StoryList::From::Result, storyMasterId);
    else
        co_yield GoTo<StoryTop>([top](StoryTop& scene) { scene.Setup(top); });
}
