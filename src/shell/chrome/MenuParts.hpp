#pragma once

#include "shell/chrome/StoneView.hpp"
#include "shell/chrome/UIPanel.hpp"

#include <string>

// What stands around the menus: shown or hidden by the scene manager for each screen.

/// The bar with the player's stamina and stones.
class Header : public UIPanel {
public:
    Ref<StoneView> stoneView;
    FIELDS_OF(UIPanel, stoneView)

    void Start() override;

    void Active() { isActive = true; }
    void Enable() { SetDisplay(true); }
    void Disable() { SetDisplay(false); }
    bool IsDisp() const { return Display(); }
    void In() { PlayFadeIn(); }
    void Out() { PlayFadeOut(); }
    void Dispose(bool isAdditube);
    void UpdateView(std::int32_t stoneNum) { stoneView->UpdateStone(stoneNum); }

private:
    bool isActive = false;
};

/// The menu button with its sub view.
class Footer : public UIPanel {
public:
    Ref<GameObject> menuBadge; // the mark on the menu button
    FIELDS_OF(UIPanel, menuBadge)

    void Start() override;

    void FooterActive(const std::string& value);
    void Hide() { SetDisplay(false); }
    void Dispose(const std::string& disposedTag);
    /// Marks the menu button while something waits for the player.
    void FooterUpdate();
    const std::string& SceneTag() const { return sceneTag; }

    bool IsOpenSubView() const { return isOpenSubView; }
    void OnOpenSubView() { isOpenSubView = true; }
    void ForceClose() { isOpenSubView = false; }

private:
    std::string sceneTag;
    bool isOpenSubView = false;
};
