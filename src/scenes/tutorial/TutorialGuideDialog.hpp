#pragma once

#include "engine/assets/DataAsset.hpp"
#include "engine/core/Rows.hpp"
#include "scenes/startup/TutorialFunction.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/widgets/DotPagenation.hpp"

/// What each part of the game says of itself: pages of icons, one leading to the next, and a text.
class TutorialGuides : public DataAsset {
public:
    struct Page {
        std::vector<std::string> icons;
        std::string text; // by its id
        FIELDS(icons, text)
    };
    struct Guide {
        std::int32_t flag = 0;
        std::string title;
        std::vector<Page> pages;
        FIELDS(flag, title, pages)
    };
    FIELDS(guides)

    std::vector<Guide> guides;
};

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

    Asset<TutorialGuides> guides;
    Ref<TutorialGuideIcon> tutorialImage; // the others are copies
    Ref<DotPagenation> dotPagenation;
    Ref<ButtonExpansion> leftArrow, rightArrow, onButton;
    FIELDS_OF(DialogBase, guides, tutorialImage, dotPagenation, leftArrow, rightArrow, onButton)
    OPERATIONS(OnClickLeft, OnClickRight, OnClickTap)

    void Setup(TutorialFunction::Flag newFlag);
    void SetUpScene() override;
    void SceneCloseAction(Callback customAction = {}) override;

    void OnClickLeft() { Turn(-1); }
    void OnClickRight() { Turn(1); }
    /// On to the next page, and from the last one back to the game.
    void OnClickTap();

private:
    void Turn(int pages);
    void ShowPage();
    Routine CloseProc();

    TutorialFunction::Flag flag{};
    std::vector<TutorialGuides::Page> pages;
    Rows<TutorialGuideIcon> icons;
    int pageIndex = 0;
    bool isClosing = false;
};
