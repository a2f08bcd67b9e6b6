#include "assets/AssetHolderRoot.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSave.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/device/Device.hpp"
#include "engine/files/SafeFile.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "requests/DeviceCodes.hpp"
#include "requests/NetworkConfig.hpp"
#include "scenes/menu/LanguageSelect.hpp"
#include "scenes/news/MaintenanceInformation.hpp"
#include "scenes/startup/LocalizeLoad.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/platform/QvLocalPush.hpp"
#include "standin/data/DataServer.hpp"
#include "standin/server/TestAuthority.hpp"
#include "support/client/StandInWorld.hpp"
#include "support/client/TestGame.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/Finger.hpp"
#include "support/engine/FullDisk.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <gtest/gtest.h>

namespace {

Content Files() {
    Content content(CONTENT_FOLDER);
    content.Add("scenes/Attention.json", R"({"component": "EmptyScene"})");
    return content;
}

/// A start of the game.
class Start : public TestGame {
public:
    Start(const TemporaryFolder& folder, const StandIn::DataServer& server, const Content& files = Files())
        : TestGame(GameTypes(), files) {
        GetApplication().GetDevice().dataFolder = folder.Path();
        NetworkConfig& config = *NetworkConfig::Instance();
        config.product.dataServer = server.Address();
        config.product.maintenanceServer = server.Address() + "maintenance.json";
        config.serviceStatusURL = server.Address() + "status.php";
        config.examinationURL = server.Address() + "review";
        if (std::filesystem::is_empty(folder.Path())) // else a new player is asked for it first
            Saved().common.UpdateViewLanguage(Language::Japanese);
        TapTo("InitialLoad");
    }

    bool ReachesTheFirstScreen() {
        return RunUntil([] { return CurrentSceneTag() == "Attention"; });
    }

    static LocalSaveData& Saved() { return Saves(); }
};

class InitialLoadTest : public testing::Test {
protected:
    TemporaryFolder folder;
    StandIn::DataServer server;
    const std::int32_t version = server.Serve(GameFiles::All(GameContent(CONTENT_FOLDER)));

    /// Where a group's file lies on the server.
    std::string PathOf(const std::string& group) const {
        return NetworkConfig::GetDirectoryName(std::uint32_t(version), "master") + "/m/" + Md5Text(group);
    }
};

TEST_F(InitialLoadTest, BringsRecordsAndTablesBeforeTheFirstScreen) {
    {
        Start first(folder, server);
        first.GetApplication().GetDevice().culture = "fr-CA";
        ASSERT_TRUE(first.ReachesTheFirstScreen());
        EXPECT_TRUE(common_setting::GetData("display_date_limit"));
        EXPECT_TRUE(Start::Saved().userData.MayCreateUser());
        EXPECT_EQ(DeviceCodes::GetCountryCode(), "CA") << "whatever the game speaks";
        Start::Saved().common.SetName("Ann");
        Start::Saved().Save({});
    }
    const std::string tables = PathOf("SettingGroup");
    Start second(folder, server);
    ASSERT_TRUE(second.ReachesTheFirstScreen());
    EXPECT_TRUE(common_setting::GetData("display_date_limit"));
    EXPECT_EQ(Start::Saved().common.Name(), "Ann");
    EXPECT_EQ(server.Requests(tables), 1) << "nothing has changed";
}

TEST_F(InitialLoadTest, TheAppKnowsWhomToTrustBeforeItsFirstConnection) {
    const StandIn::TestAuthority authority;
    Content files = Files();
    files.Add("trusted-roots.pem", authority.RootPem());
    Start game(folder, server, files);
    const StandInWorld world({.tls = authority.Equip()});
    EXPECT_TRUE(game.ReachesTheFirstScreen()) << testing::PrintToString(game.ShownTexts());
}

TEST_F(InitialLoadTest, PlayerCanTryAgainOrStartAnew) {
    server.SetFault(PathOf("OriginalMasterVersion"), {.status = 503, .times = 12});
    Start game(folder, server);
    for (const auto button : {&CommonDialog::buttonRight, &CommonDialog::buttonLeft, &CommonDialog::buttonRight})
        Finger(game).Tap((game.ErrorDialog().*button)->GetGameObject());
    EXPECT_TRUE(game.ReachesTheFirstScreen());
    EXPECT_EQ(server.Requests(PathOf("OriginalMasterVersion")), 13);
}

TEST_F(InitialLoadTest, TablesThatFindNoRoomAreNotBlamedOnTheConnection) {
    const FullDisk disk(10'000);
    Start game(folder, server);
    const CommonDialog& dialog = game.ErrorDialog();
    EXPECT_TRUE(game.ShowsPart("-9004"));
    Finger(game).Tap(dialog.buttonCenter->GetGameObject());
    game.RunSeconds(1);
    EXPECT_TRUE(game.GetApplication().GetDevice().wantsToQuit);
}

TEST_F(InitialLoadTest, AnAccountThatCannotBeReadIsNotGivenUpUnasked) {
    Start game(folder, server);
    const SafeFile file(folder.Path() / Start::Saved().userData.Hash());
    file.Replace("damaged");
    const CommonDialog& dialog = game.ErrorDialog();
    EXPECT_TRUE(game.Shows("はい") && game.Shows("いいえ")) << "no other texts are there yet";
    file.Replace(LocalSave::EncryptTextToMemory(R"({"uid_": 9})")); // the folder can be read again
    Finger(game).Tap(dialog.buttonRight->GetGameObject());
    EXPECT_TRUE(game.RunUntil([] { return Start::Saved().userData.IsCreateUser(); }));
}

/// Nobody knows any more what he had chosen, either. Who begins anew chooses again.
TEST_F(InitialLoadTest, WhoseLanguageIsLostIsSpokenToInThatOfTheDevice) {
    for (const std::string& record : {Saved::UserData().Hash(), Saved::Common().Hash()})
        SafeFile(folder.Path() / record).Replace("damaged");
    Start game(folder, server);
    game.GetApplication().GetDevice().culture = "fr-CA";
    const CommonDialog& dialog = game.ErrorDialog();
    EXPECT_TRUE(game.Shows("Oui"));
    Finger(game).Tap(dialog.buttonLeft->GetGameObject());
    EXPECT_TRUE(game.RunUntil([] { return CurrentSceneTag() == LanguageSelect::TAG; }));
    EXPECT_TRUE(game.Shows("Langue"));
}

/// Nothing on the device opens its key any more. The player can begin anew, under another name. Until he does, all that
/// belongs to the account waits for the day on which it can be opened.
TEST_F(InitialLoadTest, AnAccountWithoutAKeyCanBeLeft) {
    {
        Start before(folder, server);
        ASSERT_TRUE(before.ReachesTheFirstScreen());
        Start::Saved().storyData.SetReviewFlag(1);
        QvLocalPush::Instance()->Registration({"Full", "", TimeFunction::NowDateTime() + TimeSpan{TimeSpan::DAY}, 1},
                                              1);
        Start::Saved().Save({});
    }
    const auto keep = [this](const std::string& account) {
        SafeFile(folder.Path() / Start::Saved().userData.Hash()).Replace(LocalSave::EncryptTextToMemory(account));
    };
    {
        Start game(folder, server);
        keep(R"({"uid_": 9, "guid_": "name", "key_": "1:AAAA"})");
        Finger(game).Tap(game.ErrorDialog().buttonLeft->GetGameObject());
        ASSERT_TRUE(game.ReachesTheFirstScreen());
        EXPECT_TRUE(Start::Saved().userData.MayCreateUser());
        EXPECT_EQ(Start::Saved().userData.Guid(), "");
        EXPECT_FALSE(Start::Saved().storyData.GetReviewFlag());
        EXPECT_TRUE(game.GetApplication().GetDevice().reminders.empty());
    }
    Start game(folder, server);
    keep(R"({"uid_": 9, "guid_": "name", "key_": "open"})");
    EXPECT_TRUE(game.RunUntil([&] { return game.GetApplication().GetDevice().reminders.size() == 1; }));
    EXPECT_TRUE(Start::Saved().storyData.GetReviewFlag());
}

TEST_F(InitialLoadTest, WhoHasJustChosenALanguageReadsItAtOnce) {
    Start game(folder, server);
    game.GetApplication().GetDevice().culture = "fr-CA";
    Start::Saved().common = {};
    AssetHolderRoot::Instance()->commonHolder->SetLocalizeDataInitialize(false); // nothing is downloaded yet
    Finger finger(game);
    const auto reaches = [&game](const std::string& tag) {
        return game.RunUntil([&] { return CurrentSceneTag() == tag; });
    };
    ASSERT_TRUE(reaches(LanguageSelect::TAG));
    game.RunSeconds(1);
    const LanguageSelect& select = game.TopDialog<LanguageSelect>();
    EXPECT_TRUE(game.Shows("Langue")) << "as the device speaks";
    finger.Tap(select.languageSelectButton[1]->GetGameObject());
    EXPECT_TRUE(game.Shows("Language"));
    game.PressBackKey(); // what is marked counts
    ASSERT_TRUE(reaches(CommonDialog::TAG));
    game.RunSeconds(1);
    finger.Tap(game.TopDialog().buttonRight->GetGameObject());
    bool isJapanese = false;
    EXPECT_TRUE(game.RunUntil([&] {
        isJapanese |= game.ShowsNow("読み込み中");
        return game.ShowsNow("Loading");
    }));
    EXPECT_FALSE(isJapanese);
}

TEST_F(InitialLoadTest, NewTablesComeThroughTheTitle) {
    Start game(folder, server);
    ASSERT_TRUE(game.ReachesTheFirstScreen());
    Content content = GameContent(CONTENT_FOLDER);
    content.Add("master/SettingGroup/tips_master.json", R"([{"id": 77}])");
    Player().version.masterDataRequireVersion = server.Serve(GameFiles::All(content));
    TapTo("Morning");
    Finger(game).Tap(game.ErrorDialog().buttonCenter->GetGameObject());
    game.RunSeconds(1);
    ASSERT_TRUE(game.ReachesTheFirstScreen());
    EXPECT_TRUE(tips_master::GetData(77));
}

}
