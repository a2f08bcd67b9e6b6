#pragma once

#include "battle/BattleManager.hpp"
#include "battle/peer/PeerNetworkManager.hpp"
#include "scenes/battle/ResultSource.hpp"
#include "shell/framework/SceneBase.hpp"

/// The screen on which every battle is fought. It takes over the battle that the loading screen has built, and leads to
/// the result, or back to the list when the player gave up.
class Battle : public SceneBase {
public:
    static constexpr const char* TAG = "Battle";
    FIELDS_OF(SceneBase)

    /// It runs at the end, while the battle is still there, in place of the way to the result.
    void SetTransitionOnTerminateBattle(Callback action) { transitionOnTerminateBattle = std::move(action); }
    Routine Load() override;
    void Dispose() override;

private:
    bool KeepsSwitches() const;
    bool IsFirstBattle() const;
    void SaveSwitches() const;
    Routine BattleEndProc();
    Routine RetireProc();
    const BattleOutcome& Settle();
    Routine SettleProc();
    Routine ResultProc();
    Routine EndFriendBattle();
    Routine LeaveProc(Callback onward);
    void CloseRoom() const;
    void WatchLink();
    Routine LostLinkProc(PeerNetworkManager::ErrorType error, bool isLocalCause, int syncFlow);

    Ref<BattleManager> battle;
    std::optional<BattleOutcome> outcome; // once it is decided
    Callback transitionOnTerminateBattle;
    bool isRoomKept = false; // friends go back there to fight again
};
