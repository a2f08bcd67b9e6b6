#pragma once

#include "shell/chrome/UIPanel.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Darkens the screen but for one control, points at it, and may say something. As long as it is shown, the player can
/// use nothing but that control.
class UIMenuMask : public UIPanel {
public:
    /// Where the words stand.
    enum class PositionType { Up, Center, Down };

    Ref<Image> fadeObj;
    Ref<Canvas> front; // lies over the control
    Ref<GameObject> arrowObj;
    Ref<CanvasGroup> navi;
    Ref<TextExpansion> messageText;
    Ref<GameObject> tapObj; // a tap leads on
    FIELDS_OF(UIPanel, fadeObj, front, arrowObj, navi, messageText, tapObj)

    bool IsShow() const { return Display(); }
    void Show(bool isFade = true);
    void Hide();

    /// The control that will be free. Without a place of its own the arrow stands over it.
    void Setting(const Transform& target, const Transform* offset = nullptr);
    /// Lifts it over the dark. Without the arrow it is only to be looked at.
    void UpdateMask(bool isArrowEnable);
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
