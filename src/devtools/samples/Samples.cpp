/*
 * Small trial screens that share no state with each other. Most fill their widgets in SetUpScene,
 * after the base has done its part, and then answer taps: the list is shown again with more rows,
 * canvases and tab sheets switch by showing one index and hiding the rest, and dialogs or log
 * lines respond to calls.
 */
#include "devtools/samples/Samples.hpp"

#include "devtools/DebugTop.hpp"
#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/format/Format.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

#include <numeric>

namespace Samples {

void LimitedInfiniteScrollTest::SetUpScene() {
    SceneBase::SetUpScene();
    Show(ITEM_PAGE, true);
}

/// So many rows, and the button behind them.
void LimitedInfiniteScrollTest::Show(int count, bool isPositionReset) {
    // One number more than there are rows: a count of 30 gives 0 to 30, and the last one, equal to
    // count, becomes the button.
    std::vector<int> numbers(std::size_t(count) + 1);
    std::iota(numbers.begin(), numbers.end(), 0);
    infiniteScroll->Show<LimitedInfiniteScrollTestItem>(
        std::move(numbers),
        [this, count](LimitedInfiniteScrollTestItem& row, int number) {
            row.text->SetText(number < count ? std::to_string(number) : "");
            row.nextButton->GetGameObject().SetActive(number == count);
            row.nextButton->AddOnClickEvent(Bound(this, [this, count] { Show(count + ITEM_PAGE, false); }));
        },
        isPositionReset);
}

void CharaInfoTest::DoneStart() {
    SceneBase::DoneStart();
    // Going back runs onPush too, so both ways out make the same choice.
    SetBack(Bound(this, [this] { onPush(); }));
}

void CharaInfoTest::onPush() {
    if (ActiveScene().Get() == this)
        TapTo(DebugTop::TAG);
    else
        SceneCloseAction();
}

void ScreenTest::SetUpScene() {
    DeveloperScreen::SetUpScene();
    SetCanvas(index);
}

void ScreenTest::SceneUpdate() {
    if (!Utility::IsTouchRelease())
        return;
    // Swaps 0 and 1, so a third canvas would never get its turn.
    index = 1 - index;
    SetCanvas(index);
}

void ScreenTest::SetCanvas(int shown) {
    for (int i = 0; i < int(canvaes.size()); i++)
        canvaes[std::size_t(i)]->GetGameObject().SetActive(i == shown);
}

void ComponetSample::SetUpScene() {
    DeveloperScreen::SetUpScene();
    tabGroup->Setup(0);
    // Shows the first sheet directly instead of relying on Setup to report the chosen tab.
    OnTabChangeEvent(0);
}

void ComponetSample::OnTabChangeEvent(int index) {
    for (int i = 0; i < int(tabObjects.size()); i++)
        tabObjects[std::size_t(i)]->SetActive(i == index);
}

void ComponetSample::OpenSampleDialog() {
    OpenDialog<CommonDialog>([](CommonDialog& dialog) { dialog.SetupNotice(TAG, "OpenSampleDialog()"); });
}

void TakeoverTest::SetUpScene() {
    DeveloperScreen::SetUpScene();
    m_LogText->SetText("");
}

void TakeoverTest::Log(const std::string& text) {
    const std::string line = Format("{0:##0.00}:{1}\n", {Clock().UnscaledTime(), text});
    // The new line goes in front, so the cut at LONGEST_LOG takes the oldest text away, if need be
    // in the middle of a line.
    m_LogText->SetText((line + m_LogText->text).substr(0, LONGEST_LOG));
}

void TakeoverTest::MessageBox(const std::string& message) {
    // The message is captured as a copy, so the callback does not depend on the caller's string.
    OpenDialog<CommonDialog>([message](CommonDialog& dialog) { dialog.SetupNotice("", message); });
}

}
