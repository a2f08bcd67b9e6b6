#include "battle/flow/OpeningPhases.hpp"

#include "battle/BattleManager.hpp"
#include "battle/hud/AnnounceViewManager.hpp"
#include "battle/hud/HudController.hpp"
#include "battle/team/TeamManager.hpp"

void Flow_Start::OnEnd(BattleManager& mgr) {
    mgr.isBattleStart = true;
}

void Flow_IntroDemo::OnEnd(BattleManager& mgr) {
    mgr.playerTeam->SetInitialActiveChara(0);
    mgr.enemyTeam->SetInitialActiveChara(0);
}

Routine Flow_Ready::OnUpdate(Ref<BattleManager>) {
    co_yield NextFrame;
    co_yield HudController::PlayGroups({HudType::Team}, HudController::PlayType::In);
}

Routine Flow_Fight::OnUpdate(Ref<BattleManager>) {
    if (AnnounceViewManager::IsExist())
        AnnounceViewManager::Instance()->PlayAnimation(AnnounceViewManager::AnnounceType::Fight);
    do
        co_yield NextFrame;
    while (AnnounceViewManager::IsExist() && AnnounceViewManager::Instance()->IsPlayingAnimation());
}
