#pragma once

#include "engine/core/Component.hpp"
#include "engine/core/Event.hpp"
#include "engine/ui/PointerHandlers.hpp"

/// What can be pressed in a battle. A press ends in a click, in a long press, or in nothing when the finger leaves.
/// Where nobody listens for long presses, a slow tap is a click like any other. A second finger changes nothing.
class BattleButtonExpansion : public Component,
                              public PointerDownHandler,
                              public PointerExitHandler,
                              public PointerClickHandler {
public:
    Event onPress, onLeave, onClick, onLongPress;
    FIELDS(onPress, onLeave, onClick, onLongPress)

    void Update() override;
    void OnDisable() override { isPress = false; }
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnPointerClick(const PointerEvent& event) override;

    bool IsPress() const { return isPress; }

private:
    bool isPress = false, isLongPress = false;
    float pressTime = 0;
};
