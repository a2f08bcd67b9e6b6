#pragma once

#include "engine/loading/Template.hpp"
#include "shell/chrome/FooterSubView.hpp"

#include <string>

class SceneBase;

/// The button that opens the menu. It has a look of its own on the home screen.
struct FooterMenuButton {
    Ref<ButtonExpansion> button;
    Ref<GameObject> AttentionIcon;         // something waits for the player
    Ref<ButtonExpansion> FriendInvitation; // a friend does: says who, and leads there
    FIELDS(button, AttentionIcon, FriendInvitation)
};

/// The way from every menu to all others.
class Footer : public UIPanel {
public:
    /// The button of the open menu that the tutorial points at.
    enum class ViewMaskType { None, Gasha, Character };

    FooterMenuButton defaultMenuButton, homeMenuButton;
    Template<FooterSubView> menu;
    FIELDS_OF(UIPanel, defaultMenuButton, homeMenuButton, menu)

    void Awake() override;
    void Start() override;
    /// Marks what waits for this player.
    void ListenToPlayer();

    // Its place in the scenes: the scene manager shows and hides it, and the home screen asks for its own button.
    void FooterActive(const std::string& value);
    void Hide() { SetDisplay(false); }
    void Dispose(const std::string& disposedTag);
    void ToHome();
    void FromHome() { UseButton(defaultMenuButton, homeMenuButton); }

    /// The marks: something waits, a bonus for all players runs, or a friend invites the player.
    void CheckMenuBadge();
    bool IsMarked() const { return defaultMenuButton.AttentionIcon->Active(); }

    // The menu
    const FooterSubView& SubView() const { return *subView; }
    /// It is there, or on its way in or out.
    bool IsOpenSubView() const { return isOpenSubView; }
    void OnPushMenu();
    void OnCloseSubView();
    /// The menu goes with the screen that it lies over. Ends once it is closed.
    Routine LeaveProc(Ref<SceneBase> left);
    /// At once, whatever it does.
    void ForceClose();

    /// Leaves the menu and whatever lies over the screen, and moves on, unless the player stays.
    void Leave(Callback change);
    void ChangeInstantScene(const std::string& sceneTag);

    /// For the screen that the footer belongs to, until it is disposed.
    void SetFooterViewEvent(Callback openEvent, Callback closeEvent);
    /// The tutorial points at the menu button, then at the one that it leads to.
    void SetFooterMask(ViewMaskType type);

private:
    void UseButton(FooterMenuButton& used, FooterMenuButton& other);
    void ShowInvitation() const;
    bool LeadsOut() const;
    bool MayOpen() const;
    void OnPushInvitation();
    void PointAt(const ButtonExpansion& button) const;
    void OnPushWay(const FooterWay& way);
    void UpdateMarks();
    Routine OpenProc();
    Routine ShowProc(bool isShown);
    Routine CloseProc();
    Routine OpenOverMenu(std::string sceneTag);
    Routine ChangeProc(Callback change);

    Ref<FooterSubView> subView;
    Ref<SceneBase> screen; // below the menu
    std::string sceneTag;
    bool isOpenSubView = false;
    bool isMoving = false;
    ViewMaskType viewMaskType = ViewMaskType::None;
    Callback openFooterViewEvent, closeFooterViewEvent;
};
