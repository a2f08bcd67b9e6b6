/*
 * Checks which object a touch reaches and which events are heard, in what order. Some tests tap or
 * drag with fingers and compare the story of a Witness; others ask RaycastAll what lies under a
 * point, or Surroundings::Of what groups and masks make of an object. Areas lie around the middle
 * of the screen, (540, 960), unless they are moved.
 */
#include "TouchFixture.hpp"
#include "engine/core/Objects.hpp"
#include "engine/ui/Raycast.hpp"
#include "engine/ui/RectMask.hpp"
#include "engine/ui/Surroundings.hpp"

namespace {

class TouchTest : public TouchFixture {};

TEST_F(TouchTest, ExitComesAfterTheClick) {
    Witness& witness = AddArea(canvas, "area", {200, 200}).Add<Witness>();
    finger.Tap(witness.GetGameObject());
    EXPECT_EQ(witness.story, "enter down up click exit ");
}

TEST_F(TouchTest, GoesToTheFrontMostGraphicThatTakesIt) {
    Witness& back = AddArea(canvas, "back", {200, 200}).Add<Witness>();
    // A graphic without a handler, lying over the middle of back; the touch stops at it and
    // reaches nobody.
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
    // Takes the first hit without asking whether there is one, which holds because later lies at
    // this point throughout.
    const auto front = [] { return RaycastAll({540, 960}).front(); };
    // Without an order the inner canvas keeps its place among the children, and later comes after
    // it. An order of 6, above the layer's 5, brings it to the front.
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
    // outer covers x from 340 to 740 and inner, moved by 300, from 640 to 1040. They share 640 to
    // 740, which is 100 wide.
    EXPECT_EQ(both.clip, (Rect{{640, 760}, {100, 400}}));
    EXPECT_EQ(RaycastAll({700, 960}).front(), &area);
    // 800 is inside inner and area but past the right side of outer at 740.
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
    // Nothing lifted the finger: the pause alone brings the up and the exit, without a click.
    EXPECT_EQ(witness.story, "enter down up exit ");
}

TEST_F(TouchTest, ButtonThatEndsInItsOwnClickIsToldNothingMore) {
    Objects& objects = engine.GetApplication().GetObjects();
    Witness& around = AddArea(canvas, "around", {300, 300}).Add<Witness>();
    GameObject& area = AddArea(around.GetGameObject(), "area", {200, 200});
    Button& button = area.Add<Button>();
    area.Add<Witness>();
    // Destroys the area, and with it the button being clicked, during the click. Neither area nor
    // button may be used after the tap.
    button.onClick.Add(Free([&] { objects.DestroyImmediate(area); }));
    finger.Tap(area);
    EXPECT_TRUE(around.GetGameObject().Children().empty());
    EXPECT_EQ(around.story, "");
    finger.Tap(around.GetGameObject());
    EXPECT_EQ(around.story, "enter down up click exit ");
}

TEST_F(TouchTest, HandlerLearnsThatTheAreaInItIsGone) {
    GameObject& holder = canvas.AddChild("holder");
    Witness& witness = holder.Add<Witness>();
    // holder has no graphic of its own; the touch on its child is passed up to its handler.
    finger.Press(AddArea(holder, "area", {200, 200}));
    engine.GetApplication().GetObjects().Destroy(*holder.Children().front());
    engine.Run(2);
    EXPECT_EQ(witness.story, "enter down exit ");
    finger.Release();
    EXPECT_EQ(witness.story, "enter down exit up ");
}

TEST_F(TouchTest, FingersDontMixUpTheirButtons) {
    Finger other(engine, 1);
    Witness& left = AddArea(canvas, "left", {200, 200}).Add<Witness>();
    Witness& right = AddArea(canvas, "right", {200, 200}).Add<Witness>();
    left.GetTransform().anchoredPosition.x = -300;
    right.GetTransform().anchoredPosition.x = 300;
    finger.Press(left.GetGameObject());
    other.Press(right.GetGameObject());
    // 840 - 600 = 240: the second finger goes from the middle of right to the middle of left,
    // where the first is still down. The second enter and the exit in left's story are its doing.
    other.MoveBy({-600, 0});
    other.Release();
    EXPECT_EQ(left.story, "enter down enter exit ") << "pressed elsewhere, so no click here";
    EXPECT_EQ(right.story, "enter down exit up ");
    finger.Release();
    EXPECT_EQ(left.story, "enter down enter exit up click exit ");
}

TEST_F(TouchTest, HandlerThatIsOffGetsNoClickBesideOneThatIsOn) {
    GameObject& area = AddArea(canvas, "area", {200, 200});
    Witness& off = area.Add<Witness>();
    Witness& on = area.Add<Witness>();
    off.SetEnabled(false);
    finger.Tap(area);
    // Only the click matters for the handler that is off; the other one must hear the whole tap.
    EXPECT_EQ(off.story.find("click"), std::string::npos);
    EXPECT_EQ(on.story, "enter down up click exit ");
}

TEST_F(TouchTest, WhatIsScaledToNothingTakesNoTouch) {
    Witness& back = AddArea(canvas, "back", {1080, 1920}).Add<Witness>();
    GameObject& closed = AddArea(canvas, "closed", {1080, 1920});
    // closed covers the whole screen in front of back, so back hears a tap only when closed takes
    // none. A zero in x is enough for that; a zero in z alone, as tried below, is not.
    for (const Vector3 scale : {Vector3{0, 0, 0}, Vector3{0, 1, 1}}) {
        closed.GetTransform().localScale = scale;
        finger.Press({100, 100});
        finger.Release();
        EXPECT_EQ(std::exchange(back.story, ""), "enter down up click exit ");
    }
    closed.GetTransform().localScale = {1, 1, 0}; // flat, but there
    finger.Press({100, 100});
    EXPECT_EQ(back.story, "");
}

TEST_F(TouchTest, NothingIsTouchedWhereMasksLeaveNothing) {
    GameObject& outer = AddArea(canvas, "outer", {200, 200});
    outer.Add<RectMask>();
    GameObject& inner = AddArea(outer, "inner", {200, 200});
    inner.GetTransform().anchoredPosition.x = 150;
    inner.Add<RectMask>();
    GameObject& area = AddArea(inner, "area", {1000, 1000});
    // Gives nullptr for no hit, since front() on an empty vector is undefined.
    const auto front = [](Vector2 place) {
        const std::vector<GameObject*> touched = RaycastAll(place);
        return touched.empty() ? nullptr : touched.front();
    };
    // outer covers x from 440 to 640 and inner from 590 to 790, so area can be touched only
    // between 590 and 640. 500 meets outer alone, and 700 lies beyond outer's mask.
    EXPECT_EQ(front({615, 960}), &area);
    EXPECT_EQ(front({500, 960}), &outer);
    EXPECT_EQ(front({700, 960}), nullptr);
    // inner now begins at 740, past outer's end at 640, so the masks share nothing.
    inner.GetTransform().anchoredPosition.x = 300;
    EXPECT_EQ(front({640, 960}), nullptr);
}

TEST_F(TouchTest, ATurnedMaskCutsAlongItsSides) {
    GameObject& mask = canvas.AddChild("mask");
    mask.Add<RectMask>();
    mask.GetTransform().sizeDelta = {400, 100};
    mask.GetTransform().localRotation = Quaternion::Euler({0, 0, 45});
    AddArea(mask, "area", {1000, 1000});
    for (const float side : {1.0f, -1.0f}) {
        mask.GetTransform().localScale.x = side;
        // The strip is 400 by 100 along the diagonal. (130, 130) lies 184 along it, within 200,
        // and (150, 150) lies 212 along, outside. (0, 60) is 42 off its middle line, within 50,
        // and (0, 80) is 57 off. The upright box around the strip reaches 177 each way and would
        // hold all these points, so only a cut along the turned sides passes.
        for (const auto& [fromMiddle, isLeft] : {std::pair{Vector2{130, 130}, true},
                                                 {{-130, -130}, true},
                                                 {{0, 60}, true},
                                                 {{0, 80}, false},
                                                 {{80, 0}, false},
                                                 {{150, 150}, false},
                                                 {{130, -130}, false}})
            EXPECT_EQ(RaycastAll(Vector2{540, 960} + fromMiddle).size(), isLeft ? 1U : 0U)
                << fromMiddle.x << ", " << fromMiddle.y;
    }
}

TEST_F(TouchTest, WhatAPlayerReads) {
    const auto addText = [&](GameObject& parent, const std::string& words) -> Text& {
        Text& text = AddArea(parent, words, {200, 50}).Add<Text>();
        text.text = words;
        return text;
    };
    GameObject& front = canvas.AddChild("front");
    front.Add<Canvas>().order = 1;
    addText(front, "over it");
    addText(canvas, "<b>bold</b> words");
    addText(canvas, "off the screen").GetTransform().anchoredPosition.x = 3000;
    GameObject& hidden = canvas.AddChild("hidden");
    hidden.Add<CanvasGroup>().alpha = 0;
    addText(hidden, "hidden");
    // Markup is taken out, and what is off the screen or in a group with alpha 0 is missing. The
    // canvas of order 1 comes last although it was added first.
    EXPECT_EQ(engine.ShownTexts(), (std::vector<std::string>{"bold words", "over it"}));
}

}
