#include "ScreenTest.hpp"
#include "assets/AssetHolderRoot.hpp"
#include "content/Bundles.hpp"
#include "scenes/startup/Attention.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/LoadingView.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/dialogs/LoadProgress.hpp"
#include "shell/downloads/AssetDownloadFlow.hpp"
#include "shell/downloads/NvAssetBundleManager.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "support/client/PlayedDevice.hpp"
#include "support/engine/FullDisk.hpp"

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
        for (const auto& [name, bytes] : Bundles(content).Files(1))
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
    EXPECT_TRUE(game.RunUntil([] { return ActiveScene()->SceneTag() == "InitialLoad"; }));
}

TEST_F(AssetDownloadTest, AFullDiskCanOnlyBeToldOf) {
    isFailureWanted = true;
    const FullDisk disk(10);
    const auto bundle = manager.LoadAssetBundle(NameOf(0));
    const CommonDialog& dialog = Screen<CommonDialog>();
    EXPECT_TRUE(game.ShowsPart("-9004"));
    EXPECT_FALSE(dialog.buttonRight->GetGameObject().Active());
    Tap(*dialog.buttonCenter, 1);
    EXPECT_TRUE(game.GetApplication().GetDevice().wantsToQuit);
    EXPECT_TRUE(bundle->IsDone());
}

/// Slow, cut and wrong replies, while screens come and go and the player changes the language.
TEST_F(AssetDownloadTest, HoldersAnswerOnceAndLetGoOfEverything) {
    isFailureWanted = true;
    constexpr int BANNERS = 12, REQUESTS = 200;
    const auto nameOf = [](int banner) { return "banner" + std::to_string(banner); };
    Content content;
    std::string list;
    for (int i = 0; i < BANNERS; i++) {
        const std::string name = "ui/texture/creative/" + nameOf(i);
        content.Add("en/" + name + "/sprites/" + name + ".json", R"({"size": [1, 1]})");
        content.Add("fr/" + name + "/sprites/" + name + ".json", R"({"size": [2, 2]})");
        list += (i == 0 ? "{\"" : ", \"") + name + R"(": {"variants": {"en": "en/)" + name + R"(/", "fr": "fr/)" +
                name + R"(/"}})";
    }
    content.Add("bundles.json", list + "}");
    std::mt19937 random(12);
    const auto chance = [&random](int percent) { return int(random() % 100) < percent; };
    for (const auto& [name, bytes] : Bundles(content).Files(2)) {
        data.SetFile("v2/" + name, bytes);
        data.SetFault("v2/" + name, {.isCut = chance(30),
                                     .body = chance(30) ? "not a bundle" : "",
                                     .delay = std::chrono::milliseconds(random() % 10),
                                     .time = std::chrono::milliseconds(random() % 20),
                                     .times = int(random() % 4)});
    }
    manager.SetBaseURL(data.Address() + "v2/");
    bool isReady = false;
    manager.LoadRootManifest(Free([&isReady] { isReady = true; }));
    ASSERT_TRUE(game.RunUntil([&isReady] { return isReady; }));
    manager.CleanOnMemoryCache();
    const std::size_t bundles = manager.BundleCount();

    struct Request {
        const PictureHolder* holder = nullptr;
        int answers = 0;
        bool isStopped = false;
    };
    std::vector<Request> requests(REQUESTS);
    const std::array holders{AssetHolderRoot::Instance()->shopHolder, AssetHolderRoot::Instance()->vipHolder};
    for (Request& request : requests) {
        PictureHolder& holder = *holders[random() % holders.size()];
        request.holder = &holder;
        holder.AddAsset(nameOf(int(random() % BANNERS)), Free([&request] { request.answers++; }));
        if (chance(15)) {
            holder.DisposeAll(true);
            for (Request& other : requests)
                other.isStopped |= other.holder == &holder && other.answers == 0;
        }
        if (chance(10))
            manager.SetLanguage(chance(50) ? Language::French : Language::English);
        if (chance(10))
            manager.CleanCache();
        game.Run(int(random() % 4));
    }
    const auto isOver = [](const Request& request) { return request.isStopped || request.answers > 0; };
    ASSERT_TRUE(game.RunUntil([&] { return manager.WaitingCount() == 0 && std::ranges::all_of(requests, isOver); }));
    for (const Request& request : requests)
        EXPECT_EQ(request.answers, request.isStopped ? 0 : 1);
    EXPECT_FALSE(GeneralRoot::Instance()->GetUILoading()->isRferring());

    for (const auto& holder : holders)
        holder->DisposeAll(true);
    manager.CleanOnMemoryCache();
    EXPECT_EQ(manager.BundleCount(), bundles);
    manager.SetLanguage(Language::French);
    holders[0]->AddAsset(nameOf(0), {});
    ASSERT_TRUE(game.RunUntil([&] { return !holders[0]->GetAsset(nameOf(0)).empty(); }));
    EXPECT_EQ(Asset<Sprite>::Load(holders[0]->GetAsset(nameOf(0)))->size.x, 2);
}

/// One after the other on the same device.
TEST(StartOfTheGame, DownloadsOnlyTheFirstTime) {
    const TemporaryFolder folder;
    AllServers servers;
    for (const bool isFirst : {true, false}) {
        PlayedDevice device(servers, folder.Path());
        if (isFirst)
            device.SignIn(servers, 7);
        const int before = servers.data.Requests();
        device.Begin();
        ASSERT_TRUE(device.game.RunUntil([] { return CurrentSceneTag() == Attention::TAG; }));
        const int requests = servers.data.Requests() - before;
        if (isFirst)
            EXPECT_GT(requests, 9);
        else
            EXPECT_EQ(requests, 3) << "whether the game is served: the login has told the versions";
        EXPECT_EQ(device.game.Log(), std::vector<std::string>{});
    }
}

}
