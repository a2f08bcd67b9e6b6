/*
 * Asks a text for its layout right after its fields are written, with no frame run in between, so
 * the answer must already reflect the last write. The fixture puts its texts on objects of one
 * shared engine, and PlacesIn turns a layout into a plain list by which two texts can be compared.
 * The other tests check which lines are dropped and which size best fit picks.
 */
#include "engine/ui/Text.hpp"
#include "engine/core/GameObject.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

#include <functional>

namespace {

class TextTest : public testing::Test {
protected:
    Text& Add(Vector2 size) {
        Text& text = engine.AddObject("text").Add<Text>();
        text.GetTransform().sizeDelta = size;
        return text;
    }

    TestEngine engine;
};

// The layout size and the preferred size go before the glyph positions, so a change that moves no
// glyph can still make two lists differ.
std::vector<Vector2> PlacesIn(const Text& text) {
    std::vector<Vector2> places{
        text.Layout().Size(), {text.WantedSize(Axis::Horizontal).preferred, text.WantedSize(Axis::Vertical).preferred}};
    for (const PlacedGlyph& glyph : text.Layout().Glyphs())
        places.push_back(glyph.position);
    return places;
}

TEST_F(TextTest, MeasuresFollowEachFieldAtOnce) {
    const std::vector<std::function<void(Text&)>> changes{
        [](Text& text) { text.text = "Some <b>words</b> that need\nthree lines"; },
        [](Text& text) { text.fontSize = 31; },
        [](Text& text) { text.lineSpacing = 0.8f; },
        [](Text& text) { text.alignment = TextAnchor::LowerRight; },
        [](Text& text) { text.richText = false; },
        [](Text& text) { text.isBold = true; },
        [](Text& text) { text.GetTransform().sizeDelta = {200, 90}; },
        [](Text& text) { text.verticalOverflow = VerticalOverflow::Truncate; },
        [](Text& text) { text.GetTransform().sizeDelta = {200, 50}; },
        [](Text& text) { text.horizontalOverflow = HorizontalOverflow::Overflow; },
        [](Text& text) { text.bestFit = true; },
        [](Text& text) { text.minFontSize = 14; },
        [](Text& text) { text.horizontalOverflow = HorizontalOverflow::Wrap; },
        [](Text& text) { text.GetTransform().sizeDelta = {900, 300}; },
        [](Text& text) { text.maxFontSize = 50; },
    };
    Text& text = Add({400, 90});
    for (std::size_t i = 0; i < changes.size(); i++) {
        const std::vector<Vector2> before = PlacesIn(text);
        changes[i](text);
        // The long-lived text was measured before this change, while the fresh one gets the same
        // changes before its first measurement, so a difference means that a stale result was
        // kept. The second check needs every change to show, which makes their order matter:
        // minFontSize, for one, comes after bestFit.
        Text& fresh = Add({400, 90});
        for (std::size_t made = 0; made <= i; made++)
            changes[made](fresh);
        EXPECT_EQ(PlacesIn(text), PlacesIn(fresh)) << "change " << i;
        EXPECT_NE(PlacesIn(text), before) << "change " << i;
    }
}

TEST_F(TextTest, LinesBelowTheRectangleAreLeftOut) {
    Text& text = Add({400, 130});
    text.text = "one\ntwo\nthree";
    const float whole = text.WantedSize(Axis::Vertical).preferred;
    EXPECT_EQ(text.Layout().Lines().size(), 3U);
    text.verticalOverflow = VerticalOverflow::Truncate;
    EXPECT_EQ(text.Layout().Lines().size(), 2U);
    // Three glyphs each for "one" and "two". The preferred height still counts the line that was
    // cut.
    EXPECT_EQ(text.Layout().Glyphs().size(), 6U);
    EXPECT_EQ(text.WantedSize(Axis::Vertical).preferred, whole);
    text.GetTransform().sizeDelta = {400, 5};
    EXPECT_EQ(text.Layout().Lines().size(), 1U) << "a text never vanishes";
}

TEST_F(TextTest, BestFitTakesTheLargestSizeThatFits) {
    struct Case {
        const char* text;
        Vector2 room;
        int min, max;
        float size;
    };
    const Case cases[] = {
        {"日本語", {90, 50}, 10, 40, 30},
        {"日本語", {900, 100}, 10, 40, 40},           // no larger than it may
        {"日本語", {9, 9}, 12, 40, 12},               // nor smaller
        {"日本語の文章です", {121, 180}, 10, 80, 40}, // in lines
        {"日本語", {90, 50}, 50, 40, 50},             // limits the wrong way round
    };
    // A glyph here is as wide as its size: three of 30 fill the 90. In the fourth case three of 40
    // take 120 of 121, so eight glyphs need three lines. When the limits cross, the minimum wins.
    for (const auto& [words, room, min, max, size] : cases) {
        Text& text = Add(room);
        text.text = words;
        text.bestFit = true;
        text.minFontSize = min;
        text.maxFontSize = max;
        EXPECT_EQ(text.Layout().Runs().front().size, size) << words << " in " << room.x;
    }
    // The height would allow a larger size if the word were split, so the width has to be what
    // limits it.
    Text& text = Add({200, 1000});
    text.text = "Characters";
    text.bestFit = true;
    text.maxFontSize = 200;
    EXPECT_EQ(text.Layout().Lines().size(), 1U) << "rather small than with a broken word";
}

}
