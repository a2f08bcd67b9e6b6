#include "engine/device/Device.hpp"
#include "engine/drawing/Renderer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/PictureSettings.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/dialogs/ItemNamePopup.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/touch/ExtraTouchInputModule.hpp"
#include "shell/touch/PinchControll.hpp"
#include "shell/widgets/Badge.hpp"
#include "shell/widgets/CircleButton.hpp"
#include "shell/widgets/StepButton.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"
#include "shell/widgets/TextCountUp.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

class GestureWitness : public Component,
                       public ITouchStartHandler,
                       public ITouchEndHandler,
                       public ITapHandler,
                       public IFlickHandler,
                       public IHoldHandler,
                       public ISwipeHandler,
                       public IReleaseHandler {
public:
    std::string story;
    void OnTouchStart(const ExtraTouchEventData&) override { story += "start "; }
    void OnTouchEnd(const ExtraTouchEventData&) override { story += "end "; }
    void OnTap(const ExtraTouchEventData&) override { story += "tap "; }
    void OnFlick(const ExtraTouchEventData&) override { story += "flick "; }
    void OnHold(const ExtraTouchEventData&) override { story += "hold "; }
    void OnSwipe(const ExtraTouchEventData&) override {
        if (!story.ends_with("swipe "))
            story += "swipe ";
    }
    void OnRelease(const ExtraTouchEventData&) override { story += "release "; }
};

class WidgetTest : public testing::Test {
protected:
    WidgetTest() { canvas.Add<Canvas>().order = 10'000'000; }

    template <class T>
    T& AddArea(const std::string& name, Vector2 position = {}) {
        GameObject& object = canvas.AddChild(name);
        object.GetTransform().anchoredPosition = position;
        object.GetTransform().sizeDelta = {200, 200};
        object.Add<Image>();
        return object.Add<T>();
    }
    template <class T>
    Callback Count(T& count) {
        return Free([&count] { count++; });
    }

    SmallGame game;
    GameObject& canvas = game.AddObject("canvas");
    Finger finger{game};
};

}

TEST_F(WidgetTest, LongPressTakesThePlaceOfTheClick) {
    auto& button = AddArea<ButtonExpansion>("button");
    int clicks = 0, longPresses = 0;
    button.AddOnClickEvent(Count(clicks));
    finger.Press(button.GetGameObject());
    game.RunSeconds(1);
    finger.Release();
    EXPECT_EQ(clicks, 1) << "nobody waits for a long press";

    button.AddOnLongPressEvent(Count(longPresses));
    finger.Press(button.GetGameObject());
    game.RunSeconds(2);
    finger.Release();
    EXPECT_EQ(longPresses, 1);
    EXPECT_EQ(clicks, 1);
    finger.Tap(button.GetGameObject());
    EXPECT_EQ(clicks, 2);
}

TEST_F(WidgetTest, AHeldButtonCountsNoFurtherWithTheNextPress) {
    auto& button = AddArea<StepButton>("more");
    int steps = 0;
    button.onStep.Add(Count(steps));
    finger.Press(button.GetGameObject());
    game.RunSeconds(0.7);
    finger.Release();
    const int before = steps;
    EXPECT_GT(before, 1);
    finger.Press(button.GetGameObject());
    game.RunSeconds(0.2);
    finger.Release();
    EXPECT_EQ(steps, before + 1);
}

TEST_F(WidgetTest, FingerThatLeavesTheButtonDoesNotClick) {
    auto& button = AddArea<ButtonExpansion>("button");
    int clicks = 0;
    button.AddOnClickEvent(Count(clicks));
    finger.Press(button.GetGameObject());
    EXPECT_TRUE(button.IsPress());
    finger.MoveBy({300, 0});
    EXPECT_FALSE(button.IsPress());
    finger.MoveBy({-300, 0});
    finger.Release();
    EXPECT_EQ(clicks, 0);
    button.ClearClickEvent();
    button.OnForceClick();
    EXPECT_EQ(clicks, 0);
}

TEST_F(WidgetTest, RoundButtonLeavesItsCornersToOthers) {
    auto& below = AddArea<ButtonExpansion>("below");
    auto& round = AddArea<CircleButton>("round");
    int clicks = 0, clicksBelow = 0;
    round.AddOnClickEvent(Count(clicks));
    below.AddOnClickEvent(Count(clicksBelow));
    finger.Tap(round.GetGameObject());
    finger.Press(Finger::CenterOf(round.GetGameObject()) + Vector2{80, 80});
    finger.Release();
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(clicksBelow, 1);
}

TEST_F(WidgetTest, ChosenTabTakesNoTouches) {
    auto& group = canvas.Add<TabButtonGroup>();
    int chosen = -2;
    group.onTabChangeEvent.Add(Free([&chosen](int index) { chosen = index; }));
    for (const float x : {-300.0f, 0.0f, 300.0f}) {
        auto& tab = AddArea<TabButtonExpansion>("tab" + std::to_string(group.tabButtons.size()), {x, 0});
        tab.onTabChangeEvent.Add(Bound(&group, [&group](const std::string& name) { group.OnTabChangeEvent(name); }));
        group.tabButtons.emplace_back(&tab);
    }
    group.Setup(0);
    EXPECT_FALSE(group.tabButtons[0]->Enabled());
    finger.Tap(group.tabButtons[2]->GetGameObject());
    EXPECT_EQ(chosen, 2);
    EXPECT_TRUE(group.tabButtons[0]->Enabled());
    EXPECT_FALSE(group.tabButtons[2]->Enabled());
    group.OnTabChangeEvent("nobody");
    EXPECT_EQ(chosen, -1);
}

TEST_F(WidgetTest, LongLineIsSqueezedIntoItsLimit) {
    auto& text = canvas.AddChild("text").Add<TextExpansion>();
    auto& option = text.GetGameObject().Add<TextExpansionOption>();
    text.SetText("A line that is far too long");
    const float width = text.WantedSize(Axis::Horizontal).preferred;
    option.drawing.limitDrawingAreaWidth = width * 0.668f;
    text.AutomaticScaleAdjustment();
    EXPECT_FLOAT_EQ(text.GetTransform().localScale.x, 0.66f);
    text.text = "Short";
    game.Run(1);
    EXPECT_EQ(text.GetTransform().localScale.x, 1);

    option.drawing.limitDrawingAreaWidth = 0;
    text.isSqueezed = true;
    text.SetText("A line that is far too long");
    text.GetTransform().SetSize({width / 2, 50});
    game.Run(1);
    EXPECT_FLOAT_EQ(text.GetTransform().localScale.x, 0.5f) << "into the object";

    Transform& place = text.GetTransform();
    text.alignment = TextAnchor::MiddleCenter;
    place.pivot = {0, 0.5f};
    place.anchorMin.x = 0;
    place.anchorMax.x = 1;
    place.anchoredPosition.x = 30;
    place.SetSize({width / 2, 50});
    const float middle = place.LocalPosition().x + place.Size().x / 2;
    text.AutomaticScaleAdjustment();
    EXPECT_FLOAT_EQ(place.LocalPosition().x, middle) << "around its words";
}

TEST_F(WidgetTest, CountEndsExactlyOnItsNumber) {
    auto& count = canvas.AddChild("count").Add<TextCountUp>();
    count.text = &canvas.AddChild("number").Add<TextExpansion>();
    int ends = 0;
    count.Play(0, 5'000'000'000, Count(ends));
    game.RunSeconds(0.5);
    EXPECT_GT(count.num, 2'000'000'000);
    EXPECT_LT(count.num, 3'000'000'000);
    game.RunSeconds(0.6);
    EXPECT_EQ(count.text->text, "5,000,000,000");
    EXPECT_EQ(ends, 1);

    auto& player = count.GetGameObject().Add<TextCountUpPlayer>();
    player.max = 1000;
    player.Play();
    game.RunSeconds(0.5);
    EXPECT_LT(count.num, 1000);
    count.Stop();
    EXPECT_EQ(count.text->text, "1,000");
}

TEST_F(WidgetTest, BadgeStopsCountingAtNinetyNine) {
    auto& badge = canvas.AddChild("badge").Add<Badge>();
    badge.badgeObjectRoot = &canvas.AddChild("root");
    badge.numberText = &canvas.AddChild("number").Add<TextExpansion>();
    badge.SetNumberForce(100);
    EXPECT_EQ(badge.numberText->text, "99+");
    badge.SetNumber(0);
    EXPECT_FALSE(badge.badgeObjectRoot->Active());
}

TEST_F(WidgetTest, GesturesTellHowTheFingerMoved) {
    auto& area = AddArea<GestureWitness>("area");
    finger.Tap(area.GetGameObject());
    EXPECT_EQ(std::exchange(area.story, ""), "start end tap release ");
    finger.Press(area.GetGameObject());
    game.RunSeconds(0.5);
    finger.Release();
    EXPECT_EQ(std::exchange(area.story, ""), "start hold end release ");
    finger.Swipe(area.GetGameObject(), {90, 90}, 6);
    EXPECT_EQ(area.story, "start swipe end flick release ");
}

TEST_F(WidgetTest, PinchThatIsSwitchedOffUnderTheFingersFreesItsList) {
    auto& pinch = canvas.AddChild("pinch").Add<PinchControll>();
    pinch.target = &canvas.AddChild("target").GetTransform();
    pinch.Scroll = &canvas.AddChild("list").Add<ScrollRect>();
    pinch.SetActive(true);
    Touches& touches = game.GetApplication().GetDevice().touches;
    for (int finger = 0; finger < 2; finger++)
        touches.Press(finger, {400 + 100.0f * static_cast<float>(finger), 900});
    game.Run(2);
    EXPECT_FALSE(pinch.Scroll->Enabled());
    pinch.SetActive(false);
    EXPECT_TRUE(pinch.Scroll->Enabled());
}

TEST_F(WidgetTest, PinchBeginsWhereTheFingersAre) {
    auto& pinch = canvas.AddChild("pinch").Add<PinchControll>();
    pinch.target = &canvas.AddChild("map").GetTransform();
    pinch.SetActive(true);
    game.Run(1);
    Touches& touches = game.GetApplication().GetDevice().touches;
    touches.Press(0, {400, 900});
    touches.Press(1, {600, 900});
    game.Run(3);
    EXPECT_EQ(pinch.Zoom(), 1);
    touches.Move(0, {350, 900});
    touches.Move(1, {650, 900});
    game.Run(1);
    EXPECT_FLOAT_EQ(pinch.Zoom(), 2);
    EXPECT_EQ(pinch.target->anchoredPosition, Vector3());
}

TEST_F(WidgetTest, DialogCanCoverTheMenuWithItsPalePicture) {
    SceneRoot& root = *SceneRoot::Instance();
    Renderer& renderer = game.GetApplication().GetRenderer();
    const auto draw = [&renderer] {
        renderer.Draw();
        return renderer.Picture().ReadPixels();
    };
    game.GoTo("Morning");
    const std::vector<std::uint8_t> morning = draw();
    OpenDialog<CommonDialog>([](CommonDialog& dialog) {
        dialog.isInDialog = true;
        dialog.SetupNotice("Look");
    });
    game.RunSeconds(1);
    EXPECT_FALSE(root.ActiveScene()->IsUsable()) << "hidden behind its picture";
    TestGame::TopDialog().SetDisplay(false);
    const std::vector<std::uint8_t> pale = draw();
    const std::size_t inTheWindow = (std::size_t{800} * 720 + 80) * 4; // where the dialog lies
    const std::uint8_t* const colour = &morning[inTheWindow];
    const double grey = colour[0] * 0.299 + colour[1] * 0.587 + colour[2] * 0.114;
    for (std::size_t channel = 0; channel < 3; channel++) // what lies around shines in
        EXPECT_NEAR(pale[inTheWindow + channel], grey * 0.6 + colour[channel] * 0.4, 8) << channel;
}

TEST_F(WidgetTest, BackKeyThatLeadsNowhereSaysSoOnce) {
    const GeneralRoot& general = *GeneralRoot::Instance();
    game.GoTo("Home");
    general.GetUIBackButton()->ClearEvent();
    for (int press = 0; press < 2; press++)
        game.PressBackKey(0.03);
    EXPECT_TRUE(general.GetItemNamePopup()->Display());
    game.RunSeconds(2.1);
    EXPECT_FALSE(general.GetItemNamePopup()->Display());
}
