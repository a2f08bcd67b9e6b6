#include "engine/ui/Canvas.hpp"
#include "engine/ui/LayoutGroup.hpp"
#include "engine/ui/Text.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

namespace {

class LayoutTest : public testing::Test {
protected:
    /// Seen from the top left corner of the parent.
    static Rect RectOf(const GameObject& object) {
        const Rect own = object.GetTransform().LocalRect();
        const Vector2 corner = object.GetTransform().LocalPosition().Flat() + own.min;
        const Rect parent = object.Parent()->GetTransform().LocalRect();
        return {{corner.x - parent.min.x, parent.Max().y - corner.y - own.size.y}, own.size};
    }

    GameObject& AddBox(GameObject& parent, Vector2 wanted, float flexibleWidth = -1) {
        GameObject& box = parent.AddChild("box");
        LayoutElement& element = box.Add<LayoutElement>();
        element.preferredWidth = wanted.x;
        element.preferredHeight = wanted.y;
        element.flexibleWidth = flexibleWidth;
        return box;
    }

    TestEngine engine;
    GameObject& group = engine.AddObject("group");
};

TEST_F(LayoutTest, RowGivesWhatIsLeftToTheFlexibleOnes) {
    group.GetTransform().sizeDelta = {400, 100};
    auto& row = group.Add<HorizontalLayoutGroup>();
    row.padding = {10, 10, 5, 5};
    row.spacing = 20;
    GameObject& first = AddBox(group, {50, 30});
    GameObject& hidden = AddBox(group, {500, 30});
    GameObject& wide = AddBox(group, {60, 30}, 1);
    hidden.SetActive(false);
    engine.Run(1);
    EXPECT_EQ(RectOf(first), (Rect{{10, 5}, {50, 30}}));
    EXPECT_EQ(RectOf(wide), (Rect{{80, 5}, {310, 30}}));

    hidden.SetActive(true);
    first.Get<LayoutElement>()->ignoreLayout = true;
    engine.Run(1);
    EXPECT_EQ(RectOf(hidden).min.x, 10);
}

TEST_F(LayoutTest, ColumnInAColumnGrowsWithItsTextWithinTheCall) {
    group.GetTransform().sizeDelta = {300, 0};
    group.Add<VerticalLayoutGroup>().childForceExpandWidth = true;
    group.Add<ContentSizeFitter>().verticalFit = FitMode::PreferredSize;
    GameObject& inner = group.AddChild("inner");
    inner.Add<VerticalLayoutGroup>().childForceExpandWidth = true;
    Text& text = inner.AddChild("text").Add<Text>();
    GameObject& below = AddBox(group, {10, 10});
    text.text = "one";
    engine.Run(1);
    const float lineHeight = group.GetTransform().Size().y - 10;
    EXPECT_GT(lineHeight, 0);

    text.text = "a text that needs more than one line at this width";
    engine.GetApplication().GetLayout().Rebuild(group);
    EXPECT_GT(group.GetTransform().Size().y, 2 * lineHeight);
    EXPECT_FLOAT_EQ(RectOf(below).min.y, group.GetTransform().Size().y - 10);
}

TEST_F(LayoutTest, WhatMovesAChildMeanwhileIsLeftAlone) {
    group.GetTransform().sizeDelta = {400, 100};
    group.Add<HorizontalLayoutGroup>();
    GameObject& child = AddBox(group, {50, 30});
    engine.Run(1);
    child.GetTransform().anchoredPosition.y += 30;
    engine.Run(3);
    EXPECT_EQ(RectOf(child).min.y, -30);
}

TEST_F(LayoutTest, GridWrapsAtItsWidth) {
    group.GetTransform().sizeDelta = {330, 400};
    auto& grid = group.Add<GridLayoutGroup>();
    grid.spacing = {10, 20};
    for (int i = 0; i < 4; i++)
        group.AddChild("cell");
    engine.Run(1);
    EXPECT_EQ(RectOf(*group.Children()[2]), (Rect{{220, 0}, {100, 100}}));
    EXPECT_EQ(RectOf(*group.Children()[3]), (Rect{{0, 120}, {100, 100}}));
}

TEST_F(LayoutTest, CanvasFitsItsDesignIntoAScreenOfAnyShape) {
    engine.GetApplication().GetDevice().screen.size = {1440, 1920};
    GameObject& screen = engine.AddObject("screen");
    screen.Add<Canvas>();
    EXPECT_EQ(screen.GetTransform().Size(), (Vector2{1440, 1920}));
    engine.GetApplication().GetDevice().screen.size = {540, 1200};
    screen.Get<Canvas>()->FitToScreen();
    EXPECT_EQ(screen.GetTransform().Size(), (Vector2{1080, 2400}));
    EXPECT_EQ(screen.GetTransform().Position(), (Vector3{270, 600, 0}));
}

}
