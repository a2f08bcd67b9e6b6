#include "ScreenTest.hpp"
#include "SkippedBattle.hpp"
#include "data/ItemParameter.hpp"
#include "scenes/battle/GetFriendshipRewardDialog.hpp"
#include "scenes/rewards/GetOrRankUp.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Presents.hpp"

namespace {

class BattleResultTest : public ScreenTest {
protected:
    BattleResultTest() {
        Download();
        Player().tutorialData.state = Mirror::Tutorial::State::FinishedAll;
    }

    BattleResultStory& Skip(std::int32_t storyMasterId) {
        SkipBattle(storyMasterId);
        auto& result = Screen<BattleResultStory>();
        EXPECT_TRUE(game.RunUntil([&] { return result.nextButton->GetGameObject().ActiveInHierarchy(); }));
        game.RunSeconds(1);
        WritePicture();
        return result;
    }
};

TEST_F(BattleResultTest, FriendsBringPresentsAndWhatCantBeCarriedIsSentOn) {
    constexpr std::int32_t BATTLE = 10100400;
    Change([](StandIn::Player& player) {
        player.Get<StandIn::Characters>().Find(2).friendshipPoint = 115;
        for (auto& [item, count] : player.Get<StandIn::Items>().counts)
            if (item.first == StandIn::ItemCategory::GenericMaterial || item.first == StandIn::ItemCategory::Exp)
                count = 9999;
        player.Get<StandIn::Presents>() = {};
    });
    const std::int64_t coins = game.world.Get<StandIn::Items>().zeny;
    Tap(*Skip(BATTLE).nextButton);
    const auto& thanks = Screen<GetFriendshipRewardDialog>();
    EXPECT_EQ(thanks.rankUpText->text, LanguageMasterData::GetLocalizeText("STR_0615", {0, 1}));
    EXPECT_EQ(thanks.itemIcon->Type(), std::int32_t(StandIn::ItemCategory::Zeny));
    EXPECT_GT(game.world.Get<StandIn::Items>().zeny, coins + 1000);
    game.PressBackKey();
    Tap(*Screen<GetOrRankUp>().buttons[0], 1.5); // for the first victory
    EXPECT_TRUE(ReadGuide());
    EXPECT_EQ(Screen<CommonDialog>().dialogText->text, LanguageMasterData::GetLocalizeText("STR_0700"));
    EXPECT_FALSE(game.world.Get<StandIn::Presents>().waiting.empty());
}

TEST_F(BattleResultTest, WhatACampaignHasBroughtIsMarked) {
    constexpr std::int32_t TRAINING = 50010100;
    std::ptrdiff_t marked = 0, all = 0;
    for (const StoryResultRewardItem* const reward :
         Skip(TRAINING).GetGameObject().GetInChildren<StoryResultRewardItem>()) {
        all += reward->GetGameObject().ActiveInHierarchy();
        marked += reward->bonusMark->ActiveInHierarchy();
    }
    EXPECT_GT(marked, 0);
    EXPECT_LT(marked, all);
}

}
