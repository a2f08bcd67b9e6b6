#include "hud/BattleButtonExpansion.hpp"

#include "engine/core/FrameClock.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/util/UIParameter.hpp"

void BattleButtonExpansion::Update() {
    if (!isPress || isLongPress || onLongPress.ListenerCount() == 0)
        return;
    if (pressTime > GeneralRoot::Instance()->GetUIParameter()->LongPressTime) {
        isLongPress = true;
        onLongPress();
    }
    pressTime += Clock().DeltaTime();
}

void BattleButtonExpansion::OnPointerDown(const PointerEvent&) {
    if (isPress)
        return;
    isPress = true;
    isLongPress = false;
    pressTime = 0;
    onPress();
}

void BattleButtonExpansion::OnPointerExit(const PointerEvent&) {
    if (std::exchange(isPress, false))
        onLeave();
}

void BattleButtonExpansion::OnPointerClick(const PointerEvent&) {
    if (std::exchange(isPress, false) && !isLongPress)
        onClick();
}
