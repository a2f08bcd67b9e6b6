#pragma once

#include "battle/EventDispatcher.hpp"
#include "engine/core/Routines.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "hud/HudButton.hpp"

/// Stops the battle, and lets the player give up. It also opens when the player leaves the app, so that nobody loses a
/// battle in a pocket.
class PauseButtonViewManager : public SingletonComponent<PauseButtonViewManager>, public IEventListener {
public:
    Ref<HudButton> button;
    FIELDS(button)

    void Start() override;
    void Update() override;
    void OnDestroy() override;
    void OnReceiveEvent(const EventParam& param) override;
    void OnApplicationPause(bool isPaused) override;

    bool IsBusy() const { return isBusy; }
    /// The battle ended because the player gave up.
    bool IsRetire() const { return isRetire; }

private:
    static bool MayPause();
    /// Not while it is open, before the fight, and once the battle is decided: a victory can't be given away.
    bool MayOpen() const;
    void OnTap();
    void OnBackKey();
    /// Not asked for by the button. A lesson isn't left by chance.
    void AutoOpen();
    Routine PauseProc();

    std::string sceneTag; // in which the back key pauses
    bool hadFocus = true, isLeft = false, isFighting = false, isBusy = false, isRetire = false;
};
