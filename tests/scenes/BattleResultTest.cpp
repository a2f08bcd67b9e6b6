#include "ScreenTest.hpp"
#include "WonBattle.hpp"
#include "data/ItemParameter.hpp"
#include "data/Nonce.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/StoryGroup.hpp"
#include "data/records/LocalSaveData.hpp"
#include "devtools/BattleDummyForOutgame.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/OnlineFunction.hpp"
#include "scenes/account/ReviewDialog.hpp"
#include "scenes/battle/GetFriendshipRewardDialog.hpp"
#include "scenes/demo/DemoProduction.hpp"
#include "scenes/online/OnlineBattleTop.hpp"
#include "scenes/online/OnlineResultDialog.hpp"
#include "scenes/rewards/DialogItemAcquisitionDialog.hpp"
#include "scenes/rewards/GetOrRankUp.hpp"
#include "scenes/story/StoryList.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Rating.hpp"
#include "support/client/DataBase.hpp"
#include "support/standin/BlockingClient.hpp"

namespace {

class BattleResultTest : public ScreenTest {
protected:
    BattleResultTest() {
        Download();
        Player().tutorialData.state = Mirror::Tutorial::State::FinishedAll;
    }

    BattleResultStory& Win(std::int32_t storyMasterId, bool isPlayDemo = false) {
        WinBattle(storyMasterId, isPlayDemo);
        auto& result = Screen<BattleResultStory>();
        EXPECT_TRUE(game.RunUntil([&] { return result.nextButton->GetGameObject().ActiveInHierarchy(); }));
        game.RunSeconds(1);
        WritePicture();
        return result;
    }
    void BeginRated() {
        const auto wait = [this](const ICommand& request) {
            ASSERT_TRUE(game.RunUntil([&] { return !request->KeepWaiting(); }));
        };
        wait(ClientRequest::GetRatingBattleInfo({}));
        wait(ClientRequest::PlayRatingBattle({.sessionInfo = UserDataRoot::Instance()->sessionInfo,
                                              .enemyUid = 8,
                                              .enemyName = "Bo",
                                              .nonce = NewNonce()}));
        Saves().onlineData.SetSession(UserDataRoot::Instance()->sessionInfo);
    }
    /// Of a battle against another player, who had so many points before. His gains are shown.
    BattleResultStory& EndRated(BattleResultForZephykApi how, std::int32_t points) {
        Change([points](StandIn::Player& player) { player.Get<StandIn::Rating>().points = points; });
        BeginRated();
        TapTo<BattleResultStory>([how](BattleResultStory& scene) { scene.Setup({.isOnline = true, .result = how}); });
        auto& scene = Screen<BattleResultStory>();
        EXPECT_TRUE(game.RunUntil([&] { return scene.nextButton->GetGameObject().ActiveInHierarchy(); }));
        game.RunSeconds(1);
        return scene;
    }
};

TEST_F(BattleResultTest, FriendsBringPresentsAndWhatCantBeCarriedIsSentOn) {
    constexpr std::int32_t BATTLE = 10100400;
    Change([](StandIn::Player& player) {
        player.Get<StandIn::Characters>().Find(2).friendshipPoint = 115;
        for (auto& [item, count] : player.Get<StandIn::Items>().counts)
            if (item.first == master::ItemCategory::GENERIC_MATERIAL || item.first == master::ItemCategory::EXP)
                count = 9999;
        player.Get<StandIn::Presents>() = {};
    });
    const std::int64_t coins = game.world.Get<StandIn::Items>().zeny;
    const BattleResultStory& result = Win(BATTLE);
    constexpr std::int64_t DAY = 86'400'000; // begins anew, which he hears once he has seen it all
    Zephyk::Api::CheckNewDayResponse yesterday;
    yesterday.common.serverTime = Player().login.LastResponseReceiveTime() - DAY;
    Player().login.UpdateNewDayResponse(yesterday);
    Tap(*result.nextButton);
    const auto& thanks = Screen<GetFriendshipRewardDialog>();
    EXPECT_EQ(thanks.rankUpText->text, LanguageMasterData::GetLocalizeText("STR_0615", {0, 1}));
    EXPECT_EQ(thanks.itemIcon->Type(), std::int32_t(master::ItemCategory::ZENY));
    EXPECT_GT(game.world.Get<StandIn::Items>().zeny, coins + 1000);
    game.PressBackKey();
    Tap(*Screen<GetOrRankUp>().buttons[0], 1.5); // for the first victory
    EXPECT_TRUE(ReadGuide());
    EXPECT_EQ(Screen<CommonDialog>().dialogText->text, LanguageMasterData::GetLocalizeText("STR_0700"));
    EXPECT_FALSE(game.world.Get<StandIn::Presents>().waiting.empty());
}

TEST_F(BattleResultTest, TheCardsComeWithTheirFaces) {
    game.GetApplication().GetScenes().unpacksPicturesFirst = true;
    WinBattle(10100400);
    const auto result = [] { return dynamic_cast<const BattleResultStory*>(ActiveScene().Get()); };
    const auto isShown = [](const SceneBase* scene) { return scene && scene->GetSceneState() == SceneState::Wait; };
    ASSERT_TRUE(game.RunUntil([&] { return isShown(result()) && result()->expBlock->GetGameObject().Active(); }));
    const auto pictures = result()->expBlock->GetGameObject().GetInChildren<Image>();
    EXPECT_TRUE(std::ranges::none_of(pictures, [](const Image* picture) { return picture->IsUnpacking(); }));
}

TEST_F(BattleResultTest, EventsBringTheirPointsAndTellWhatFollows) {
    constexpr std::int32_t BATTLE = 60010300, POINTS = 1;
    ChangeRows<StoryGroup>(+[](story_master& battle) { battle.after_story_demo_id = 1230; });
    const std::int64_t before = ItemParameter::GetItemNum(master::ItemCategory::EVENT_POINT, POINTS);
    const BattleResultStory& result = Win(BATTLE, true);
    EXPECT_GT(ItemParameter::GetItemNum(master::ItemCategory::EVENT_POINT, POINTS), before);
    const auto isActive = [](const char* tag) {
        const Ref<SceneBase> scene = ActiveScene(); // none between two
        return scene && scene->SceneTag() == tag;
    };
    Tap(*result.nextButton);
    while (isActive(BattleResultStory::TAG)) {
        const SceneBase& top = *CurrentScene();
        const auto* const dialog = dynamic_cast<const DialogBase*>(&top);
        if (!top.MayClose() || (!dialog && !result.nextButton->GetGameObject().ActiveInHierarchy()))
            game.Run(1);
        else if (!ReadGuide())
            Tap(dialog ? *dialog->buttons.back() : *result.nextButton, 1);
    }
    Tap(*Screen<NovirStoryDemo>().skipButton);
    Tap(*Screen<ReviewDialog>().buttons.back()); // does he like the game?
    EXPECT_TRUE(game.RunUntil([&] { return isActive(DemoProduction::TAG); })) << "the event ends with a film";
    Screen<StoryList>();
}

TEST_F(BattleResultTest, ARatedBattleTellsOfTheRankOnceItHasChanged) {
    using enum BattleResultForZephykApi;
    Change([](StandIn::Player& player) { player.Get<StandIn::Rating>().bestPoints = 0; });
    std::int32_t highest = 0; // of the lowest rank
    while (StandIn::Rating::RankOf(highest + 1) == StandIn::Rating::RankOf(0))
        highest++;
    for (const auto result : {Draw, Win}) {
        const BattleResultStory& scene = EndRated(result, highest);
        const auto hasNext = [&] { return scene.nextButton->GetGameObject().ActiveInHierarchy(); };
        Tap(*scene.nextButton, 2);
        ASSERT_TRUE(game.RunUntil([&] { return hasNext() && scene.scoreBlock->GetGameObject().Active(); }));
        game.RunSeconds(1);
        WritePicture();
        EXPECT_EQ(scene.newRank->Active(), result == Win);
        EXPECT_EQ(scene.totalScore->text->text, result == Win ? "+30 RP" : "0 RP");
        if (result == Win) { // which led to a rank that is new to him
            Tap(*scene.nextButton);
            const auto& reward = Screen<OnlineResultDialog>();
            EXPECT_EQ(reward.messageText->text, Localized("ONL_0501", {OnlineFunction::GetRankName(2)}));
            Tap(*reward.buttons[0]);
            const auto& notice = Screen<CommonDialog>(); // its rewards are among the presents
            EXPECT_EQ(notice.dialogText->text, Localized("STR_0700"));
            Tap(*notice.buttonCenter);
        }
        game.GoTo("Home");
    }
}

TEST_F(BattleResultTest, AFirstDefeatIsNoPageOfZeros) {
    const BattleResultStory& scene = EndRated(BattleResultForZephykApi::Lose, 0);
    const Ref<GameObject> page = &scene.scoreBlock->GetGameObject();
    EXPECT_TRUE(game.Shows(Localized("ONL_0415")));
    WritePicture();
    Tap(*scene.nextButton, 2);
    EXPECT_TRUE(game.RunUntil([&] {
        EXPECT_FALSE(page && page->Active());
        const Ref<SceneBase> active = ActiveScene();
        return active && active->SceneTag() == OnlineBattleTop::TAG;
    }));
}

TEST_F(BattleResultTest, AVictoryBeforePromotionGamesSaysWhyItBringsLess) {
    const BattleResultStory& scene = EndRated(BattleResultForZephykApi::Win, 395);
    Tap(*scene.nextButton, 2);
    ASSERT_TRUE(game.RunUntil([&] { return scene.nextButton->GetGameObject().ActiveInHierarchy(); }));
    game.RunSeconds(1);
    WritePicture();
    EXPECT_EQ(scene.totalScore->text->text, "+4 RP");
    EXPECT_TRUE(game.Shows(Localized("ONL_0424")));
}

/// Each had lost the other one, who has told it first.
TEST_F(BattleResultTest, AVictoryThatTheOtherPlayerHasClaimedBringsNoPoints) {
    BlockingClient rosa = Enter(game.world.servers, 8);
    Zephyk::Api::PlayRatingBattleRequest battle{.enemyUid = StandInWorld::UID, .nonce = 1};
    battle.sessionInfo =
        rosa.Ask<Zephyk::Api::GetRatingBattleInfoResponse>(Zephyk::Api::GetRatingBattleInfoRequest()).sessionInfo;
    rosa.Ask<Zephyk::Api::PlayRatingBattleResponse>(battle);
    rosa.Ask<Zephyk::Api::GetResultRatingBattleResponse>(Zephyk::Api::GetResultRatingBattleRequest{
        .battleResult = BattleResultForZephykApi::Win, .sessionInfo = battle.sessionInfo, .nonce = 2});
    const BattleResultStory& scene = EndRated(BattleResultForZephykApi::Win, 50);
    Tap(*scene.nextButton, 2);
    ASSERT_TRUE(game.RunUntil([&] { return scene.nextButton->GetGameObject().ActiveInHierarchy(); }));
    game.RunSeconds(1);
    EXPECT_EQ(scene.totalScore->text->text, "0 RP");
}

/// Rated battles have closed while the player fought.
TEST_F(BattleResultTest, ARatedBattleIsBookedOnceTheyAreOpenAgain) {
    isFailureWanted = true;
    for (std::int64_t guide = 1; guide < 20; guide++) // he has read them all
        Player().tutorialData.flags[Format("tutorial_{0:D3}", {guide})] = true;
    BeginRated();
    game.world.servers.agent.SetOrder(Zephyk::Api::GetResultRatingBattleRequest::CmdId,
                                      {.status = Zephyk::Api::StatusCode::ERROR_MAINTENANCE_RATINGBATTLE});
    TapTo<BattleResultStory>([](BattleResultStory& scene) { scene.Setup({.isOnline = true}); });
    Tap(*game.ErrorDialog().buttonCenter, 2);
    EXPECT_EQ(game.world.Get<StandIn::Rating>().wins, 0);
    ASSERT_TRUE(ChangeTo(OnlineBattleTop::TAG));
    Tap(*Screen<DialogItemAcquisitionDialog>().buttons.back(), 2);
    EXPECT_EQ(game.world.Get<StandIn::Rating>().wins, 1);
    EXPECT_FALSE(Saves().onlineData.ExistsSession());
}

TEST_F(BattleResultTest, AStandInForABattleKnowsWhatWasAchievedBefore) {
    constexpr std::int32_t BATTLE = 10100400;
    Player().storyData.masterInfo[BATTLE].challengeFlags = {false, true, false, false};
    Saves().storyData.SetResumeBattleInfo({.storyId = BATTLE}, {}, false, -1);
    const auto& stories = Go<BattleDummyForOutgame>();
    EXPECT_TRUE(stories.checkmarks[BattleDummyForOutgame::RESULTS + 1]->Enabled());
    game.GoTo("Home");
    TapTo<BattleDummyForOutgame>([](BattleDummyForOutgame& battle) { battle.Setup(Select6_3::GameMode::Online); });
    EXPECT_FALSE(Screen<BattleDummyForOutgame>().choices.back()->GetGameObject().Active()) << "only stories have some";
}

TEST_F(BattleResultTest, RareFriendsAndTheNinthRankStandOut) {
    for (const bool isSpecial : {false, true}) {
        if (isSpecial)
            ChangeRows<CharacterGroup>(+[](character_property_master& character) { character.character_rarity = 8; });
        OpenDialog<GetOrRankUp>(
            [isSpecial](GetOrRankUp& dialog) { dialog.SetupRankUp(3, isSpecial ? 8 : 6, isSpecial ? 9 : 7); });
        const auto& dialog = Screen<GetOrRankUp>();
        EXPECT_EQ(dialog.rank.leap->Active(), isSpecial);
        EXPECT_EQ(dialog.shine->Active(), isSpecial);
        Tap(*dialog.buttons[0], 1);
    }
}

TEST_F(BattleResultTest, WhatACampaignHasBroughtIsMarked) {
    constexpr std::int32_t TRAINING = 50010100;
    std::ptrdiff_t marked = 0, all = 0;
    for (const StoryResultRewardItem* const reward :
         Win(TRAINING).GetGameObject().GetInChildren<StoryResultRewardItem>()) {
        all += reward->GetGameObject().ActiveInHierarchy();
        marked += reward->bonusMark->ActiveInHierarchy();
    }
    EXPECT_GT(marked, 0);
    EXPECT_LT(marked, all);
}

}
