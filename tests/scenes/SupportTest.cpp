#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/device/Device.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "scenes/account/AccountCooperationDialog.hpp"
#include "scenes/account/ReviewDialog.hpp"
#include "scenes/account/SupportMenuDialog.hpp"
#include "scenes/menu/InquiryDialog.hpp"
#include "scenes/news/InformationDetail.hpp"
#include "scenes/startup/DownloadScreens.hpp"
#include "scenes/startup/Title.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIDialogFade.hpp"
#include "shell/dialogs/ChoiceDialogs.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/web/WebViewPopup.hpp"
#include "support/client/PlayedDevice.hpp"
#include "support/engine/TemporaryFolder.hpp"

#include <gtest/gtest.h>

namespace {

using Zephyk::Api::SnsType;

/// What the title offers to players who need help.
class SupportTest : public testing::Test {
protected:
    SupportTest() {
        device.SignIn(servers, UID);
        device.Begin();
        EXPECT_TRUE(device.PlayTo(Title::TAG));
        OpenMenu();
    }
    ~SupportTest() override { EXPECT_EQ(game.Log(), std::vector<std::string>{}); }

    void OpenMenu() {
        game.RunSeconds(1.5);
        dynamic_cast<Title&>(*ActiveScene()).OpenSupportMenuDialog();
        EXPECT_TRUE(device.Reaches(SupportMenuDialog::TAG));
    }

    void Choose(SupportMenuDialog::SelectType type) {
        device.finger.Tap(game.TopDialog<SupportMenuDialog>().choices.at(std::size_t(type) - 1)->GetGameObject());
        game.RunSeconds(0.5);
    }

    /// At the outside service, to which his game is to be linked.
    void SignInAs(const std::string& name) {
        Choose(SupportMenuDialog::SelectType::AccountCooperation);
        ASSERT_TRUE(device.Reaches(AccountCooperationDialog::TAG));
        device.PlayOn();
        ASSERT_TRUE(device.Reaches(WebViewPopup::TAG));
        device.FollowLink(*game.TopDialog<WebViewPopup>().view, name);
        ASSERT_TRUE(device.Reaches(CommonDialog::TAG));
    }

    /// Whose game is known at the outside service by this name.
    bool IsLinked(const std::string& name) {
        const auto lock = servers.game.world.Lock();
        const auto found = servers.game.world.outsideAccounts.find({std::int32_t(SnsType::Hvr), name});
        return found != servers.game.world.outsideAccounts.end() && found->second == UID;
    }

    static constexpr std::int64_t UID = 7;
    TemporaryFolder folder;
    AllServers servers;
    PlayedDevice device{servers, folder.Path()};
    TestGame& game = device.game;
};

TEST_F(SupportTest, WhoIsRefusedReadsThatHisGameIsntLinked) {
    servers.game.agent.SetOrder(Zephyk::Api::RegisterHvrIdRequest::CmdId,
                                {.status = Zephyk::Api::StatusCode::ERROR_API_INVALID_PARAMETER});
    SignInAs("Juniper");
    EXPECT_TRUE(game.ShowsPart(Localized("TIT_0712", {"TK109999--20474"})));
}

TEST_F(SupportTest, AGameIsLinkedAndUnlinkedAgain) {
    SignInAs("Juniper");
    EXPECT_TRUE(IsLinked("Juniper"));
    device.PlayOn();
    ASSERT_TRUE(device.Reaches(SupportMenuDialog::TAG));

    Choose(SupportMenuDialog::SelectType::AccountCooperation);
    ASSERT_TRUE(device.Reaches(AccountCooperationDialog::TAG));
    device.PlayOn();
    ASSERT_TRUE(device.Reaches(CommonDialog::TAG)) << "the player must be sure";
    EXPECT_TRUE(IsLinked("Juniper"));
    device.PlayOn();
    ASSERT_TRUE(device.Reaches(CommonDialog::TAG));
    EXPECT_FALSE(IsLinked("Juniper"));
    device.PlayOn();
    EXPECT_TRUE(device.Reaches(AccountCooperationDialog::TAG)) << "it may be linked anew";
}

TEST_F(SupportTest, NobodyIsLeftWithoutAName) {
    {
        const auto lock = servers.game.world.Lock();
        servers.game.world.outsideAccounts[{std::int32_t(SnsType::Hvr), "Juniper"}] = UID + 1;
    }
    SignInAs("Juniper2");
    EXPECT_TRUE(IsLinked("Juniper2"));
}

TEST_F(SupportTest, AllDataComesOntoTheDeviceOnce) {
    Choose(SupportMenuDialog::SelectType::Dl);
    ASSERT_TRUE(device.Reaches(CommonDialog::TAG));
    device.PlayOn();
    ASSERT_TRUE(device.game.RunUntil([] { return CurrentSceneTag() == AllAssetBundleDownloader::TAG; }));
    ASSERT_TRUE(device.game.Lasts([] { return CurrentSceneTag() != AllAssetBundleDownloader::TAG; }));
    ASSERT_TRUE(device.PlayTo(Title::TAG));
    OpenMenu();
    Choose(SupportMenuDialog::SelectType::Dl);
    ASSERT_TRUE(device.Reaches(CommonDialog::TAG));
    EXPECT_TRUE(game.ShowsPart(LanguageMasterData::GetLocalizeText("OPT_0407"))) << "nothing is missing any more";
}

TEST_F(SupportTest, NewsLeadNobodyIntoTheGameWhoIsAtTheTitle) {
    constexpr std::int32_t WELCOME = 101; // with a way to the story, and one to other news
    SceneRoot::Instance()->StartCoroutine(InformationDetail::OpenProc(WELCOME));
    ASSERT_TRUE(device.Reaches(InformationDetail::TAG));
    const auto paragraphs = game.TopDialog<InformationDetail>().GetGameObject().GetInChildren<WebParagraph>();
    EXPECT_EQ(std::ranges::count_if(paragraphs, [](const auto* one) { return one->button->Enabled(); }), 1)
        << "only to other news";
    const auto blocks = HtmlPage::Parse(InformationFunction::Find(WELCOME)->detailText).blocks;
    const auto way = std::ranges::find(blocks, "StoryTop", &HtmlPage::Block::link);
    ASSERT_NE(way, blocks.end());
    EXPECT_FALSE(game.ShowsNow(way->text)) << "nothing but a way that is closed";
    game.TopDialog<InformationDetail>().LinkEvent("StoryTop");
    game.RunSeconds(1);
    EXPECT_TRUE(device.Reaches(InformationDetail::TAG));
}

/// The menu stays open below them, and is dark around again when they have gone.
TEST_F(SupportTest, NewsLieOnPlainGroundWhateverIsToldOverThem) {
    const UIDialogFade& backdrop = *GeneralRoot::Instance()->UIBackgroundPanel();
    const int& order = backdrop.GetGameObject().Get<Canvas>()->order;
    Choose(SupportMenuDialog::SelectType::Infomation);
    ASSERT_TRUE(device.Reaches(InformationList::TAG));
    game.RunSeconds(0.5);
    EXPECT_FALSE(backdrop.Display());
    game.GetApplication().GetDevice().onPageNotOpened("https://game.test/");
    ASSERT_TRUE(device.Reaches(CommonDialog::TAG));
    EXPECT_TRUE(backdrop.Display());
    game.PressBackKey();
    ASSERT_TRUE(device.Reaches(InformationList::TAG));
    game.RunSeconds(0.5);
    EXPECT_FALSE(backdrop.Display());
    game.PressBackKey();
    ASSERT_TRUE(device.Reaches(SupportMenuDialog::TAG));
    EXPECT_TRUE(backdrop.Display());
    EXPECT_LT(order, game.TopDialog<SupportMenuDialog>().CanvasOrder());
    game.PressBackKey();
    game.RunSeconds(0.5);
    EXPECT_FALSE(backdrop.Display());
}

TEST_F(SupportTest, SupportLearnsWhoAsks) {
    Saves().userData.UpdateUserCode("WEATHER77", "");
    Choose(SupportMenuDialog::SelectType::Question);
    ASSERT_TRUE(device.Reaches(InquiryDialog::TAG));
    const auto& inquiry = game.TopDialog<InquiryDialog>();
    EXPECT_TRUE(game.ShowsPart("WEATHER77"));
    device.finger.Tap(inquiry.copyButton->GetGameObject());
    EXPECT_EQ(game.GetApplication().GetDevice().clipboard, "JPWEATHER77");
    EXPECT_TRUE(game.Shows(Localized("CMN_0516")));
    device.finger.Tap(inquiry.inquiryButton->GetGameObject());
    EXPECT_FALSE(game.GetApplication().GetDevice().browserAddress.empty());
}

TEST_F(SupportTest, TheDeviceAsksOnceForAReview) {
    game.PressBackKey(1);
    SceneRoot::Instance()->StartCoroutine(ReviewDialog::CoJudge());
    ASSERT_TRUE(device.Reaches(ReviewDialog::TAG));
    device.finger.Tap(game.TopDialog<ReviewDialog>().buttons.front()->GetGameObject());
    ASSERT_TRUE(device.Reaches(Title::TAG));
    EXPECT_FALSE(game.GetApplication().GetDevice().browserAddress.empty());
    SceneRoot::Instance()->StartCoroutine(ReviewDialog::CoJudge());
    game.RunSeconds(1);
    EXPECT_TRUE(device.Reaches(Title::TAG));
}

}
