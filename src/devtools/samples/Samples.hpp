#pragma once

#include "devtools/DeveloperScreen.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/IconScrollList.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

// The smallest screens that use one thing each: to begin from, and to see what a change of that thing does.

namespace Samples {

/// A row with its number, or the button for more of them.
class LimitedInfiniteScrollTestItem : public IconBase {
public:
    Ref<TextExpansion> text;
    Ref<ButtonExpansion> nextButton;
    FIELDS_OF(IconBase, text, nextButton)
};

/// A list that grows page by page, without an end. It stays where it is meanwhile.
class LimitedInfiniteScrollTest : public SceneBase {
public:
    static constexpr const char* TAG = "LimitedInfiniteScrollTest";
    static constexpr int ITEM_PAGE = 30;

    Ref<IconScrollList> infiniteScroll;
    FIELDS_OF(SceneBase, infiniteScroll)

    void SetUpScene() override;

private:
    void Show(int count, bool isPositionReset);
};

/// A screen of the kind that lies over another one without header and footer, and closes itself.
class CharaInfoTest : public SceneBase {
public:
    static constexpr const char* TAG = "CharaInfoTest";

    FIELDS_OF(SceneBase)
    OPERATIONS(onPush)

    /// To the menu of the tools when nothing lies under it.
    void onPush();

protected:
    void DoneStart() override;
};

/// Two canvases in one screen, over a camera that keeps its shape. Each touch shows the other one.
class ScreenTest : public DeveloperScreen {
public:
    static constexpr const char* TAG = "ScreenTest";

    std::vector<Ref<Canvas>> canvaes;
    FIELDS_OF(DeveloperScreen, canvaes)

    void SetUpScene() override;
    void SceneUpdate() override;
    void SetCanvas(int shown);

private:
    int index = 0;
};

/// Tabs, each with a sheet of its own: a dialog, a list to choose from, and a line to write in.
class ComponetSample : public DeveloperScreen {
public:
    static constexpr const char* TAG = "ComponetSample";

    Ref<TabButtonGroup> tabGroup;
    std::vector<Ref<GameObject>> tabObjects;
    Ref<Dropdown> dropdown;
    Ref<InputField> inputField;
    FIELDS_OF(DeveloperScreen, tabGroup, tabObjects, dropdown, inputField)
    OPERATIONS(OnTabChangeEvent, OpenSampleDialog)

    void SetUpScene() override;
    void OnTabChangeEvent(int index);
    void OpenSampleDialog();
};

/// A log on the screen, for trying out how accounts come from outside services. It asks nobody yet.
class TakeoverTest : public DeveloperScreen {
public:
    static constexpr const char* TAG = "TakeoverTest";
    static constexpr std::size_t LONGEST_LOG = 50000;

    Ref<TextExpansion> m_LogText;
    FIELDS_OF(DeveloperScreen, m_LogText)
    OPERATIONS(PlatformerGetId, FacebookGetId, TwitterGetId, MessageBox)

    void SetUpScene() override;
    /// The newest stands above, with the seconds since the start.
    void Log(const std::string& text);
    void PlatformerGetId() { Log("PlatformerGetId()"); }
    void FacebookGetId() { Log("FacebookGetId()"); }
    void TwitterGetId() { Log("TwitterGetId()"); }
    void MessageBox(const std::string& message);
};

}
