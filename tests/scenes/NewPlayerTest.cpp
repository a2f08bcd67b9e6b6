#include "assets/bundles/AssetBundleManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageExtension.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/drawing/Renderer.hpp"
#include "protocol/login/LoginAPI.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "protocol/messages/growth/MissionMessages.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"
#include "protocol/messages/story/StaminaMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/NetworkConfig.hpp"
#include "requests/TutorialFunction.hpp"
#include "rules/story/StoryFunction.hpp"
#include "scenes/account/AccountCooperationDialog.hpp"
#include "scenes/account/CapyDialog.hpp"
#include "scenes/account/TermsDialogs.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/battle/Select6_3.hpp"
#include "scenes/characters/CharacterSelect.hpp"
#include "scenes/gacha/GachaProduction.hpp"
#include "scenes/gacha/GachaTop.hpp"
#include "scenes/home/Home.hpp"
#include "scenes/startup/DownloadScreens.hpp"
#include "scenes/startup/InitialLoad.hpp"
#include "scenes/startup/SelectInitDownload.hpp"
#include "scenes/startup/Title.hpp"
#include "scenes/startup/TitleLoad.hpp"
#include "scenes/story/StoryTop.hpp"
#include "scenes/tutorial/OpeningMovieScene.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/Header.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/dialogs/NameInputDialog.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/touch/TapEffect.hpp"
#include "shell/web/WebViewPopup.hpp"
#include "standin/agent/GrownPlayer.hpp"
#include "standin/agent/Parties.hpp"
#include "standin/agent/Profile.hpp"
#include "standin/agent/Settings.hpp"
#include "support/client/PlayedDevice.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <gtest/gtest.h>

namespace {

namespace Login = Zephyk::Login::Api;
using Zephyk::Api::SnsType;

/// Players without an account, on devices that can go at any moment.
class NewPlayerTest : public testing::Test {
protected:
    std::size_t Accounts() {
        const auto lock = servers.game.world.Lock();
        return servers.game.world.accounts.size();
    }

    static const Saved::UserData& Account() { return Saves().userData; }
    static TutorialFunction::State State() { return TutorialFunction::GetState(); }

    AllServers servers;
    TemporaryFolder folder;
};

/// Something is drawn in the middle of the screen.
bool IsSeen(Application& application) {
    constexpr std::size_t CHANNELS = 4;
    Renderer& renderer = application.GetRenderer();
    renderer.Draw();
    const std::vector<std::uint8_t> pixels = renderer.Picture().ReadPixels();
    const auto middle = pixels.begin() + std::ptrdiff_t(pixels.size() / CHANNELS / 2 * CHANNELS);
    return std::any_of(middle, middle + 3, [](std::uint8_t channel) { return channel > 0; });
}

TEST_F(NewPlayerTest, FindsTheWayHome) {
    constexpr std::int32_t AKI = 1; // who has led him so far
    PlayedDevice device(servers, folder.Path());
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Battle::TAG));
    device.game.RunSeconds(3);
    EXPECT_TRUE(IsSeen(device.game.GetApplication()));
    EXPECT_FALSE(AssetBundleManager::Instance()->IsCachedAssetBundle("character/common")) << "the app has it";
    ASSERT_TRUE(device.PlayTo(NameInputDialog::TAG)) << testing::PrintToString(device.game.Log()) << CurrentSceneTag();
    const std::string name = device.game.TopDialog<NameInputDialog>().TextInputField->GetText();
    ASSERT_TRUE(device.PlayTo(Select6_3::TAG));
    EXPECT_FALSE(GeneralRoot::Instance()->GetUIBackButton()->Display()) << "home would only lead here again";
    GeneralRoot::Instance()->UIHeader()->stoneView->OpenShop();
    device.game.RunSeconds(2);
    EXPECT_EQ(CurrentSceneTag(), Select6_3::TAG) << "nobody would lead him back from the shop";
    ASSERT_TRUE(device.PlayTo(OpeningMovieScene::TAG));
    const UserData& player = Player();
    EXPECT_EQ(player.common.name, name);
    EXPECT_EQ(servers.game.agent.Received(Zephyk::Api::ExecuteGashaRequest::CmdId), 1);
    const auto& party = player.party.partyInfo.at(0).characters;
    EXPECT_NE(party.back().characterId, -1);
    EXPECT_EQ(std::ranges::count(party, AKI, [](const auto& member) { return member.characterId; }), 1);
    const TapEffect& ring = *GeneralRoot::Instance()->UITapEffect();
    device.Touch();
    device.game.Run(3);
    EXPECT_FALSE(ring.effect->ActiveInHierarchy()) << "over the film";
    EXPECT_EQ(servers.game.agent.Received(Zephyk::Api::UpdatePartyInfoRequest::CmdId), 1);
    device.game.PressBackKey();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    device.Touch();
    device.game.Run(3);
    EXPECT_TRUE(ring.effect->ActiveInHierarchy());
    EXPECT_EQ(State(), TutorialFunction::State::FinishedAll);
    EXPECT_EQ(Accounts(), 1);
    const auto battles = story_master::data();
    const auto won = std::ranges::find_if(battles, StoryFunction::IsClear, &story_master::story_master_id);
    ASSERT_NE(won, battles.end());
    EXPECT_FALSE(StoryFunction::IsShowAttention(won->story_master_id)) << "it is no news to him";
    EXPECT_EQ(device.game.GoTo<StoryTop>(StoryTop::TAG).CurrentTopId(), StoryTopId::Gold) << "an event comes later";
    EXPECT_EQ(device.game.Log(), std::vector<std::string>{});
}

/// Each launch ends at another moment: before the account, while the server makes it, and in the first steps.
TEST_F(NewPlayerTest, KilledAtAnyMomentGoesOnWithTheSameAccount) {
    servers.game.agent.SetOrder(Zephyk::Api::CreateUserRequest::CmdId, {.reply = StandIn::Order::Reply::None});
    std::string guid;
    for (const std::string moment :
         {TermsOfServiceDialog::TAG, CapyDialog::TAG, "lost reply", SelectInitialLoadDialog::TAG, NameInputDialog::TAG,
          GachaTop::TAG, GachaProduction::TAG, OpeningMovieScene::TAG}) {
        PlayedDevice device(servers, folder.Path());
        device.Begin();
        if (moment == "lost reply") {
            ASSERT_TRUE(device.PlayTo(CapyDialog::TAG));
            device.PlayOn();
            ASSERT_TRUE(device.game.RunUntil(
                [this] { return servers.game.agent.Received(Zephyk::Api::CreateUserRequest::CmdId) > 0; }));
            guid = Account().Guid();
        } else {
            ASSERT_TRUE(device.PlayTo(moment)) << moment;
        }
        EXPECT_EQ(Account().Guid(), guid) << moment;
        EXPECT_LE(Accounts(), 1) << moment;
    }
    PlayedDevice device(servers, folder.Path());
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    EXPECT_EQ(Account().Guid(), guid);
    EXPECT_EQ(Accounts(), 1);
    EXPECT_EQ(servers.game.agent.Received(Zephyk::Api::ExecuteGashaRequest::CmdId), 1);
}

TEST_F(NewPlayerTest, IsntKeptAwayByACheckThatNeverComes) {
    PlayedDevice device(servers, folder.Path());
    servers.data.SetFault("slow", {.delay = std::chrono::minutes(1)});
    NetworkConfig::Instance()->verificationPage = servers.data.Address() + "slow";
    bool isLetIn = false;
    SceneRoot::Instance()->StartCoroutine(CapyDialog::Open("", Free([&isLetIn] { isLetIn = true; })));
    device.game.RunSeconds(12);
    EXPECT_TRUE(isLetIn);
}

/// The server has drawn for him, but the game is killed before it hears so, and once more before he has a party.
TEST_F(NewPlayerTest, DrawsOnceAndNeedsAParty) {
    constexpr std::uint16_t DRAW = Zephyk::Api::ExecuteGashaRequest::CmdId;
    constexpr std::int64_t UID = 7;
    constexpr const char* AFTER_NAME = "3";
    servers.game.agent.SetOrder(DRAW, {.reply = StandIn::Order::Reply::None});
    for (const std::string moment : {GachaTop::TAG, CharacterSelect::TAG, CharacterSelect::TAG}) {
        PlayedDevice device(servers, folder.Path());
        if (moment == GachaTop::TAG) {
            device.SignIn(servers, UID);
            const auto lock = servers.game.world.Lock();
            StandIn::Player& player = servers.game.world.GetPlayer(UID);
            player.Get<StandIn::Settings>().entries["tutorial_001"] = AFTER_NAME;
            for (auto& member : player.Get<StandIn::Parties>().Find(0).partyCharacters)
                member.characterId = member.partyMemberId == 1 ? member.characterId : StandIn::Parties::NOBODY;
        }
        device.Begin();
        ASSERT_TRUE(device.PlayTo(moment)) << moment;
        if (moment == GachaTop::TAG) {
            device.PlayOn();
            device.PlayOn();
            ASSERT_TRUE(device.game.RunUntil([&] { return servers.game.agent.Received(DRAW) > 0; }));
        }
        EXPECT_EQ(servers.game.agent.Received(DRAW), 1);
    }
}

/// The player doesn't hear that his second battle may begin. It is won, and then the server doesn't hear of it, or he
/// doesn't hear that it has.
TEST_F(NewPlayerTest, NeedntPayForABattleOrWinItTwice) {
    constexpr std::uint16_t PLAY = Zephyk::Api::PlayStoryBattleRequest::CmdId;
    constexpr std::uint16_t MISSIONS = Zephyk::Api::UploadMissionProgressBulkRequest::CmdId;
    constexpr std::uint16_t RESULT = Zephyk::Api::GetResultStoryBattleRequest::CmdId;
    PlayedDevice device(servers, folder.Path());
    device.Begin();
    for (const std::uint16_t lost : {PLAY, MISSIONS, RESULT}) {
        servers.game.agent.SetOrder(lost, {.reply = StandIn::Order::Reply::None, .drop = true});
        ASSERT_TRUE(device.PlayTo(CommonDialog::ERROR_TAG)) << lost;
        device.finger.Tap(TestGame::TopDialog().buttonLeft->GetGameObject()); // to the title
        device.game.RunSeconds(1);
    }
    ASSERT_TRUE(device.PlayTo(OpeningMovieScene::TAG));
    EXPECT_EQ(servers.game.agent.Received(PLAY), 2) << "the same again, and nobody asks him";
    EXPECT_EQ(servers.game.agent.Received(RESULT), 1) << "the same again brings the first reply";
}

/// Whoever wants everything also gets what others get, and a picture to look at meanwhile.
TEST_F(NewPlayerTest, MayTakeAllDataAtOnce) {
    PlayedDevice device(servers, folder.Path());
    device.Begin();
    ASSERT_TRUE(device.PlayTo(SelectInitialLoadDialog::TAG));
    const InitialDownload needed = InitialDownload::Measure();
    EXPECT_LE(needed.assetSize, AssetBundleManager::Instance()->GetDownloadSizeByLoadAllAssetBundles());
    for (const bool isSure : {false, true}) {
        ASSERT_TRUE(device.Reaches(SelectInitialLoadDialog::TAG));
        device.finger.Tap(device.game.TopDialog<SelectInitialLoadDialog>().buttons.back()->GetGameObject());
        ASSERT_TRUE(device.Reaches(CommonDialog::TAG));
        const auto& question = TestGame::TopDialog();
        device.finger.Tap((isSure ? question.buttonRight : question.buttonLeft)->GetGameObject());
        device.game.RunSeconds(0.5);
    }
    ASSERT_TRUE(device.game.Lasts([] { return CurrentSceneTag() == TitleLoad::TAG; }));
    const DownloadScreen& screen = *device.game.GetApplication().FindAll<DownloadScreen>().front();
    float last = 0;
    for (int i = 0; i < 30; i++) {
        device.game.Run(1);
        EXPECT_GE(screen.playerGage->GageValue(), last) << "it never goes back";
        last = screen.playerGage->GageValue();
    }
    const std::vector<std::string> tip = device.game.ShownTexts();
    device.finger.Tap(screen.touch->GetGameObject());
    device.game.Run(2);
    EXPECT_NE(device.game.ShownTexts(), tip) << "each touch shows another one, to the end";
    ASSERT_TRUE(device.PlayTo(NameInputDialog::TAG));
    EXPECT_EQ(InitialDownload::Measure().Size(), 0);
    EXPECT_EQ(device.game.Log(), std::vector<std::string>{});
}

TEST_F(NewPlayerTest, IsNotKeptOutForTheLanguageHeReads) {
    PlayedDevice device(servers, folder.Path());
    device.SignIn(servers, 7);
    constexpr std::int16_t ANY = 1001;
    servers.game.agent.SetOrder(Zephyk::Api::SetOptionsRequest::CmdId, {.status = ANY});
    device.Begin();
    ASSERT_TRUE(device.Reaches("Attention"));
}

TEST_F(NewPlayerTest, WhoRefusesIsBackAtTheTitleWithoutAnAccount) {
    PlayedDevice device(servers, folder.Path());
    device.Begin();
    ASSERT_TRUE(device.PlayTo(TermsOfServiceDialog::TAG));
    device.finger.Tap(device.game.TopDialog<TermsOfServiceDialog>().buttons.front()->GetGameObject());
    device.game.RunSeconds(1);
    ASSERT_TRUE(device.PlayTo(Title::TAG));
    EXPECT_EQ(Accounts(), 0);
    EXPECT_EQ(Saves().versionCash.Termsofservice(), 0);
}

TEST_F(NewPlayerTest, WhoIsLedPastTheTitleHasAnAccountThere) {
    PlayedDevice device(servers, folder.Path());
    Saves().common.UpdateViewLanguage(Language::French); // else he is asked first
    TapTo<InitialLoad>([](InitialLoad& start) { start.nextTag = "ItemBoxCategoryList"; });
    ASSERT_TRUE(device.Reaches("ItemBoxCategoryList"));
    EXPECT_EQ(Accounts(), 1);
    EXPECT_EQ(Player().common.PlayerLevel(), 1);
}

/// The player has a game on another device, and fetches it to this one.
class TakeOverTest : public NewPlayerTest {
protected:
    static constexpr std::int64_t UID = 7;

    /// Whoever calls it holds the world's lock.
    std::uint8_t& LanguageOnServer() {
        return servers.game.world.GetPlayer(UID).Get<StandIn::Settings>().options.languageId;
    }

    /// By a tap on each page, as a player signs in.
    void FetchGame(PlayedDevice& device) {
        {
            const auto lock = servers.game.world.Lock();
            if (StandIn::Player& player = servers.game.world.GetPlayer(UID);
                player.Get<StandIn::Profile>().name != "Nadia")
                StandIn::Grow(player);
            servers.game.world.outsideAccounts[{std::int32_t(SnsType::Hvr), "Nadia"}] = UID;
        }
        device.Begin();
        ASSERT_TRUE(device.PlayTo(SubSelectDialog::TAG));
        device.PlayOn();
        ASSERT_TRUE(device.Reaches(CommonDialog::TAG));
        device.finger.Tap(TestGame::TopDialog().buttonLeft->GetGameObject());
        ASSERT_TRUE(device.Reaches(AccountCooperationDialog::TAG));
        device.PlayOn();
        ASSERT_TRUE(device.Reaches(WebViewPopup::TAG));
        device.FollowLink(*device.game.TopDialog<WebViewPopup>().view, "Nadia");
        ASSERT_TRUE(device.game.RunUntil([] { return CurrentSceneTag() != WebViewPopup::TAG; }));
    }
};

/// Whoever still plays on the old device is told so at his next step. He fetches his game back, so the other device is
/// the old one now; there he begins anew.
TEST_F(TakeOverTest, TheOldDeviceIsToldAndMayFetchTheGameBack) {
    const auto moves = [this] {
        const auto lock = servers.game.world.Lock();
        StandIn::Player& player = servers.game.world.GetPlayer(UID);
        servers.game.world.Rename(player, {1}, {2});
    };
    {
        PlayedDevice old(servers, folder.Path());
        old.SignIn(servers, UID);
        old.Begin();
        ASSERT_TRUE(old.PlayTo(Home::TAG));
        EXPECT_EQ(Saves().common.GetScreen().drawQuarity_, Saved::ScreenQuality::High) << "on a device without options";
        EXPECT_EQ(Saves().common.GetScreen().powerSaving_, PowerSaving::Performance);
        Saves().battleData.SetSwitches({.enableAuto = true});
        Saves().latestAttentionVersion.UpdateVersion(Saved::LatestAttentionVersion::VerType::Gasha, 7);
        Saves().latestAttentionVersion.Save();
        Saves().common.UpdatePowerSaving(PowerSaving::Save);
        moves();
        ASSERT_TRUE(old.game.RunUntil([] { return !ClientRequest::Instance()->IsServerConnected(); }));
        ClientRequest::RecoverStamina({});
        ASSERT_TRUE(old.PlayTo(CommonDialog::ERROR_TAG));
        EXPECT_EQ(servers.game.agent.Received(Zephyk::Api::RecoverStaminaRequest::CmdId), 0);
        EXPECT_TRUE(old.game.ShowsPart("CR900503"));
        old.finger.Tap(TestGame::TopDialog().buttonLeft->GetGameObject()); // the back key would only try again
        ASSERT_TRUE(old.PlayTo(Title::TAG));
        FetchGame(old);
        ASSERT_TRUE(old.PlayTo(Home::TAG));
        EXPECT_EQ(Account().Uid(), UID);
        EXPECT_TRUE(Saves().battleData.Switches().enableAuto) << "all is as he left it";
        EXPECT_EQ(Saves().latestAttentionVersion.GashaVersion(), 7);
        EXPECT_EQ(Saves().common.GetScreen().powerSaving_, PowerSaving::Save);
        moves();
    }
    PlayedDevice device(servers, folder.Path());
    device.Begin();
    ASSERT_TRUE(device.PlayTo(CommonDialog::ERROR_TAG));
    device.finger.Tap(TestGame::TopDialog().buttonLeft->GetGameObject());
    ASSERT_TRUE(device.PlayTo(SelectInitialLoadDialog::TAG));
    EXPECT_NE(Account().Uid(), UID);
    EXPECT_FALSE(Saves().battleData.Switches().enableAuto) << "another player";
    EXPECT_EQ(Accounts(), 2);
}

TEST_F(TakeOverTest, WhoNeverLinkedAGameReadsSo) {
    servers.game.login.SetOrder(Login::RequestUserInfoWithSnsIdRequest::CmdId,
                                {.status = std::int16_t(Login::LoginResultStatus::NotFound)});
    PlayedDevice device(servers, folder.Path());
    FetchGame(device);
    ASSERT_TRUE(device.PlayTo(CommonDialog::ERROR_TAG));
    EXPECT_TRUE(device.game.ShowsPart(Localized("TIT_0409", {std::string("TK201003-0002")})));
}

/// The connection breaks when the server has just moved the game, and once more when the device asks whether it has.
/// Then the server is too busy to say whose game it is.
TEST_F(TakeOverTest, SecondDeviceTakesTheGameOver) {
    const StandIn::Order lost{.reply = StandIn::Order::Reply::None, .drop = true};
    servers.game.login.SetOrder(Login::RequestLoginIdRequest::CmdId, lost);
    servers.game.login.SetOrder(Login::RequestLoginRequest::CmdId, lost);
    constexpr std::int16_t BUSY = 1001;
    servers.game.agent.SetOrder(Zephyk::Api::GetUserCodeRequest::CmdId, {.status = BUSY});
    {
        const auto lock = servers.game.world.Lock();
        LanguageOnServer() = LanguageExtension::ToAdvertiseLanguageId(Language::Spanish); // of the old device
    }
    PlayedDevice device(servers, folder.Path());
    FetchGame(device);
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    EXPECT_EQ(Account().Uid(), UID);
    EXPECT_EQ(Player().common.name, "Nadia");
    EXPECT_EQ(device.game.Log(), std::vector<std::string>{});
    const auto lock = servers.game.world.Lock();
    EXPECT_EQ(LanguageOnServer(), LanguageExtension::ToAdvertiseLanguageId(LanguageMasterData::ViewLanguage()));
}

/// The device goes off when it has just asked whether to try again. The old one is logged out by then.
TEST_F(TakeOverTest, AGameThatHasMovedMeanwhileIsThereAtTheNextStart) {
    const StandIn::Order lost{.reply = StandIn::Order::Reply::None, .drop = true};
    servers.game.login.SetOrder(Login::RequestLoginIdRequest::CmdId, lost);
    servers.game.login.SetOrder(Login::RequestLoginRequest::CmdId, lost);
    {
        PlayedDevice device(servers, folder.Path());
        FetchGame(device);
        ASSERT_TRUE(device.PlayTo(CommonDialog::ERROR_TAG));
    }
    PlayedDevice device(servers, folder.Path());
    device.Begin();
    ASSERT_TRUE(device.PlayTo(Home::TAG));
    EXPECT_EQ(Account().Uid(), UID);
}

/// The connection breaks before the server hears of it, and the device goes off. The server takes it for that of a new
/// player at its next start.
TEST_F(TakeOverTest, AGameThatHasntMovedIsNotMixedUpWithANewOne) {
    constexpr std::int16_t NOT_DONE = 1001;
    const StandIn::Order unheard{.status = NOT_DONE, .reply = StandIn::Order::Reply::None, .drop = true};
    servers.game.login.SetOrder(Login::RequestLoginIdRequest::CmdId, unheard);
    servers.game.login.SetOrder(Login::RequestLoginRequest::CmdId, unheard);
    {
        PlayedDevice device(servers, folder.Path());
        FetchGame(device);
        ASSERT_TRUE(device.PlayTo(CommonDialog::ERROR_TAG));
    }
    PlayedDevice device(servers, folder.Path());
    device.Begin();
    ASSERT_TRUE(device.PlayTo(CommonDialog::ERROR_TAG));
    EXPECT_TRUE(device.game.ShowsPart("TK200503-0003"));
    EXPECT_EQ(Account().Uid(), 0);
}

}
