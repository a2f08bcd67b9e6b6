#include "scenes/battle/OnlineSelect.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "battle/peer/PeerNetworkErrorCode.hpp"
#include "data/MasterDataManager.hpp"
#include "data/Nonce.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "engine/Application.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/device/Device.hpp"
#include "engine/math/FreeRandom.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/online/GhostOpponent.hpp"
#include "rules/story/PlayerTeam.hpp"
#include "scenes/battle/BattleExit.hpp"
#include "scenes/battle/BeforeBattleLoad.hpp"
#include "scenes/battle/LostLink.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/framework/ClosePile.hpp"

using namespace Zephyk::Api;

namespace {

/// For the server's record of the battle. Those who fight have their place in the line, the others none.
std::vector<CharacterInfoMinimum> Describe(const TeamInfo& team) {
    std::vector<CharacterInfoMinimum> all;
    const auto add = [&](const CharacterMasterProxy& one, std::int16_t place) {
        all.push_back({.characterId = std::int16_t(one.character_id()),
                       .charaLevel = one.level(),
                       .charaRank = std::uint8_t(one.rank()),
                       .charaSelect = place});
    };
    for (const CharacterMasterProxy& fighter : team.battleCharacters)
        add(fighter, std::int16_t(all.size() + 1));
    for (const CharacterMasterProxy& other : team.backupCharacters)
        add(other, 0);
    return all;
}

}

void OnlineSelect::Prepare(const Wanted& newWanted, std::int32_t newPartyIndex) {
    wanted = newWanted;
    partyIndex = newPartyIndex;
    fighterIds.clear();
    opponent->HideAll();
    timer->SetActive(false);
    readyButton->Disable(true);
    readyLabel->SetActive(true);
    waitLabel->SetActive(false);
}

void OnlineSelect::Begin(Ref<BattleCutin> newCutin, Callback newTimeUp) {
    cutin = std::move(newCutin);
    timeUp = std::move(newTimeUp);
    link = OnlineLink::Open();
    running = StartCoroutine(Proc());
}

/// All of it, from the search to the battle. Wherever it is stopped before that, the other player is free again.
Routine OnlineSelect::Proc() {
    networkStep = NetworkStep::NOP;
    enemyUserId = 0;
    hasBegun = false;
    const Finally leave([this] {
        if (!hasBegun)
            Leave();
    });
    setting = OnlineFunction::GetBattleSettingPvP(wanted.type, wanted.role, partyIndex, wanted.enemyUserId);
    if (setting.playerTeam.battleCharacters.empty()) // nor would there be anybody when the time is up
        co_yield Question::Warning(Localized("PTY_1300"));
    else if (IsFriendBattle())
        co_yield GreetFriendProc();
    else
        co_yield SearchProc();
    if (enemyUserId != 0) {
        if (IsGhost())
            co_yield MeetGhostProc();
        else
            co_yield MeetPlayerProc();
        co_yield ChooseProc();
        const InputHold hold;
        co_yield ClosePile();
        if (IsGhost())
            TakeGhost();
        else
            co_yield AgreeProc();
        co_yield FightProc();
    }
    if (!hasBegun) // the player has been told why
        co_yield LostLink::GoBack(wanted.type, wanted.role);
}

/// A friend's host goes back to his room, which stays open.
void OnlineSelect::Leave() {
    if (link)
        link->CancelMatching();
}

Routine OnlineSelect::GreetFriendProc() {
    SetNoWayBack();
    networkStep = NetworkStep::GetFriendBattleInfo;
    AnswerOf<GetFriendBattleInfoResponse> info;
    co_yield ClientRequest::GetFriendBattleInfo(info.Hand());
    if (info)
        enemyUserId = wanted.enemyUserId;
}

/// The player can go back until somebody is found.
Routine OnlineSelect::SearchProc() {
    const RoutineHandle shown = opponent->StartCoroutine(opponent->SearchProc(setting.playerTeam));
    const Finally over([this, shown] { opponent->StopCoroutine(shown); });
    networkStep = NetworkStep::GetRatingBattleInfo;
    AnswerOf<GetRatingBattleInfoResponse> info;
    co_yield ClientRequest::GetRatingBattleInfo({.partyId = std::uint8_t(partyIndex),
                                                 .battleType = std::int16_t(wanted.type),
                                                 .seasonId = Player().onlineData.topInfo.seasonId},
                                                info.Hand());
    if (!info)
        co_return;
    networkStep = NetworkStep::RequestMatchingRating;
    AnswerOf<OnlineLink::Opponent> found;
    co_yield link->RequestMatching(OnlineLink::MatchingType::Rating, found.Hand());
    if (found)
        enemyUserId = found->id;
}

void OnlineSelect::SetNoWayBack() {
    const Ref<UIBackButton> back = GeneralRoot::Instance()->GetUIBackButton();
    back->ClearEvent();
    back->SetForceDisplay(false);
}

Routine OnlineSelect::MeetGhostProc() {
    networkStep = NetworkStep::Matched;
    Mirror::Online& online = Player().onlineData;
    const GhostOpponent ghost = GhostOpponent::Draw(setting.playerTeam.partyPower, online.topInfo);
    online.SetBattleInfoGhost(ghost.characterIds, ghost.fighterIds, ghost.storyPartyId);
    enemyUserId = -ghost.storyPartyId;
    setting.enemyTeam = ghost.team;
    co_yield ClosePile(); // or he wouldn't see who it is, nor the clock
    SetNoWayBack();
    co_yield opponent->MeetProc(ghost.team);
}

Routine OnlineSelect::MeetPlayerProc() {
    LostLink::Listen(Bound(this, [this](PeerNetworkManager::ErrorType error, bool isLocalCause, int) {
        const bool hasLeftUnseen =
            opponent->search->Active() && !isLocalCause && error != PeerNetworkManager::ErrorType::MatchingManagerError;
        StopCoroutine(running);
        if (hasLeftUnseen) // somebody has gone back just then: the player needn't hear of him
            running = StartCoroutine(Proc());
        else
            StartCoroutine(LostLinkProc(error, isLocalCause));
    }));
    networkStep = NetworkStep::P2P_SyncTeamInfo;
    setting = OnlineFunction::GetBattleSettingPvP(wanted.type, wanted.role, partyIndex, enemyUserId);
    matchingManager->Initialize(MatchingManager::Matching, setting, wanted.stageId);
    co_yield ExchangeProc();
    setting.enemyTeam = matchingManager->enemyTeamInfo;
    setting.stage = {.id = IsFriendBattle() ? matchingManager->GetFriendBattleStageId(wanted.role)
                                            : matchingManager->GetResultStageId(),
                     .isReverse = setting.playerInitiative};
    co_yield ClosePile();
    SetNoWayBack();
    co_yield opponent->MeetProc(setting.enemyTeam);
    networkStep = NetworkStep::P2P_CharacterSelect;
    syncManager->Initialize(Sync6_3Manager::CharaSelect);
}

/// Until each knows that the other one has heard it.
Routine OnlineSelect::ExchangeProc() {
    constexpr float MATCHING_EFFECTIVENESS_TIME = 60; // seconds
    for (float waited = 0; !matchingManager->IsOver(); waited += Clock().DeltaTime()) {
        if (waited > MATCHING_EFFECTIVENESS_TIME) {
            networkStep = NetworkStep::P2P_SyncTeamInfoTimeOut;
            const bool isOwnFault = matchingManager->IsMatching(); // the other one is heard, and doesn't hear
            link->ForceDisconnect(PeerNetworkManager::ErrorType::MatchingManagerError, isOwnFault);
        }
        co_yield NextFrame;
    }
}

void OnlineSelect::SetReady(std::vector<std::int32_t> newFighterIds) {
    fighterIds = std::move(newFighterIds);
    readyButton->Disable(true);
    readyLabel->SetActive(false);
    waitLabel->SetActive(true);
    GeneralRoot::Instance()->PlaySe(SystemSound::sys_63_button_ready);
    if (!IsGhost())
        syncManager->SetReady();
}

/// Both clocks begin within a moment of each other, and go on until both players are ready. One whose time is long over
/// keeps nobody waiting.
Routine OnlineSelect::ChooseProc() {
    constexpr float PATIENCE = 30; // seconds. The other clock may stand still for 20 of them
    left = float(MasterDataManager::SettingNumber("online_select63_limit_sec"));
    readyButton->Active();
    timer->SetActive(true);
    alarm->GetGameObject().SetActive(false);
    for (int shown = -1; !HaveBothChosen(); left -= Clock().DeltaTime()) {
        // Whole seconds that remain after the running one
        if (const int seconds = std::max(int(std::ceil(left)) - 1, 0); std::exchange(shown, seconds) != seconds)
            ShowTime(seconds);
        if (left <= 0 && !IsReady())
            timeUp();
        if (left < -PATIENCE) {
            left = 0; // until it is known who is to blame
            link->ForceDisconnect(PeerNetworkManager::ErrorType::MatchingManagerError);
        }
        opponent->ShowReady(!IsGhost() && syncManager->IsFinish());
        co_yield NextFrame;
    }
    timer->SetActive(false);
    opponent->ShowReady(true);
    co_yield Seconds{1}; // so that it is seen
}

bool OnlineSelect::HaveBothChosen() const {
    return IsReady() && (IsGhost() || syncManager->IsSyncEnd());
}

void OnlineSelect::ShowTime(int seconds) {
    timerText->SetText(std::to_string(seconds));
    GeneralRoot::Instance()->PlaySe(SystemSound::Hud_TimeCount);
    if (seconds >= MasterDataManager::SettingNumber("online_select63_alert_sec"))
        return;
    alarm->GetGameObject().SetActive(true);
    alarm->Play("in");
}

/// The other player's time goes on meanwhile.
void OnlineSelect::OnApplicationPause(bool isPaused) {
    const std::int64_t now = Application::Current().GetDevice().clock.uptime();
    if (isPaused)
        pauseBegin = now;
    else
        left -= float(now - pauseBegin) / 1000;
}

void OnlineSelect::TakeGhost() {
    Mirror::Online::BattleInfo& battle = Player().onlineData.battleInfo;
    battle.partyId = partyIndex;
    battle.characterIds.assign(fighterIds.begin(), fighterIds.end());
    const TeamInfo shown = std::move(setting.enemyTeam);
    setting = OnlineFunction::GetBattleSettingGhost();
    TeamInfo& ghost = setting.enemyTeam;
    ghost.userName = shown.userName;
    ghost.ratingPoint = shown.ratingPoint;
    ghost.ranking = shown.ranking;
    ghost.partyPower = shown.partyPower;
    ghost.honor = 1;
    if (const auto leader = story_character_master::GetData(ghost.battleCharacters.at(0).storyCharacterId()))
        ghost.assistPhrase = leader->assist_phrase_id;
    constexpr std::int32_t SPREAD = 2'000'000'000;
    battleSeed = ClientRequest::Instance()->UserId() + FreeRandom::Next(-SPREAD, SPREAD);
}

/// Each tells whom he has chosen.
Routine OnlineSelect::AgreeProc() {
    networkStep = NetworkStep::P2P_ReadySyncTeamInfo;
    TeamInfo chosen = PlayerTeam(partyIndex, fighterIds);
    setting.playerTeam.battleCharacters = std::move(chosen.battleCharacters);
    setting.playerTeam.backupCharacters = std::move(chosen.backupCharacters);
    matchingManager->Initialize(MatchingManager::Ready, setting, wanted.stageId);
    co_yield ExchangeProc();
    setting.enemyTeam = matchingManager->enemyTeamInfo;
    battleSeed = matchingManager->GetRandomSeed(ClientRequest::Instance()->UserId(), enemyUserId);
    networkStep = NetworkStep::P2P_SyncEnd;
}

/// The two sides are seen until the next screen covers them. Whoever is left meanwhile hears of it before he pays; from
/// then on whoever needs the link listens to it himself.
Routine OnlineSelect::FightProc() {
    const Finally unlessBegun([this] {
        if (hasBegun)
            return;
        Leave(); // at once: the other one is on his way into the battle
        if (AssetHolderRoot::IsExist())
            AssetHolderRoot::Instance()->battleHolder->DisposeAll(true);
        if (cutin)
            cutin->Hide();
    });
    BeforeBattleLoad::Prepare(setting);
    const TeamInfo &enemy = setting.enemyTeam, &player = setting.playerTeam;
    co_yield cutin->Play({enemy.assistPhrase, enemy.userName, enemy.honor},
                         {player.assistPhrase, player.userName, player.honor});
    while (!IsGhost() && !link->IsConnected()) // until it is known who is to blame, which ends this
        co_yield NextFrame;
    if (!IsGhost())
        link->SetDafaultP2PDisconnected();
    co_yield AskServerProc();
    if (!hasBegun)
        co_return;
    ActiveScene()->ForceAnimationDisable();
    co_yield BeforeBattleLoad::Begin(setting);
}

Routine OnlineSelect::AskServerProc() {
    const std::vector<std::int16_t> ownIds(fighterIds.begin(), fighterIds.end());
    if (IsFriendBattle()) {
        AnswerOf<PlayFriendBattleResponse> begun;
        co_yield ClientRequest::PlayFriendBattle({.enemyUid = enemyUserId,
                                                  .battleSeed = battleSeed,
                                                  .partyId = std::uint8_t(partyIndex),
                                                  .myCharacterIdList = ownIds,
                                                  .enemyCharacterList = Describe(setting.enemyTeam),
                                                  .nonce = NewNonce()},
                                                 wanted.role, begun.Hand());
        hasBegun = bool(begun);
    } else {
        AnswerOf<PlayRatingBattleResponse> begun;
        co_yield ClientRequest::PlayRatingBattle({.sessionInfo = UserDataRoot::Instance()->sessionInfo,
                                                  .enemyUid = enemyUserId,
                                                  .enemyName = setting.enemyTeam.userName,
                                                  .enemyRank = std::int16_t(setting.enemyTeam.ratingRank),
                                                  .battleSeed = battleSeed,
                                                  .partyId = std::uint8_t(partyIndex),
                                                  .myCharacterIdList = ownIds,
                                                  .enemyCharacterList = Describe(setting.enemyTeam),
                                                  .nonce = NewNonce()},
                                                 begun.Hand());
        hasBegun = bool(begun);
    }
}

Routine OnlineSelect::LostLinkProc(PeerNetworkManager::ErrorType error, bool isLocalCause) {
    const InputHold hold;
    co_yield ClosePile();
    co_yield LostLink::Tell(isLocalCause ? "FRB_0009" : "FRB_0020",
                            PeerNetworkErrorCode::GetPeerNetworkErrorCodeLocalize(
                                error, isLocalCause, PeerNetworkErrorCode::UseScene::Select6_3, int(networkStep)));
    co_yield LostLink::GoBack(wanted.type, wanted.role);
}
