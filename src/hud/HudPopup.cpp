#include "hud/HudPopup.hpp"

#include "battle/BattleManager.hpp"
#include "engine/ui/Unpacking.hpp"

void HudPopup::MadeUp() {
    GameObject& object = GetGameObject();
    if (!canvasGroup)
        canvasGroup = &object.Add<CanvasGroup>();
    canvasGroup->blocksRaycasts = false;
    if (!animator)
        animator = &AddStates(object, "HudView");
}

void HudPopup::Start() {
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(*this, EventParam::Pause, EventPriority::Middle);
}

void HudPopup::Show(const std::string& inState, bool isStaying) {
    StopAllCoroutines();
    isPlaying = isComing = true;
    isLeaving = false;
    restTime = viewTime;
    StartCoroutine(ShowProc(inState, isStaying));
}

void HudPopup::Hide() {
    StopAllCoroutines();
    animator->Play("None", true);
    canvasGroup->alpha = 0;
}

Routine HudPopup::ShowProc(std::string inState, bool isStaying) {
    const Finally end([this] { isPlaying = isComing = false; });
    while (IsUnpacking(GetGameObject())) { // the last one would be seen
        canvasGroup->alpha = 0;
        co_yield NextFrame;
    }
    animator->Play(inState, true);
    while (animator->AnimatorIsPlaying())
        co_yield NextFrame;
    isComing = false;
    if (BattleManager::IsExist()) {
        // Who explains it must end, even when another word takes this place.
        BattleManager& battle = *BattleManager::Instance();
        co_yield battle.StartCoroutine(battle.Explain(moment));
    }
    if (isStaying)
        co_return;
    for (; restTime > 0 && BattleManager::IsExist(); restTime -= BattleManager::Instance()->hudDeltaTime())
        co_yield NextFrame;
    isLeaving = true;
    animator->Play("B_Hud_Top_Out", true);
    while (animator->AnimatorIsPlaying())
        co_yield NextFrame;
}
