#pragma once

#include "shell/chrome/UIPanel.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Darkens the screen but for one control, points at it, and may say something. As long as it is shown, the player can
/// use nothing but that control.
class UIMenuMask : public UIPanel {
public:
    /// Where the words stand.
    enum class PositionType { Up, Center, Down };

    /// A part of the screen that stays light: around the target's middle, but for the offset, and turned by degrees.
    struct Hole {
        Vector2 size, offset;
        float degrees = 0;
    };

    Ref<Image> fadeObj;
    Ref<Canvas> front; // lies over the control
    Ref<GameObject> arrowObj;
    Ref<CanvasGroup> navi;
    Ref<TextExpansion> messageText;
    Ref<GameObject> tapObj;  // a tap leads on
    Ref<GameObject> holeObj; // has the dark around it
    Ref<ButtonExpansion> holeButton;
    FIELDS_OF(UIPanel, fadeObj, front, arrowObj, navi, messageText, tapObj, holeObj, holeButton)

    bool IsShow() const { return Display(); }
    void Show(bool isFade = true);
    void Hide();

    /// The control that will be free. Without a place of its own the arrow stands over it.
    void Setting(const Transform& target, const Transform* offset = nullptr);
    /// Lifts it over the dark. Without the arrow it is only to be looked at.
    void UpdateMask(bool isArrowEnable);
    /// In place of UpdateMask, for what can't be lifted or is only a part of something. A tap in the hole is told.
    void OpenHole(const Hole& hole, bool isArrowEnable, Callback onTap);
    void EndMask();
    /// The player may use something of this screen.
    bool PointsInto(const GameObject& screen) const;

    // By the number of a text "TRL_…".
    void ShowNavi(PositionType position, std::int32_t textNumber);
    void HideNavi() { navi->alpha = 0; }
    /// Not at once, so that whoever still taps reads it, too.
    Routine TapWaitProc();

    void Update() override;

private:
    Ref<GameObject> targetObj;
};
