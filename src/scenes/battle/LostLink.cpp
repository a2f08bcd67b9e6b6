// What the player hears, and where he goes, when the link to the other player's client is lost.

#include "scenes/battle/LostLink.hpp"

#include "battle/peer/PeerNetworkErrorCode.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "hud/HudController.hpp"
#include "scenes/battle/BattleExit.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/battle/BeforeBattleLoad.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"

using ErrorType = PeerNetworkManager::ErrorType;
using PeerNetworkErrorCode::UseScene;

Question LostLink::Tell(const char* text, const std::string& code) {
    return Question::Error(Localized(text) + (code.empty() ? "" : "\n" + code), Localized("CMN_0100"));
}

namespace {

/// A frame later: the handler may end the routine that has just begun to listen.
Routine TellProc(PeerNetworkManager::OnP2PDisconnected handler, bool isLocalCause) {
    co_yield NextFrame;
    handler(ErrorType::ConnectionError, isLocalCause, -1);
}

}

void LostLink::Listen(const PeerNetworkManager::OnP2PDisconnected& handler) {
    PeerNetworkManager& link = *PeerNetworkManager::Instance();
    if (link.IsConnected() || link.IsAskingServer())
        link.SetOnP2PDisconnected(handler);
    else
        SceneRoot::Instance()->StartCoroutine(TellProc(handler, link.DefaultLocalCause()));
}

Routine LostLink::GoBack(BattleSetting::OnlineBattleType type, BattleSetting::FriendBattleType role) {
    if (type != BattleSetting::OnlineBattleType::Friend)
        return BattleExit::GoOnline();
    return role == BattleSetting::FriendBattleType::Host ? BattleExit::GoToLobby() : BattleExit::GoToFriends();
}

void Battle::WatchLink() {
    if (battle->battleSetting.spec.isNetwork)
        LostLink::Listen(Bound(this, [this](ErrorType error, bool isLocalCause, int syncFlow) {
            StartCoroutine(LostLinkProc(error, isLocalCause, syncFlow));
        }));
}

/// Who still has his connection wins, unless the battle was decided before. The other one begins at the title again.
/// But what both had agreed on comes first, as it does on the other client: a blow that is on its way lands on both.
/// Everything stands still until the player has read it.
Routine Battle::LostLinkProc(ErrorType error, bool isLocalCause, int syncFlow) {
    using enum BattleManager::Result;
    const auto isActing = [this] {
        const FlowRole role = battle->currentFlowRole();
        return (role == FlowRole::StandbyPhase || role == FlowRole::ActionsPhase || role == FlowRole::ActionsEnd) &&
               !battle->sequenceManager->IsWaitingForPeer();
    };
    while (battle && !battle->IsDecided() && isActing())
        co_yield NextFrame;
    if (!battle || battle->currentFlowRole() > FlowRole::Finish)
        co_return;
    if (!battle->IsDecided())
        battle->battleResult = isLocalCause ? Unjust : Win;
    const BattleManager::Result result = battle->FinalResult();
    const bool hasOtherLeft = result == Win && !isLocalCause;
    if (result == Unjust)
        transitionOnTerminateBattle = Free([] { SceneRoot::Instance()->ForceTitleBack(); });
    const Ref<FinalCamera> camera = GeneralRoot::Instance()->GetFinalCamera();
    battle->isProblemOccuredWithP2P = true;
    battle->SetPause(true, PauseAll);
    HudController::Instance()->SetCanvasGroup(0);
    camera->Pause(true, {});
    const std::string code = // which is in the log in any case
        PeerNetworkErrorCode::GetPeerNetworkErrorCodeLocalize(error, isLocalCause, UseScene::Battle, syncFlow);
    const char* const text = result == Unjust ? "INS_0012" : hasOtherLeft ? "ONL_0021" : "ONL_0019";
    co_yield LostLink::Tell(text, hasOtherLeft ? "" : code);
    camera->Pause(false, {});
    HudController::Instance()->SetCanvasGroup(1);
    battle->SetPause(false, PauseAll);
    battle->TransitionBattleFlowByRole(FlowRole::Finish);
}

void BeforeBattleLoad::WatchLink() {
    if (battleSetting.spec.isNetwork && PeerNetworkManager::IsExist())
        LostLink::Listen(Bound(this, [this](ErrorType error, bool isLocalCause, int) {
            StopCoroutine(loading);
            StartCoroutine(LostLinkProc(error, isLocalCause));
        }));
}

Routine BeforeBattleLoad::LostLinkProc(ErrorType error, bool isLocalCause) {
    co_yield LostLink::Tell(isLocalCause ? "FRB_0009" : "FRB_0020",
                            PeerNetworkErrorCode::GetPeerNetworkErrorCodeLocalize(
                                error, isLocalCause, UseScene::BeforeBattleLoad, int(networkStep)));
    co_yield LostLink::GoBack(battleSetting.onlineBattleType, battleSetting.friendBattleType);
}
