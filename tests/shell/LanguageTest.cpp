#include "assets/AssetHolderRoot.hpp"
#include "content/WrittenTables.hpp"
#include "data/UserDataRoot.hpp"
#include "engine/assets/AssetSource.hpp"
#include "engine/format/Languages.hpp"
#include "engine/loading/WrittenTexts.hpp"
#include "engine/ui/Sprite.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/ContentFolder.hpp"

#include <gtest/gtest.h>

namespace {

TEST(LanguageMasterData, TheAppBringsOnlyWhatTheStartSays) {
    TestGame game;
    const auto& text = LanguageMasterData::GetLocalizeText;
    EXPECT_EQ(text("GEN_1001", {}), "再試行");
    game.Speak(Language::Portuguese);
    EXPECT_EQ(text("CMN_0103", {}), "Sim");
    EXPECT_TRUE(LanguageMasterData::IsLocalizeText("CMN_0103"));
    EXPECT_EQ(AssetHolderRoot::Instance()->commonHolder->GetLocalizeSpriteData()->battleResultSprite.win,
              "words/pt/win");
    EXPECT_EQ(AssetHolderRoot::Instance()->commonHolder->GetLocalizeBattleSpriteData()->announceData.win,
              "battle-words/pt/win");
    AssetHolderRoot::Instance()->commonHolder->SetLocalizeDataInitialize(false);
    EXPECT_EQ(text("GEN_1001", {}), "Tentar de novo");
    EXPECT_EQ(text("CMN_0103", {}), "");
}

/// Also those that no screen shows yet.
TEST(LocalizeSpriteData, EveryLanguageHasAPictureOfEveryWord) {
    TestGame game;
    const CommonHolder& holder = *AssetHolderRoot::Instance()->commonHolder;
    const auto expectPictures = [&game](const auto& words) {
        words.VisitFields(words, [&game](const char*, const auto& set) {
            set.VisitFields(set, [&game](const char* word, const std::string& picture) {
                EXPECT_TRUE(game.GetApplication().GetAssets()->Has(Sprite::FileOf(picture)))
                    << word << " " << int(LanguageMasterData::ViewLanguage());
            });
        });
    };
    for (const Language language : Languages::All()) {
        game.Speak(language);
        expectPictures(*holder.GetLocalizeSpriteData());
        expectPictures(*holder.GetLocalizeBattleSpriteData());
    }
}

TEST(LanguageMasterData, IdWithoutATextIsShownAndLoggedOnce) {
    SmallGame game;
    for (const char* const text : {"XYZ_0001", "XYZ_0001", "CMN_9999", "Not an id"})
        EXPECT_EQ(LanguageMasterData::GetLocalizeText(text), text);
    EXPECT_EQ(game.Log(), (std::vector<std::string>{"LanguageMasterData: no text XYZ_0001",
                                                    "LanguageMasterData: no text CMN_9999"}));
}

TEST(LanguageMasterData, AnyIdMayHaveAText) {
    const SmallGame game;
    UserDataRoot::Instance()->runState.texts.loaded = std::make_shared<Texts>(Texts{{"Gust 1A", "{0} hats"}});
    EXPECT_EQ(LanguageMasterData::GetLocalizeText("Gust 1A", {2}), "2 hats");
}

TEST(LanguageMasterData, WhatNobodyHasTranslatedYetIsEnglish) {
    Content content;
    content.Add("texts/TIT.json",
                R"({"TIT_0001": {"ja": "扉", "en": "Door"}, "TIT_0002": {"en": "Hat", "fr": "Chapeau"}})");
    EXPECT_EQ(ReadTexts(content, "fr", "TIT"), (Texts{{"TIT_0001", "Door"}, {"TIT_0002", "Chapeau"}}));
}

TEST(LanguageMasterData, EveryLanguageHasEveryText) {
    const Content content(CONTENT_FOLDER);
    for (const std::string& prefix : TextBeginnings(content)) {
        for (auto [id, languages] : WrittenTexts(content, prefix)) {
            EXPECT_EQ(id.substr(0, id.rfind('_')), prefix) << "is looked for in another file";
            for (const std::string& language : Languages::Codes()) {
                const std::string& text = languages[language];
                EXPECT_NE(text, "") << language << " " << id;
                for (const char* placeholder : {"{0", "{1", "{2", "{3"})
                    EXPECT_EQ(text.find(placeholder) == text.npos, languages["en"].find(placeholder) == text.npos)
                        << placeholder << " " << language << " " << id;
            }
        }
    }
}

}
