#include "battle/flow/ClosingPhases.hpp"

#include "battle/BattleManager.hpp"
#include "battle/action/ActionNames.hpp"
#include "battle/flow/Touched.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/replay/BattleRecorder.hpp"
#include "battle/sound/BattleBgmPlayer.hpp"
#include "battle/team/TeamManager.hpp"

namespace {

BattleManager::Result ResultOfTurn(const BattleManager& mgr) {
    using enum BattleManager::Result;
    const int player = mgr.playerTeam->status->GetAliveCharacterNum();
    const int enemy = mgr.enemyTeam->status->GetAliveCharacterNum();
    if (enemy == 0 && player > 0)
        return Win;
    if (player == 0 && enemy > 0)
        return Lose;
    return mgr.CheckBattleContinuity() ? PendByClear : mgr.isLastTurn() ? PendByTimeup : Undecided;
}

}

void Flow_TrunEnd::OnStart(BattleManager& mgr) {
    mgr.fastForwardTimeMultiplier = 1;
    mgr.UpdateTurnEnd();
    if (!mgr.IsDecided())
        mgr.battleResult = ResultOfTurn(mgr);
    if (!mgr.IsDecided()) {
        AbilityManager::TriggerPassives(AbilityManager::AllMembers, AbilityTrigger::TurnEnd);
        mgr.conditionManager->UpdateLife(mgr.playerTeam->activeCharaIndex, mgr.enemyTeam->activeCharaIndex);
    } else {
        nextFlow = FlowManager::Finish;
    }
    mgr.turnDigest.Write(mgr);
}

Routine Flow_TrunEnd::OnUpdate(Ref<BattleManager> mgr) {
    co_yield NextFrame;
    co_yield mgr->Explain(GuideMoment::TurnEnd);
    if (mgr->tutorial && mgr->tutorial->EndsWith(mgr->currentTurn))
        nextFlow = FlowManager::Terminate;
    else if (mgr->isPendingBattleResult())
        co_yield AnnounceEnd(mgr);
}

/// Nobody has fallen: the player sees how both sides are before he is told that it is over.
Routine Flow_TrunEnd::AnnounceEnd(Ref<BattleManager> mgr) {
    co_yield mgr->audience->ShowSides();
    co_yield mgr->Wait(1);
    co_yield mgr->audience->TellResult(mgr->battleResult);
}

void Flow_Finish::OnStart(BattleManager& mgr) {
    mgr.judgmentGameManager->Deactivate(false);
    if (PeerNetworkManager::IsExist()) // from now on either may leave
        PeerNetworkManager::Instance()->SetOnP2PDisconnected({});
    mgr.ModifyResult(mgr.playerTeam->status->GetAliveCharacterNum(), mgr.enemyTeam->status->GetAliveCharacterNum());
}

Routine Flow_Finish::OnUpdate(Ref<BattleManager> mgr) {
    co_yield NextFrame;
    co_yield mgr->audience->LetRead();
    if (mgr->battleSetting.spec.outroDemoId < 0) // a scene covers it itself
        co_yield mgr->audience->Cover(true);
    if (!mgr->isProblemOccuredWithP2P)
        co_return;
    for (const Ref<TeamManager>& team : mgr->TeamsInOrder()) { // the link broke in the middle of something
        team->activeChara().StopSounds();
        team->activeChara().PlayDefaultAction();
    }
}

Routine Flow_Result::OnUpdate(Ref<BattleManager> mgr) {
    co_yield NextFrame;
    co_yield mgr->audience->Cover(true); // after a told scene the battle is in sight again
    const Ref<CharacterBase> winner = ShowWinner(*mgr);
    co_yield mgr->audience->Cover(false);
    co_yield mgr->Explain(GuideMoment::BeforeResult);
    co_yield mgr->audience->TellResult(mgr->battleResult);
    if (mgr->audience->IsWatching())
        co_yield WaitForPlayer(mgr, winner);
}

Ref<CharacterBase> Flow_Result::ShowWinner(const BattleManager& mgr) {
    if (mgr.battleResult == BattleManager::Result::Draw)
        return {};
    TeamManager& team = mgr.GetTeam(mgr.battleResult == BattleManager::Result::Win);
    if (team.activeChara().IsDeadCause()) // together with the last opponent: the next one cheers
        team.DeadCharaChange(true, false);
    if (team.activeChara().IsDeadCause())
        return {};
    team.OpponentTeam->activeChara().GetGameObject().SetActive(false);
    team.activeChara().GetGameObject().SetActive(true);
    team.activeChara().PlayAction(ActionNames::WIN, 0, true);
    return &team.activeChara();
}

Routine Flow_Result::WaitForPlayer(Ref<BattleManager> mgr, Ref<CharacterBase> winner) {
    constexpr float SHORTEST = 1;
    const Ref<BattleBgmPlayer> music = mgr->GetGameObject().Get<BattleBgmPlayer>();
    const auto isHeard = [&] { return (winner && winner->IsHeard()) || (music && music->IsPlayingAnything()); };
    for (float time = 0; !IsTouched() && (time < SHORTEST || isHeard()); time += mgr->battleSystemDeltaTime())
        co_yield NextFrame;
}

void Flow_Terminate::OnStart(BattleManager& mgr) {
    if (const Ref<BattleRecorder> recorder = BattleRecorder::For(BattleRecorder::ReplayMode::Record))
        recorder->End(std::int32_t(mgr.battleResult));
}

Routine Flow_Terminate::OnUpdate(Ref<BattleManager> mgr) {
    co_yield NextFrame;
    co_yield mgr->audience->Leave();
}

void Flow_Reset::OnStart(BattleManager& mgr) {
    mgr.elapsedBattleTime = 0;
    mgr.currentTurn = 0;
    mgr.conditionManager.emplace();
}
