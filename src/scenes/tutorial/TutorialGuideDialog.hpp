#pragma once

#include "assets/holders/TutorialHolder.hpp"
#include "engine/core/Rows.hpp"
#include "requests/TutorialFunction.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/widgets/DotPagenation.hpp"

/// An icon of a page, and the arrow to the next.
class TutorialGuideIcon : public Component {
public:
    Ref<Image> icon;
    Ref<GameObject> arrow;
    FIELDS(icon, arrow)
};

/// Explains a part of the game, page by page. The player has seen it once it is closed.
class TutorialGuideDialog : public DialogBase {
public:
    static constexpr const char* TAG = "TutorialGuideDialog";

    Ref<TutorialGuideIcon> tutorialImage; // the others are copies
    Ref<DotPagenation> dotPagenation;
    Ref<ButtonExpansion> leftArrow, rightArrow, onButton;
    FIELDS_OF(DialogBase, tutorialImage, dotPagenation, leftArrow, rightArrow, onButton)
    OPERATIONS(OnClickLeft, OnClickRight, OnClickTap)

    /// Unless the player knows it.
    static Routine ShowOnce(TutorialFunction::Flag flag);

    void Setup(TutorialFunction::Flag newFlag);
    void SetUpScene() override;
    Routine Load() override;
    void SceneCloseAction(Callback customAction = {}) override;

    void OnClickLeft() { Turn(-1); }
    void OnClickRight() { Turn(1); }
    /// On to the next page, and from the last one back to the game.
    void OnClickTap();

private:
    void Turn(int pages);
    void ShowGuide();
    void ShowPage();
    Routine CloseProc();

    TutorialFunction::Flag flag{};
    std::vector<TutorialGuide::Page> pages;
    Rows<TutorialGuideIcon> icons;
    int pageIndex = 0;
    bool isClosing = false;
};
