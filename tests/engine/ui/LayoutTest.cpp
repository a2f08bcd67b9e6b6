/*
 * Builds small trees of layout groups, fitters and boxes, lets the layout settle and compares
 * where the children end up. Settling happens in a frame run by the engine, or at once through
 * Layout::Rebuild. Places are read through RectOf, whose y runs downwards from the top of the
 * parent, so the expected numbers read like a page. The fixture's plain group object is the root
 * for most tests and gets its layout components from each test. The last test loads a scene
 * instead, to check that the layout is done before components wake.
 */
#include "engine/ui/Layout.hpp"
#include "engine/core/Objects.hpp"
#include "engine/device/Device.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/ui/Toolkit.hpp"
#include "engine/ui/ToolkitTypes.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

#include <functional>

namespace {

/// Measures when it wakes.
class Screen : public Component {
public:
    Ref<GameObject> sceneObject;
    Ref<Text> first, second;
    FIELDS(sceneObject, first, second)

    float distance = 0;
    // Gives a sensible distance only if both texts are already placed at this point.
    void Awake() override { distance = first->GetTransform().Position().y - second->GetTransform().Position().y; }
};

class LayoutTest : public testing::Test {
protected:
    /// Seen from the top left corner of the parent.
    static Rect RectOf(const GameObject& object) {
        // Own y runs upwards, so the top is found by taking the lower corner and the height from
        // the parent's upper edge. In a centred parent of 400 x 100, a 50 x 30 box with its lower
        // left corner at (-200, 20) gives (0, 50 - 20 - 30) = (0, 0). The object must have a
        // parent, and scale is not taken into account.
        const Rect own = object.GetTransform().LocalRect();
        const Vector2 corner = object.GetTransform().LocalPosition().Flat() + own.min;
        const Rect parent = object.Parent()->GetTransform().LocalRect();
        return {{corner.x - parent.min.x, parent.Max().y - corner.y - own.size.y}, own.size};
    }

    // With the default of -1 the box makes no claim on spare width and keeps its preferred width
    // when a row has room to spare.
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
    // The hidden box takes neither width nor spacing: the wide one starts at 10 + 50 + 20 = 80 and
    // gets the rest up to the right padding, 390 - 80 = 310.
    EXPECT_EQ(RectOf(first), (Rect{{10, 5}, {50, 30}}));
    EXPECT_EQ(RectOf(wide), (Rect{{80, 5}, {310, 30}}));

    hidden.SetActive(true);
    // An ignored child loses its place in the row, so the box that was hidden now starts right at
    // the padding.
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
    // The fitted group holds one line of text and the box of height 10 below it.
    const float lineHeight = group.GetTransform().Size().y - 10;
    EXPECT_GT(lineHeight, 0);

    text.text = "a text that needs more than one line at this width";
    // No frame follows. The width has to travel down through both columns before the text knows
    // its line count, and the new height has to travel back up to the fitter, all within this
    // call.
    Layout::Rebuild(group);
    EXPECT_GT(group.GetTransform().Size().y, 2 * lineHeight);
    EXPECT_FLOAT_EQ(RectOf(below).min.y, group.GetTransform().Size().y - 10);
}

TEST_F(LayoutTest, WhatMovesAChildMeanwhileIsLeftAlone) {
    group.GetTransform().sizeDelta = {400, 100};
    group.Add<HorizontalLayoutGroup>();
    GameObject& child = AddBox(group, {50, 30});
    engine.Run(1);
    // Nothing that the layout depends on has changed, so three more frames must not undo the move.
    // An upward shift reads as -30 because RectOf counts downwards.
    child.GetTransform().anchoredPosition.y += 30;
    engine.Run(3);
    EXPECT_EQ(RectOf(child).min.y, -30);
}

TEST_F(LayoutTest, WhatWasMovedIsPlacedAnewWhenItComesBack) {
    group.GetTransform().sizeDelta = {400, 100};
    group.Add<HorizontalLayoutGroup>();
    GameObject& child = AddBox(group, {50, 30});
    // The order of steps matters: the first frame settles the child, the second lets the layout
    // see it gone, and only then is it moved to 999. A group that merely compared its inputs with
    // those from before the absence would find them equal and leave the child out there.
    const auto comesBackTo = [&](const char* way, auto&& leave, auto&& comeBack) {
        SCOPED_TRACE(way);
        engine.Run(1);
        leave();
        engine.Run(1);
        child.GetTransform().anchoredPosition.x = 999;
        comeBack();
        engine.Run(1);
        EXPECT_EQ(RectOf(child), (Rect{{0, 0}, {50, 30}}));
    };
    GameObject& elsewhere = engine.AddObject("elsewhere");
    // The component stays on the child throughout, so this reference remains valid for all rounds.
    bool& ignoresLayout = child.Get<LayoutElement>()->ignoreLayout;
    comesBackTo("hidden", [&] { child.SetActive(false); }, [&] { child.SetActive(true); });
    comesBackTo("with its group", [&] { group.SetActive(false); }, [&] { group.SetActive(true); });
    comesBackTo("ignoring", [&] { ignoresLayout = true; }, [&] { ignoresLayout = false; });
    comesBackTo("elsewhere", [&] { child.SetParent(elsewhere); }, [&] { child.SetParent(group); });
    // Nothing leaves here: an explicit rebuild places the child again even though no input has
    // changed, unlike the frames in the previous test.
    comesBackTo("rebuilt", [] {}, [&] { Layout::Rebuild(group); });
}

TEST_F(LayoutTest, ChildrenThatSizeThemselvesArePlacedInTheSameFrame) {
    group.GetTransform().sizeDelta = {400, 500};
    auto& column = group.Add<VerticalLayoutGroup>();
    // The column only places these children and takes the sizes they give themselves, so both
    // fitters must be done before it adds up heights and centres anything.
    column.childControlWidth = column.childControlHeight = false;
    column.childAlignment = TextAnchor::UpperCenter;
    GameObject& fitted = AddBox(group, {100, 40});
    auto& fitter = fitted.Add<ContentSizeFitter>();
    fitter.horizontalFit = fitter.verticalFit = FitMode::PreferredSize;
    GameObject& shaped = group.AddChild("shaped");
    shaped.GetTransform().sizeDelta.y = 60;
    auto& shape = shaped.Add<AspectRatioFitter>();
    shape.aspectMode = AspectMode::HeightControlsWidth;
    shape.aspectRatio = 2;
    GameObject& last = group.AddChild("last");
    last.GetTransform().sizeDelta = {10, 10};
    engine.Run(1);
    // Centred in 400: (400 - 100) / 2 = 150 for the first. The second is 60 * 2 = 120 wide and
    // starts at 140, below the first one's 40. The third follows at 40 + 60 = 100.
    EXPECT_EQ(RectOf(fitted), (Rect{{150, 0}, {100, 40}}));
    EXPECT_EQ(RectOf(shaped), (Rect{{140, 40}, {120, 60}}));
    EXPECT_EQ(RectOf(last), (Rect{{195, 100}, {10, 10}}));

    // The taller box must push the last one to 80 + 60 = 140 within the same frame.
    fitted.Get<LayoutElement>()->preferredHeight = 80;
    engine.Run(1);
    EXPECT_EQ(RectOf(fitted), (Rect{{150, 0}, {100, 80}}));
    EXPECT_EQ(RectOf(last), (Rect{{195, 140}, {10, 10}}));
}

TEST_F(LayoutTest, PictureKeepsItsSizeUnlessTheRowExpandsIt) {
    group.GetTransform().sizeDelta = {300, 100};
    auto& row = group.Add<HorizontalLayoutGroup>();
    GameObject& icon = group.AddChild("icon");
    // Without a sprite or a LayoutElement, the image's own size is what the row has to respect.
    icon.Add<Image>();
    icon.GetTransform().sizeDelta = {80, 60};
    GameObject& text = AddBox(group, {500, 30});
    engine.Run(1);
    EXPECT_EQ(RectOf(icon), (Rect{{0, 0}, {80, 60}}));
    // The box would like 500 but gets what the picture leaves: 300 - 80.
    EXPECT_EQ(RectOf(text), (Rect{{80, 0}, {220, 30}}));

    text.SetActive(false);
    row.childForceExpandWidth = true;
    // Going from 300 down to 100 shows that the width handed out by the row is not mistaken for a
    // size the picture wants to keep. The height stays at 60 in both rounds.
    for (const float width : {300.0f, 100.0f}) {
        group.GetTransform().sizeDelta.x = width;
        engine.Run(1);
        EXPECT_EQ(icon.GetTransform().Size(), (Vector2{width, 60}));
    }
}

TEST_F(LayoutTest, GroupThatMovesIntoAnotherOneSettlesInTheSameFrame) {
    group.GetTransform().sizeDelta = {300, 100};
    group.Add<HorizontalLayoutGroup>().childForceExpandWidth = true;
    GameObject& inner = engine.AddObject("inner");
    inner.Add<HorizontalLayoutGroup>().childForceExpandWidth = true;
    GameObject& innermost = AddBox(inner, {10, 10});
    engine.Run(1);
    // The middle object gets its own group only after the inner one has been moved into it, so the
    // layout has to notice both changes. The width of 300 then passes through three groups to the
    // innermost box in one frame, which works only from the outside in.
    inner.SetParent(group.AddChild("middle"));
    inner.Parent()->Add<HorizontalLayoutGroup>().childForceExpandWidth = true;
    engine.Run(1);
    EXPECT_EQ(innermost.GetTransform().Size().x, 300);
}

TEST_F(LayoutTest, TextIsNotBrokenInTheWidthThatItAskedFor) {
    // Uneven paddings make the width pass through additions and subtractions that round. A result
    // a hair below the wanted width would break the line.
    group.Add<HorizontalLayoutGroup>().padding = {13.7f, 0.1f, 0, 0};
    group.Add<ContentSizeFitter>().horizontalFit = FitMode::PreferredSize;
    GameObject& column = group.AddChild("column");
    column.Add<VerticalLayoutGroup>().padding = {3.3f, 7.1f, 0, 0};
    Text& text = column.AddChild("text").Add<Text>();
    for (int i = 0; i < 200; i++) {
        // The spaces offer places to break at, and the growing text and size give 200 different
        // widths to round.
        text.text += i % 5 == 0 ? " i" : "W";
        text.fontSize = 20 + static_cast<float>(i) * 0.37f;
        engine.Run(1);
        // Stops at the first break, since the later rounds build on the same text.
        ASSERT_EQ(text.Layout().Lines().size(), 1u) << text.text << " at " << text.fontSize;
    }
}

TEST_F(LayoutTest, DestroyedRowLeavesNoGapInThePicture) {
    group.GetTransform().sizeDelta = {100, 400};
    group.Add<VerticalLayoutGroup>();
    GameObject& first = AddBox(group, {50, 30});
    GameObject& second = AddBox(group, {50, 30});
    engine.Run(1);
    // The second box sat at 30, below the first. The removal alone has to make the column place it
    // again.
    engine.GetApplication().GetObjects().Destroy(first);
    engine.Run(1);
    EXPECT_EQ(RectOf(second).min.y, 0);
}

TEST_F(LayoutTest, LinesShareTheirRoom) {
    struct Case {
        const char* name;
        // Runs once the row and its boxes exist, so a case can change the group as well as the
        // limits of the first box.
        std::function<void(LineLayoutGroup& row, LayoutElement& first)> set;
        Rect first, second; // boxes that prefer 100 x 40 and 200 x 40, in a row of 400 x 100
    };
    const Case cases[] = {
        {"in the middle",
         [](auto& row, auto&) { row.childAlignment = TextAnchor::MiddleCenter; },
         {{50, 30}, {100, 40}},
         {{150, 30}, {200, 40}}},
        {"the other way round",
         [](auto& row, auto&) { row.reverseArrangement = true; },
         {{200, 0}, {100, 40}},
         {{0, 0}, {200, 40}}},
        {"all of it",
         [](auto& row, auto&) { row.childForceExpandWidth = row.childForceExpandHeight = true; },
         {{0, 0}, {150, 100}},
         {{150, 0}, {250, 100}}},
        {"as far as there is any, and never less than the least",
         [](auto& row, LayoutElement& first) {
             // Leaves 150 for boxes that prefer 300. The first keeps its minimum of 100 and the
             // second gets the remaining 50, less than it prefers.
             row.padding.right = 250;
             first.minWidth = 100;
         },
         {{0, 0}, {100, 40}},
         {{100, 0}, {50, 40}}},
        {"each in the middle of its part",
         [](auto& row, auto&) {
             // Uncontrolled boxes keep their 40 x 10, so 320 of the 400 is spare and each part is
             // 40 + 160 = 200 wide. In its middle a box starts 80 in: at 80 and 280. At the bottom
             // it starts at 100 - 10 = 90.
             row.childControlWidth = row.childControlHeight = false;
             row.childForceExpandWidth = true;
             row.childAlignment = TextAnchor::LowerCenter;
         },
         {{80, 90}, {40, 10}},
         {{280, 90}, {40, 10}}},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(test.name);
        // Each case gets a row of its own. The group above has no layout component, so the rows do
        // not push each other about.
        GameObject& row = group.AddChild("row");
        row.GetTransform().sizeDelta = {400, 100};
        GameObject& first = AddBox(row, {100, 40});
        GameObject& second = AddBox(row, {200, 40});
        // This size shows only in the case that turns the control off; elsewhere the row
        // overwrites it.
        first.GetTransform().sizeDelta = second.GetTransform().sizeDelta = {40, 10};
        test.set(row.Add<HorizontalLayoutGroup>(), *first.Get<LayoutElement>());
        engine.Run(1);
        EXPECT_EQ(RectOf(first), test.first);
        EXPECT_EQ(RectOf(second), test.second);
    }
}

TEST_F(LayoutTest, GridPlacesFiveCells) {
    struct Case {
        const char* name;
        std::function<void(GridLayoutGroup& grid)> set;
        Vector2 third, last; // places of the third and the fifth cell
        Vector2 wanted;
    };
    const Case cases[] = {
        {"as many as fit", [](auto&) {}, {220, 0}, {110, 120}, {320, 220}},
        {"columns", [](auto& grid) { grid.columns = 2; }, {0, 120}, {0, 240}, {210, 340}},
        {"rows", [](auto& grid) { grid.rows = 1; }, {220, 0}, {440, 0}, {540, 100}},
        {"at the bottom right",
         [](auto& grid) {
             // Fixed so that the block is narrower than the holder and the alignment has room to
             // show on both axes.
             grid.columns = 2;
             grid.childAlignment = TextAnchor::LowerRight;
         },
         {120, 180},
         {120, 300},
         {210, 340}},
        {"cells of no size", [](auto& grid) { grid.cellSize = grid.spacing = {}; }, {0, 0}, {0, 0}, {0, 0}},
    };
    // Cells of 100 with gaps of 10 and 20 make steps of 110 and 120. Three columns need 320 of the
    // 330 and a fourth would not fit, so the fifth cell is the second of row two. A single row
    // runs past the right edge, to 440. At the bottom right the block of 210 x 340 shifts by 120
    // and 60, which puts the third cell at 60 + 120 = 180.
    for (const Case& test : cases) {
        SCOPED_TRACE(test.name);
        GameObject& holder = group.AddChild("grid");
        holder.GetTransform().sizeDelta = {330, 400};
        auto& grid = holder.Add<GridLayoutGroup>();
        grid.spacing = {10, 20};
        test.set(grid);
        for (int i = 0; i < 5; i++)
            holder.AddChild("cell");
        engine.Run(1);
        EXPECT_EQ(RectOf(*holder.Children()[2]), (Rect{test.third, grid.cellSize}));
        EXPECT_EQ(RectOf(*holder.Children()[4]).min, test.last);
        const Vector2 wanted{grid.WantedSize(Axis::Horizontal).preferred, grid.WantedSize(Axis::Vertical).preferred};
        EXPECT_EQ(wanted, test.wanted);
    }
}

TEST_F(LayoutTest, ShapeIsKeptInAnyParent) {
    struct Case {
        AspectMode mode;
        Vector2 parent, expected;
    };
    const Case cases[] = {
        {AspectMode::FitInParent, {400, 100}, {200, 100}},
        {AspectMode::FitInParent, {100, 400}, {100, 50}},
        {AspectMode::EnvelopeParent, {400, 100}, {400, 200}},
        {AspectMode::EnvelopeParent, {100, 400}, {800, 400}},
        {AspectMode::WidthControlsHeight, {400, 100}, {400, 200}},
        {AspectMode::HeightControlsWidth, {400, 100}, {200, 100}},
    };
    GameObject& child = group.AddChild("child");
    auto& fitter = child.Add<AspectRatioFitter>();
    fitter.aspectRatio = 2;
    // The ratio is width over height. Fitting takes the smaller side as its limit: 400 x 100 holds
    // 200 x 100. Enveloping takes the larger one: 100 x 400 is covered by 800 x 400.
    for (const Case& test : cases) {
        group.GetTransform().sizeDelta = test.parent;
        // One child serves all cases, so it is stretched over the new parent again first;
        // otherwise the size from the last case would be the starting point. The modes in which
        // one side controls the other read that side from here.
        child.GetTransform().Stretch();
        fitter.aspectMode = test.mode;
        fitter.Forget();
        engine.Run(1);
        EXPECT_EQ(child.GetTransform().Size(), test.expected) << static_cast<int>(test.mode);
        // Wherever the size differs from the parent's, the child stays centred on it.
        EXPECT_EQ(child.GetTransform().LocalPosition().Flat(), Vector2()) << static_cast<int>(test.mode);
    }
}

TEST_F(LayoutTest, CanvasFitsItsDesignIntoAScreenOfAnyShape) {
    engine.GetApplication().GetDevice().screen.size = {1440, 1920};
    GameObject& screen = engine.AddObject("screen");
    screen.Add<Canvas>();
    // No frame has run yet: adding the canvas is enough to give the object its size. The later
    // change of the screen is picked up by a frame.
    EXPECT_EQ(screen.GetTransform().Size(), (Vector2{1440, 1920}));
    GameObject& inner = screen.AddChild("inner");
    inner.GetTransform().sizeDelta = {100, 100};
    // A canvas inside another one keeps the size it was given and does not take that of the
    // screen.
    inner.Add<Canvas>();
    engine.GetApplication().GetDevice().screen.size = {540, 1200};
    engine.Run(1);
    // One scale of 0.5 serves both axes: 540 / 0.5 = 1080 and 1200 / 0.5 = 2400, so nothing is
    // distorted. The position is the middle of the screen in its own pixels.
    EXPECT_EQ(screen.GetTransform().Size(), (Vector2{1080, 2400}));
    EXPECT_EQ(screen.GetTransform().Position(), (Vector3{270, 600, 0}));
    EXPECT_EQ(inner.GetTransform().Size(), (Vector2{100, 100}));
}

TEST(SceneLayout, IsThereWhenTheSceneWakes) {
    TypeTable types;
    AddToolkitTypes(types);
    types.Add<Screen>();
    Content content;
    content.Add("styles.json", R"({"holders": {"sceneObject": {}}})");
    // The scene names only the column; the two texts come from the fields of Screen.
    content.Add("scenes/Screen.json",
                R"({"component": "Screen", "sceneObject.add": {"VerticalLayoutGroup": {"spacing": 100}}})");
    TestEngine game(types, content);
    game.GetApplication().GetScenes().Load("Screen");
    game.Run(1);
    const Screen& screen = *game.GetApplication().FindAll<Screen>().front();
    // The two empty texts are equally high, so from one to the other it is the spacing plus one
    // height. The value was stored in Awake, which proves that the column was laid out before.
    EXPECT_FLOAT_EQ(screen.distance, 100 + screen.first->GetTransform().Size().y);
}

}
