#include "ScreenTest.hpp"
#include "data/ItemParameter.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "graphics/illustration/Painting.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "protocol/messages/social/PresentMessages.hpp"
#include "requests/CustomMessage.hpp"
#include "scenes/battle/BattleResultChallengeComplete.hpp"
#include "scenes/presents/PresentBoxHistoryDialog.hpp"
#include "scenes/presents/PresentBoxScene.hpp"
#include "scenes/rewards/DialogItemAcquisitionDialog.hpp"
#include "scenes/rewards/GetOrRankUp.hpp"
#include "scenes/rewards/ItemGetFlow.hpp"
#include "scenes/story/StorySkipTicketDialog.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Presents.hpp"
#include "support/client/SmallScreen.hpp"

namespace {

using master::ItemCategory;

class PresentTest : public ScreenTest {
protected:
    static constexpr std::int64_t HOUR = 3'600'000;

    PresentTest() { Download(); }

    void Fill(const std::vector<Zephyk::Api::Item>& items, std::int64_t limit = 0) {
        Change([&](StandIn::Player& player) {
            auto& presents = player.Get<StandIn::Presents>();
            presents = {};
            for (const Zephyk::Api::Item& item : items)
                presents.Add(item, StandIn::Presents::Reason::Thanks, limit == 0 ? 0 : player.Now() + limit);
        });
    }
    std::size_t Waiting() { return game.world.Get<StandIn::Presents>().waiting.size(); }
    std::int32_t Held(std::int32_t type, std::int32_t id) {
        return game.world.Get<StandIn::Items>().counts[{ItemCategory::Type(type), id}];
    }
    /// It opens at those without a limit when there are no others.
    PresentBoxScene& Unlimited() { return Go<PresentBoxScene>(); }
    void TakeAll() {
        Tap(*Screen<PresentBoxScene>().receiveAllButton);
        Tap(*Screen<DialogItemAcquisitionDialog>().buttons[0]);
        while (dynamic_cast<CommonDialog*>(&Screen<SceneBase>())) // some were left out
            Tap(*Screen<CommonDialog>().buttonCenter);
    }
};

TEST_F(PresentTest, ThreeHundredComeInSeveralGoesExceptThoseThatDoNotFit) {
    constexpr std::int32_t FULL = 2, LIMIT = 9999;
    Change([&](StandIn::Player& player) {
        player.Get<StandIn::Items>().counts[{ItemCategory::GENERIC_MATERIAL, FULL}] = LIMIT;
    });
    Download();
    std::vector<Zephyk::Api::Item> items;
    for (std::int32_t i = 0; i < 300; i++)
        items.push_back({ItemCategory::GENERIC_MATERIAL, i % 10 == 0 ? FULL : 1, 1});
    Fill(items);
    const std::int32_t before = Held(ItemCategory::GENERIC_MATERIAL, 1);
    PresentBoxScene& box = Unlimited();
    EXPECT_EQ(box.noLimitedTabBadge->numberText->text, "99+");
    for (int rounds = 0; Waiting() > 30 && rounds < 4; rounds++) {
        TakeAll();
    }
    EXPECT_EQ(Waiting(), 30U);
    EXPECT_EQ(Held(ItemCategory::GENERIC_MATERIAL, 1), before + 270);
    EXPECT_EQ(ItemParameter::GetItemNum(ItemCategory::GENERIC_MATERIAL, 1), before + 270);
    EXPECT_EQ(Screen<PresentBoxScene>().Presents().size(), 30U);
    EXPECT_EQ(Player().notification.PresentBadge(), 30);
    Tap(*box.receiveAllButton);
    EXPECT_TRUE(game.Shows(LanguageMasterData::GetLocalizeText("PRE_0300")));
    Tap(*Screen<CommonDialog>().buttonCenter);

    Screen<PresentBoxScene>();
    Tap(*box.historyButton);
    auto& history = Screen<PresentBoxHistoryDialog>();
    for (int swipes = 0; history.Presents().size() < 270 && swipes < 100; swipes++) {
        Screen<PresentBoxHistoryDialog>(); // the next page has come
        finger.Swipe(*history.GetGameObject().Find("sceneObject/window/view"), {0, 900});
        game.RunSeconds(1);
    }
    EXPECT_EQ(history.Presents().size(), 270U);
}

TEST_F(PresentTest, OneIsShownWithItsOwnWords) {
    Fill({{ItemCategory::STONE, 0, 5}, {ItemCategory::ZENY, 0, 500}}, 3 * HOUR + HOUR / 2);
    Change([](StandIn::Player& player) { player.Get<StandIn::Presents>().waiting.front().descriptionDefType = 2; });
    game.world.servers.agent.SetOrder(Zephyk::Api::GetCustomMessageRequest::CmdId, {.status = 9999}); // it is lost
    const std::int32_t stones = Player().item.Stones();
    auto& box = Go<PresentBoxScene>();
    auto& row = Entry<PresentBoxItem>(*box.iconScrollList, 1);
    EXPECT_EQ(row.limitText->text, LanguageMasterData::GetLocalizeText("PRE_0009", {3}));
    Tap(*row.ReceiveButton);
    auto& dialog = Screen<DialogItemAcquisitionDialog>();
    EXPECT_EQ(dialog.singleText->text, LanguageMasterData::GetLocalizeText("PRE_0013"));
    Tap(*dialog.buttons[0]);
    EXPECT_EQ(Player().item.Stones(), stones + 5);
    EXPECT_EQ(Screen<PresentBoxScene>().Presents().size(), 1U);
    EXPECT_EQ(Player().notification.LimitedPresentBadge(), 1);
}

TEST_F(PresentTest, WhatTheServerKeepsBackStaysInTheBox) {
    Fill({{ItemCategory::STONE, 0, 1}, {ItemCategory::GENERIC_MATERIAL, 1, 5}});
    Change([](StandIn::Player& player) { player.Get<StandIn::Presents>().waiting.front().descriptionDefType = 2; });
    PresentBoxScene& box = Unlimited();
    Change([](StandIn::Player& player) { // on another device
        player.Get<StandIn::Items>().counts[{ItemCategory::GENERIC_MATERIAL, 1}] = 9998;
    });
    ASSERT_EQ(box.Presents().back().itemType, ItemCategory::STONE);
    const std::string words = PresentList::DescriptionOf(box.Presents().back());
    Tap(*box.receiveAllButton);
    const auto& gain = Screen<DialogItemAcquisitionDialog>();
    EXPECT_EQ(gain.singleText->text, words) << "those of what has come";
    Tap(*gain.buttons[0], 1);
    EXPECT_TRUE(game.Shows(LanguageMasterData::GetLocalizeText("PRE_0300")));
    Tap(*Screen<CommonDialog>().buttonCenter, 1);
    EXPECT_EQ(Screen<PresentBoxScene>().Presents().size(), 1U);
}

TEST_F(PresentTest, OneThatComesMeanwhileIsThereNext) {
    Fill({{ItemCategory::STONE, 0, 5}});
    const PresentBoxScene& box = Unlimited();
    Change([](StandIn::Player& player) {
        player.Get<StandIn::Presents>().Add({ItemCategory::STONE, 0, 7}, StandIn::Presents::Reason::Thanks);
    });
    TakeAll();
    Screen<PresentBoxScene>();
    EXPECT_EQ(box.Presents().size(), 1U);
    EXPECT_FALSE(box.notExistObject->Active());
    TakeAll();
    EXPECT_EQ(Waiting(), 0U);
}

TEST_F(PresentTest, OneWhoseTimeIsOverGoes) {
    Fill({{ItemCategory::STONE, 0, 5}}, HOUR);
    Change([](StandIn::Player& player) { // lies below it, though it is newer
        player.Get<StandIn::Presents>().Add({ItemCategory::STONE, 0, 7}, StandIn::Presents::Reason::Thanks,
                                            player.Now() + 3 * HOUR);
    });
    const std::int32_t stones = Player().item.Stones();
    auto& box = Go<PresentBoxScene>();
    game.world.servers.world.clockAhead = std::chrono::hours(2);
    Tap(*Entry<PresentBoxItem>(*box.iconScrollList, 0).ReceiveButton);
    EXPECT_TRUE(game.Shows(LanguageMasterData::GetLocalizeText("ERR_14006", {14006})));
    Tap(*Screen<CommonDialog>().buttonCenter);
    EXPECT_EQ(Screen<PresentBoxScene>().Presents().size(), 1U);
    EXPECT_EQ(Player().item.Stones(), stones);
    EXPECT_EQ(Player().notification.LimitedPresentBadge(), 1);
}

TEST_F(PresentTest, LettersBringACharacterAndItsRanks) {
    Change([](StandIn::Player& player) { player.Get<StandIn::Items>().counts[{ItemCategory::SHARD, 3}] = 0; });
    Download();
    Fill({{ItemCategory::SHARD, 3, 400}});
    Tap(*Unlimited().receiveAllButton);
    Tap(*Screen<DialogItemAcquisitionDialog>().buttons[0]);
    const auto comes = [] {
        const auto* const dialog = dynamic_cast<GetOrRankUp*>(CurrentScene().Get());
        return dialog && dialog->GetSceneState() == SceneState::In ? dialog : nullptr;
    };
    ASSERT_TRUE(game.RunUntil(comes));
    EXPECT_FALSE(Painting(comes()->card->GetGameObject(), 1).KeepWaiting());
    Screen<GetOrRankUp>();
    int celebrations = 0;
    bool isExplained = false;
    while (dynamic_cast<GetOrRankUp*>(CurrentScene().Get()) && celebrations < 20) {
        Tap(*Screen<GetOrRankUp>().buttons[0], 1.5);
        celebrations++;
        isExplained |= ReadGuide();
    }
    EXPECT_GT(celebrations, 1);
    EXPECT_TRUE(isExplained) << "the first of them tells what letters do";
    Screen<PresentBoxScene>();
}

TEST_F(PresentTest, TheLastOnesStayInSightUntilOthersHaveCome) {
    Fill({{ItemCategory::STONE, 0, 5}}, HOUR);
    auto& box = Go<PresentBoxScene>();
    {
        const auto lock = game.world.servers.world.Lock(); // the server takes its time
        Tap(*box.tabGroup->tabButtons[1], 0.1);
        EXPECT_TRUE(game.ShowsNow(Localized("PRE_0012")));
    }
    EXPECT_TRUE(game.Shows(Localized("PRE_0007")));
    game.RunSeconds(0.5);
    {
        const auto lock = game.world.servers.world.Lock();
        Tap(*box.tabGroup->tabButtons[0], 0.1);
        EXPECT_FALSE(game.ShowsNow(Localized("PRE_0007"))) << "this one isn't empty";
    }
}

TEST_F(PresentTest, WhatTheTablesDoNotKnowCostsNoneOfTheOthers) {
    constexpr std::int32_t UNKNOWN = 987'654;
    isFailureWanted = true;
    Player().item.UpdateCharacterShard(3, 0);
    ItemParameter& gains = *UserDataRoot::Instance()->itemParameter;
    const std::string tag = ItemParameter::TAG_STORY_REWARD;
    gains.UpdateItemInsList(tag, std::vector<Zephyk::Api::ItemIns>{{0, ItemCategory::SHARD, UNKNOWN, 5, 5, 5},
                                                                   {1, ItemCategory::EQUIPMENT, UNKNOWN, 1, 1, 1},
                                                                   {0, ItemCategory::SHARD, 3, 400, 400, 400}});
    SceneRoot::Instance()->StartCoroutine(ItemGetFlow::Show({.itemResultTag = tag}));
    auto& dialog = Screen<DialogItemAcquisitionDialog>();
    EXPECT_EQ(Entry<PresentItemListItem>(*dialog.iconScrollList, 2).itemIcon->numLabel->text, "400");
    Tap(*dialog.buttons[0], 1);
    Screen<GetOrRankUp>();
    EXPECT_FALSE(gains.GetItemInsResult(tag));
}

TEST_F(PresentTest, WhatComesAloneIsCalledByItsName) {
    constexpr std::int32_t UNKNOWN = 987'654;
    isFailureWanted = true;
    const std::string tag = ItemParameter::TAG_STORY_REWARD;
    for (const auto& [id, title] :
         {std::pair(1, ItemParameter::GetItemName(ItemCategory::SHARD, 1)), {UNKNOWN, Localized("PRE_0200", {1})}}) {
        UserDataRoot::Instance()->itemParameter->UpdateItemInsList(
            tag, std::vector<Zephyk::Api::ItemIns>{{0, ItemCategory::SHARD, id, 10, 10, 10}});
        SceneRoot::Instance()->StartCoroutine(ItemGetFlow::Show({.itemResultTag = tag}));
        auto& dialog = Screen<DialogItemAcquisitionDialog>();
        EXPECT_EQ(dialog.dialogTitle->text, title);
        Tap(*dialog.buttons[0], 1);
    }
}

TEST_F(PresentTest, SkippingABattleIsAskedWithItsPrice) {
    const std::int64_t tickets = ItemParameter::GetItemNum(ItemCategory::SKIP_TICKET, 0);
    for (const std::size_t answer : {0, 1}) {
        const Question asked =
            Question::In<StorySkipTicketDialog>([](StorySkipTicketDialog& dialog) { dialog.Setting(12, 1); });
        EXPECT_TRUE(asked.KeepWaiting());
        const auto& dialog = Screen<StorySkipTicketDialog>();
        EXPECT_EQ(dialog.userTicketCountText->text, std::to_string(tickets));
        EXPECT_EQ(dialog.costStaminaCountText->text, "12");
        Tap(*dialog.buttons[answer], 1);
        EXPECT_TRUE(game.RunUntil([&] { return !asked.KeepWaiting(); }));
        EXPECT_EQ(asked.IsYes(), answer == 1);
    }
}

TEST_F(PresentTest, ChallengeIsCelebratedUntilTheNextTap) {
    OpenDialog<BattleResultChallengeComplete>(
        [](BattleResultChallengeComplete& dialog) { dialog.Setting({ItemCategory::STONE, 0, 5}, true); });
    Screen<BattleResultChallengeComplete>();
    EXPECT_TRUE(game.Shows(LanguageMasterData::GetLocalizeText("STR_8005")));
    finger.Press({540, 300});
    finger.Release();
    game.RunSeconds(1);
    Screen<SmallScreen>();
}

TEST(CustomMessage, ShowsDatesAsThePlayerWritesThem) {
    SmallGame game;
    game.Speak(Language::English);
    EXPECT_EQ(CustomMessage::WithLocalDates("Until <conv-date=\"2020/01/01 12:00\">, <conv-time=2020/01/01 12:00>!"),
              "Until 1/1/2020, 12:00(JST)!");
    const std::string endless = "<conv-date=\"" + std::string(60'000, 'x');
    for (const std::string& plain : {std::string("<b>no date</b>"), std::string("<conv-year=2020>"), endless})
        EXPECT_EQ(CustomMessage::WithLocalDates(plain), plain);
}

}
