#include "battle/flow/OpeningPhases.hpp"

#include "battle/BattleManager.hpp"
#include "battle/replay/BattleRecorder.hpp"
#include "battle/sound/BattleBgmPlayer.hpp"
#include "battle/team/TeamManager.hpp"
#include "rules/story/StoryFunction.hpp"

void Flow_Preload::OnStart(BattleManager& mgr) {
    if (const Ref<BattleRecorder> recorder = BattleRecorder::For(BattleRecorder::ReplayMode::Record))
        recorder->Begin(mgr.battleSetting);
}

void Flow_Fadein::OnStart(BattleManager& mgr) {
    if (mgr.battleSetting.replayInfo.mode == ReplayInfo::ReplayMode::Restore)
        nextFlow = FlowManager::Ready;
}

void Flow_Start::OnEnd(BattleManager& mgr) {
    mgr.isBattleStart = true;
}

void Flow_IntroDemo::OnEnd(BattleManager& mgr) {
    mgr.playerTeam->SetInitialActiveChara(0);
    mgr.enemyTeam->SetInitialActiveChara(0);
}

Routine Flow_StoryDemo::OnUpdate(Ref<BattleManager> mgr) {
    co_yield NextFrame;
    if (storyDemoId < 0)
        co_return;
    const Ref<BattleBgmPlayer> music = mgr->GetGameObject().Get<BattleBgmPlayer>();
    mgr->SetPause(true, PauseAll);
    if (music)
        music->Hush(true);
    const Finally resume([mgr, music] {
        if (music && mgr && !mgr->IsDecided()) // else that of the result comes at once
            music->Hush(false);
        if (mgr)
            mgr->SetPause(false, PauseAll);
    });
    Answer told;
    StoryFunction::OpenStoryDemo(storyDemoId, told.Hand(), false, mgr->isTutorial());
    co_yield told;
}

Routine Flow_IntroStory::OnUpdate(Ref<BattleManager> mgr) {
    co_yield Flow_StoryDemo::OnUpdate(mgr);
    co_yield mgr->Explain(GuideMoment::Entry);
}

Routine Flow_Ready::OnUpdate(Ref<BattleManager> mgr) {
    do
        co_yield NextFrame;
    while (mgr->playerTeam->activeChara().IsHeard()); // what it says as it comes in
    co_yield ShowClearCondition(mgr);
    co_yield mgr->audience->ShowSides();
}

Routine Flow_Ready::ShowClearCondition(Ref<BattleManager> mgr) {
    const std::int32_t storyId = mgr->battleSetting.spec.storyId;
    const std::string text = storyId >= 0 ? StoryFunction::GetClearConditionName(storyId) : "";
    if (text.empty())
        co_return;
    mgr->SetPause(true, PauseBattle);
    const Finally resume([mgr] {
        if (mgr)
            mgr->SetPause(false, PauseBattle);
    });
    co_yield mgr->audience->TellGoal(text);
}

Routine Flow_Fight::OnUpdate(Ref<BattleManager> mgr) {
    mgr->audience->TellFight();
    co_yield NextFrame;
    co_yield mgr->audience->LetRead();
}
