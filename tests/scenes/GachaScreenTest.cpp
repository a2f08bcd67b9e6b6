#include "ScreenTest.hpp"
#include "battle/BattleManager.hpp"
#include "data/ItemParameter.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "rules/gacha/GashaFunction.hpp"
#include "scenes/characters/CharacterDetailed.hpp"
#include "scenes/gacha/GachaBonusDialog.hpp"
#include "scenes/gacha/GachaBonusGetDialog.hpp"
#include "scenes/gacha/GachaProduction.hpp"
#include "scenes/gacha/GachaResult.hpp"
#include "scenes/gacha/GachaTop.hpp"
#include "scenes/gacha/GashaCharacterListPopup.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "standin/agent/Items.hpp"

#include <cmath>

namespace {

using Zephyk::Api::ExecuteGashaRequest;
using Zephyk::Api::GetGashaInfoRequest;

constexpr std::int32_t LETTERS = 1, STEPS = 2, FEATHER = 3; // series
enum Panel { One, Ten };

class GachaScreenTest : public ScreenTest {
protected:
    GachaScreenTest() {
        Download();
        Player().tutorialData.state = Mirror::Tutorial::State::FinishedAll;
    }

    GachaTop& GoTo(std::int32_t series) {
        EXPECT_TRUE(ChangeTo<GachaTop>([series](GachaTop& top) { top.Setup(series); }));
        return Screen<GachaTop>();
    }
    int Asked(std::uint16_t command) { return game.world.servers.agent.Received(command); }
    int Draws() { return Asked(ExecuteGashaRequest::CmdId); }
    std::int32_t StonesOnServer() {
        std::int32_t stones = 0;
        Change([&](StandIn::Player& player) { stones = player.Get<StandIn::Items>().StoneCount(); });
        return stones;
    }
    /// Past the film, and past all that is told of ranks and extras.
    GachaResult& SeeWhoCame() {
        Tap(*Screen<GachaProduction>().skipButton, 2);
        Tap(*Screen<GachaProduction>().skipButton, 2);
        constexpr int MOST_TOLD = 40;
        for (int told = 0; told < MOST_TOLD; told++) {
            const auto& top = Screen<SceneBase>();
            if (const auto* const result = dynamic_cast<const GachaResult*>(&top);
                result && !result->shouldWaitTutorial)
                break;
            if (const auto* const dialog = dynamic_cast<const DialogBase*>(&top); dialog && !dialog->buttons.empty())
                Tap(*dialog->buttons.back());
            else
                Touch();
        }
        return Screen<GachaResult>();
    }
    void Touch() {
        finger.Press(game.GetApplication().GetDevice().screen.size * 0.5f);
        finger.Release();
        game.RunSeconds(0.5);
    }
};

TEST_F(GachaScreenTest, WhoPaysSeesWhoAnswersAndMayGoOn) {
    auto& top = GoTo(LETTERS);
    const std::int32_t before = Player().item.Stones();
    Tap(*top.packs->panels[Ten]->omakeButton);
    Tap(*Screen<GachaBonusDialog>().buttons[0]);
    Tap(*top.packs->panels[Ten]->gashaButton);
    Tap(*Screen<ItemConfirmationDialog>().yesButton);
    auto& result = SeeWhoCame();
    EXPECT_EQ(Player().item.Stones(), before - 270);
    EXPECT_EQ(Player().item.Stones(), StonesOnServer());
    EXPECT_EQ(result.grid->GetInChildren<GachaResultItem>().size(), 10);

    Tap(*result.grid->GetInChildren<GachaResultItem>().back()->icon->Button, 1);
    Screen<CharacterDetailed>();
    game.PressBackKey();
    EXPECT_EQ(Screen<GachaResult>().grid->GetInChildren<GachaResultItem>().size(), 10) << "and nothing is told again";

    Tap(*Screen<GachaResult>().packs->panels[One]->gashaButton);
    Tap(*Screen<ItemConfirmationDialog>().yesButton);
    EXPECT_EQ(SeeWhoCame().grid->GetInChildren<GachaResultItem>().size(), 1);
    game.PressBackKey();
    EXPECT_EQ(Screen<GachaTop>().nameText->text, Localized("GST_0001"));
    EXPECT_EQ(Draws(), 2);
}

TEST_F(GachaScreenTest, ANewDayWaitsUntilThePlayerHasSeenWhoCame) {
    const ICommand today = ClientRequest::CheckNewDay({.nonce = 1});
    ASSERT_TRUE(game.RunUntil([&] { return !today->KeepWaiting(); }));
    Tap(*GoTo(LETTERS).packs->panels[One]->gashaButton);
    Tap(*Screen<ItemConfirmationDialog>().yesButton);
    Screen<GachaProduction>();
    Change([this](StandIn::Player&) { game.world.servers.world.clockAhead += std::chrono::hours(24); });
    Tap(*SeeWhoCame().packs->panels[One]->gashaButton); // which is yesterday's
    EXPECT_TRUE(game.Shows(Localized("GEN_1100")));
}

/// Each row, on every page, against the rows that the server draws from.
TEST_F(GachaScreenTest, OddsAreThoseOfTheDraw) {
    for (const std::int32_t series : {LETTERS, STEPS, FEATHER}) {
        std::set<std::int32_t> seen;
        Tap(*GoTo(series).rateButton);
        auto& odds = Screen<GashaCharacterListPopup>();
        for (int page = 0; page < 3; page++, odds.TurnPage(1))
            for (int choice = 0; choice < 2; choice++) {
                const GashaRates::Choice* const shown = odds.Shown();
                ASSERT_NE(shown, nullptr);
                seen.insert(shown->table.ID());
                double whole = 0;
                std::vector<gasha_table_item> items;
                for (const gasha_table_item& item : gasha_table_item::data())
                    if (item.gasha_table_id == shown->table.ID()) {
                        whole += item.weight;
                        items.push_back(item);
                    }
                EXPECT_EQ(odds.scrollList->iconMax, int(items.size()));
                for (std::size_t i = 0; i < odds.scrollList->IconBaseList().size() && i < items.size(); i++) {
                    std::string text = Entry<GashaRateItem>(*odds.scrollList, int(i)).RateLabel->text;
                    std::ranges::replace(text, ',', '.'); // some languages write it so
                    EXPECT_NEAR(std::stod(text), items[i].weight * 100 / whole, 0.0005) << text;
                }
                if (odds.choiceTabs->GetGameObject().Active())
                    odds.OnChoice(1 - choice);
            }
        std::set<std::int32_t> drawnFrom;
        for (const gasha_pack& pack : gasha_pack::data())
            if (pack.gasha_series_id == series)
                for (const gasha_table& table : GashaFunction::TablesOf(pack))
                    drawnFrom.insert(table.ID());
        EXPECT_EQ(seen, drawnFrom);
        game.PressBackKey();
        EXPECT_EQ(Asked(GetGashaInfoRequest::CmdId), series) << "the list is still there";
    }
}

/// The free draw was taken on another device meanwhile. That is told once, and what is offered is asked for anew.
TEST_F(GachaScreenTest, ARefusedDrawBringsTheNewOffers) {
    constexpr std::int32_t FREE_SERIES = 0, FREE_PACK = 7;
    auto& top = GoTo(FREE_SERIES);
    const std::string name = top.nameText->text;
    const ICommand elsewhere = ClientRequest::ExecuteGasha({.gashaId = FREE_PACK, .nonce = 1});
    ASSERT_TRUE(game.RunUntil([&] { return !elsewhere->KeepWaiting(); }));
    game.RunSeconds(1);
    Tap(*top.packs->panels[One]->gashaButton);
    Tap(*Screen<CommonDialog>().buttonRight);
    EXPECT_TRUE(game.Shows(Localized("GSH_0702")));
    Tap(*Screen<CommonDialog>().buttonCenter);
    EXPECT_NE(Screen<GachaTop>().nameText->text, name);
    EXPECT_EQ(Screen<GachaTop>().nameText->text, Localized("GST_0003")) << "its neighbour, which a feather pays";
    EXPECT_EQ(Asked(GetGashaInfoRequest::CmdId), 2);
    EXPECT_EQ(Draws(), 2);
}

TEST_F(GachaScreenTest, ALostReplyAndAnImpatientFingerCostNothing) {
    auto& top = GoTo(LETTERS);
    const std::int32_t before = StonesOnServer();
    LoseReply(ExecuteGashaRequest::CmdId);
    Tap(*top.packs->panels[One]->gashaButton);
    auto& sure = Screen<ItemConfirmationDialog>();
    finger.Tap(sure.yesButton->GetGameObject());
    finger.Press(Finger::CenterOf(sure.yesButton->GetGameObject()));
    finger.Release();
    Tap(*game.ErrorDialog().buttonRight); // again
    SeeWhoCame();
    EXPECT_EQ(StonesOnServer(), before - 30);
    EXPECT_EQ(Player().item.Stones(), before - 30);
}

/// The client knows before the server says so.
TEST_F(GachaScreenTest, WhoCantPayIsToldWhatIsMissing) {
    Player().item.UpdateOtherItem(master::ItemCategory::GASHA_TICKET, 1, 0);
    Tap(*GoTo(FEATHER).packs->panels[One]->gashaButton);
    Tap(*Screen<CommonDialog>().buttonCenter);
    Player().item.UpdateStones(29);
    Tap(*GoTo(LETTERS).packs->panels[One]->gashaButton);
    Tap(*Screen<ItemConfirmationDialog>().yesButton);
    EXPECT_TRUE(Screen<CommonDialog>().buttonRight->GetGameObject().Active()) << "the way to the shop";
    EXPECT_EQ(Draws(), 0);
}

/// And he is still there when the battle is over, before the way back to the same series.
TEST_F(GachaScreenTest, AFeaturedFriendShowsHisSkillInBattle) {
    Tap(*GoTo(LETTERS).pickupButton, 1);
    auto& page = Screen<CharacterDetailed>();
    Tap(*page.arrows[1], 1);
    const std::int32_t shown = page.CharacterId();
    Tap(*page.trialButton);
    ASSERT_TRUE(Lasts([] { return BattleManager::IsExist() && BattleManager::Instance()->isBattleStart; }));
    WritePicture();
    ASSERT_TRUE(Lasts([this] {
        Touch();
        return CurrentSceneTag() == CharacterDetailed::TAG;
    }));
    EXPECT_EQ(Screen<CharacterDetailed>().CharacterId(), shown);
    game.PressBackKey();
    EXPECT_EQ(Screen<GachaTop>().nameText->text, Localized("GST_0001"));
}

}
