#include "battle/hud/HudPopup.hpp"

#include "battle/BattleManager.hpp"

void HudPopup::MadeUp() {
    GameObject& object = GetGameObject();
    if (!canvasGroup)
        canvasGroup = &object.Add<CanvasGroup>();
    canvasGroup->blocksRaycasts = false;
    if (animator)
        return;
    Animator& states = object.Add<Animator>();
    states.controllerName = "HudView";
    animator = &object.Add<AnimationContller>();
    animator->animator = &states;
}

void HudPopup::Start() {
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(*this, EventParam::Pause, EventPriority::Middle);
}

void HudPopup::Show(const std::string& inState, bool isStaying) {
    StopAllCoroutines();
    isPlaying = true;
    StartCoroutine(ShowProc(inState, isStaying));
}

Routine HudPopup::ShowProc(std::string inState, bool isStaying) {
    const Finally end([this] { isPlaying = false; });
    animator->Play(inState, true);
    while (animator->AnimatorIsPlaying())
        co_yield NextFrame;
    if (isStaying)
        co_return;
    for (float time = 0; time < viewTime && BattleManager::IsExist(); time += BattleManager::Instance()->hudDeltaTime())
        co_yield NextFrame;
    animator->Play("B_Hud_Top_Out", true);
    while (animator->AnimatorIsPlaying())
        co_yield NextFrame;
}
