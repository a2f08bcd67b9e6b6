#pragma once

#include "battle/EventDispatcher.hpp"
#include "battle/tutorial/GuidedBattles.hpp"
#include "hud/HudStates.hpp"

/// Comes, stays for a moment, and goes: a damage number, a word over the whole field. Its time stands still while the
/// interface does.
class HudPopup : public Component, public IEventListener {
public:
    float viewTime = 0.6f;
    Named<GuideMoment> moment; // what can be explained while it is there
    Maybe<AnimationContller> animator;
    Maybe<CanvasGroup> canvasGroup;
    FIELDS(viewTime, moment, animator, canvasGroup)

    void MadeUp();
    void Awake() override { canvasGroup->alpha = 0; }
    void Start() override;
    void OnReceiveEvent(const EventParam& param) override {
        animator->SetSpeed(param.afterPauseFlag & PauseHud ? 0 : 1);
    }

    /// In place of what it still shows. One that stays is there until the next.
    void Show(const std::string& inState = "B_Hud_Top_In", bool isStaying = false);
    /// Before its time.
    void Leave() { restTime = 0; }
    /// At once, out of sight of the player.
    void Hide();
    bool IsPlaying() const { return isPlaying; }
    /// Or it waits for its pictures.
    bool IsComing() const { return isComing; }
    bool IsLeaving() const { return isLeaving; }

private:
    Routine ShowProc(std::string inState, bool isStaying);

    bool isPlaying = false, isComing = false, isLeaving = false;
    float restTime = 0;
};
