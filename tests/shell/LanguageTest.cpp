#include "assets/LanguageMasterData.hpp"
#include "engine/records/Records.hpp"
#include "support/engine/TestEngine.hpp"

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
    EXPECT_EQ(LanguageMasterData::GetLocalizeText("XYZ_0001"), "XYZ_0001");
}

TEST(LanguageMasterData, EveryLanguageHasEveryText) {
    const Content content(CONTENT_FOLDER);
    const auto read = [&content](const std::string& language) {
        return FromJsonText<Texts>(content.Read("texts/" + language + ".json"));
    };
    for (const char* language : {"ja", "fr", "zh", "pt", "es"}) {
        const Texts texts = read(language);
        for (const auto& [id, text] : read("en")) {
            ASSERT_TRUE(texts.contains(id)) << language << " " << id;
            EXPECT_EQ(text.find("{0}") == text.npos, texts.at(id).find("{0}") == text.npos) << language << " " << id;
        }
    }
}

}
