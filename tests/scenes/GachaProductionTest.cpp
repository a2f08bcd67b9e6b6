#include "scenes/gacha/GachaProduction.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "devtools/GachaProductionOrvel.hpp"
#include "engine/device/Device.hpp"
#include "engine/sound/Sound.hpp"
#include "graphics/illustration/Painting.hpp"
#include "support/client/DataBase.hpp"
#include "support/client/TestGame.hpp"
#include "support/engine/Finger.hpp"

#include <gtest/gtest.h>

namespace {

constexpr std::int32_t VETERAN = 1, LEGEND = 12;

/// Somebody has drawn these characters.
struct DrawnCharacters : TestGame {
    static constexpr const char* AT_HOME = "vo_0012_lia"; // who greets the player there

    GachaProduction* scene;
    Finger finger{*this};

    explicit DrawnCharacters(const std::vector<std::int32_t>& characters) {
        LoadWrittenTables(*DataBaseRoot::Instance()->MasterData);
        Speak(Language::English);
        ItemParameter& gains = *UserDataRoot::Instance()->itemParameter;
        gains.ResetItemInsList(ItemParameter::TAG_GASHA_REWARD);
        for (const std::int32_t id : characters) {
            Zephyk::Api::RewardResult reward{.item = {3, id, 30}};
            reward.itemInsList = {{.itemType = 3, .itemId = id, .itemNum = 30, .itemVar = 30, .realVar = 30}};
            gains.UpdateItemInsList(ItemParameter::TAG_GASHA_REWARD, reward);
        }
        AssetHolderRoot& assets = *AssetHolderRoot::Instance();
        const RoutineHandle voice = assets.StartCoroutine(assets.AddCueSheetProc(AT_HOME, false));
        RunUntil([&voice] { return !voice->KeepWaiting(); });
        TapTo(GachaProduction::TAG);
        RunUntil([this] {
            scene = dynamic_cast<GachaProduction*>(ActiveScene().Get());
            return scene && scene->manager->isPlaying();
        });
    }

    void Touch() {
        finger.Press(GetApplication().GetDevice().screen.size * 0.5f);
        finger.Release();
    }
    std::int32_t Wind() const { return scene->manager->GetGimicParamValue(GachaProductionManager::KEY_RENDA); }
};

TEST(GachaProduction, NeverPromisesMoreThanWhatComes) {
    const DrawnCharacters game({VETERAN});
    for (const Rarity best : {Rarity::Hero, Rarity::Extreme, Rarity::Sparking}) {
        std::set<std::int32_t> shown;
        for (int i = 0; i < 60; i++) {
            game.scene->manager->DecideGimicParams(best);
            shown.insert(game.scene->manager->GetGimicParamValue(GachaProductionManager::KEY_GRADE_UP));
        }
        EXPECT_EQ(*shown.rbegin(), std::int32_t(best));
    }
}

TEST(GachaProduction, WindRisesWithTapsAndLiesDownWithoutThem) {
    DrawnCharacters game({LEGEND});
    game.RunSeconds(1.5);
    for (int tap = 0; tap < 12; tap++)
        game.Touch();
    EXPECT_EQ(game.Wind(), 2);
    game.RunSeconds(1.6);
    EXPECT_LT(game.Wind(), 2);
}

/// Whoever does nothing sees all of it, too. The first skip ends the film, the second one leaves the cards.
TEST(GachaProduction, EndsWithAndWithoutThePlayer) {
    DrawnCharacters game({LEGEND, VETERAN});
    const Ref<GachaProductionManager> film = game.scene->manager;
    game.RunSeconds(30);
    EXPECT_FALSE(film->isPlaying());
    EXPECT_TRUE(game.Shows("Lia"));
    game.finger.Tap(game.scene->skipButton->GetGameObject());
    game.RunSeconds(2);
    EXPECT_NE(CurrentSceneTag(), GachaProduction::TAG);
    EXPECT_TRUE(game.GetApplication().GetSound().HasCueSheet(game.AT_HOME));
    EXPECT_FALSE(game.GetApplication().GetSound().HasCueSheet("vo_0001_aki"));
    EXPECT_EQ(game.Log(), std::vector<std::string>());
}

TEST(GachaProduction, AFriendIsSeenBeforeHisName) {
    DrawnCharacters game({LEGEND});
    game.scene->OnSkip();
    ASSERT_TRUE(game.RunUntil([&game] { return game.scene->cardTop->alpha == 1; }));
    EXPECT_FALSE(Painting(game.scene->cards.front()->GetGameObject(), 1).KeepWaiting());
    game.Run(1);
    const Transform& word = game.scene->rarity->GetTransform();
    EXPECT_EQ(word.localScale.x, 0);
    game.RunSeconds(1);
    EXPECT_EQ(word.localScale.x, 1);
}

/// Between two actions it is seen from elsewhere, and in no light.
TEST(GachaProduction, NobodySeesTheFilmBeforeTheNextFriendComes) {
    DrawnCharacters game({LEGEND, VETERAN});
    const auto& vane = *game.scene->manager->sceneObject->GetInChildren<OrvelEngine>().front();
    game.scene->OnSkip();
    ASSERT_TRUE(game.RunUntil([&game] { return game.scene->tapButton->Active(); }));
    game.Touch();
    ASSERT_TRUE(game.RunUntil([&game] { return game.scene->cardTop->alpha == 0; }));
    EXPECT_NE(vane.GetActionName(), OrvelEngine::IDLE);
}

/// Whoever leaves takes all of it away: with a finger on the screen, after a tap, and after a call from outside, which
/// takes the finger off.
TEST(GachaProduction, LeavesNothingBehind) {
    enum Moment { Beginning, Whirling, Sky, Card };
    enum Before { Held, Tapped, Called };
    constexpr int WHIRL = 49;
    for (const Moment moment : {Beginning, Whirling, Sky, Card})
        for (const Before before : {Held, Tapped, Called}) {
            SCOPED_TRACE(std::to_string(moment) + ", " + std::to_string(before));
            DrawnCharacters game({LEGEND, VETERAN});
            const Ref<GachaProduction> scene = game.scene;
            const auto sounds = [&] {
                std::set<int> cues;
                for (const SoundingCue& cue : game.GetApplication().GetSound().Sounding())
                    if (cue.cueSheetName == GachaProductionManager::SOUND_BANK_SE)
                        cues.insert(cue.cueId);
                return cues;
            };
            game.RunSeconds(1);
            game.finger.Press(game.GetApplication().GetDevice().screen.size * 0.5f);
            if (moment >= Whirling) {
                game.RunSeconds(3);
                game.finger.MoveBy({0, -800}, 30);
                ASSERT_TRUE(game.RunUntil([&] { return sounds().contains(WHIRL); }));
            }
            if (moment >= Sky) {
                game.finger.Release();
                game.RunSeconds(moment == Sky ? 1 : 8);
            }
            if (before == Tapped) {
                game.finger.Release();
                game.Touch();
            }
            if (before == Called) {
                game.GetApplication().Pause(true);
                game.GetApplication().Pause(false);
                game.RunSeconds(0.5);
                EXPECT_FALSE(sounds().contains(WHIRL)) << "nobody holds it";
            }
            while (scene) {
                game.RunUntil([&] { return !scene || scene->skipButton->GetGameObject().Active(); });
                if (scene && scene->MayClose())
                    scene->OnSkip();
                game.RunSeconds(0.5);
                EXPECT_FALSE(sounds().contains(WHIRL));
            }
            game.RunSeconds(1);
            EXPECT_EQ(sounds(), std::set<int>());
            EXPECT_FALSE(GachaProductionManager::IsExist());
            EXPECT_EQ(game.Log(), std::vector<std::string>());
        }
}

/// Somebody new who comes twice is new once, and his letters count together.
TEST(DrawnCharacter, MayComeTwice) {
    const DrawnCharacters game({VETERAN, LEGEND, VETERAN});
    const std::vector<DrawnCharacter> drawn = DrawnCharacter::All();
    ASSERT_EQ(drawn.size(), 3);
    EXPECT_EQ(std::tuple(drawn[0].isNew, drawn[0].isLast), std::tuple(true, false));
    EXPECT_EQ(std::tuple(drawn[1].isNew, drawn[1].isLast, drawn[1].total), std::tuple(true, true, 30));
    EXPECT_EQ(std::tuple(drawn[2].isNew, drawn[2].isLast, drawn[2].total), std::tuple(false, true, 60));
}

/// For whoever writes it.
TEST(GachaProduction, BeginsAnewWithATouch) {
    TestGame game;
    LoadWrittenTables(*DataBaseRoot::Instance()->MasterData);
    const auto& scene = game.GoTo<GachaProductionOrvel>(GachaProductionOrvel::TAG);
    ASSERT_TRUE(game.RunUntil([&] { return scene.manager->isPlaying(); }));
    scene.manager->RequestGachaEnd(true);
    game.RunSeconds(0.5);
    Finger(game).Press({500, 900});
    game.Run(2);
    EXPECT_TRUE(scene.manager->isPlaying());
    EXPECT_EQ(game.Log(), std::vector<std::string>());
}

}
