#pragma once

#include "shell/chrome/StoneView.hpp"
#include "shell/chrome/UIPanel.hpp"

/// The player's stamina, which counts down to the next point.
class LifeView : public Component {
public:
    Ref<ButtonExpansion> button;
    Ref<TextExpansion> restStaminaText, maxStaminaText;
    Ref<TextExpansion> lifeLimitText; // minutes and seconds to the next point
    Ref<Image> gauge;
    FIELDS(button, restStaminaText, maxStaminaText, lifeLimitText, gauge)
    OPERATIONS(OpenLife)

    /// Shows it from now on, until it is full.
    void UpdateNowStamina();
    void Dispose() { StopAllCoroutines(); }

    /// Lets the player recover it.
    void OpenLife();

private:
    Routine CountDown();
};

/// The bar over the menus with the player's level, stamina and stones.
class Header : public UIPanel {
public:
    Ref<CanvasGroup> canvasGroup;
    Ref<TextExpansion> UserLevelText;
    Ref<LifeView> lifeView;
    Ref<StoneView> stoneView;
    FIELDS_OF(UIPanel, canvasGroup, UserLevelText, lifeView, stoneView)

    bool Display() const override { return canvasGroup->alpha > 0; }
    void SetDisplay(bool value) override;
    /// Shows what this player has, and follows it.
    void ListenToPlayer();

    void Active() { lifeView->UpdateNowStamina(); }
    void Enable() { SetDisplay(true); }
    void Disable() { SetDisplay(false); }
    bool IsDisp() const { return Display(); }
    /// Only once, until it goes or is hidden.
    void In();
    void Out();
    void Dispose(bool isAdditube);

    void UpdateView(std::int32_t stoneNum) { stoneView->UpdateStone(stoneNum); }
    void SetUserLvText(std::int32_t lv);

private:
    bool isActive = false;
};
