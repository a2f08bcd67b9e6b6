#include "content/Tales.hpp"
#include "engine/format/Languages.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

namespace {

struct Writer {
    Content content{CONTENT_FOLDER};
    TaleWords words{content};

    Tale Write(const std::string& text) const { return ReadTale(words, "00000007", text); }
};

TEST(Tales, AreReadAsTheyAreWritten) {
    const Tale tale = Writer().Write("# A remark\n\n"
                                     "> place st_meadow\n"
                                     "> name \"Larkfield Meadow\"\n"
                                     "> enter aki their far left happy time=2\n"
                                     "> speakers aki, Juna\n"
                                     "> music calm\n"
                                     "> TweenGui Arg1=aki Arg2=Shake\n"
                                     "> panel play post FadeIn time=2\n"
                                     "> shake\n"
                                     "Aki: And inside?\n"
                                     "Juna (sly, gasp): I saw it first!\n"
                                     ": Knock. Knock.\n");
    std::vector<std::string> rows;
    for (const AdvRow& row : tale.book) {
        rows.push_back(row.command);
        for (const auto& [column, value] : row.columns)
            rows.back() += ' ' + column + '=' + (value.starts_with("DEM_") ? "…" : value);
    }
    EXPECT_EQ(rows, (std::vector<std::string>{
                        "Label Arg1=00000007",
                        "SetBg Arg1=st_meadow",
                        "Place Arg1=…",
                        "Character Arg1=chr_0001_aki Arg2=happy Arg3=OtherLeftEnd Arg6=2",
                        "SetTalkCharacter Arg1=chr_0001_aki,chr_0010_juna",
                        "StopSound Arg2=1",
                        "PlaySound Arg1=calm Arg2=1",
                        "TweenGui Arg1=chr_0001_aki Arg2=Shake",
                        "CutinPlay Arg1=post Arg2=FadeIn Arg3=2",
                        "Text Arg1=chr_0001_aki Arg2=#SHAKE# Text=… Voice=20",
                        "Character Arg1=chr_0010_juna Arg2=sly",
                        "Text Arg1=chr_0010_juna Arg2= Text=… Voice=23",
                        "Text Arg2=Narration Text=…",
                    }));
    EXPECT_EQ(tale.needs.bgs, std::set<std::string>{"st_meadow"});
    EXPECT_EQ(tale.needs.bgmSheets, std::set<std::string>{"bgm_story"});
    EXPECT_EQ(tale.needs.characters, (std::set<std::string>{"chr_0001_aki", "chr_0010_juna"}));
}

TEST(Tales, SayWhichLineMakesNoSense) {
    Writer writer;
    writer.content.Add("data/demo/production/000000013.json", "{}");
    const std::pair<const char*, const char*> cases[]{
        {"> dance aki", "no direction"},
        {"> closer", "closer who:Arg1"}, // what it could be
        {"> wait soon", "no number"},
        {"> enter zoe left", "nobody is called zoe"},
        {"> enter aki above", "no layer above, only far left, "},
        {"> sound moo", "no sound moo"},
        {"> place st_moon", "no place st_moon"},
        {"> film 99", "no film 99"},
        {"> closer aki near", "near is no vector"},
        {"> dim #FF00", "no colour #FF00"},
        {"> guide 9", "no guide 9"},
        {"> until Hme", "no screen Hme"},
        {"> point at Hme/sceneObject/Shop", "no control Hme"},
        {"> TweenGui Arg1=post Arg2=MovTo", "no movement MovTo, only MoveTo, "},
        {"> wait 1 then=Nowait", "no then Nowait, only NoWait"},
        {"> film 13", "bundles.json"}, // it is there, but nobody would get it
        {"> feel aki door", "no mark door"},
        {"> panel play post FadeAway", "no animation FadeAway"},
        {"> panel set post Spaceing 8", "no layout Spaceing"},
        {"> jump nowhere", "nowhere"},
        {"= 00000007", "already"}, // the scene's own
        {"> leave aki if=known", "only a jump"},
        {"> shout", "nobody says anything after it"},
        {"Aki (green): And inside?", "no face green"},
        {"Aki: Nobody has translated this.", "no translation"},
        {"Nobody says this", "colon"},
    };
    for (const auto& [line, complaint] : cases)
        try {
            writer.Write(": Knock. Knock.\n" + std::string(line));
            ADD_FAILURE() << line;
        } catch (const std::exception& error) {
            const std::string said = error.what();
            EXPECT_NE(said.find(complaint), std::string::npos) << said;
            EXPECT_EQ(said.find("line 2: "), 0U) << said;
        }
}

TEST(Tales, TellAllThatMakesNoSenseAtOnce) {
    Content content(CONTENT_FOLDER);
    content.Add("tales/00000060.txt", "> leave zoe\n: Knock. Knock.\nAki: Which knock?");
    content.Add("tales/00000061.txt", "Nobody says this");
    try {
        AddTales(content);
        ADD_FAILURE();
    } catch (const std::exception& error) {
        EXPECT_STREQ(error.what(), "tales/00000060.txt, line 1: nobody is called zoe\n"
                                   "tales/00000060.txt, line 3: no translation of \"Which knock?\"\n"
                                   "tales/00000061.txt, line 1: nobody says this, so it needs a colon before it");
    }
}

TEST(Tales, FitIntoTheirWindow) {
    Content content(CONTENT_FOLDER);
    std::string text(120, 'a'), languages;
    for (const std::string& language : Languages::Codes())
        languages +=
            (languages.empty() ? "\"" : ", \"") + language + "\": \"" + (language == "es" ? text : "short") + '"';
    content.Add("texts/DEM.json", "{\"DEM_0001\": {" + languages + "}}");
    EXPECT_THROW(ReadTale(TaleWords(content), "1", ": short"), std::runtime_error);
}

}
