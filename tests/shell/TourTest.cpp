#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/device/Device.hpp"
#include "scenes/tour/TourButtons.hpp"
#include "scenes/tour/TourDialogs.hpp"
#include "scenes/tour/TourMenu.hpp"
#include "scenes/tour/TourPieces.hpp"
#include "scenes/tour/TourTexts.hpp"
#include "scenes/tour/TourTouch.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "support/client/SmallGame.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/Finger.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <gtest/gtest.h>

#include <filesystem>
#include <set>

namespace {

class TourTest : public testing::Test {
protected:
    TourTest() { // some screens are for him
        UserData& player = Player();
        player.unit.unitInfo.emplace_back(1, 0, 0);
        Mirror::Party::PartyInfo party({});
        party.characters[0].UpdateCharacterId(1, CosmoType::A, Mirror::CLEAR_EQUIP);
        player.party.partyInfo.push_back(party);
    }

    void Tap(const Component& control) {
        finger.Tap(control.GetGameObject());
        game.RunSeconds(0.7);
    }
    /// Every scene file that is a screen of its own, and doesn't lead on by itself.
    static std::vector<std::string> Screens() {
        const std::set<std::string> frame{"Advertising",
                                          "AllAssetBundleDownloader",
                                          "Battle",
                                          "BattleResultStory",
                                          "BeforeBattleLoad",
                                          "CharacterLvupDone",
                                          "DebugMain",
                                          "DemoProduction",
                                          "EmptyScene",
                                          "EventNoticeDemoScene",
                                          "GeneralRoot",
                                          "GetOrRankUp",
                                          "InitialAssetDownload",
                                          "InitialLoad",
                                          "LanguageSelect",
                                          "LanguageSelectFlow",
                                          "LocalizeLoad",
                                          "MainDemoPlay",
                                          "NovirStoryDemo",
                                          "OpeningMovieScene",
                                          "SceneRoot",
                                          "SelectInitDownload",
                                          "SoulBoostBoardScene",
                                          "StoryDetail",
                                          "TitleLoad"};
        std::vector<std::string> screens;
        for (const auto& file : std::filesystem::directory_iterator(std::filesystem::path(CONTENT_FOLDER) / "scenes"))
            if (const std::string tag = file.path().stem();
                !tag.ends_with("Dialog") && !tag.ends_with("Popup") && !frame.contains(tag))
                screens.push_back(tag);
        return screens;
    }
    void CheckTexts() {
        constexpr float READABLE = 0.6f;
        for (const TextExpansion* const text : game.GetApplication().FindAll<TextExpansion>()) {
            if (text->text == text->GetGameObject().Name())
                continue; // its screen fills it in once it knows what to show
            text->TextSizeCheck();
            EXPECT_GE(text->GetTransform().localScale.x, READABLE)
                << text->GetGameObject().GetScene().Name() << "/" << text->GetGameObject().Name() << ": " << text->text;
        }
    }

    TemporaryFolder folder; // some screens save what the player has seen
    SmallGame game;
    Finger finger{game};
};

TEST_F(TourTest, EveryTextHasItsRoomInEveryLanguage) {
    game.GetApplication().GetDevice().dataFolder = folder.Path();
    for (const Language language : Languages::All()) {
        game.Speak(language);
        for (const std::string& tag : Screens()) {
            TapTo(tag);
            game.RunSeconds(1);
            ASSERT_TRUE(game.RunUntil([] { return bool(ActiveScene()); })) << tag;
            CheckTexts();
            for (int i = 0; i < 5 && PiledScene(); i++)
                game.PressBackKey(); // it had something to tell
        }
        for (const Ref<ButtonExpansion>& opener : game.GoTo<TourDialogs>("TourDialogs").openers) {
            opener->OnForceClick();
            const auto mayClose = [] {
                const Ref<SceneBase> dialog = PiledScene();
                return dialog && dialog->MayClose();
            };
            ASSERT_TRUE(game.RunUntil(mayClose));
            CheckTexts();
            game.PressBackKey();
            ASSERT_TRUE(game.RunUntil([] { return !PiledScene(); })) << CurrentSceneTag();
        }
        ASSERT_EQ(game.Log(), std::vector<std::string>{}) << int(language);
    }
}

TEST_F(TourTest, ButtonsOfAllKindsAnswer) {
    game.Speak(Language::English);
    auto& page = game.GoTo<TourButtons>("TourButtons");
    Tap(*page.plain);
    Tap(*page.simple);
    EXPECT_TRUE(game.Shows("Taps: 2"));
    finger.Hold(page.plain->GetGameObject(), 1);
    EXPECT_TRUE(game.Shows("Held down"));
    Tap(*page.tabs->tabButtons[1]);
    EXPECT_THROW(Tap(*page.plain), std::runtime_error) << "its sheet is hidden";
    Tap(*page.decide->button);
    EXPECT_TRUE(game.Shows("It is decided"));
    Tap(*page.toggle->offEnactiveButton);
    EXPECT_FALSE(page.decide->effect.front()->Active());
    Tap(*page.toggle->onEnactiveButton);
    EXPECT_TRUE(page.decide->effect.front()->Active());
    for (int tap = 0; tap < 3; tap++)
        Tap(*page.menuButton);
    EXPECT_TRUE(game.Shows("99+"));
}

TEST_F(TourTest, PartsThatWaitForAScreenCanBeTouched) {
    game.Speak(Language::English);
    auto& page = game.GoTo<TourPieces>("TourPieces");
    EXPECT_TRUE(game.Shows("Free") && game.Shows("38400"));
    Tap(*page.step);
    EXPECT_EQ(page.matching->animator->NowState(), "enemy");
    const float& size = page.presents[2]->itemIcon->GetTransform().localScale.x;
    const float before = size;
    EXPECT_LT(before, 1);
    Tap(*page.presents[2]->itemIcon);
    EXPECT_FLOAT_EQ(size, before) << "a button that was tapped keeps its size";
    EXPECT_TRUE(page.days[2]->getMark->GetGameObject().Active());
    finger.Press(page.hold->GetGameObject());
    game.Run(2);
    EXPECT_TRUE(game.ShowsNow("Held down"));
    finger.Release();
    game.Run(2);
    EXPECT_FALSE(game.ShowsNow("Held down"));
    EXPECT_TRUE(game.ShowsNow("Taps: 1"));
    Tap(*page.items[1]->itemIcon);
    EXPECT_EQ(CurrentSceneTag(), "ItemDetailDialog");
}

TEST_F(TourTest, ButtonSwitchedOffUnderAFingerComesBackReleased) {
    const ButtonExpansion& button = *game.GoTo<TourButtons>("TourButtons").plain;
    finger.Press(button.GetGameObject());
    game.RunSeconds(0.1);
    EXPECT_LT(button.GetTransform().localScale.x, 1);
    button.GetGameObject().SetActive(false);
    finger.Release();
    button.GetGameObject().SetActive(true);
    game.RunSeconds(0.1);
    EXPECT_FALSE(button.IsPress());
    EXPECT_EQ(button.GetTransform().localScale.x, 1);
}

TEST_F(TourTest, LockedButtonStillLooksLockedAfterATap) {
    const auto& page = game.GoTo<TourButtons>("TourButtons");
    const float& alpha = page.locked->GetGameObject().Get<CanvasGroup>()->alpha;
    Tap(*page.lock);
    Tap(*page.locked);
    EXPECT_LT(alpha, 1);
    Tap(*page.lock);
    EXPECT_EQ(alpha, 1);
}

TEST_F(TourTest, LanguageChangesAtOnce) {
    auto& page = game.GoTo<TourTexts>("TourTexts");
    EXPECT_TRUE(game.Shows("数える"));
    Tap(*page.languages[3]);
    EXPECT_EQ(page.gold->script, FontScript::TraditionalChinese);
    Tap(*page.languages[4]);
    EXPECT_EQ(page.gold->script, FontScript::Japanese);
    EXPECT_TRUE(game.Shows("Contar") && game.Shows("Textos e idiomas")) << "on the page and around it";
    Tap(*page.countButton);
    game.RunSeconds(1);
    EXPECT_TRUE(game.Shows("9.999.999.999")) << page.count->text->text;
}

TEST_F(TourTest, CardTurnsWithAFlick) {
    auto& page = game.GoTo<TourTouch>("TourTouch");
    finger.Swipe(page.card->GetGameObject(), {-150, 10});
    EXPECT_EQ(page.cardText->text, "2");
    finger.Swipe(page.card->GetGameObject(), {10, 150});
    EXPECT_EQ(page.cardText->text, "2") << "only to the sides";
    finger.Swipe(page.card->GetGameObject(), {150, 10});
    EXPECT_EQ(page.cardText->text, "1");
    Tap(*page.pad);
    EXPECT_FALSE(page.cursor->IsActive());
}

/// Slides in from the right, waits, leaves to the left, and comes again.
TEST_F(TourTest, TickerRunsThroughItsWindow) {
    auto& page = game.GoTo<TourMenu>("Tour");
    const TextAnounce& ticker = *page.ticker->anounce;
    const Transform& text = ticker.textImage->GetTransform();
    const auto left = [&text] { return text.LocalToWorld().Point(text.LocalRect().min).x; };
    const float window = ticker.maskRect->LocalToWorld().Point(ticker.maskRect->LocalRect().min).x;
    page.ticker->Reset();
    page.ticker->Play("Short");
    game.RunSeconds(0.75);
    EXPECT_GT(left(), window + 100);
    game.RunSeconds(0.5);
    EXPECT_NEAR(left(), window, 1);
    game.RunSeconds(0.8);
    EXPECT_LT(left(), window - 20);
    game.RunSeconds(1);
    EXPECT_GT(left(), window - 200) << "it has come again";

    game.GoTo("Morning");
    EXPECT_FALSE(game.ShowsNow("Short"));
    EXPECT_FALSE(game.Log().size()) << game.Log().front();
}

}
