#include "assets/LanguageMasterData.hpp"
#include "content/WrittenTables.hpp"
#include "engine/device/Device.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

namespace {

using Texts = std::map<std::string, std::string>;

TEST(LanguageMasterData, FollowsTheDevice) {
    TestEngine engine({}, Content(CONTENT_FOLDER));
    std::string& culture = engine.GetApplication().GetDevice().culture;
    for (const auto& [name, yes] : Texts{{"ja-JP", "はい"}, {"pt-BR", "Sim"}, {"zh-TW", "是"}, {"sv-SE", "Yes"}}) {
        culture = name;
        EXPECT_EQ(LanguageMasterData::GetLocalizeText("CMN_0103"), yes) << name;
    }
}

TEST(LanguageMasterData, IdWithoutATextIsShownAndLoggedOnce) {
    SmallGame game;
    for (const char* const text : {"XYZ_0001", "XYZ_0001", "CMN_9999", "Not an id"})
        EXPECT_EQ(LanguageMasterData::GetLocalizeText(text), text);
    EXPECT_EQ(game.Log(), (std::vector<std::string>{"LanguageMasterData: no text XYZ_0001",
                                                    "LanguageMasterData: no text CMN_9999"}));
}

TEST(LanguageMasterData, EveryLanguageHasEveryText) {
    const Content content(CONTENT_FOLDER);
    std::vector<std::string> prefixes = content.NamesIn("texts");
    prefixes.push_back("BTL"); // all of them stand in the sheets of places
    for (const std::string& prefix : prefixes) {
        for (const auto& [id, languages] : WrittenTexts(content, prefix)) {
            EXPECT_EQ(id.substr(0, id.rfind('_')), prefix) << "is looked for in another file";
            for (const char* language : {"ja", "en", "fr", "zh", "pt", "es"}) {
                ASSERT_TRUE(languages.contains(language)) << language << " " << id;
                const std::string& text = languages.at(language);
                EXPECT_NE(text, "") << language << " " << id;
                for (const char* placeholder : {"{0", "{1", "{2", "{3"})
                    EXPECT_EQ(text.find(placeholder) == text.npos, languages.at("en").find(placeholder) == text.npos)
                        << placeholder << " " << language << " " << id;
            }
        }
    }
}

}
