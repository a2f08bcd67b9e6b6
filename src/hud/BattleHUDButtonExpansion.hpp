#pragma once

#include "engine/core/Component.hpp"
#include "engine/core/Event.hpp"
#include "engine/ui/PointerHandlers.hpp"

#include <utility>

/// A plainer one than BattleButtonExpansion: it knows no long press, and tells of each end of a touch. A finger that
/// slides off leaves it there, and once more when it is lifted.
class BattleHUDButtonExpansion : public Component,
                                 public PointerDownHandler,
                                 public PointerUpHandler,
                                 public PointerExitHandler {
public:
    Event onPress, onClick, onLeave;
    FIELDS(onPress, onClick, onLeave)

    void OnDisable() override { isHold = false; }
    void OnPointerDown(const PointerEvent&) override {
        isHold = true;
        onPress();
    }
    void OnPointerUp(const PointerEvent&) override {
        if (std::exchange(isHold, false))
            onClick();
        onLeave();
    }
    void OnPointerExit(const PointerEvent&) override {
        isHold = false;
        onLeave();
    }

private:
    bool isHold = false;
};
