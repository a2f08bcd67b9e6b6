#pragma once

#include "battle/EventDispatcher.hpp"
#include "hud/BattleButtonExpansion.hpp"
#include "hud/HudStates.hpp"

/// A button of the battle's interface. It gives way under the finger, and does its work once it has sprung back, or
/// when the next press cuts that short. While the interface stands still it can't be pressed.
class HudButton : public Component, public IEventListener {
public:
    Maybe<BattleButtonExpansion> button;
    Maybe<AnimationContller> animator;
    Event onClick;
    FIELDS(button, animator, onClick)

    void MadeUp();
    void Awake() override;
    void Start() override;
    void OnReceiveEvent(const EventParam& param) override;

protected:
    virtual bool CanPress() const { return !isPaused; }
    /// The player has let go: it is settled what he wants.
    virtual void OnChosen() {}
    virtual void Act() { onClick(); }
    /// Out of a press that does nothing.
    void Rise();

    bool isPaused = false;

private:
    void OnPress();
    void OnRelease();
    Routine SpringBack();
    void ActIfDue();

    bool isDown = false; // under the finger
    bool isDue = false;
};
