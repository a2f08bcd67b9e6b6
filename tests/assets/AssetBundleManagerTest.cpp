/*
 * Runs AssetBundleManager in a test engine against a local data server that can delay, cut,
 * replace or refuse replies. The fixture packs the content of Written and serves it under v1/a/; a
 * Client is one start of the game, which loads the catalogue before a test goes on. Clients of one
 * test share the server and the data folder, so a second Client finds what the first one stored,
 * as after a restart. Tests steer the replies with SetFault, drive frames with Run and RunUntil,
 * and then look at handles, errors and request counts.
 */
#include "assets/bundles/AssetBundleManager.hpp"
#include "content/Bundles.hpp"
#include "engine/assets/Archive.hpp"
#include "engine/core/Pending.hpp"
#include "engine/device/Device.hpp"
#include "engine/files/SafeFile.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "engine/ui/Sprite.hpp"
#include "standin/data/DataServer.hpp"
#include "support/engine/FullDisk.hpp"
#include "support/engine/TemporaryFolder.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

#include <csignal>
#include <fstream>
#include <random>
#include <sys/wait.h>
#include <unistd.h>

namespace {

using Names = std::vector<std::string>;
using Handle = AssetBundleManager::Handle;

TypeTable Types() {
    TypeTable types;
    types.AddData<AssetBundleCatalog>();
    return types;
}

// In this content a needs b and b needs c, so loading a brings three bundles, while d and e stand
// alone. The sizes serve as marks: a logo of width 1 is the Japanese one, of width 2 the English
// one. The song is not listed in bundles.json and is loaded as streamingassetbundles/song.
Content Written() {
    Content content;
    content.Add("bundles.json", R"({
        "a": {"files": ["sprites/a.json"], "needs": ["b"]},
        "b": {"files": ["sprites/b.json"], "needs": ["c"]},
        "c": {"files": ["sprites/c.json"]},
        "d": {"files": ["sprites/d.json"]},
        "e": {"files": ["sprites/e.json"]},
        "cryptobox": {"files": ["sprites/treasure.json"]},
        "logo": {"variants": {"ja": "words/ja/", "en": "words/en/"}}})");
    content.Add("bundle-key.json", R"({"passPhrase": "abcdefghijklmnopqrstuvwxyz", "salt": "0123456789abcdef"})");
    for (const std::string name : {"a", "b", "c", "d", "e", "treasure"})
        content.Add("sprites/" + name + ".json", R"({"size": [5, 5]})");
    content.Add("words/ja/sprites/logo.json", R"({"size": [1, 1]})");
    content.Add("words/en/sprites/logo.json", R"({"size": [2, 2]})");
    content.Add("sound/song.acb", "notes");
    return content;
}

/// Answers failures as it is told.
class Manager : public AssetBundleManager {
public:
    int retries = 0; // that the player still wants
    std::vector<std::string> errors;
    std::vector<float> gauge;

protected:
    // Notes the failure, waits a second and calls retry as long as retries are left; ending
    // without that call gives the download up. With retries at 1 the first failure is tried again
    // and the second is not. Both parameters are taken by value because they are used in a
    // coroutine that goes on after its caller has returned.
    Routine DownloadError(Failure failure, Callback retry) override {
        errors.push_back(failure.assetBundleName + ": " + failure.error);
        co_yield Seconds{1};
        if (retries-- > 0)
            retry();
    }
    // Keeps each value that is reported, so that a test can check that progress does not go
    // backwards.
    void ProgressUpdate() override { gauge.push_back(Progress()); }
};

class AssetBundleManagerTest : public testing::Test {
protected:
    // The constructor returns once the catalogue is there, so a fault that should hit the start
    // has to be set before. Retries are still 0 at that time: a catalogue that fails for good
    // makes the expectation in the constructor fail.
    struct Client : TestEngine {
        explicit Client(const AssetBundleManagerTest& test) : TestEngine(Types(), Bundles(Written()).AppContent()) {
            GetApplication().GetDevice().dataFolder = test.folder.Path();
            manager.SetBaseURL(test.server.Address() + "v1/a/");
            manager.LoadRootManifest({});
            EXPECT_TRUE(RunUntil([this] { return manager.Catalog() != nullptr; }));
        }
        Handle Load(const std::string& name) {
            const Handle bundle = manager.LoadAssetBundle(name);
            EXPECT_TRUE(RunUntil([&] { return bundle->IsDone(); })) << name;
            return bundle;
        }
        // This is set up after the TestEngine base and before the constructor's body, which
        // already uses it.
        Manager& manager = AddObject("downloads").Add<Manager>();
    };

    AssetBundleManagerTest() { Serve(Written()); }

    // Files of the same name are replaced and others stay, so a test can call this again to change
    // what the server offers at the same address. The 1 is the version of the contents.
    void Serve(const Content& content) {
        for (const auto& [name, bytes] : Bundles(content).Files(1))
            server.SetFile("v1/a/" + name, bytes);
    }
    // The result has to match a name that Serve has set, or faults and request counts would
    // concern a file that no client asks for.
    static std::string PathOf(const std::string& name) {
        return "v1/a/" + AssetBundleUtility::GetFileNameFromAssetBundleName(
                             name, AssetBundleUtility::IsStreamingAssetBundle(name) ? "" : "android");
    }
    void SetFault(const std::string& name, const StandIn::DataServer::Fault& fault) {
        server.SetFault(PathOf(name), fault);
    }

    TemporaryFolder folder;
    StandIn::DataServer server;
};

TEST_F(AssetBundleManagerTest, OpensInOrderEachAfterWhatItNeeds) {
    Client client(*this);
    // Only c is slow, so d and e can arrive long before it. This shows that opening follows the
    // order of the requests and not that of the replies.
    SetFault("c", {.delay = std::chrono::milliseconds(100)});
    Names opened;
    const auto note = Free([&opened](const Handle& bundle) { opened.push_back(bundle->AssetBundleName()); });
    std::vector<Handle> bundles;
    for (const char* const name : {"d", "A", "c", "b", "a", "e"})
        bundles.push_back(client.manager.LoadAssetBundle(name, note));
    EXPECT_EQ(bundles[1], bundles[4]) << "they share it";
    EXPECT_EQ(client.manager.LoadAssetBundle(""), nullptr);
    ASSERT_TRUE(client.RunUntil([&] { return opened.size() == 6; }));
    // "A" is asked for second but has to wait for c and then b, whose own callbacks run as they
    // open. Then both callbacks for a run, as "A" and "a" are one bundle, and e comes last.
    EXPECT_EQ(opened, (Names{"d", "c", "b", "a", "a", "e"}));
    EXPECT_TRUE(bundles[1]->Assets()->Load<Sprite>("c")) << "of a bundle that it needs";
    // No frame runs between this call and the check, so the callback for an open bundle has to run
    // within the call.
    client.manager.LoadAssetBundle("a", note);
    EXPECT_EQ(opened.size(), 7u) << "at once";
    EXPECT_TRUE(std::ranges::is_sorted(client.manager.gauge));
    EXPECT_EQ(client.manager.Progress(), 1);

    bundles.clear();
    EXPECT_EQ(client.manager.BundleCount(), 5u) << "for later";
    // Letting go of the handles frees nothing by itself. The five bundles stay until a frame finds
    // that memory is low.
    client.GetApplication().GetDevice().isMemoryLow = true;
    client.Run(1);
    EXPECT_EQ(client.manager.BundleCount(), 0u);
}

TEST_F(AssetBundleManagerTest, WhatIsOnTheDeviceIsNotDownloadedAgain) {
    {
        Client first(*this);
        first.Load("a");
        EXPECT_EQ(first.Load("cryptobox")->Assets()->Load<Sprite>("treasure")->size.x, 5);
        EXPECT_EQ(SafeFile(first.Load("streamingassetbundles/song")->StreamingAssetBundlePath()).Read(), "notes");
        EXPECT_EQ(first.manager.GetDownloadSize({"a", "cryptobox"}), 0);
    }
    // Counted before the second start, so the catalogue too has to come from the device for the
    // numbers to stay equal.
    const int requests = server.Requests();
    Client second(*this);
    EXPECT_TRUE(second.Load("a")->Assets());
    EXPECT_TRUE(second.Load("cryptobox")->Assets());
    EXPECT_FALSE(second.Load("streamingassetbundles/song")->StreamingAssetBundlePath().empty());
    EXPECT_EQ(server.Requests(), requests);
    EXPECT_GT(second.manager.GetCacheSize(), 0);
    second.manager.CleanCache();
    // Both kinds of cleaning leave the catalogue in memory, so the load below works without
    // another LoadRootManifest.
    second.manager.CleanAllAssetBundle();
    EXPECT_EQ(second.manager.GetCacheSize(), 0);
    EXPECT_FALSE(second.manager.IsCachedAssetBundle("a"));
    EXPECT_TRUE(second.manager.Catalog());
    EXPECT_TRUE(second.Load("a")->Assets());
}

TEST_F(AssetBundleManagerTest, ManySmallOnesTakeFewFramesAndFewQuestions) {
    constexpr int COUNT = 60, REFUSED = 4; // at all tries that the player doesn't know of
    Content content = Written();
    std::string list;
    Names names;
    for (int i = 0; i < COUNT; i++) {
        names.push_back("small" + std::to_string(i));
        content.Add("sprites/" + names.back() + ".json", R"({"size": [5, 5]})");
        // Builds the entries of one JSON object, with a comma before each but the first: "small0":
        // {"files": ["sprites/small0.json"]}, "small1": and so on.
        list += (i > 0 ? ", \"" : "\"") + names.back() + R"(": {"files": ["sprites/)" + names.back() + R"(.json"]})";
    }
    content.Add("bundles.json", "{" + list + "}");
    Serve(content);
    for (const bool isRefused : {false, true}) {
        Client client(*this);
        // The second round would otherwise find the files of the first on the device and meet no
        // refusal.
        client.manager.CleanCache();
        client.manager.retries = COUNT;
        Names opened;
        for (const std::string& name : names) {
            // The fault has to be in place before the load, which may send its request at once.
            if (isRefused)
                SetFault(name, {.status = 503, .times = REFUSED});
            client.manager.LoadAssetBundle(
                name, Free([&opened](const Handle& bundle) { opened.push_back(bundle->AssetBundleName()); }));
        }
        int frames = 0;
        for (; opened.size() < names.size() && frames < 10'000; frames++) {
            client.Run(1);
            Pending::WaitForAll(std::chrono::seconds(1)); // a frame lasts longer than a small download
        }
        EXPECT_EQ(opened, names);
        // All 60 files are refused four times, yet the player gets three questions and not 60.
        EXPECT_EQ(client.manager.errors.size(), isRefused ? 3U : 0U) << "then the server is there again";
        // Fewer than 30 frames for 60 bundles means that more than two open per frame on average.
        // The refused round is left out because each question waits a second before it is
        // answered.
        if (!isRefused)
            EXPECT_LT(frames, COUNT / 2);
    }
}

/// Whatever the disk or the network made of it.
TEST_F(AssetBundleManagerTest, AWrongFileIsNeverTakenForARightOne) {
    Client client(*this);
    SetFault("a", {.body = "<html>Please log in</html>", .times = 1});
    SetFault("b", {.isCut = true, .times = 2});
    // The sprite b lies in a bundle that a needs, so this also shows that b came through whole
    // after its cut replies.
    EXPECT_TRUE(client.Load("a")->Assets()->Load<Sprite>("b"));
    // One wrong reply and a right one make 2 requests for a; two cut replies and a whole one make
    // 3 for b.
    EXPECT_EQ(server.Requests(PathOf("a")), 2);
    EXPECT_EQ(server.Requests(PathOf("b")), 3);

    // Open bundles would be answered from memory, so they are dropped to make the next load read
    // the spoilt files.
    client.manager.CleanOnMemoryCache();
    for (const auto& file : std::filesystem::directory_iterator(folder.Path() / "bundles"))
        std::ofstream(file.path(), std::ios::trunc) << "dust";
    EXPECT_TRUE(client.Load("a")->Assets());
    // The third request shows that the dust was noticed and a was fetched again.
    EXPECT_EQ(server.Requests(PathOf("a")), 3);
}

/// Neither as it comes, nor from the device after the next start. The player, who can't help it, goes on without it.
TEST_F(AssetBundleManagerTest, WhatAnotherKeyHasSealedStaysClosed) {
    Content content = Written();
    // Only the server's files are packed with this key. Client builds its own content from Written
    // and so still has the first one.
    content.Add("bundle-key.json", R"({"passPhrase": "zyxwvutsrqponmlkjihgfedcba", "salt": "0123456789abcdef"})");
    Serve(content);
    // The first turn gets the bundle from the server, the second starts with what the first left
    // in the folder.
    for (int start = 0; start < 2; start++) {
        Client client(*this);
        EXPECT_FALSE(client.Load("cryptobox")->Assets()) << start;
        EXPECT_EQ(client.manager.errors, Names()) << start;
    }
}

TEST_F(AssetBundleManagerTest, FailuresAreAskedAboutOneByOneAndEndWithoutABundle) {
    Client client(*this);
    // A hundred refusals are more than this test uses up, so none of the three can succeed until
    // its fault is taken away.
    for (const char* const name : {"c", "d", "streamingassetbundles/song"})
        SetFault(name, {.status = 503, .times = 100});
    client.manager.retries = 1;
    const Handle c = client.manager.LoadAssetBundle("c"), d = client.manager.LoadAssetBundle("d");
    const Handle song = client.manager.LoadAssetBundle("streamingassetbundles/song");
    ASSERT_TRUE(client.RunUntil([&] { return c->IsDone() && d->IsDone() && song->IsDone(); }));
    // Each of the three downloads fails once, and the single retry leads to a fourth failure.
    EXPECT_EQ(client.manager.errors.size(), 4u);
    // Four tries each for c and d come before the player is asked, and the retry adds one more
    // try, so 9 in all.
    EXPECT_EQ(server.Requests(PathOf("c")) + server.Requests(PathOf("d")), 2 * 4 + 1) << "the player tried once more";
    EXPECT_FALSE(c->Assets());
    EXPECT_EQ(song->StreamingAssetBundlePath(), "");
    EXPECT_THROW(song->Assets(), std::logic_error);
    // An empty fault takes the place of the lasting one, and the same client can then load c.
    SetFault("c", {});
    EXPECT_TRUE(client.Load("c")->Assets()) << "failures aren't kept";
}

/// The address names the version, but somebody may pack that one again.
TEST_F(AssetBundleManagerTest, AnOldCatalogueIsNotKeptForEver) {
    // A temporary Client lives to the end of its statement, so each of these lines is a start of
    // its own on the same folder.
    Client(*this).Load("e");
    Content content = Written();
    content.Add("sprites/d.json", R"({"size": [50, 50]})");
    Serve(content);
    // This start still goes by the stored catalogue, which doesn't fit the new file of d, so the
    // load fails. The start after it has the new catalogue and succeeds.
    EXPECT_FALSE(Client(*this).Load("d")->Assets());
    EXPECT_TRUE(Client(*this).Load("d")->Assets());
}

TEST_F(AssetBundleManagerTest, ACatalogueWithoutContentsIsToldAndNotKept) {
    const std::string catalogue = "v1/a/" + AssetBundleUtility::GetFileNameFromAssetBundleName("android");
    server.SetFault(catalogue, {.body = PackArchive({{"data/Other.json", "{}"}}), .times = 1});
    // Client can't be used here: its constructor waits for the catalogue before a test could set
    // retries, and this first catalogue fails.
    TestEngine engine(Types(), Written());
    engine.GetApplication().GetDevice().dataFolder = folder.Path();
    Manager& manager = engine.AddObject("downloads").Add<Manager>();
    manager.retries = 1;
    manager.SetBaseURL(server.Address() + "v1/a/");
    manager.LoadRootManifest({});
    EXPECT_TRUE(engine.RunUntil([&manager] { return manager.Catalog() != nullptr; }));
    // The first reply is a readable archive without the catalogue in it, which counts as a
    // failure. The retry gets the real file, so one question is enough.
    EXPECT_EQ(manager.errors.size(), 1u);
}

/// Each bundle needs the next one.
TEST_F(AssetBundleManagerTest, ADamagedCatalogueEndsNoGame) {
    constexpr int COUNT = 50'000;
    JsonArray names, infos;
    for (int i = 0; i < COUNT; i++) {
        // The names run from 50000 to 99999. As all have five digits, their order as text is the
        // same as their order as numbers.
        names.push_back(std::to_string(COUNT + i));
        JsonObject info;
        // Dependencies are positions in the list, so the first entry points to 1. The last one, at
        // 49999, points to 50000, which is past the end.
        info.Add("allDependencies", JsonArray{std::int64_t(i + 1)});
        infos.push_back(std::move(info));
    }
    JsonObject catalogue;
    catalogue.Add("class", std::string("AssetBundleCatalog"));
    catalogue.Add("m_AssetBundleNames", std::move(names));
    catalogue.Add("m_AssetBundleInfos", std::move(infos));
    server.SetFile("v1/a/" + AssetBundleUtility::GetFileNameFromAssetBundleName("android"),
                   PackArchive({{"data/AssetBundleCatalog.json", Json(std::move(catalogue)).ToString()}}));
    Client client(*this);
    // The catalogue above was served before the client started. Asking for the first bundle could
    // lead through all 50,000, one inside the other, which would be too deep for plain recursion.
    const Handle first = client.manager.LoadAssetBundle(std::to_string(COUNT));
    // The handle is still held here, so the low count shows that the chain was not followed to its
    // end.
    EXPECT_LT(client.manager.BundleCount(), 1000u);
}

TEST_F(AssetBundleManagerTest, ANewVersionOfAFileTakesThePlaceOfTheOld) {
    const std::string song = "streamingassetbundles/song";
    Client(*this).Load(song);
    Content content = Written();
    content.Add("sound/song.acb", "other notes");
    for (const auto& [name, bytes] : Bundles(content).Files(2))
        server.SetFile("v2/a/" + name, bytes);
    Client client(*this);
    client.manager.SetBaseURL(server.Address() + "v2/a/");
    client.manager.LoadRootManifest({});
    // The client already has the catalogue of version 1, so waiting for any catalogue would end at
    // once; only the version tells that the new one is in use.
    ASSERT_TRUE(client.RunUntil([&] { return client.manager.ContentsVersion() == 2; }));
    // The old song is still in the folder and has the same name, but it has to count as missing
    // under the new catalogue.
    EXPECT_TRUE(client.RunUntil([&] { return client.manager.GetMissingSize(song) > 0; }));
    EXPECT_EQ(SafeFile(client.Load(song)->StreamingAssetBundlePath()).Read(), "other notes");
}

TEST_F(AssetBundleManagerTest, ACutOffSongIsDownloadedAgain) {
    const std::string song = "streamingassetbundles/song";
    // Leaves "not" of the five bytes of "notes". The next start has to notice this although the
    // file exists and can be read.
    std::filesystem::resize_file(Client(*this).Load(song)->StreamingAssetBundlePath(), 3);
    EXPECT_EQ(SafeFile(Client(*this).Load(song)->StreamingAssetBundlePath()).Read(), "notes");
}

/// A folder, or a link to itself, in place of each file that it keeps.
TEST_F(AssetBundleManagerTest, WhatCannotBeReadIsDownloadedAgain) {
    const std::string song = "streamingassetbundles/song";
    std::vector<std::filesystem::path> files;
    {
        Client first(*this);
        first.Load("d");
        first.Load(song);
    }
    // The paths are collected first because the loop below removes and replaces entries, which a
    // running directory iterator might miss or trip over.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder.Path()))
        files.push_back(entry.path());
    ASSERT_EQ(files.size(), 6u) << "two folders, the catalogue, the bundle, the song, the index";
    // Six paths in two ways make 12 starts. Each begins with the folder that the one before has
    // mended, so the client has to restore files and not just do without them.
    for (const std::filesystem::path& file : files)
        for (const bool isFolder : {true, false}) {
            // For a link this removes the link itself, and for a folder all that is in it.
            std::filesystem::remove_all(file);
            if (isFolder)
                std::filesystem::create_directories(file / "within");
            else
                std::filesystem::create_symlink(file, file);
            Client again(*this);
            EXPECT_TRUE(again.Load("d")->Assets()) << file;
            EXPECT_EQ(SafeFile(again.Load(song)->StreamingAssetBundlePath()).Read(), "notes") << file;
            EXPECT_EQ(again.manager.errors, Names()) << file;
        }
}

TEST_F(AssetBundleManagerTest, AFullDiskIsToldAtOnce) {
    Client client(*this);
    // Made after the client, whose start has to store the catalogue while there is still room.
    const FullDisk disk(10);
    EXPECT_FALSE(client.Load("d")->Assets());
    EXPECT_EQ(client.manager.errors, (Names{"d: Disk Full"}));
    // A refused reply is tried four times before the player hears of it, but another download
    // wouldn't make room, so one request is all.
    EXPECT_EQ(server.Requests(PathOf("d")), 1);
}

TEST_F(AssetBundleManagerTest, ADiskWithoutRoomForTheCatalogueIsToldAndLookedAtAgain) {
    Client client(*this);
    // Without the stored files the catalogue has to be fetched and written again, which is what
    // meets the full disk.
    std::filesystem::remove_all(folder.Path() / "bundles");
    // Asks for the catalogue again and tells whether there is one afterwards. The callback has to
    // come after a failure too, or the wait inside would not end well.
    const auto askAgain = [&] {
        bool isAnswered = false;
        client.manager.LoadRootManifest(Free([&isAnswered] { isAnswered = true; }));
        EXPECT_TRUE(client.RunUntil([&] { return isAnswered; }));
        return client.manager.Catalog() != nullptr;
    };
    {
        // The disk is full only within this block, so the last question finds room again.
        const FullDisk disk(10);
        EXPECT_FALSE(askAgain());
    }
    ASSERT_EQ(client.manager.errors.size(), 1u);
    EXPECT_TRUE(client.manager.errors[0].ends_with("Disk Full"));
    EXPECT_TRUE(askAgain());
}

TEST_F(AssetBundleManagerTest, AClearEndsEveryRequestAtOnce) {
    Client client(*this);
    // With d held back for five seconds, e and logo wait behind it, and all three are still
    // unanswered when the clear comes.
    SetFault("d", {.delay = std::chrono::seconds(5)});
    const Handle open = client.Load("a");
    const Asset<Sprite> sprite = open->Assets()->Load<Sprite>("a");
    int ends = 0;
    // Adds 1 for a request that ends without assets and 100 for one that opens, so a sum of 3 can
    // only mean three empty answers.
    const auto count = Free([&ends](const Handle& bundle) { ends += bundle->Assets() ? 100 : 1; });
    for (const char* const name : {"d", "e", "logo"})
        client.manager.LoadAssetBundle(name, count);
    client.Run(2);
    client.manager.CleanAllAssetBundle();
    // No frame runs after the clear, so the callbacks have to be called before it returns.
    EXPECT_EQ(ends, 3);
    // Even a bundle that a caller still holds loses its assets.
    EXPECT_FALSE(open->Assets());
    EXPECT_TRUE(sprite) << "what was loaded stays";
    EXPECT_EQ(client.manager.BundleCount(), 0u);
    EXPECT_TRUE(client.Load("e")->Assets());
}

TEST_F(AssetBundleManagerTest, AnotherLanguageOpensOtherVariants) {
    Client client(*this);
    // The content has no variant "hd-ja", so the choice falls to the next name in the list, "ja".
    client.manager.SetVariants({"hd-ja", "ja"});
    const auto width = [](const Handle& bundle) { return bundle->Assets()->Load<Sprite>("logo")->size.x; };
    const Handle japanese = client.Load("logo");
    client.Load("e");
    client.manager.SetVariants({"hd-en", "en"});
    EXPECT_EQ(client.manager.BundleCount(), 2u) << "one is held, the other has no variants";
    // The same name now leads to another bundle, while the handle from before the change still
    // shows the Japanese logo of width 1.
    EXPECT_EQ(width(client.Load("logo")), 2);
    EXPECT_EQ(width(japanese), 1);
}

TEST_F(AssetBundleManagerTest, BringsEverythingWithoutOpeningIt) {
    Client client(*this);
    client.manager.SetVariants({"en"});
    client.Load("d");
    // Bundle d leaves memory but stays on the device, so the size asked for next is that of the
    // rest.
    client.manager.CleanOnMemoryCache();
    const std::int64_t missing = client.manager.GetDownloadSizeByLoadAllAssetBundles();
    EXPECT_GT(missing, 0);
    bool isDone = false;
    client.manager.LoadAllAssetBundles(Free([&isDone] { isDone = true; }));
    const Handle opened = client.manager.LoadAssetBundle("b"); // meanwhile a screen needs one of them
    ASSERT_TRUE(client.RunUntil([&] { return isDone && opened->IsDone(); }));
    EXPECT_TRUE(opened->Assets()->Load<Sprite>("c"));
    EXPECT_EQ(client.manager.GetDownloadSizeByLoadAllAssetBundles(), 0);
    // These two are b and the c that it needs. The others were stored without being opened.
    EXPECT_EQ(client.manager.BundleCount(), 2u);
    EXPECT_EQ(server.Requests(PathOf("logo.ja")), 0);
}

/// Slow, cut, wrong and refused replies, with clears and changes of the language in between.
TEST_F(AssetBundleManagerTest, EveryRequestIsAnsweredOnceWhateverHappens) {
    const Names names{"a", "b", "c", "d", "e", "cryptobox", "logo", "streamingassetbundles/song", "unknown"};
    // Each seed gives the same choices at each run, so a failure that names its seed can be looked
    // at again, though the timing of the replies may differ.
    for (unsigned seed = 0; seed < 5; seed++) {
        std::mt19937 random(seed);
        const auto chance = [&random](int percent) { return int(random() % 100) < percent; };
        const auto pick = [&] { return names[random() % names.size()]; };
        // Folder and faults pass from one seed to the next. The catalogue is not among the names,
        // so no fault keeps the new client from starting.
        Client client(*this);
        client.manager.retries = 5;
        // Made in full size at once, because the callbacks keep references to the elements and
        // growing would move them.
        std::vector<int> answers(300);
        std::vector<Handle> held;
        for (int& count : answers) {
            const std::string faulty = pick() == "logo" ? "logo.en" : pick();
            SetFault(faulty, {.status = chance(20) ? 503 : 200,
                              .isCut = chance(30),
                              .body = chance(30) ? "not a bundle" : "",
                              .delay = std::chrono::milliseconds(random() % 10),
                              .time = std::chrono::milliseconds(random() % 20),
                              .times = int(random() % 6)});
            held.push_back(client.manager.LoadAssetBundle(pick(), Free([&count](const Handle&) { count++; })));
            // A handle is dropped at random, often while its request is still waiting; the
            // callback is owed all the same. The list can't be empty here, as one was just added.
            if (chance(20))
                held.erase(held.begin() + std::ptrdiff_t(random() % held.size()));
            if (chance(10))
                client.manager.SetVariants({chance(50) ? "ja" : "en"});
            if (chance(5))
                client.manager.LoadAllAssetBundles();
            if (chance(5))
                client.manager.CleanAllAssetBundle();
            if (chance(5))
                client.manager.CleanCache();
            client.Run(int(random() % 4));
        }
        ASSERT_TRUE(client.RunUntil([&] { return client.manager.WaitingCount() == 0; })) << seed;
        // All 300 counts have to be exactly 1: a 0 is a forgotten request, a 2 one that was
        // answered twice.
        EXPECT_EQ(std::ranges::count(answers, 1), std::ssize(answers)) << seed;
        // Loads may fail here, but an a that did open has to reach the sprite of c through b.
        for (const Handle& bundle : held)
            if (bundle->AssetBundleName() == "a" && bundle->Assets())
                EXPECT_TRUE(bundle->Assets()->Load<Sprite>("c")) << seed;
        // Handles keep their bundles in memory, so they go first for the count to come down to 0.
        held.clear();
        client.manager.CleanOnMemoryCache();
        EXPECT_EQ(client.manager.BundleCount(), 0u) << seed;
    }
}

// Names of the environment variables by which the parent test tells the child process its server
// and folder.
constexpr const char *VICTIM_SERVER = "VICTIM_SERVER", *VICTIM_FOLDER = "VICTIM_FOLDER";

/// A client that downloads everything again and again, until it is killed.
TEST(KilledClient, DISABLED_Downloads) {
    TestEngine engine(Types(), Written());
    engine.GetApplication().GetDevice().dataFolder = getenv(VICTIM_FOLDER);
    AssetBundleManager& manager = engine.AddObject("downloads").Add<Manager>();
    manager.SetBaseURL(getenv(VICTIM_SERVER));
    manager.SetVariants({"en"});
    // The cache is emptied after each round, so the next one writes all files anew and a kill can
    // hit at different stages of that work.
    for (;; manager.CleanCache()) {
        manager.LoadRootManifest({});
        engine.RunUntil([&manager] { return manager.Catalog() != nullptr; });
        bool isDone = false;
        manager.LoadAllAssetBundles(Free([&isDone] { isDone = true; }));
        engine.RunUntil([&isDone] { return isDone; });
    }
}

TEST_F(AssetBundleManagerTest, AKilledClientLeavesNoHalfFileInUse) {
    const std::string notes(8'000'000, 'n'), song = "streamingassetbundles/song"; // it takes a while to store them
    Content content = Written();
    content.Add("sound/song.acb", notes);
    Serve(content);
    const std::string address = server.Address() + "v1/a/";
    std::mt19937 random(7);
    // The counter hides the function of the same name, so the call below has to be ::kill.
    for (int kill = 0; kill < 8; kill++) {
        // Taken before the child starts, so that a higher number means that this child has asked
        // for the song.
        const int requests = server.Requests(PathOf(song));
        const pid_t victim = fork();
        if (victim == 0) {
            setenv(VICTIM_SERVER, address.c_str(), 1);
            setenv(VICTIM_FOLDER, folder.Path().c_str(), 1);
            // A forked process has only the thread that called fork, so the child starts this
            // program afresh and runs just the client test. Its DISABLED_ prefix keeps that
            // endless test out of normal runs.
            execl("/proc/self/exe", "victim", "--gtest_also_run_disabled_tests",
                  "--gtest_filter=KilledClient.DISABLED_Downloads", nullptr);
            // Reached only if the program can't be started; it ends the copy at once, without
            // going on with the parent's tests.
            _exit(1);
        }
        const auto wait = [](unsigned microseconds) {
            std::this_thread::sleep_for(std::chrono::microseconds(microseconds));
        };
        // Waits up to about 20 seconds, in 20,000 steps of a millisecond, for the song to be asked
        // for.
        for (int waits = 0; server.Requests(PathOf(song)) == requests && waits < 20'000; waits++)
            wait(1000);
        ASSERT_GT(server.Requests(PathOf(song)), requests);
        // Up to 0.3 seconds more let the kill fall before, during or after the writing of the
        // song. The child is then waited for, so it is gone before the next client opens the
        // folder.
        wait(random() % 300'000);
        ::kill(victim, SIGKILL);
        ::waitpid(victim, nullptr, 0);

        Client client(*this);
        client.manager.SetVariants({"en"});
        for (const char* const name : {"a", "d", "e", "cryptobox", "logo"})
            EXPECT_TRUE(client.Load(name)->Assets()) << name;
        // Compared inside EXPECT_TRUE, so a difference doesn't print eight million letters twice.
        EXPECT_TRUE(SafeFile(client.Load(song)->StreamingAssetBundlePath()).Read() == notes);
        EXPECT_EQ(client.manager.errors, Names());
        // Leftovers of a download that was broken off have to be gone as well, and not just
        // unused.
        for (const auto& file : std::filesystem::directory_iterator(folder.Path() / "bundles"))
            EXPECT_FALSE(file.path().string().ends_with(".part"));
    }
}

}
