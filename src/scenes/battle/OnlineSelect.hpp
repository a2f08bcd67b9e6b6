#pragma once

#include "battle/peer/MatchingManager.hpp"
#include "battle/peer/OnlineLink.hpp"
#include "battle/peer/Sync6_3Manager.hpp"
#include "scenes/battle/BattleCutin.hpp"
#include "scenes/battle/OpponentPanel.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// What the choice of three among six has only before a battle against another player. An opponent is looked for, or a
/// ghost plays in his place; both have the same time to choose; and once both are ready each tells whom he has chosen,
/// and the battle begins for both. Whoever goes before that leaves the other one, too.
class OnlineSelect : public Component {
public:
    struct Wanted {
        BattleSetting::OnlineBattleType type = BattleSetting::OnlineBattleType::Rating;
        BattleSetting::FriendBattleType role = BattleSetting::FriendBattleType::Host;
        std::int64_t enemyUserId = 0; // of a friend, who is linked already
        std::int32_t stageId = StageSetting::STATGE_RANDOM_ID;
    };

    Ref<OpponentPanel> opponent;
    Ref<GameObject> timer;
    Ref<TextExpansion> timerText;
    Ref<Animator> alarm; // in the last seconds
    Ref<ButtonExpansion> readyButton;
    Ref<GameObject> readyLabel, waitLabel; // before and after its tap
    Ref<MatchingManager> matchingManager;
    Ref<Sync6_3Manager> syncManager;
    FIELDS(opponent, timer, timerText, alarm, readyButton, readyLabel, waitLabel, matchingManager, syncManager)

    void Prepare(const Wanted& newWanted, std::int32_t newPartyIndex);
    /// Whoever hasn't chosen when the time is up is told so, and must say at once that he is ready.
    void Begin(Ref<BattleCutin> newCutin, Callback newTimeUp);
    /// The player leaves this screen.
    void End() { StopCoroutine(running); }

    /// With those who fight, the first of them first. That can't be changed any more.
    void SetReady(std::vector<std::int32_t> newFighterIds);
    bool IsReady() const { return !fighterIds.empty(); }

    void OnApplicationPause(bool isPaused) override;

private:
    /// How far this screen is, which the player reads in the code of an error.
    enum class NetworkStep {
        NOP,
        GetRatingBattleInfo,
        RequestMatchingRating,
        GetFriendBattleInfo,
        Matched,
        P2P_SyncTeamInfo,
        P2P_SyncTeamInfoTimeOut,
        P2P_CharacterSelect,
        P2P_ReadySyncTeamInfo,
        P2P_SyncEnd
    };

    bool IsFriendBattle() const { return wanted.type == BattleSetting::OnlineBattleType::Friend; }
    bool IsGhost() const { return enemyUserId < 0; }

    Routine Proc();
    Routine SearchProc();
    Routine GreetFriendProc();
    static void SetNoWayBack();
    Routine MeetPlayerProc();
    Routine MeetGhostProc();
    Routine ExchangeProc();
    Routine ChooseProc();
    bool HaveBothChosen() const;
    void ShowTime(int seconds);
    void TakeGhost();
    Routine AgreeProc();
    Routine FightProc();
    Routine AskServerProc();
    void Leave();
    Routine LostLinkProc(PeerNetworkManager::ErrorType error, bool isLocalCause);

    Wanted wanted;
    std::int32_t partyIndex = 0;
    Ref<BattleCutin> cutin;
    Callback timeUp;
    RoutineHandle running;
    Ref<OnlineLink> link;
    NetworkStep networkStep = NetworkStep::NOP;
    std::int64_t enemyUserId = 0; // 0: nobody yet; below 0: a ghost
    BattleSetting setting;
    std::int64_t battleSeed = 0;
    std::vector<std::int32_t> fighterIds;
    bool hasBegun = false;       // the battle, which needs the link from then on
    float left = 0;              // seconds to choose
    std::int64_t pauseBegin = 0; // in the device's uptime
};
