#include "scenes/battle/BattleScene.hpp"

#include "battle/BattleManager.hpp"
#include "battle/peer/OnlineLink.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/DemoGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/Application.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/core/Objects.hpp"
#include "graphics/stage/BattlePicture.hpp"
#include "hud/ConditionStatusViewManager.hpp"
#include "hud/HudController.hpp"
#include "hud/PauseButtonViewManager.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/MissionManager.hpp"
#include "requests/TutorialFunction.hpp"
#include "rules/battle/FoughtBattle.hpp"
#include "rules/events/RankEventFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/battle/BattleExit.hpp"
#include "scenes/battle/BattleResultStory.hpp"
#include "scenes/startup/BlankScene.hpp"
#include "scenes/tutorial/LosingHelp.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

namespace {

BattleResultForZephykApi ToApi(BattleManager::Result result) {
    using enum BattleManager::Result;
    return result == Win    ? BattleResultForZephykApi::Win
           : result == Lose ? BattleResultForZephykApi::Lose
           : result == Draw ? BattleResultForZephykApi::Draw
                            : BattleResultForZephykApi::Unjust;
}

/// Of a story that is told around its battles; -1 for none.
std::int32_t FilmAfter(const BattleManager& battle) {
    return battle.battleSetting.isPlayStartStory && battle.battleResult == BattleManager::Result::Win
               ? demo::GetDemoProductionId(demo::RelatedIdType::StoryMasterByAfterBattle,
                                           battle.battleSetting.spec.storyId)
               : -1;
}

Routine TellResultProc(BattleOutcome outcome) {
    return GoTo<BattleResultStory>([outcome](BattleResultStory& scene) { scene.Setup(outcome); },
                                   BattleResultStory::TAG, SceneChangeProductionType::Fade);
}

}

/// Nothing is seen of the battle before its first phases are over. One that has lost its link doesn't get there.
Routine Battle::Load() {
    if (!BattleManager::IsExist()) {
        Log("battle", "there is none");
        co_return SceneRoot::Instance()->ForceHomeBack();
    }
    battle = BattleManager::Instance();
    battle->GetGameObject().SetParent(*sceneObject);
    for (BattlePicture* const picture : battle->GetGameObject().GetInChildren<BattlePicture>()) {
        picture->GetGameObject().SetParent(*sceneObject);
        picture->Reveal();
    }
    HudController::Instance()->GetGameObject().SetParent(*sceneObject);
    const auto& switches = Saves().battleData.Switches();
    if (KeepsSwitches()) {
        battle->isAutoPlay = switches.enableAuto;
        battle->isFastForward = switches.enableFastForward;
    }
    if (KeepsSwitches() || battle->isOnline())
        ConditionStatusViewManager::Instance()->OpenConditionStatusView(switches.enableConditionStatus);
    battle->onTerminateBattle.Add(Bound(this, [this] { StartCoroutine(BattleEndProc()); }));
    battle->StartBattleFlow();
    StartCoroutine(SettleProc());
    WatchLink();
    while (battle && !battle->isBattleStart && !battle->isProblemOccuredWithP2P)
        co_yield NextFrame;
}

/// The player finds them as he left them.
bool Battle::KeepsSwitches() const {
    const BattleSetting::Spec& spec = battle->battleSetting.spec;
    return !spec.isNetwork && (spec.mode == BattleSetting::Mode::Story || spec.mode == BattleSetting::Mode::Test);
}

/// With which a new player begins.
bool Battle::IsFirstBattle() const {
    const BattleSetting::Spec& spec = battle->battleSetting.spec;
    return spec.mode == BattleSetting::Mode::Tutorial && spec.modeParam == BattleSetting::NewUserTutorial_1 &&
           TutorialFunction::GetState() == TutorialFunction::State::None;
}

void Battle::SaveSwitches() const {
    Saved::Battle& record = Saves().battleData;
    record.SetSwitches({.enableFastForward = battle->isFastForward,
                        .enableAuto = battle->isAutoPlay,
                        .enableConditionStatus = ConditionStatusViewManager::Instance()->IsOpen()});
    record.Save();
}

Routine Battle::BattleEndProc() {
    Answer covered;
    GeneralRoot::Instance()->GetFinalCamera()->PlayFadein(covered.Hand(), true, true);
    co_yield covered;
    if (battle->battleSetting.spec.isNetwork && !battle->battleSetting.isFriendBattle())
        PeerNetworkManager::Instance()->EndMatching();
    if (KeepsSwitches())
        SaveSwitches();
    if (IsFirstBattle()) {
        Answer stored;
        TutorialFunction::SetState(TutorialFunction::State::FinishedFirstBattle, stored.Hand());
        co_yield stored;
    }
    if (transitionOnTerminateBattle)
        std::exchange(transitionOnTerminateBattle, {})();
    else if (PauseButtonViewManager::IsExist() && PauseButtonViewManager::Instance()->IsRetire())
        co_yield RetireProc();
    else
        co_yield ResultProc();
}

/// Nobody is told: the server forgets the battle with the next one. It has counted the try, where a day only has some.
Routine Battle::RetireProc() {
    Saved::Story& record = Saves().storyData;
    record.ClearResumeBattleInfo();
    record.Save();
    if (battle->battleSetting.isRankEvent()) // it may be over by now
        co_yield ClientRequest::GetRankEventInfo({}, Free([](const Zephyk::Api::GetRankingEventInfoResponse&) {
                                                     Player().rankEventData.status =
                                                         std::int32_t(RankEventStatus::Close);
                                                     return AfterRefusal::GoOn;
                                                 }));
    const std::int32_t id = battle->battleSetting.spec.storyId;
    if (const auto story = story_master::GetData(id); story && story->try_count_max_day > 0)
        co_yield ClientRequest::GetStoryModeStatusAll();
    co_yield LeaveProc(Free([id] { BattleExit::Go(id); }));
}

/// What is left of a battle that is decided. It is reckoned once, while all that happened is still there.
const BattleOutcome& Battle::Settle() {
    if (outcome)
        return *outcome;
    const FoughtBattle fought = FoughtBattle::Of(*battle);
    const BattleSetting& setting = battle->battleSetting;
    outcome = {.isOnline = battle->isOnline(),
               .result = ToApi(fought.result),
               .missions = MissionManager::BattleRequest(fought)};
    if (setting.isFriendBattle())
        outcome->friendRole = setting.friendBattleType;
    if (setting.isRankEvent())
        RankEventFunction::SetupBattleResult(fought);
    if (outcome->isOnline) {
        outcome->wasAway = battle->playerTeam->status->variableTeamStatus.IsAway();
        Player().onlineData.battleInfo.koCharacterIds = battle->enemyTeam->GetDeadCharacterId();
    } else {
        outcome->challenges = StoryFunction::GetChallengeResult(fought);
    }
    return *outcome;
}

/// As soon as it is known who has won, the device notes all that the server is to hear, so that nothing undoes it.
Routine Battle::SettleProc() {
    while (battle && !battle->IsDecided())
        co_yield NextFrame;
    if (!battle || transitionOnTerminateBattle) // which counts for nothing
        co_return;
    if (const std::shared_ptr<ResultSource> result = ResultSource::Of(Settle()))
        co_yield result->Note();
}

/// The next screen tells the server and the player.
Routine Battle::ResultProc() {
    Settle();
    if (battle->battleResult == BattleManager::Result::Lose && !outcome->friendRole)
        co_yield LosingHelp::ReasonForLosing(FoughtBattle::Of(*battle));
    if (outcome->friendRole)
        co_yield EndFriendBattle();
    else
        co_yield LeaveProc(Free([outcome = *outcome, film = FilmAfter(*battle)] {
            StoryFunction::PlayProduction(
                film, Free([outcome] { SceneRoot::Instance()->StartCoroutine(TellResultProc(outcome)); }));
        }));
}

/// All that the battle took is free before the next screen comes.
Routine Battle::LeaveProc(Callback onward) {
    while (!BlankScene::GoThrough(onward))
        co_yield NextFrame;
    isUnloadAsset = false; // they go with that one
}

/// The lobby shows no result, so it is told here. It tells of a friend who has left meanwhile.
Routine Battle::EndFriendBattle() {
    const std::shared_ptr<ResultSource> result = ResultSource::Of(*outcome);
    co_yield result->Load();
    isRoomKept = !battle->battleSetting.spec.isNetwork || PeerNetworkManager::Instance()->IsConnected();
    if (const Ref<OnlineLink> link = isRoomKept ? nullptr : OnlineLink::Open(); link && link->WhoLeft() != 0)
        isRoomKept = !battle->isProblemOccuredWithP2P; // of which the player has heard
    co_yield LeaveProc(Free([result, isTogether = isRoomKept] { result->Leave(isTogether); }));
}

/// Nobody finds the host in his room any more, whatever has taken him out of the battle.
void Battle::CloseRoom() const {
    const bool isHost = battle && battle->battleSetting.isFriendBattle() &&
                        battle->battleSetting.friendBattleType == BattleSetting::FriendBattleType::Host;
    if (const Ref<OnlineLink> link = isHost && !isRoomKept ? OnlineLink::Open() : nullptr;
        link && ClientRequest::Instance()->IsServerConnected())
        link->InvalidateFriendToken();
}

/// All at once: what shows the battle can't be without it.
void Battle::Dispose() {
    CloseRoom();
    for (const std::unique_ptr<GameObject>& part : sceneObject->Children())
        Application::Current().GetObjects().Destroy(*part);
    SceneBase::Dispose();
}
