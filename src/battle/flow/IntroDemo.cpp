// How the fighters come onto the field.

#include "battle/flow/OpeningPhases.hpp"

#include "battle/BattleManager.hpp"
#include "battle/action/ActionNames.hpp"
#include "battle/flow/Touched.hpp"
#include "battle/team/TeamManager.hpp"

#include <algorithm>

namespace {

const char* GetRunActionName(std::size_t teamNum, int charaIndex) {
    if (charaIndex == 1)
        return teamNum == 2 ? ActionNames::RUN_SECOND_OF_TWO : ActionNames::RUN_SECOND;
    if (charaIndex == 2)
        return ActionNames::RUN_FIRST;
    return teamNum == 1 ? ActionNames::RUN_ALONE : teamNum == 2 ? ActionNames::RUN_LAST_OF_TWO : ActionNames::RUN_LAST;
}

void Show(CharacterBase& chara, const char* action) {
    chara.GetGameObject().SetActive(true);
    chara.PlayAction(action, 0, true);
}

}

void Flow_IntroDemo::OnStart(BattleManager& mgr) {
    if (!mgr.battleSetting.spec.hasIntroAction)
        return;
    const std::array<Vector3, 3> places{{{}, {-1.7f, 0, 0.2f}, {-0.7f, 0, 2}}}; // the first is where it will fight
    for (const Ref<CharacterBase>& chara : mgr.playerTeam->charaList) {
        chara->GetTransform().SetPosition(places.at(std::size_t(chara->charaIndex)));
        Show(*chara, GetRunActionName(mgr.playerTeam->charaList.size(), chara->charaIndex));
    }
}

Routine Flow_IntroDemo::OnUpdate(Ref<BattleManager> mgr) {
    co_yield NextFrame;
    const bool hasAction = mgr->battleSetting.spec.hasIntroAction, hasBoss = mgr->battleSetting.spec.hasIntroBoss;
    if (!hasAction && !hasBoss)
        co_return;
    isSkipped = false;
    const Ref<CharacterBase> player = &mgr->playerTeam->activeChara(), enemy = &mgr->enemyTeam->activeChara();
    if (hasAction)
        co_yield WaitUntilSkipped(mgr, player);
    for (const Ref<CharacterBase>& chara : mgr->playerTeam->charaList)
        Hide(*chara);
    const auto& enemies = mgr->enemyTeam->charaList;
    const auto boss =
        std::ranges::find_if(enemies, [](const auto& chara) { return chara->charaMaster().miasma_type() > 0; });
    if (!isSkipped && hasBoss && boss != enemies.end()) {
        enemy->GetGameObject().SetActive(false);
        Transform& feet = (*boss)->GetTransform(); // who hasn't fought yet stands nowhere
        feet.SetPosition(enemy->GetTransform().Position());
        feet.SetRotation(enemy->GetTransform().Rotation());
        Show(**boss, ActionNames::BOSS);
        co_yield WaitUntilSkipped(mgr, *boss);
        Hide(**boss);
    }
    Show(*enemy, OrvelEngine::IDLE);
    Show(*player, ActionNames::ARRIVE);
    co_yield NextFrame;
    while (player->isActionInProgress())
        co_yield NextFrame;
}

/// Until the action has ended, or the player taps. Online nobody may go ahead of the other.
Routine Flow_IntroDemo::WaitUntilSkipped(Ref<BattleManager> mgr, Ref<CharacterBase> chara) {
    const bool canSkip = !mgr->isOnline() && (!mgr->isTutorial() || mgr->isTutorialGuide());
    const auto isPerforming = [&] { return chara->isActionInProgress() || (chara->HasHalted() && chara->IsHeard()); };
    while (isPerforming() && !isSkipped) {
        isSkipped = canSkip && IsTouched();
        co_yield NextFrame;
    }
}

void Flow_IntroDemo::Hide(CharacterBase& chara) const {
    if (isSkipped)
        chara.StopSounds();
    chara.GetGameObject().SetActive(false);
}
