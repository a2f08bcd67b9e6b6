#include "assets/AssetHolderRoot.hpp"
#include "assets/ScreenHolders.hpp"
#include "assets/sound/ProductionBgmPlayers.hpp"
#include "engine/sound/Sound.hpp"
#include "support/client/SmallGame.hpp"

#include <gtest/gtest.h>

namespace {

TEST(PictureHolder, BringsThePicturesThatScreensNameByNumber) {
    SmallGame game;
    AssetHolderRoot& assets = *AssetHolderRoot::Instance();
    ScreenHolders& screens = *ScreenHolders::Instance();
    using enum MissionHolder::BannerType;
    int answers = 0;
    const Callback onFinish = Free([&answers] { answers++; });
    assets.gachaHolder->AddTopSprite(2, onFinish);
    assets.gachaHolder->AddTopSprite(3, onFinish);
    assets.missionHolder->AddBannerData(1, MissionListLarge, onFinish);
    assets.shopHolder->AddAsset("package_1", onFinish);
    assets.shopHolder->AddAsset("nothing", onFinish);
    screens.honorHolder->AddFrame(20, onFinish);
    screens.onePicHolder->AddAsset(7, onFinish);
    assets.ExchangeShopHolder->AddMedalBanner("medals", onFinish);
    assets.gachaHolder->AddWordSprite(GachaHolder::Words::Tap, onFinish);
    ASSERT_TRUE(game.RunUntil([&] { return answers == 9; }));
    EXPECT_EQ(assets.gachaHolder->GetTopSprite(2), "ui/texture/creative/gasha_top_00002");
    EXPECT_EQ(assets.gachaHolder->GetTopSprite(3), "ui/texture/creative/gasha_top_00003");
    EXPECT_EQ(assets.gachaHolder->GetWordSprite(GachaHolder::Words::Tap), "ui/texture/gasha_text_tap");
    EXPECT_EQ(assets.missionHolder->GetBannerData(1, MissionListLarge),
              "ui/texture/localize/mission/wba_missiontype0001");
    EXPECT_EQ(assets.missionHolder->GetBannerData(1, MissionListSmall), "");
    EXPECT_EQ(assets.shopHolder->GetAsset("package_1"), "ui/texture/creative/package_1");
    EXPECT_EQ(assets.shopHolder->GetAsset("nothing"), "");
    EXPECT_EQ(assets.ExchangeShopHolder->GetMedalBanner("medals"), "ui/texture/localize/medals");
    const Image& alone = screens.onePicHolder->InstantiatePrefab(game.AddObject("place"), 7);
    for (const std::string& shared : {screens.honorHolder->GetFrame(20), alone.sprite})
        EXPECT_TRUE(Asset<Sprite>::Load(shared)->texture) << shared; // from a sheet of the app, or of another bundle
    EXPECT_EQ(game.Log().size(), 2U);                                // both tell of what isn't there

    assets.gachaHolder->DisposeAll(true);
    EXPECT_EQ(assets.gachaHolder->GetTopSprite(2), "");
}

TEST(EventBannerHolder, TakesAnotherPictureUnderAnOldNumber) {
    SmallGame game;
    const Ref<EventBannerHolder> banners = AssetHolderRoot::Instance()->eventBannerHolder;
    for (const std::string name : {"package_1", "event_60", "event_60"}) {
        bool isDone = false;
        banners->AddBannerAsset(5, name, Free([&isDone] { isDone = true; }));
        ASSERT_TRUE(game.RunUntil([&isDone] { return isDone; }));
        EXPECT_EQ(banners->Getsprite(5), "ui/texture/creative/" + name);
    }
}

/// Those of the story, of draws and of a new rank.
TEST(ProductionHolders, FilmsBringTheirActorsAndWhatThosePlay) {
    SmallGame game;
    const Ref<DemoHolder> demos = ScreenHolders::Instance()->demoHolder;
    const Ref<RankupHolder> ranks = ScreenHolders::Instance()->rankupHolder;
    const Ref<GachaHolder> draws = AssetHolderRoot::Instance()->gachaHolder;
    int answers = 0;
    const Callback onFinish = Free([&answers] { answers++; });
    constexpr std::array FILMS{1, 2, 5};
    for (const std::int32_t id : FILMS)
        demos->AddAsset(id, onFinish);
    draws->AddProductionData(0, onFinish);
    ranks->AddAsset(0, onFinish);
    ASSERT_TRUE(game.RunUntil([&] { return answers == 5; }));

    const auto expectActor = [](const ProductionCharacter& actor) {
        EXPECT_FALSE(actor.model->formModelOrder.at(0).bodyModelList->models.empty());
        EXPECT_TRUE(actor.orvelDocuments.at(0)->Unpack()->Find("Production"));
    };
    for (const std::int32_t id : FILMS)
        for (const ProductionCharacter& actor : demos->GetAsset(id)->characters)
            expectActor(actor);
    expectActor(draws->GetProductionData(0)->characters.at(0));
    EXPECT_TRUE(ranks->GetAsset(0)->orvelDocuments.at(0)->Unpack()->Find("Production"));
    EXPECT_EQ(game.Log(), std::vector<std::string>());
}

TEST(DemoProductionBgmPlayer, PlaysTheMusicThatTheFilmNames) {
    SmallGame game;
    const Ref<DemoHolder> demos = ScreenHolders::Instance()->demoHolder;
    demos->AddAsset(1, {});
    ASSERT_TRUE(game.RunUntil([&demos] { return demos->GetAsset(1) != nullptr; }));
    const std::string sheet = demos->GetAsset(1)->bgmCueSheet;
    GameObject& object = game.AddObject("music");
    object.Add<CueSource>();
    auto& player = object.Add<DemoProductionBgmPlayer>();
    player.Setup(sheet);
    game.Run(1);
    player.Play();
    EXPECT_FALSE(player.IsPlayingBGM()) << "nobody has brought the sheet yet";
    const RoutineHandle download = player.StartCoroutine(AssetHolderRoot::Instance()->AddCueSheetProc(sheet, true));
    ASSERT_TRUE(game.RunUntil([&download] { return !download->KeepWaiting(); }));
    player.Play();
    game.RunSeconds(1);
    EXPECT_TRUE(player.IsPlayingBGM());
    player.StopSoundAll(false);
    game.RunSeconds(1);
    EXPECT_FALSE(player.IsPlayingBGM());
}

TEST(GachaBgmPlayer, BeginsAnewAndFollowsTheFilmToItsEnd) {
    SmallGame game;
    AssetHolderRoot& assets = *AssetHolderRoot::Instance();
    const std::string sheet = GachaBgmPlayer::SHEET;
    int answers = 0;
    for (const std::string& file : {sheet, sheet + "_awb"})
        assets.StartCoroutine(assets.StreamingLoading(file, Free([&answers] { answers++; })));
    ASSERT_TRUE(game.RunUntil([&answers] { return answers == 2; }));
    GameObject& object = game.AddObject("music");
    object.Add<CueSource>();
    auto& player = object.Add<GachaBgmPlayer>();
    player.Initialize();
    game.Run(1);
    const auto count = [&] {
        return std::ranges::count(game.GetApplication().GetSound().Sounding(), sheet, &SoundingCue::cueSheetName);
    };
    player.Play();
    player.Play();
    game.RunSeconds(2);
    EXPECT_EQ(count(), 1);
    player.SetNextBlockIndex(3); // the only one that isn't repeated
    game.RunSeconds(30);
    EXPECT_EQ(count(), 0);
}

}
