// How the fighters come onto the field.

#include "battle/flow/OpeningPhases.hpp"

#include "battle/BattleManager.hpp"
#include "battle/flow/Touched.hpp"
#include "battle/team/TeamManager.hpp"

#include <algorithm>

namespace {

const char* GetRunActionName(std::size_t teamNum, int charaIndex) {
    if (charaIndex == 1)
        return teamNum == 2 ? "DemoStartRunB_Two" : "DemoStartRunB";
    if (charaIndex == 2)
        return "DemoStartRunA";
    return teamNum == 1 ? "DemoStartRunC_One" : teamNum == 2 ? "DemoStartRunC_Two" : "DemoStartRunC";
}

void Show(CharacterBase& chara, const char* action) {
    chara.GetGameObject().SetActive(true);
    chara.PlayAction(action, 0, true);
}

}

void Flow_IntroDemo::OnStart(BattleManager& mgr) {
    if (mgr.battleSetting.spec.hasIntroAction)
        for (const Ref<CharacterBase>& chara : mgr.playerTeam->charaList)
            Show(*chara, GetRunActionName(mgr.playerTeam->charaList.size(), chara->charaIndex));
}

Routine Flow_IntroDemo::OnUpdate(Ref<BattleManager> mgr) {
    co_yield NextFrame;
    const BattleSetting::Spec& spec = mgr->battleSetting.spec;
    if (!spec.hasIntroAction && !spec.hasIntroBoss)
        co_return;
    isSkipped = false;
    CharacterBase &player = mgr->playerTeam->activeChara(), &enemy = mgr->enemyTeam->activeChara();
    if (spec.hasIntroAction)
        co_yield WaitUntilSkipped(mgr, &player);
    for (const Ref<CharacterBase>& chara : mgr->playerTeam->charaList)
        chara->GetGameObject().SetActive(false);
    const auto& enemies = mgr->enemyTeam->charaList;
    const auto boss =
        std::ranges::find_if(enemies, [](const auto& chara) { return chara->charaMaster().miasma_type() > 0; });
    if (!isSkipped && spec.hasIntroBoss && boss != enemies.end()) {
        enemy.GetGameObject().SetActive(false);
        Show(**boss, "DemoBoss");
        co_yield WaitUntilSkipped(mgr, *boss);
        (*boss)->GetGameObject().SetActive(false);
    }
    Show(enemy, OrvelEngine::IDLE);
    Show(player, "DemoStartIn");
    co_yield NextFrame;
    while (player.isActionInProgress())
        co_yield NextFrame;
}

/// Until the action has ended, or the player taps. Online nobody may go ahead of the other.
Routine Flow_IntroDemo::WaitUntilSkipped(Ref<BattleManager> mgr, Ref<CharacterBase> chara) {
    const bool canSkip = !mgr->isOnline() && (!mgr->isTutorial() || mgr->isTutorialGuide());
    while (chara->isActionInProgress() && !isSkipped) {
        isSkipped = canSkip && IsTouched();
        co_yield NextFrame;
    }
}
