#include "ScreenTest.hpp"
#include "data/TimeFunction.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/sound/Sound.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"
#include "protocol/messages/social/ProfileMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "scenes/menu/GashaHistoryDialog.hpp"
#include "scenes/menu/InquiryDialog.hpp"
#include "scenes/menu/LanguageSelect.hpp"
#include "scenes/menu/MenuListScene.hpp"
#include "scenes/menu/OptionScene.hpp"
#include "scenes/menu/PlayHistoryDialog.hpp"
#include "scenes/menu/PlayerInfo.hpp"
#include "scenes/menu/ProfileChoice.hpp"
#include "scenes/menu/ShopBalanceInquiryDialog.hpp"
#include "scenes/menu/ShopHistoryDialog.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/FilterPopup.hpp"
#include "shell/dialogs/NameInputDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Logins.hpp"
#include "standin/agent/Profile.hpp"
#include "standin/agent/Settings.hpp"
#include "standin/agent/StoneShop.hpp"
#include "standin/agent/Story.hpp"
#include "support/client/DataBase.hpp"

namespace {

using Zephyk::Api::SetOptionsRequest;

class OptionTest : public ScreenTest {
protected:
    /// As the player does, from the game's menu on.
    OptionScene& Options() {
        Tap(*Open<OtherMenuScene>().ways[0].button, 1);
        return Screen<OptionScene>();
    }
    static const Saved::Common& Saved() { return Saves().common; }
    float Volume(const char* category) { return game.GetApplication().GetSound().CategoryVolume(category); }
};

TEST_F(OptionTest, SoundIsSetAtOnce) {
    OptionScene& options = Options();
    const Slider& slider = *options.bgmSlider->slider;
    finger.Press(slider.GetGameObject());
    finger.MoveBy({300, 0}, 30);
    finger.Release();
    EXPECT_EQ(Volume("BGM"), 1);
    EXPECT_EQ(Saved().GetSound().bgmVolume_, 4);
    EXPECT_EQ(slider.Value(), 1);
    Tap(*options.soundToggle->offEnactiveButton);
    EXPECT_EQ(Volume("BGM"), 0);
    game.PressBackKey();
    Tap(*Screen<OtherMenuScene>().ways[0].button, 1);
    EXPECT_FALSE(Screen<OptionScene>().soundToggle->IsOn());
}

TEST_F(OptionTest, LanguageChangesOnceTheServerAgrees) {
    game.Speak(Language::English);
    Saved::Message& told = Saves().message;
    told.UpdateData(1, "Thank you for waiting.");
    OptionScene& options = Options();
    Tap(*options.categoryButton->tabButtons[2]);
    for (const bool isYes : {false, true}) {
        Tap(*Screen<OptionScene>().languageButton, 1);
        auto& select = Screen<LanguageSelect>();
        Tap(*select.languageSelectButton[2]);
        Tap(*select.buttons.back(), 1);
        EXPECT_TRUE(game.ShowsPart("Changer de langue"));
        const CommonDialog& sure = Screen<CommonDialog>();
        Tap(isYes ? *sure.buttonRight : *sure.buttonLeft, isYes ? 3 : 1);
    }
    EXPECT_TRUE(game.RunUntil([] { return LanguageMasterData::GetLocalizeText("CMN_0103") == "Oui"; }));
    EXPECT_EQ(game.world.Get<StandIn::Settings>().options.languageId, 2);
    EXPECT_FALSE(told.IsContain(1)) << "the server says it in French, too";

    Saves().common = {}; // as the next start finds it
    bool isRead = false;
    Saves().common.Load(Free([&isRead] { isRead = true; }));
    ASSERT_TRUE(game.RunUntil([&] { return isRead; }));
    EXPECT_EQ(Saved().GetOther().viewLanguage_, Language::French);
    EXPECT_EQ(game.world.servers.agent.Received(SetOptionsRequest::CmdId), 1);
}

TEST_F(OptionTest, TheDeviceTellsOfFullStaminaOnlyWhileThatIsWanted) {
    constexpr std::int64_t HOUR = 3'600'000;
    Player().common.stamina.recoveryTime = TimeFunction::NowUnixTime() + HOUR;
    for (const bool isWanted : {false, true}) {
        Options().OnStaminaTogglePressed(isWanted);
        game.PressBackKey();
        game.PressBackKey();
        EXPECT_EQ(game.GetApplication().GetDevice().reminders.size(), isWanted);
    }
}

TEST_F(OptionTest, EventNewsIsOfferedOnlyWhereItArrives) {
    for (const bool isThere : {true, false}) {
        game.GetApplication().GetDevice().push.isThere = isThere;
        OptionScene& options = Options();
        Tap(*options.categoryButton->tabButtons[2]);
        EXPECT_EQ(options.pushNoticeEventToggle->GetGameObject().ActiveInHierarchy(), isThere);
        EXPECT_NE(game.Shows("この端末には届きません"), isThere);
    }
}

TEST_F(OptionTest, ProfileTakesANameThatTheServerLikes) {
    Download();
    Change([](StandIn::Player& player) {
        player.Get<StandIn::Logins>().total = 1234;
        player.Get<StandIn::Story>().battles[10100400].clearCountTotal = 2;
    });
    auto& info = Open<PlayerInfo>();
    EXPECT_EQ(info.LoginText->text, "1,234");
    EXPECT_EQ(info.EpisodeClearText->text, "1");
    Tap(*info.nameButton, 1);
    for (const std::string name : {"   ", "Nadia2"}) {
        auto& input = Screen<NameInputDialog>();
        finger.Type(input.TextInputField->GetGameObject(), name);
        game.RunSeconds(0.5);
        Tap(*input.DecideButton, 1);
        if (name == "   ") // it asks again
            Tap(*Screen<CommonDialog>().buttonCenter, 1);
    }
    EXPECT_EQ(Screen<PlayerInfo>().PlayerNameText->text, "Nadia2");
    EXPECT_EQ(game.world.Get<StandIn::Profile>().name.Text(), "Nadia2");
}

TEST_F(OptionTest, OthersReadWhatThePlayerHasChosen) {
    Download();
    const std::int32_t before = Player().common.assistPhraseId;
    Tap(*Open<PlayerInfo>().assistButton, 1);
    auto& phrases = Screen<AssistPhrase>();
    ASSERT_GT(phrases.Entries().size(), 3U);
    const int index = phrases.Entries()[0].id == before ? 1 : 0;
    const std::int32_t chosen = phrases.Entries()[std::size_t(index)].id;

    using Zephyk::Api::SetAssistPhraseRequest;
    for (int tap = 0; tap < 2; tap++) // the second one asks for nothing new
        Tap(*Entry<ProfileChoiceNode>(*phrases.IconList, index).CheckBox, 1);
    EXPECT_EQ(game.world.Get<StandIn::Profile>().assistPhraseId, chosen);
    EXPECT_EQ(game.world.servers.agent.Received(SetAssistPhraseRequest::CmdId), 1);

    const std::size_t all = phrases.Entries().size();
    Tap(*phrases.filterButton, 1);
    auto& filter = Screen<FilterPopup>();
    Tap(*filter.ButtonField[0].Buttons[0]);
    WritePicture();
    Tap(*filter.buttons[0], 1);
    EXPECT_LT(Screen<AssistPhrase>().Entries().size(), all);
    const std::string phrase = phrases.Label->text;
    game.PressBackKey(0);
    const PlayerInfo& profile = *game.GetApplication().FindAll<PlayerInfo>(true).front();
    ASSERT_TRUE(game.RunUntil([&] { return profile.Enabled(); }));
    EXPECT_EQ(profile.AssistPhrase->text, phrase) << "as soon as he sees it again";
    game.RunSeconds(2);

    Tap(*Screen<PlayerInfo>().honorButton, 1);
    auto& titles = Screen<Honor>();
    Tap(*titles.sortButton, 1);
    auto& sort = Screen<SortPopup>();
    Tap(*sort.sortToggle->offEnactiveButton);
    Tap(*sort.buttons[0], 1);
    EXPECT_GT(titles.Entries().front().id, titles.Entries().back().id);
    EXPECT_EQ(Saves().honor.GetSortingType(), SortingType::Descending);
}

TEST_F(OptionTest, BalanceTellsStonesApart) {
    Change([](StandIn::Player& player) { player.Get<StandIn::Items>().stones = {.paidStone = 20, .freeStone = 1300}; });
    auto& balance = Open<ShopBalanceInquiryDialog>();
    EXPECT_EQ(balance.CompensationNum->text, "20");
    EXPECT_EQ(balance.TotalNum->text, "1,320");
}

TEST_F(OptionTest, PurchasesAreListedTheNewestFirst) {
    Change([](StandIn::Player& player) {
        player.Get<StandIn::StoneShop>().purchases.clear();
        for (const std::int32_t product : {2, 3})
            StandIn::StoneShop::Buy(player, product);
    });
    Tap(*Open<SupportMenuScene>().ways[2].button, 1);
    const auto& history = Screen<ShopHistoryDialog>();
    EXPECT_EQ(Entry<ShopHistoryItem>(*history.list, 0).countText->text, "×300");
    EXPECT_EQ(Entry<ShopHistoryItem>(*history.list, 1).countText->text, "×55");
}

TEST_F(OptionTest, HistoryTellsOfDaysAndCharacters) {
    Download();
    Player().login.UpdateNewDayResponse({.totalLoginCount = 1234});
    game.Speak(Language::English);
    Tap(*Open<OtherMenuScene>().ways[5].button, 1);
    const auto& history = Screen<PlayHistoryDialog>();
    EXPECT_EQ(history.totalLoginDays->text, "1,234");
    EXPECT_EQ(history.totalOwnCharacters->text, std::to_string(Player().unit.unitInfo.size()));
}

TEST_F(OptionTest, SupportLearnsWhoAsks) {
    Tap(*Open<SupportMenuScene>().ways[0].button, 1);
    Tap(*Screen<InquiryDialog>().inquiryButton);
    EXPECT_TRUE(game.GetApplication().GetDevice().browserAddress.starts_with("https://game.invalid/ja/support?link="));
}

TEST_F(OptionTest, WhoeverMindsTheUseOfDataFindsThePage) {
    Tap(*Open<OtherMenuScene>().GDPRButton);
    WritePicture();
    EXPECT_EQ(game.GetApplication().GetDevice().browserAddress, "https://game.invalid/en/data");
    game.PressBackKey();
    ChangeRows<SettingGroup>(+[](common_setting& setting) {
        if (setting.keyname == "gdpr_opt_out_uri")
            setting.value.clear();
    });
    EXPECT_FALSE(Open<OtherMenuScene>().GDPRButton->GetGameObject().Active());
}

TEST_F(OptionTest, HistoryUnfoldsEachDraw) {
    for (const std::int64_t nonce : {1, 2})
        ASSERT_TRUE(game.RunUntil(
            [asked = ClientRequest::ExecuteGasha({.gashaId = 1, .nonce = nonce})] { return !asked->KeepWaiting(); }));
    Tap(*Open<OtherMenuScene>().ways[4].button, 1);
    auto& history = Screen<GashaHistoryDialog>();
    const int draws = history.list->iconMax;
    EXPECT_EQ(draws, 2);
    Tap(*Entry<GashaHistoryDialogNode>(*history.list, 0).header);
    WritePicture();
    EXPECT_GT(history.list->iconMax, draws);
    EXPECT_TRUE(game.ShowsPart(Localized("OTH_0300", {""}))) << "how many letters";
    Tap(*Entry<GashaHistoryDialogNode>(*history.list, 0).header);
    EXPECT_EQ(history.list->iconMax, draws);
}

}
