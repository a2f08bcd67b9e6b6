#include "ScreenTest.hpp"
#include "assets/AssetDownloadFlow.hpp"
#include "assets/AssetHolderRoot.hpp"
#include "assets/NvAssetBundleManager.hpp"
#include "scenes/startup/Attention.hpp"
#include "scenes/startup/InitialLoad.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/LoadingView.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/dialogs/LoadProgress.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "standin/data/Bundles.hpp"

#include <random>

namespace {

/// What players see of downloads, with a data server that has 2 MB for them.
class AssetDownloadTest : public ScreenTest {
protected:
    AssetDownloadTest() {
        constexpr int COUNT = 100, SIZE = 21'000;
        game.Speak(Language::English);
        std::minstd_rand random;
        Content content;
        std::string list;
        for (int i = 0; i < COUNT; i++) {
            std::string noise(SIZE, ' ');
            std::ranges::generate(noise, [&] { return char(random() >> 8); });
            const std::string name = NameOf(i);
            content.Add(name, noise);
            list += (list.empty() ? "{\"" : ", \"") + name + R"(": {"files": [")" + name + "\"]}";
        }
        content.Add("bundles.json", list + "}");
        for (const auto& [name, bytes] : StandIn::Bundles(content).Files(1))
            data.SetFile("v1/" + name, bytes);
        manager.SetBaseURL(data.Address() + "v1/");
        manager.LoadRootManifest({});
        EXPECT_TRUE(game.RunUntil([this] { return manager.Catalog() != nullptr; }));
    }

    static std::string NameOf(int number) { return "picture" + std::to_string(number); }
    void SetFault(int number, const StandIn::DataServer::Fault& fault) {
        data.SetFault("v1/" + manager.GetFileNameFromAssetBundleName(NameOf(number)), fault);
    }

    void Ask() {
        answer.clear();
        SceneRoot::Instance()->StartCoroutine(AssetDownloadFlow::AllAssetBundleLoadCheck(
            Free([this] { answer = "no"; }), Free([this] { answer = "yes"; }), false));
    }

    StandIn::DataServer data;
    NvAssetBundleManager& manager = *NvAssetBundleManager::Instance();
    std::string answer;
};

TEST_F(AssetDownloadTest, PlayerHearsHowMuchIsMissingBeforeAnythingIsDownloaded) {
    for (const bool isYes : {false, true}) {
        Ask();
        game.RunSeconds(0.8);
        const auto& measuring = game.TopDialog<LoadProgress>();
        const float measured = measuring.playerGauge->GageValue();
        EXPECT_GT(measured, 0);
        EXPECT_LT(measured, 1);
        WritePicture();
        const CommonDialog& question = Screen<CommonDialog>();
        EXPECT_TRUE(game.ShowsPart("Download all data (2"));
        Tap(isYes ? *question.buttonRight : *question.buttonLeft, 1);
        EXPECT_EQ(answer, isYes ? "yes" : "no");
    }
    EXPECT_EQ(data.Requests(), 1) << "only the catalogue";

    for (int i = 0; i < 100; i++)
        SetFault(i, {.time = std::chrono::milliseconds(20)});
    bool isDone = false;
    {
        const LoadingView view(true, true);
        manager.LoadAllAssetBundles(Free([&isDone] { isDone = true; }));
        const CommonGage& gauge = *GeneralRoot::Instance()->GetUILoading()->gage;
        float last = 0;
        for (const float share : {0.3f, 0.7f}) {
            ASSERT_TRUE(game.RunUntil([&] {
                EXPECT_GE(gauge.GageValue(), last) << "it never goes back";
                last = gauge.GageValue();
                return last > share;
            }));
            WritePicture();
        }
        ASSERT_TRUE(game.RunUntil([&isDone] { return isDone; }));
    }
    game.RunSeconds(1);
    Ask();
    const CommonDialog& notice = Screen<CommonDialog>();
    EXPECT_TRUE(game.Shows("You already have all the data."));
    Tap(*notice.buttonCenter, 1);
    EXPECT_EQ(answer, "no");
}

/// Each way in which a download can fail for good.
TEST_F(AssetDownloadTest, PlayerChoosesBetweenAnotherTryAndTheTitle) {
    struct Case {
        StandIn::DataServer::Fault fault;
        std::string code;
    };
    isFailureWanted = true;
    int number = 0;
    for (const Case& one :
         {Case{{.status = 503, .times = 4}, "-0503"}, Case{{.body = "<html>Please log in</html>", .times = 4}, "-9002"},
          Case{{.isCut = true, .times = 4}, ""}}) {
        SetFault(number, one.fault);
        const auto bundle = manager.LoadAssetBundle(NameOf(number++));
        const CommonDialog& dialog = Screen<CommonDialog>();
        EXPECT_TRUE(game.ShowsPart(manager.GetErrorCode(bundle->AssetBundleName()) + one.code)) << one.code;
        Tap(*dialog.buttonRight, 1);
        EXPECT_TRUE(game.RunUntil([&] { return bundle->IsDone(); }));
        EXPECT_TRUE(bundle->Assets()) << one.code;
    }

    SetFault(number, {.status = 404, .times = 4});
    int answers = 0;
    const auto bundle = manager.LoadAssetBundle(NameOf(number), Free([&answers](const auto&) { answers++; }));
    Tap(*Screen<CommonDialog>().buttonLeft, 1);
    EXPECT_EQ(answers, 1);
    EXPECT_FALSE(bundle->Assets());
    EXPECT_TRUE(game.RunUntil([] { return SceneRoot::Instance()->ActiveScene()->SceneTag() == "InitialLoad"; }));
}

TEST_F(AssetDownloadTest, AFullDiskCanOnlyBeToldOf) {
    isFailureWanted = true;
    std::filesystem::remove_all(folder.Path() / "bundles"); // nothing can be written there
    const auto bundle = manager.LoadAssetBundle(NameOf(0));
    const CommonDialog& dialog = Screen<CommonDialog>();
    EXPECT_TRUE(game.ShowsPart("-9004"));
    EXPECT_FALSE(dialog.buttonRight->GetGameObject().Active());
    Tap(*dialog.buttonCenter, 1);
    EXPECT_TRUE(game.GetApplication().GetDevice().wantsToQuit);
    EXPECT_TRUE(bundle->IsDone());
}

/// One after the other on the same device.
TEST(StartOfTheGame, DownloadsOnlyTheFirstTime) {
    const TemporaryFolder folder;
    StandIn::DataServer data;
    for (const bool isFirst : {true, false}) {
        TestGame game;
        StandInWorld world;
        AssetHolderRoot::Instance()->DisposeAllHolder(); // a start has nothing yet
        game.GetApplication().GetDevice().dataFolder = folder.Path();
        world.Serve(data, GameContent(CONTENT_FOLDER));
        const int before = data.Requests();
        SceneRoot::Instance()->ChangeInstantScene(InitialLoad::TAG);
        ASSERT_TRUE(game.RunUntil([] { return SceneRoot::Instance()->CurrentSceneTag() == Attention::TAG; }));
        const int requests = data.Requests() - before;
        if (isFirst)
            EXPECT_GT(requests, 9);
        else
            EXPECT_EQ(requests, 4) << "whether the game is served, and the index of versions";
        EXPECT_EQ(game.Log(), std::vector<std::string>{});
    }
}

}
