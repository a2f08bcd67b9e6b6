#include "scenes/friends/FriendBattleLobby.hpp"

#include "battle/peer/PeerNetworkErrorCode.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/text/ParseNumber.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/FriendFunction.hpp"
#include "requests/FriendInvitations.hpp"
#include "requests/MissionManager.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "scenes/battle/BattleExit.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/friends/FriendBattleInvitation.hpp"
#include "scenes/friends/FriendBattleTop.hpp"
#include "scenes/friends/FriendStageSelectDialog.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/ClosePile.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Utility.hpp"

namespace {

constexpr Seconds PAUSE{1.5f};      // so that both see how it stands
constexpr float REMATCH_TIME = 120; // seconds: the other one may still read how the last battle has ended

float IntroductionTime() {
    constexpr float CONNECTION_TIME = 15;
    const auto setting = common_setting::GetData("friend_connection_timeout");
    return setting ? TryParseNumber<float>(setting->value).value_or(CONNECTION_TIME) : CONNECTION_TIME;
}

std::string WithCode(const std::string& text, PeerNetworkManager::ErrorType error, bool isLocalCause, int step) {
    return text + "\n" +
           PeerNetworkErrorCode::GetPeerNetworkErrorCodeLocalize(
               error, isLocalCause, PeerNetworkErrorCode::UseScene::FriendBattleLobby, step);
}

}

void FriendBattleLobby::Setup(From newFrom, Mode newMode, FriendBattleType newFriendBattleType, std::string newToken) {
    from = newFrom;
    mode = newMode;
    friendBattleType = newFriendBattleType;
    token = std::move(newToken);
}

Routine FriendBattleLobby::Load() {
    const Ref<OnlineLink> online = OnlineLink::Open();
    link = PeerNetworkManager::Instance();
    isOpen = true;
    if (mode == Mode::Default) // the other one is told how the player stands
        co_yield ClientRequest::RatingTopInfo(MissionManager::Instance()->isMissionCompleteCheckDirty);
    if (IsHost() && online) { // friends who fight again are still in their room
        AnswerOf<std::string> created;
        co_yield online->CreateFriendToken(created.Hand());
        token = created ? *created : "";
        stageId = online->roomStageId;
    }
    room->SetActive(IsHost());
    lobbyText->SetText(token);
    ShowStage();
    ShowSearch(!IsHost() || mode == Mode::ReMatch);
    enemy->SetActive(false);
    readyText->GetGameObject().SetActive(false);
    nextButton->Disable(true);
    party->Setting();
}

void FriendBattleLobby::DoneStart() {
    SceneBase::DoneStart();
    meeting = StartCoroutine(MeetProc());
}

void FriendBattleLobby::ShowStage() {
    stageText->SetText(OnlineFunction::GetStageName(stageId));
}

/// Nobody is there yet. A host who has invited nobody is told how to.
void FriendBattleLobby::ShowSearch(bool isSearching) {
    searching->SetActive(isSearching);
    centerText->GetGameObject().SetActive(!isSearching);
    centerButton->GetGameObject().SetActive(IsHost() && mode == Mode::Default && !isMatched);
    centerButtonText->UpdateLocalize("FRB_0014");
    isSearching ? centerButton->Disable(true) : centerButton->Active();
}

Routine FriendBattleLobby::MeetProc() {
    AnswerOf<OnlineLink::Opponent> found;
    if (mode == Mode::Default)
        co_yield FindProc(found);
    else if (const Ref<OnlineLink> online = OnlineLink::Open()) {
        online->BeginAnew();
        enemyUserId = online->OpponentId();
    }
    if (!link->IsConnected()) {
        StartCoroutine(MissProc(found));
        co_return;
    }
    isMatched = true;
    FriendInvitations::Instance()->Remove(enemyUserId); // he may have come by the room's code
    networkStep = NetworkStep::Matching;
    StopCoroutine(inviting);
    ShowSearch(true);
    link->SetOnP2PDisconnected(Bound(this, [this](ErrorType error, bool isLocalCause, int) {
        StopCoroutine(meeting);
        StartCoroutine(LostLinkProc(error, isLocalCause));
    }));
    co_yield ClosePile();
    co_yield IntroduceProc();
    if (friendMatchingManager->IsMatching()) {
        co_yield ReadyProc();
    } else if (IsHost() && mode == Mode::Default) { // it wasn't his fault
        link->CancelMatching();
        WaitOn();
    } else {
        StartCoroutine(FailProc(Localized("FRB_0009")));
    }
}

/// Nobody is there after all.
Routine FriendBattleLobby::MissProc(AnswerOf<OnlineLink::Opponent> found) {
    if ((found || mode == Mode::ReMatch) && OnlineLink::Open()->WhoLeft() != 0) {
        co_yield PartProc();
        co_return;
    }
    const std::string reason = ExplainRefusal(found ? found->status : std::int16_t(0));
    if (!found || !IsHost()) {
        co_yield FailProc(reason);
        co_return;
    }
    co_yield ClosePile();
    co_yield Question::Warning(reason);
    WaitOn();
}

/// The host's room stays open, for the same friend or for others.
void FriendBattleLobby::WaitOn() {
    StopCoroutine(inviting);
    isMatched = false;
    ShowSearch(false);
    meeting = StartCoroutine(MeetProc());
}

/// Friends come only as long as the server knows where the player is, who can do other things meanwhile.
Routine FriendBattleLobby::StayReachableProc() {
    constexpr Seconds INTERVAL{2};
    const Ref<ClientRequest> server = ClientRequest::Instance();
    while (!isMatched) {
        if (server->ServerConnection() == ClientRequest::ConnectionStatus::Disconnected)
            co_yield server->Hello({}, {.DisplayLoadingIcon = false});
        co_yield INTERVAL;
    }
}

Routine FriendBattleLobby::FindProc(AnswerOf<OnlineLink::Opponent> found) {
    const Ref<OnlineLink> online = OnlineLink::Open();
    const RoutineHandle reachable = StartCoroutine(StayReachableProc());
    const Finally met([this, reachable] { StopCoroutine(reachable); });
    if (!IsHost())
        co_yield online->RequestMatching(token, found.Hand());
    else if (!token.empty())
        co_yield online->WaitForFriend(found.Hand());
    enemyUserId = found ? found->id : 0;
}

Routine FriendBattleLobby::IntroduceProc() {
    const auto& own = Player().onlineData.topInfo;
    friendMatchingManager->Initialize(own.rank, own.rp);
    const double end = Clock().UnscaledTime() + (mode == Mode::ReMatch ? REMATCH_TIME : IntroductionTime());
    while (!friendMatchingManager->IsMatching() && Clock().UnscaledTime() < end)
        co_yield NextFrame;
    if (friendMatchingManager->IsMatching())
        ShowEnemy(friendMatchingManager->ReceivedMessage());
}

void FriendBattleLobby::ShowEnemy(const FriendMatchingSyncMessage& profile) {
    networkStep = NetworkStep::Matched;
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_63_opponent);
    searching->SetActive(false);
    centerText->GetGameObject().SetActive(false);
    enemy->SetActive(true);
    const bool isKnown = character_property_master::GetData(profile.characterId) != nullptr;
    enemyUnitIcon->GetGameObject().SetActive(isKnown);
    if (isKnown) {
        enemyUnitIcon->Setting(profile.characterId, profile.characterRank,
                               BoostFunction::GetBoostRank(profile.characterId, profile.characterLevel), false, false);
        enemyUnitIcon->ViewLevel(profile.characterLevel, false);
    }
    enemyRankIcon->Setup(profile.ratingRank);
    enemyNameText->SetText(profile.name);
    enemyRankValText->SetText(OnlineFunction::GetRankName(profile.ratingRank));
    enemyRpValText->SetText(Localized("ONL_0008", {Utility::NumberText(profile.ratingPoint)}));
    enemyReadyText->UpdateLocalize("STR_0402");
    readyText->GetGameObject().SetActive(true);
    readyText->UpdateLocalize("STR_0402");
    centerButton->GetGameObject().SetActive(!Player().friends.IsFriend(enemyUserId));
    centerButton->Active();
    centerButtonText->UpdateLocalize("CMN_0131");
}

/// The player may still leave while the other one takes his time.
Routine FriendBattleLobby::ReadyProc() {
    co_yield PAUSE;
    networkStep = NetworkStep::P2P_SyncWait;
    syncManager->Initialize(Sync6_3Manager::Ready);
    nextButton->Active();
    while (!syncManager->IsFinish())
        co_yield NextFrame;
    enemyReadyText->UpdateLocalize("STR_0403");
    while (!syncManager->IsSyncEnd())
        co_yield NextFrame;
    networkStep = NetworkStep::P2P_SyncEnd;
    const InputHold hold;
    co_yield ClosePile();
    co_yield PAUSE;
    isOpen = false;
    link->SetDafaultP2PDisconnected();
    const OnlineSelect::Wanted wanted{.type = BattleSetting::OnlineBattleType::Friend,
                                      .role = friendBattleType,
                                      .enemyUserId = enemyUserId,
                                      .stageId = stageId};
    const std::int32_t partyIndex = Player().party.activePartyIndex;
    co_yield GoTo<Select6_3>([=](Select6_3& select) { select.SetupOnline(partyIndex, wanted); });
}

void FriendBattleLobby::OnClickNext() {
    if (networkStep != NetworkStep::P2P_SyncWait)
        return;
    if (OnlineFunction::IsPartyEmpty())
        return void(OpenDialog<CommonDialog>([](CommonDialog& dialog) {
            dialog.SetWarining();
            dialog.SetupNotice(Localized("PTY_1300"));
        }));
    party->Keep();
    networkStep = NetworkStep::P2P_SyncReady;
    nextButton->Disable(true);
    readyText->UpdateLocalize("STR_0403");
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_63_button_ready);
    syncManager->SetReady();
}

void FriendBattleLobby::OnClickLobby() {
    Utility::CopyBuffer(token);
}

Routine FriendBattleLobby::StageProc() {
    AnswerOf<std::int32_t> chosen;
    co_yield Question::In<FriendStageSelectDialog>(
        [stageId = stageId, tell = CallbackOf<std::int32_t>(chosen.Hand())](FriendStageSelectDialog& dialog) {
            dialog.Setup(stageId, tell);
        });
    if (chosen)
        stageId = OnlineLink::Open()->roomStageId = *chosen;
    ShowStage();
}

Routine FriendBattleLobby::InviteProc() {
    AnswerOf<std::vector<std::int64_t>> chosen;
    co_yield Question::In<FriendBattleInvitation>(
        [tell = FriendBattleInvitation::Invite(chosen.Hand())](FriendBattleInvitation& dialog) { dialog.Setup(tell); });
    if (!chosen || chosen->empty() || isMatched)
        co_return;
    {
        const InputHold hold;
        co_yield OnlineLink::Open()->DeliverFriendMatchToken(*chosen);
    }
    if (!isMatched)
        inviting = StartCoroutine(InviteWaitProc());
}

/// They are given time to come before others are asked. Whoever declines doesn't say so.
Routine FriendBattleLobby::InviteWaitProc() {
    ShowSearch(true);
    for (int left = INVITE_SEC; left > 0; left--) {
        centerButtonText->SetText(Localized("FRB_0029", {left}));
        co_yield Seconds{1};
    }
    ShowSearch(false);
}

Routine FriendBattleLobby::FriendProc() {
    return FriendFunction::RequestFriend({enemyUserId, enemyNameText->text}, Bound(this, [this](bool isAsked) {
                                             if (!isAsked)
                                                 return;
                                             centerButtonText->UpdateLocalize("FRI_0008");
                                             centerButton->Disable(true);
                                         }));
}

std::string FriendBattleLobby::ExplainRefusal(std::int16_t status) const {
    constexpr std::int16_t NOT_FOUND = 1003, INVALID = 1004, DENIED = 9;
    const bool isTyped = from == From::LobbyTopInput;
    const auto explain = [](const std::string& text, NetworkStep step, int detail) {
        return WithCode(text, ErrorType::FriendMatchingError, true, int(step) + detail);
    };
    if (!IsHost() && (status == NOT_FOUND || status == INVALID))
        return explain(isTyped ? Localized("FRB_0007") + "\n\n" + Localized("FRB_0008") : Localized("FRB_0023"),
                       status == NOT_FOUND ? NetworkStep::NotFound : NetworkStep::InvalidParameter, isTyped ? 1 : 2);
    if (!IsHost() && status == DENIED)
        return explain(Localized(isTyped ? "FRB_0009" : "FRB_0022"), NetworkStep::Denied, isTyped ? 1 : 2);
    return explain(Localized("FRB_0020"), NetworkStep::Error, 0);
}

/// Whoever is leaving needn't know, unless he stays. Nor need a host know of a guest whom he hasn't seen: he waits on.
Routine FriendBattleLobby::LostLinkProc(ErrorType error, bool isLocalCause) {
    while (isLeaving)
        co_yield NextFrame;
    if (!isOpen)
        co_return;
    if (!isLocalCause && IsHost() && mode == Mode::Default && !enemy->Active()) {
        WaitOn();
    } else if (!isLocalCause && OnlineLink::Open()->WhoLeft() != 0) {
        co_yield PartProc();
    } else {
        co_yield FailProc(
            WithCode(Localized(isLocalCause ? "FRB_0009" : "FRB_0020"), error, isLocalCause, int(networkStep)));
    }
}

/// The other one has gone. The host can wait for somebody else, in the same room.
Routine FriendBattleLobby::PartProc() {
    LeaveFriend();
    co_yield ClosePile();
    const std::string name =
        enemy->Active() ? enemyNameText->text : FriendFunction::GetName(OnlineLink::Open()->WhoLeft());
    const std::string text = name.empty() ? Localized("FRB_0020") : Localized("FRB_0028", {name});
    const Question again = Question::In([isHost = IsHost(), text](CommonDialog& dialog) {
        dialog.SetPlainText();
        dialog.SettingDirect("", text);
        if (!isHost)
            return dialog.SetupCenterButton();
        dialog.SetupLeftButton(Localized("CMN_0100"));
        dialog.SetupRightButton(Localized("FRB_0001"));
    });
    co_yield again;
    if (again.IsYes())
        isOpen = false; // the room isn't closed
    else
        CloseRoom();
    co_yield again.IsYes() ? BattleExit::GoToLobby() : BattleExit::GoToFriends();
}

/// The player reads what is wrong, and can begin again.
Routine FriendBattleLobby::FailProc(std::string text) {
    CloseRoom();
    co_yield ClosePile();
    co_yield Question::Warning(text);
    co_yield GoTo(FriendBattleTop::TAG);
}

Routine FriendBattleLobby::ChangeSceneCheckProc() {
    SetChangeSceneEnable(true); // he may have stayed before
    if (isOpen && IsHost() && link->IsConnected()) {
        isLeaving = true;
        const Finally decided([this] { isLeaving = false; });
        const Question sure = Question::In([text = Localized("FRB_0018")](CommonDialog& dialog) {
            dialog.SetWarining();
            dialog.SetupYesNo(text);
        });
        co_yield sure;
        SetChangeSceneEnable(sure.IsYes());
    }
    if (IsChangeSceneEnable())
        CloseRoom();
}

void FriendBattleLobby::LeaveFriend() {
    StopCoroutine(meeting);
    link->SetOnP2PDisconnected({});
    link->CancelMatching();
}

/// Whatever takes the player away. A friend who is still linked is told. On the way to the title no request is sent any
/// more: the room is the same when the player opens it next.
void FriendBattleLobby::CloseRoom() {
    if (!std::exchange(isOpen, false))
        return;
    LeaveFriend();
    if (const Ref<OnlineLink> online = OnlineLink::Open();
        online && IsHost() && !SceneRoot::Instance()->IsForceTitleBack())
        online->InvalidateFriendToken();
}

void FriendBattleLobby::Dispose() {
    CloseRoom();
    SceneBase::Dispose();
}
