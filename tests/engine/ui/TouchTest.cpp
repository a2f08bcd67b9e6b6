#include "engine/ui/Raycast.hpp"
#include "engine/ui/RectMask.hpp"
#include "engine/ui/Surroundings.hpp"
#include "engine/ui/Toolkit.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

class Witness : public Component,
                public PointerEnterHandler,
                public PointerExitHandler,
                public PointerDownHandler,
                public PointerUpHandler,
                public PointerClickHandler {
public:
    std::string story;

    void OnPointerEnter(const PointerEvent&) override { story += "enter "; }
    void OnPointerExit(const PointerEvent&) override { story += "exit "; }
    void OnPointerDown(const PointerEvent&) override { story += "down "; }
    void OnPointerUp(const PointerEvent&) override { story += "up "; }
    void OnPointerClick(const PointerEvent&) override { story += "click "; }
};

class TouchTest : public testing::Test {
protected:
    GameObject& AddArea(GameObject& parent, const std::string& name, Vector2 size) {
        GameObject& area = parent.AddChild(name);
        area.GetTransform().sizeDelta = size;
        area.Add<Image>();
        return area;
    }

    /// A list of the given height with a button in the middle, in a view of 300 by 300.
    ScrollRect& AddList(float height) {
        GameObject& view = AddArea(canvas, "view", {300, 300});
        view.Add<RectMask>();
        Transform& content = AddArea(view, "content", {300, height}).GetTransform();
        content.anchorMin = content.anchorMax = content.pivot = {0.5f, 1};
        ScrollRect& list = view.Add<ScrollRect>();
        list.content = &content;
        return list;
    }

    TestEngine engine;
    Finger finger{engine};
    GameObject& canvas = engine.AddObject("canvas");
    Canvas& layer = canvas.Add<Canvas>();
};

TEST_F(TouchTest, ExitComesAfterTheClick) {
    Witness& witness = AddArea(canvas, "area", {200, 200}).Add<Witness>();
    finger.Tap(witness.GetGameObject());
    EXPECT_EQ(witness.story, "enter down up click exit ");
}

TEST_F(TouchTest, GoesToTheFrontMostGraphicThatTakesIt) {
    Witness& back = AddArea(canvas, "back", {200, 200}).Add<Witness>();
    GameObject& front = AddArea(canvas, "front", {100, 100});
    finger.Press({540, 960});
    finger.Release();
    EXPECT_EQ(back.story, "") << "covered by something that handles nothing";

    CanvasGroup& group = front.Add<CanvasGroup>();
    group.alpha = 0;
    finger.Press({540, 960});
    finger.Release();
    EXPECT_EQ(back.story, "") << "a hidden group that blocks still takes touches";

    group.blocksRaycasts = false;
    finger.Tap(back.GetGameObject());
    EXPECT_NE(back.story, "");
}

TEST_F(TouchTest, CanvasInACanvasLiesInItsPlaceUnlessItHasAnOrder) {
    layer.order = 5;
    GameObject& inner = canvas.AddChild("inner");
    Canvas& innerLayer = inner.Add<Canvas>();
    const GameObject& inside = AddArea(inner, "inside", {100, 100});
    const GameObject& later = AddArea(canvas, "later", {100, 100});
    const auto front = [] { return RaycastAll({540, 960}).front(); };
    EXPECT_EQ(front(), &later);
    innerLayer.order = 6;
    EXPECT_EQ(front(), &inside);
    innerLayer.SetEnabled(false);
    EXPECT_EQ(front(), &later) << "a canvas that is switched off is not there";
}

TEST_F(TouchTest, GroupsAndMasksAddUp) {
    GameObject& outer = AddArea(canvas, "outer", {400, 400});
    outer.Add<RectMask>();
    CanvasGroup& outerGroup = outer.Add<CanvasGroup>();
    outerGroup.alpha = 0.5f;
    outerGroup.interactable = false;
    GameObject& inner = AddArea(outer, "inner", {400, 400});
    inner.GetTransform().anchoredPosition.x = 300;
    inner.Add<RectMask>();
    CanvasGroup& innerGroup = inner.Add<CanvasGroup>();
    innerGroup.alpha = 0.5f;
    const GameObject& area = AddArea(inner, "area", {800, 100});

    const Surroundings both = Surroundings::Of(area);
    EXPECT_EQ(both.alpha, 0.25f);
    EXPECT_FALSE(both.isInteractable);
    EXPECT_EQ(both.clip, (Rect{{640, 760}, {100, 400}}));
    EXPECT_EQ(RaycastAll({700, 960}).front(), &area);
    EXPECT_TRUE(RaycastAll({800, 960}).empty());

    innerGroup.ignoreParentGroups = true;
    EXPECT_EQ(Surroundings::Of(area).alpha, 0.5f);
    EXPECT_TRUE(Surroundings::Of(area).isInteractable);
}

TEST_F(TouchTest, AreaSwitchedOffUnderTheFingerGetsItsExitAndNoClick) {
    Witness& witness = AddArea(canvas, "area", {200, 200}).Add<Witness>();
    finger.Press(witness.GetGameObject());
    witness.GetGameObject().SetActive(false);
    finger.Release();
    EXPECT_EQ(witness.story, "enter down exit up ");
}

TEST_F(TouchTest, GoingToTheBackgroundCancelsThePress) {
    Witness& witness = AddArea(canvas, "area", {200, 200}).Add<Witness>();
    finger.Press(witness.GetGameObject());
    engine.GetApplication().Pause(true);
    engine.Run(1);
    EXPECT_EQ(witness.story, "enter down up exit ");
}

TEST_F(TouchTest, ScrollViewTakesADragFromTheButtonInIt) {
    ScrollRect& list = AddList(1000);
    Witness& button = AddArea(list.content->GetGameObject(), "button", {200, 200}).Add<Witness>();
    button.GetTransform().anchoredPosition.y = 350; // in the middle of what is seen
    finger.Tap(button.GetGameObject());
    EXPECT_NE(std::exchange(button.story, "").find("click"), std::string::npos);

    finger.Press(list.GetGameObject());
    finger.MoveBy({0, 100});
    EXPECT_EQ(button.story, "enter down up ");
    EXPECT_TRUE(list.IsDragging());
    EXPECT_NEAR(list.content->anchoredPosition.y, 100 - 30, 31); // less the way that made it a drag
    finger.Release();
    EXPECT_EQ(button.story.find("click"), std::string::npos);
}

TEST_F(TouchTest, ListSpringsBackFromBeyondItsEdge) {
    ScrollRect& list = AddList(1000);
    finger.Press(list.GetGameObject());
    finger.MoveBy({0, -200});
    const float pulled = list.content->anchoredPosition.y;
    EXPECT_LT(pulled, -30);
    EXPECT_GT(pulled, -150) << "the rubber band gives way less and less";
    finger.Release();
    engine.RunSeconds(2);
    EXPECT_NEAR(list.content->anchoredPosition.y, 0, 0.01f);
    EXPECT_NEAR(list.NormalizedPosition(Axis::Vertical), 1, 0.001f);
}

TEST_F(TouchTest, ListRunsOnEquallyFarAtEveryFrameRate) {
    std::vector<float> ends;
    for (const int framesASecond : {30, 60, 120}) {
        ScrollRect& list = AddList(9000);
        finger.Press(list.GetGameObject());
        finger.MoveBy({0, 250}, 10);
        finger.Release();
        const float start = list.content->anchoredPosition.y;
        const float speed = list.Velocity().y;
        EXPECT_GT(speed, 500);
        for (int frame = 0; frame < 3 * framesASecond; frame++)
            engine.GetApplication().Step(1.0 / framesASecond);
        ends.push_back((list.content->anchoredPosition.y - start) / speed);
        engine.GetApplication().GetObjects().Destroy(list.GetGameObject());
        engine.Run(1);
    }
    EXPECT_NEAR(ends[0], ends[1], 0.002f);
    EXPECT_NEAR(ends[1], ends[2], 0.002f);
}

TEST_F(TouchTest, ContentSmallerThanItsViewStaysPut) {
    ScrollRect& list = AddList(100);
    finger.Swipe(list.content->GetGameObject(), {0, 120});
    engine.RunSeconds(2);
    EXPECT_NEAR(list.content->anchoredPosition.y, 0, 0.01f);
}

TEST_F(TouchTest, InnerListLeavesTheOtherWayToTheOuterOne) {
    ScrollRect& outer = AddList(1000);
    GameObject& inner = AddArea(outer.content->GetGameObject(), "inner", {300, 900});
    ScrollRect& row = inner.Add<ScrollRect>();
    row.content = &AddArea(inner, "row", {2000, 900}).GetTransform();
    row.horizontal = true;
    row.vertical = false;
    finger.Press(outer.GetGameObject());
    finger.MoveBy({0, 100});
    EXPECT_TRUE(outer.IsDragging());
    EXPECT_FALSE(row.IsDragging());
}

TEST_F(TouchTest, OfAGroupOneToggleStaysOn) {
    ToggleChoice& group = canvas.Add<ToggleChoice>();
    std::vector<Toggle*> toggles;
    for (const float x : {-200.0f, 200.0f}) {
        GameObject& area = AddArea(canvas, "toggle", {100, 100});
        area.GetTransform().anchoredPosition.x = x;
        area.SetActive(false);
        toggles.push_back(&area.Add<Toggle>());
        toggles.back()->group = &group;
        area.SetActive(true);
    }
    finger.Tap(toggles[0]->GetGameObject());
    finger.Tap(toggles[1]->GetGameObject());
    EXPECT_FALSE(toggles[0]->IsOn());
    finger.Tap(toggles[1]->GetGameObject());
    EXPECT_TRUE(toggles[1]->IsOn());
    toggles[0]->interactable = false;
    finger.Tap(toggles[0]->GetGameObject());
    EXPECT_FALSE(toggles[0]->IsOn());
}

TEST_F(TouchTest, SliderFollowsTheFinger) {
    Slider& slider = AddArea(canvas, "slider", {400, 50}).Add<Slider>();
    slider.maxValue = 10;
    slider.wholeNumbers = true;
    std::vector<float> values;
    slider.onValueChanged.Add(Free([&values](float value) { values.push_back(value); }));
    finger.Swipe(slider.GetGameObject(), {110, 0}, 1);
    EXPECT_EQ(values, (std::vector<float>{5, 8}));
    slider.SetValue(3);
    EXPECT_EQ(values.back(), 3) << "a change by code is told too";
}

}
