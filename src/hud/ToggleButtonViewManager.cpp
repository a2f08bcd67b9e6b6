#include "hud/ToggleButtonViewManager.hpp"

#include "battle/BattleManager.hpp"
#include "hud/HudController.hpp"
#include "hud/HudSound.hpp"

void ToggleButtonViewManager::Start() {
    if (BattleManager::IsExist()) {
        // Who learns to fight does it himself, and another player can't be hurried.
        const BattleManager& battle = *BattleManager::Instance();
        autoPlay.button->GetGameObject().SetActive(!battle.isTutorial());
        fastForward.button->GetGameObject().SetActive(!battle.isTutorial() && !battle.IsAgainstPlayer());
    }
    const auto bind = [this](const Toggle& toggle, bool BattleManager::* value) {
        toggle.button->onClick.Add(Bound(this, [value] {
            if (!BattleManager::IsExist())
                return;
            (*BattleManager::Instance()).*value ^= true;
            PlaySound(SystemSound::Hud_Ingame_Toggle_Buttom);
        }));
    };
    bind(autoPlay, &BattleManager::isAutoPlay);
    bind(fastForward, &BattleManager::isFastForward);
}

void ToggleButtonViewManager::Update() {
    if (!BattleManager::IsExist())
        return;
    autoWord->SetWord(BattleManager::Instance()->isAutoPlay ? "autoButtonOn" : "autoButtonOff");
    autoPlay.lamp->SetEnabled(BattleManager::Instance()->isAutoPlay);
    fastForward.lamp->SetEnabled(BattleManager::Instance()->isFastForward);
    if (BattleManager::Instance()->IsDecided())
        for (const Toggle* const toggle : {&autoPlay, &fastForward})
            toggle->button->GetGameObject().SetActive(false);
}
