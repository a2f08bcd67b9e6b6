#include "engine/text/TextLayout.hpp"
#include "engine/text/Utf8.hpp"

#include <gtest/gtest.h>

namespace {

std::vector<std::string> LinesOf(const std::string& text, float width, FontScript script = FontScript::Japanese) {
    const Font& font = Font::Of(script);
    const TextLayout layout(font, {{.text = text, .size = 100, .color = {}}}, width);
    const std::vector<ShapedGlyph> shaped = font.Shape(text);
    std::vector<std::string> lines;
    std::size_t start = 0, glyph = 0;
    for (const TextLine& line : layout.Lines()) {
        glyph += line.glyphCount;
        if (glyph < shaped.size() && text[shaped[glyph].textOffset] == '\n')
            glyph++;
        const std::size_t end = glyph < shaped.size() ? shaped[glyph].textOffset : text.size();
        lines.push_back(text.substr(start, end - start));
        start = end;
    }
    return lines;
}

float WidthAt(float size) {
    return TextLayout(Font::Of(FontScript::Japanese), {{.text = "Level 120 レベル", .size = size, .color = {}}})
        .Size()
        .x;
}

TEST(TextLayout, HasTheSameProportionsAtEverySize) {
    EXPECT_GT(WidthAt(10), 60);
    for (const float size : {13.0f, 27.5f, 400.0f})
        EXPECT_NEAR(WidthAt(size) / size, WidthAt(10) / 10, 0.001f);
}

TEST(TextLayout, BreaksLinesAsEachLanguageDoes) {
    struct Case {
        std::string text;
        float width;
        std::vector<std::string> lines;
    };
    const std::vector<Case> cases{
        {"one two three", 500, {"one two ", "three"}},
        {"Évènement spécial", 560, {"Évènement ", "spécial"}},
        {"Ele disse « não »", 700, {"Ele disse ", "« não »"}}, // quotation marks keep their spaces
        {"Dégât -50 !", 400, {"Dégât ", "-50 !"}},
        {"a「b」 ok", 10000, {"a「b」 ok"}},
        {"日本語の文章", 310, {"日本語", "の文章"}},
        {"日本語。文章", 310, {"日本", "語。文", "章"}}, // a full stop never begins a line
        {"日本「語文」", 310, {"日本", "「語", "文」"}}, // an opening bracket never ends one
        {"獲得經驗值，繼續", 510, {"獲得經驗", "值，繼續"}},
        {"三位夥伴上場分享風力。", 910, {"三位夥伴上場分享", "風力。"}}, // no sign stands alone at the end
        {"extraordinary", 360, {"extraor", "dinary"}},                   // broken only because nothing else helps
        {"i WWWWWWWW", 600, {"i ", "WWWWWW", "WW"}}, // nor is what moves to the next line ever longer than it
        {"  extraordinary", 405, {"  extraor", "dinary"}},
        {"a\n\nb", 300, {"a\n", "\n", "b"}},
    };
    for (const auto& [text, width, lines] : cases)
        EXPECT_EQ(LinesOf(text, width), lines) << text;
}

TEST(TextLayout, LinesLieUnderEachOtherAndAlign) {
    const TextLayout layout(Font::Of(FontScript::Japanese), {{.text = "wide line\ni", .size = 100, .color = {}}},
                            TextLayout::NO_LIMIT, 1.5f, 1);
    ASSERT_EQ(layout.Lines().size(), 2U);
    EXPECT_FLOAT_EQ(layout.Lines()[1].top, layout.Lines()[0].height * 1.5f);
    const PlacedGlyph& last = layout.Glyphs().back();
    EXPECT_NEAR(last.position.x, layout.Size().x - layout.Lines()[1].width, 0.01f);
    EXPECT_LT(last.position.y, layout.Glyphs().front().position.y);
}

TEST(TextLayout, ControlCharactersAreNotSeen) {
    const auto sizeOf = [](const char* text) {
        return TextLayout(Font::Of(FontScript::Japanese), {{.text = text, .size = 100, .color = {}}}).Size();
    };
    EXPECT_EQ(sizeOf("one\r\ntwo\x01"), sizeOf("one\ntwo"));
    EXPECT_EQ(sizeOf("one\ttwo"), sizeOf("one two"));
}

/// Players give themselves such names.
TEST(Font, TakesWhatItLacksFromOthers) {
    struct Case {
        std::string text;
        std::size_t glyphs;
    };
    const std::vector<Case> cases{
        {"Ab1日本한글Яλ", 9}, {"a😀b", 3},  {"👨‍👩‍👧", 1}, {"🇯🇵🇫🇷", 2}, {"👍🏽", 1}, {"สวัสดี", 6},
        {"שלום", 4},          {"مرحبا", 5}, {"a\u0361b", 3},
    };
    for (const auto& [text, count] : cases) {
        const std::vector<ShapedGlyph> glyphs = Font::Of(FontScript::Japanese).Shape(text);
        EXPECT_EQ(glyphs.size(), count) << text;
        for (const ShapedGlyph& glyph : glyphs)
            EXPECT_NE(glyph.glyph, 0U) << text << " shows a box at " << glyph.textOffset;
    }
    const auto hebrew = Font::Of(FontScript::Japanese).Shape("שלום עולם");
    EXPECT_GT(hebrew.front().textOffset, hebrew.back().textOffset) << "is read from the right";
    const auto heart = [](const char* text) { return Font::Of(FontScript::Japanese).Shape(text).front().font; };
    EXPECT_NE(heart("♥\uFE0F"), heart("♥"));
}

TEST(RichText, ReadsTagsInEachOther) {
    const TextRun base{.text = {}, .size = 20, .color = {}};
    const std::vector<TextRun> runs = ParseRichText("a<color=#FF0000>b<size=40>c</size></color><b>d</b>", base);
    ASSERT_EQ(runs.size(), 4U);
    EXPECT_EQ(runs[2].text, "c");
    EXPECT_EQ(runs[2].size, 40);
    EXPECT_EQ(runs[2].color, (Color{1, 0, 0, 1}));
    EXPECT_TRUE(runs[3].isBold);
}

TEST(RichText, ShowsWhatIsNoTag) {
    for (const std::string text :
         {"a < b > c", "<b>open", "<color=nothing>x</color>", "<size=-1>x</size>", "<size=3x>x</size>", "</i>", "<"}) {
        const std::vector<TextRun> runs = ParseRichText(text, {.text = {}, .size = 20, .color = {}});
        ASSERT_EQ(runs.size(), 1U);
        EXPECT_EQ(runs[0].text, text);
    }
}

TEST(RichText, AnyNumberOfTagsIsReadAtOnce) {
    std::string opened, closed;
    for (int i = 0; i < 50'000; i++) {
        opened += "<b>";
        closed += "</b>";
    }
    const TextRun base{.text = {}, .size = 20, .color = {}};
    EXPECT_EQ(ParseRichText(opened + "x" + closed, base).size(), 1U);
    EXPECT_EQ(ParseRichText(opened, base).front().text, opened);
}

TEST(Utf8, CountsUtf16UnitsAndSurvivesNonsense) {
    EXPECT_EQ(CountUtf16Units("aé日😀"), 5U);
    const std::string broken = "a\xF0\x9F\x98z\xFF\xC3";
    EXPECT_EQ(CountUtf16Units(broken), 5U);
    const TextLayout layout(Font::Of(FontScript::Japanese), {{.text = broken, .size = 20, .color = {}}}, 30);
    EXPECT_GT(layout.Size().x, 0);
}

}
