/*
 * Drives scrolling lists with fingers, the wheel and a scroll bar, and checks where the content
 * ends up and who hears of the touch. The tests build a list with AddList in the middle of the
 * screen, make a gesture, let frames run where springing back or running on matters, and read the
 * content's anchoredPosition.y. The first part of a finger's way only makes it a drag and does not
 * move the list, which is why several tolerances are wide.
 */
#include "TouchFixture.hpp"
#include "engine/core/Objects.hpp"
#include "engine/ui/EventSystem.hpp"
#include "engine/ui/RectMask.hpp"

namespace {

class ScrollRectTest : public TouchFixture {
protected:
    /// A list of the given height in a view of 300 by 300.
    ScrollRect& AddList(float height) {
        GameObject& view = AddArea(canvas, "view", {300, 300});
        view.Add<RectMask>();
        Transform& content = AddArea(view, "content", {300, height}).GetTransform();
        // Hanging the content by its top edge makes y = 0 the top. A height of 1000 in a view of
        // 300 then allows y from 0 to 700.
        content.anchorMin = content.anchorMax = content.pivot = {0.5f, 1};
        ScrollRect& list = view.Add<ScrollRect>();
        list.content = &content;
        return list;
    }
};

TEST_F(ScrollRectTest, ScrollViewTakesADragFromTheButtonInIt) {
    ScrollRect& list = AddList(1000);
    Witness& button = AddArea(list.content->GetGameObject(), "button", {200, 200}).Add<Witness>();
    // The button is anchored to the middle of the content, 500 below its top, while the middle of
    // the view is 150 below it: 500 - 150 = 350.
    button.GetTransform().anchoredPosition.y = 350; // in the middle of what is seen
    finger.Tap(button.GetGameObject());
    EXPECT_NE(std::exchange(button.story, "").find("click"), std::string::npos);

    std::string drags;
    list.beginDragEvent = Free([&drags] { drags += "begin "; });
    list.endDragEvent = Free([&drags] { drags += "end "; });
    finger.Press(list.GetGameObject());
    finger.MoveBy({0, 100});
    EXPECT_EQ(drags, "begin ");
    // The start of the drag takes the press away, so the button hears its up before the finger
    // lifts, and no click.
    EXPECT_EQ(button.story, "enter down up ");
    EXPECT_TRUE(list.IsDragging());
    EXPECT_NEAR(list.content->anchoredPosition.y, 100 - 30, 31); // less the way that made it a drag
    finger.Release();
    EXPECT_EQ(drags, "begin end ");
    EXPECT_EQ(button.story.find("click"), std::string::npos);
}

TEST_F(ScrollRectTest, ListSpringsBackFromBeyondItsEdge) {
    ScrollRect& list = AddList(1000);
    finger.Press(list.GetGameObject());
    // Pulling down at the top goes past the edge, so the content moves by less than the finger
    // does.
    finger.MoveBy({0, -200});
    const float pulled = list.content->anchoredPosition.y;
    EXPECT_LT(pulled, -30);
    EXPECT_GT(pulled, -150) << "the rubber band gives way less and less";
    finger.Release();
    engine.RunSeconds(2);
    EXPECT_NEAR(list.content->anchoredPosition.y, 0, 0.01f);
    EXPECT_NEAR(list.NormalizedPosition(Axis::Vertical), 1, 0.001f);
}

TEST_F(ScrollRectTest, ListRunsOnEquallyFarAtEveryFrameRate) {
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
        // Dividing by the release speed leaves a figure that does not depend on how fast the swipe
        // ended, so the three frame rates can be compared.
        ends.push_back((list.content->anchoredPosition.y - start) / speed);
        // The next list is put in the same place, so this one has to go first.
        engine.GetApplication().GetObjects().Destroy(list.GetGameObject());
        engine.Run(1);
    }
    EXPECT_NEAR(ends[0], ends[1], 0.002f);
    EXPECT_NEAR(ends[1], ends[2], 0.002f);
}

TEST_F(ScrollRectTest, AWheelScrollsWithoutATouch) {
    ScrollRect& list = AddList(1000);
    Witness& button = AddArea(list.content->GetGameObject(), "button", {300, 1000}).Add<Witness>();
    EventSystem::Scroll({540, 960}, 150);
    engine.RunSeconds(2);
    EXPECT_NEAR(list.content->anchoredPosition.y, 150, 0.01f);
    // The view covers x from 390 to 690 and y from 810 to 1110, so this point misses it.
    EventSystem::Scroll({10, 10}, 150); // beside it
    EventSystem::Scroll({540, 960}, -400);
    engine.RunSeconds(2);
    EXPECT_NEAR(list.content->anchoredPosition.y, 0, 0.01f);
    EXPECT_EQ(button.story, "");
    finger.Press(list.GetGameObject());
    finger.MoveBy({0, 100});
    EventSystem::Scroll({540, 960}, 150);
    EXPECT_TRUE(list.IsDragging()) << "it stays with the finger";
}

TEST_F(ScrollRectTest, ContentSmallerThanItsViewStaysPut) {
    // With 100 in a view of 300 there is nothing to scroll, so a swipe must not leave the content
    // displaced.
    ScrollRect& list = AddList(100);
    finger.Swipe(list.content->GetGameObject(), {0, 120});
    engine.RunSeconds(2);
    EXPECT_NEAR(list.content->anchoredPosition.y, 0, 0.01f);
}

TEST_F(ScrollRectTest, InnerListLeavesTheOtherWayToTheOuterOne) {
    ScrollRect& outer = AddList(1000);
    GameObject& inner = AddArea(outer.content->GetGameObject(), "inner", {300, 900});
    ScrollRect& row = inner.Add<ScrollRect>();
    row.content = &AddArea(inner, "row", {2000, 900}).GetTransform();
    row.horizontal = true;
    row.vertical = false;
    // This lands on inner, which covers the middle of the view. The drag is vertical and the row
    // has vertical off, so it has to reach the outer list.
    finger.Press(outer.GetGameObject());
    finger.MoveBy({0, 100});
    EXPECT_TRUE(outer.IsDragging());
    EXPECT_FALSE(row.IsDragging());
}

TEST_F(ScrollRectTest, FollowsOneFingerAtATime) {
    ScrollRect& list = AddList(3000);
    const float& place = list.content->anchoredPosition.y;
    Finger second(engine, 1);
    finger.Press(list.GetGameObject());
    finger.MoveBy({0, 60});
    const float before = place;
    second.Press(list.GetGameObject());
    second.MoveBy({0, 100});
    EXPECT_EQ(place, before);
    finger.MoveBy({0, 40});
    // The first 60 already made it a drag, so from here the list follows one to one.
    EXPECT_NEAR(place, before + 40, 0.01f);
    finger.Release();
    // taken is read after this step, so only the next 30 are measured and not the taking over
    // itself.
    second.MoveBy({0, 10}, 1); // now it is its turn, from where the list is
    const float taken = place;
    second.MoveBy({0, 30}, 1);
    EXPECT_NEAR(place, taken + 30, 0.01f);
}

TEST_F(ScrollRectTest, FollowsTheFingerOutOfTheViewAndClicksNothingThere) {
    ScrollRect& list = AddList(3000);
    Witness& outside = AddArea(canvas, "outside", {200, 200}).Add<Witness>();
    outside.GetTransform().anchoredPosition.y = 500;
    finger.Press(list.GetGameObject());
    // 960 + 500 = 1460 is the middle of the other area, which reaches from 1360 to 1560.
    finger.MoveBy({0, 500});
    EXPECT_GT(list.content->anchoredPosition.y, 400);
    finger.Release();
    EXPECT_FALSE(list.IsDragging());
    EXPECT_EQ(outside.story, "enter exit ");
}

TEST_F(ScrollRectTest, TouchOnAButtonInItOnlyStopsTheListThatRuns) {
    ScrollRect& list = AddList(9000);
    Witness& button = AddArea(list.content->GetGameObject(), "button", {300, 9000}).Add<Witness>();
    finger.Swipe(list.GetGameObject(), {0, 250});
    engine.Run(3);
    EXPECT_GT(list.Velocity().y, 100);
    button.story.clear();
    finger.Press(list.GetGameObject());
    EXPECT_EQ(list.Velocity(), Vector2());
    finger.Release();
    // There is no down: the touch that stops the list does not count as a press on the button.
    EXPECT_EQ(button.story, "enter exit ");
    finger.Tap(list.GetGameObject());
    EXPECT_NE(button.story.find("click"), std::string::npos);
}

TEST_F(ScrollRectTest, ListThatAButtonSwitchesOffStaysOffForThatTouch) {
    // Switches the list off on the press and on again when the finger leaves the button, all
    // within one touch.
    class Holder : public Component, public PointerDownHandler, public PointerExitHandler {
    public:
        Ref<ScrollRect> list;
        void OnPointerDown(const PointerEvent&) override { list->SetEnabled(false); }
        void OnPointerExit(const PointerEvent&) override { list->SetEnabled(true); }
    };
    ScrollRect& list = AddList(3000);
    GameObject& button = AddArea(list.content->GetGameObject(), "button", {200, 200});
    button.GetTransform().anchoredPosition.y = 1350;
    button.Add<Holder>().list = &list;
    finger.Press(button);
    // The button ends 100 from its middle, so 200 brings the exit that turns the list on while the
    // finger is still down.
    finger.MoveBy({0, 200});
    EXPECT_TRUE(list.Enabled());
    EXPECT_EQ(list.content->anchoredPosition.y, 0);
}

TEST_F(ScrollRectTest, KeepsItsPlaceWhileTheScreenOpensFromNothing) {
    ScrollRect& list = AddList(1000);
    list.SetNormalizedPosition(Axis::Vertical, 0.5f);
    const float place = list.content->anchoredPosition.y;
    canvas.GetTransform().localScale = {0, 0, 0};
    engine.Run(3);
    canvas.GetTransform().localScale = {1, 1, 1};
    engine.Run(3);
    // Equality is exact: frames at scale zero may not shift the list, not even by rounding.
    EXPECT_EQ(list.content->anchoredPosition.y, place);
}

TEST_F(ScrollRectTest, ExtremeSettingsAreSafe) {
    // end is the content's y after five seconds. The first two cases come back to the edge at 0.
    // Unrestricted stays where the finger left it, about 30 short of 200. A decelerationRate of 1
    // lets the list run on to its far end, 1000 - 300 = 700.
    struct Case {
        float elasticity, decelerationRate;
        MovementType movementType;
        float pull, end;
    };
    for (const Case& one :
         {Case{0, 0.1f, MovementType::Elastic, -200, 0}, Case{0.1f, 0.1f, MovementType::Clamped, -200, 0},
          Case{0.1f, 0, MovementType::Unrestricted, -200, -170}, Case{0.1f, 1, MovementType::Elastic, 200, 700}}) {
        ScrollRect& list = AddList(1000);
        list.elasticity = one.elasticity;
        list.decelerationRate = one.decelerationRate;
        list.movementType = one.movementType;
        finger.Swipe(list.GetGameObject(), {0, one.pull}, 20);
        engine.RunSeconds(5);
        EXPECT_NEAR(list.content->anchoredPosition.y, one.end, 21); // less the way that made it a drag
        engine.GetApplication().GetObjects().Destroy(list.GetGameObject());
        engine.Run(1);
    }
}

TEST_F(ScrollRectTest, ScrollBarShowsWhatIsSeenAndMovesTheList) {
    ScrollRect& list = AddList(1200);
    GameObject& bar = AddArea(canvas, "bar", {40, 400});
    bar.GetTransform().anchoredPosition.x = 300;
    Scrollbar& scrollbar = bar.Add<Scrollbar>();
    scrollbar.handleRect = &AddArea(bar, "handle", {}).GetTransform();
    list.verticalScrollbar = &scrollbar;
    engine.Run(1);
    // 300 of 1200 are seen, so the handle takes a quarter of the bar: 400 / 4 = 100.
    EXPECT_EQ(scrollbar.handleRect->Size(), (Vector2{40, 100}));
    EXPECT_EQ(scrollbar.handleRect->anchorMax.y, 1) << "the top is seen";

    std::vector<float> reported;
    list.onValueChanged.Add(Free([&reported](float position) { reported.push_back(position); }));
    finger.Press(scrollbar.handleRect->GetGameObject());
    finger.MoveBy({0, -170}); // of the 300 that the handle can go; the first 20 or so make it a drag
    // 170 less about 20 is 150, half of the 300, hence 0.5. The tolerance of 0.06 equals 18 units
    // of way.
    EXPECT_NEAR(list.NormalizedPosition(Axis::Vertical), 0.5f, 0.06f);
    EXPECT_EQ(reported.back(), list.NormalizedPosition(Axis::Vertical));
    // Far more than the bar has left, so the position must stop at exactly 0.
    finger.MoveBy({0, -1000});
    EXPECT_EQ(list.NormalizedPosition(Axis::Vertical), 0);
}

}
