#pragma once

#include "battle/peer/FriendMatchingManager.hpp"
#include "battle/peer/OnlineLink.hpp"
#include "battle/peer/Sync6_3Manager.hpp"
#include "engine/core/AnswerOf.hpp"
#include "rules/battle/BattleSetting.hpp"
#include "scenes/characters/NvCharacterParty.hpp"
#include "scenes/online/OnlineBattleRankIcon.hpp"
#include "shell/framework/SceneBase.hpp"

/// The room in which two friends meet before they fight each other, and again after that. The host gives its token away
/// or invites friends, and chooses the stage. Once both are ready, both go on to choose their characters. Whoever
/// leaves ends the link, and the other one hears of it.
class FriendBattleLobby : public SceneBase {
public:
    static constexpr const char* TAG = "FriendBattleLobby";
    static constexpr int INVITE_SEC = 60;
    enum class From { Default, LobbyTopInput }; // whether a guest has typed the token, or was invited
    enum class Mode { Default, ReMatch };       // whether they have just fought, and are still linked
    using FriendBattleType = BattleSetting::FriendBattleType;

    Ref<GameObject> room; // of the host
    Ref<TextExpansion> lobbyText, stageText;
    Ref<ButtonExpansion> lobbyButton, stageButton;
    Ref<GameObject> searching, enemy; // one of them, or none
    Ref<NvCharacterIcon> enemyUnitIcon;
    Ref<OnlineBattleRankIcon> enemyRankIcon;
    Ref<TextExpansion> enemyNameText, enemyRankValText, enemyRpValText, enemyReadyText;
    Ref<NvCharacterParty> party;
    Ref<TextExpansion> readyText; // the player's
    Ref<TextExpansion> centerText, centerButtonText;
    Ref<ButtonExpansion> centerButton; // invites friends, or makes one
    Ref<ButtonExpansion> nextButton;
    Ref<FriendMatchingManager> friendMatchingManager;
    Ref<Sync6_3Manager> syncManager;
    FIELDS_OF(SceneBase, room, lobbyText, stageText, lobbyButton, stageButton, searching, enemy, enemyUnitIcon,
              enemyRankIcon, enemyNameText, enemyRankValText, enemyRpValText, enemyReadyText, party, readyText,
              centerText, centerButtonText, centerButton, nextButton, friendMatchingManager, syncManager)
    OPERATIONS(OnClickLobby, OnClickStage, OnClickCenter, OnClickNext)

    /// In the opener's onLoad. The token is that of the room that a guest enters.
    void Setup(From newFrom, Mode newMode, FriendBattleType newFriendBattleType, std::string newToken);
    Routine Load() override;
    Routine ChangeSceneCheckProc() override;
    void Dispose() override;

    void OnClickLobby();
    void OnClickStage() { Act(StageProc()); }
    void OnClickCenter() { Act(isMatched ? FriendProc() : InviteProc()); }
    void OnClickNext();

protected:
    void DoneStart() override;

private:
    /// How far both are. The player reads it in the code of an error.
    enum class NetworkStep {
        NOP,
        Error,
        Matching,
        Matched,
        P2P_SyncWait,
        P2P_SyncReady,
        P2P_SyncEnd,
        NotFound = 30,
        InvalidParameter = 40,
        Denied = 90
    };
    using ErrorType = PeerNetworkManager::ErrorType;

    bool IsHost() const { return friendBattleType == FriendBattleType::Host; }
    void ShowStage();
    void ShowSearch(bool isSearching);
    void ShowEnemy(const FriendMatchingSyncMessage& profile);
    Routine MeetProc();
    Routine MissProc(AnswerOf<OnlineLink::Opponent> found);
    void WaitOn();
    Routine FindProc(AnswerOf<OnlineLink::Opponent> found);
    Routine StayReachableProc();
    Routine IntroduceProc();
    Routine ReadyProc();
    Routine StageProc();
    Routine InviteProc();
    Routine InviteWaitProc();
    Routine FriendProc();
    std::string ExplainRefusal(std::int16_t status) const;
    Routine LostLinkProc(ErrorType error, bool isLocalCause);
    Routine PartProc();
    Routine FailProc(std::string text);
    void LeaveFriend();
    void CloseRoom();

    From from = From::Default;
    Mode mode = Mode::Default;
    FriendBattleType friendBattleType = FriendBattleType::Host;
    std::string token;
    std::int32_t stageId = StageSetting::STATGE_RANDOM_ID;
    std::int64_t enemyUserId = 0;
    NetworkStep networkStep = NetworkStep::NOP;
    bool isOpen = false;    // until the player leaves, or goes into the battle
    bool isMatched = false; // somebody is there
    bool isLeaving = false; // the player is asked whether he wants to
    Ref<PeerNetworkManager> link;
    RoutineHandle meeting, inviting;
};
