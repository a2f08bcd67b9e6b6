/*
 * Lets the player switch automatic play and fast forward. A click flips the flag in BattleManager,
 * and Update sets the lamps from those flags each frame, so they also follow changes made
 * elsewhere.
 */
#include "battle/hud/ToggleButtonViewManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/hud/HudSound.hpp"

void ToggleButtonViewManager::Start() {
    // Who learns to fight does it himself.
    if (BattleManager::IsExist() && BattleManager::Instance()->battleSetting.spec.mode == BattleSetting::Mode::Tutorial)
        for (const Toggle& toggle : {autoPlay, fastForward})
            toggle.button->GetGameObject().SetActive(false);
    // Takes a pointer to the member, so one handler serves both flags and looks up the current
    // battle at the click.
    const auto bind = [this](const Toggle& toggle, bool BattleManager::* value) {
        toggle.button->onClick.Add(Bound(this, [value] {
            if (!BattleManager::IsExist())
                return;
            (*BattleManager::Instance()).*value ^= true;
            PlaySound(HudSound::ToggleButton);
        }));
    };
    bind(autoPlay, &BattleManager::isAutoPlay);
    bind(fastForward, &BattleManager::isFastForward);
}

void ToggleButtonViewManager::Update() {
    if (!BattleManager::IsExist())
        return;
    autoPlay.lamp->SetEnabled(BattleManager::Instance()->isAutoPlay);
    fastForward.lamp->SetEnabled(BattleManager::Instance()->isFastForward);
}
