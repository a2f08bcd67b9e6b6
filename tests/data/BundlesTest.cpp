#include "content/Bundles.hpp"
#include "GameTypes.hpp"
#include "assets/bundles/AssetBundleCatalog.hpp"
#include "assets/bundles/AssetBundleUtility.hpp"
#include "content/GameFiles.hpp"
#include "engine/assets/Archive.hpp"
#include "engine/assets/AssetSource.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/ui/Sprite.hpp"
#include "support/engine/ContentFolder.hpp"
#include "support/engine/TestEngine.hpp"

#include <gtest/gtest.h>

namespace {

using Names = std::vector<std::string>;

Content Written() {
    Content content;
    content.Add("bundles.json", R"({
        "common/frames": {"files": ["sprites/frames/"]},
        "frame/{0}": {"each": "sprites/frames", "files": ["sprites/frames/{0}.json"], "needs": ["common/frames"]},
        "title/logo": {"needs": ["common/frames"], "variants": {"ja": "localized/ja/", "en": "localized/en/"}},
        "title/poster": {"files": ["sprites/poster.json"], "needs": ["title/logo"]}})");
    content.Add("sprites/frames/gold.json", R"({"size": [5, 5]})");
    content.Add("sprites/poster.json", R"({"size": [6, 6]})");
    content.Add("localized/ja/sprites/logo.json", R"({"size": [1, 1]})");
    content.Add("localized/en/sprites/logo.json", R"({"size": [2, 2]})");
    content.Add("sound/song.acb", "notes");
    content.Add("sound/Buildin/click.acb", "click");
    return content;
}

class BundlesTest : public testing::Test {
protected:
    std::shared_ptr<AssetSource> Open(const std::string& name) {
        const std::string file =
            name == "android"
                ? AssetBundleUtility::GetFileNameFromAssetBundleName(name)
                : AssetBundleUtility::GetFileNameFromAssetBundleName(name, AssetBundleUtility::GetPlatformString());
        return std::make_shared<AssetSource>(UnpackArchive(served.at(file)),
                                             engine.GetApplication().GetScenes().Types());
    }

    static TypeTable Types() {
        TypeTable types;
        types.AddData<AssetBundleCatalog>();
        return types;
    }

    TestEngine engine{Types(), {}};
    const std::map<std::string, std::string> served = Bundles(Written()).Files(77);
    const Asset<AssetBundleCatalog> catalog = Open("android")->Load<AssetBundleCatalog>("AssetBundleCatalog");
};

TEST_F(BundlesTest, TheCatalogueKnowsWhatIsServed) {
    EXPECT_EQ(catalog->ContentsVersion(), 77);
    EXPECT_EQ(catalog->GetAllAssetBundles(),
              (Names{"common/frames", "frame/gold", "streamingassetbundles/song", "streamingassetbundles/song_awb",
                     "title/logo.en", "title/logo.ja", "title/poster"}));
    EXPECT_EQ(catalog->GetAllAssetBundlesUnique(),
              (Names{"common/frames", "frame/gold", "streamingassetbundles/song", "streamingassetbundles/song_awb",
                     "title/logo", "title/poster"}));
    EXPECT_EQ(catalog->GetAllDependencies("frame/gold"), (Names{"common/frames"}));
    EXPECT_EQ(catalog->GetAllAssetBundlesWithVariant("title/logo.ja"), (Names{"title/logo.en", "title/logo.ja"}));
    EXPECT_EQ(catalog->GetDirectDependencies("title/poster"), (Names{"title/logo.en"}));
    EXPECT_EQ(catalog->GetAllDependencies("title/poster"), (Names{"title/logo.en", "common/frames"}));
    const std::string& song =
        served.at(AssetBundleUtility::GetFileNameFromAssetBundleName("streamingassetbundles/song"));
    EXPECT_EQ(song, "notes");
    EXPECT_EQ(catalog->GetAssetBundleFileSize("streamingassetbundles/song"), song.size());
    EXPECT_EQ(catalog->GetAssetBundleCrc("streamingassetbundles/song"), Crc32(song));
    EXPECT_TRUE(catalog->GetAssetBundleHash("title/poster").IsValid());
    EXPECT_NE(catalog->GetAssetBundleHash("title/logo.en"), catalog->GetAssetBundleHash("title/logo.ja"));

    EXPECT_EQ(catalog->GetAllDependencies("unknown"), Names());
    EXPECT_EQ(catalog->GetAssetBundleHash("title/logo"), Hash128()) << "only its variants are served";
    EXPECT_EQ(catalog->GetAssetBundleFileSize("zzz"), 0u);
}

TEST_F(BundlesTest, VariantsHoldDifferentPicturesOfOneName) {
    EXPECT_EQ(Open("title/logo.ja")->Load<Sprite>("logo")->size.x, 1);
    EXPECT_EQ(Open("title/logo.en")->Load<Sprite>("logo")->size.x, 2);
    EXPECT_EQ(Open("common/frames")->Load<Sprite>("frames/gold")->size.x, 5);
}

TEST_F(BundlesTest, TheGamesPicturesComeWithTheirSpritesAndSmallerForWhoWantsThat) {
    const auto files = Bundles(GameContent(CONTENT_FOLDER)).Files(1);
    const auto open = [&](const char* name) -> const std::string& {
        const std::string& bundle = files.at(AssetBundleUtility::GetFileNameFromAssetBundleName(name, "Android"));
        const AssetSource::Needs app{engine.GetApplication().GetAssets()};
        AssetSource source(UnpackArchive(bundle), engine.GetApplication().GetScenes().Types(), app);
        EXPECT_TRUE(source.LoadAll<Sprite>().at(0)->texture) << name;
        return bundle;
    };
    open("ui/texture/creative/vip");
    EXPECT_LT(open("character/common.sd").size(), open("character/common.hd").size() * 2 / 3);
}

TEST(GameFiles, ANoticeIsThereAtLeastInEnglish) {
    Content content(CONTENT_FOLDER);
    content.Hide({"bundles.json"});
    content.Hide(content.PathsIn("sound/"));
    const auto pack = [&content](const std::string& title) {
        content.Add("news.json", R"([{"id": 7, "simpleTitle": {)" + title + R"(}, "simpleText": {"en": "Rain."},
                                      "detailText": {"en": "Take a hat.", "fr": "Prenez un chapeau."}}])");
        return GameFiles::All(content).files.at("news/fr/information_fr.json");
    };
    EXPECT_EQ(pack(R"("en": "Weather")"), R"([{"detailText":"Prenez un chapeau.","detailTitle":"Weather","id":7,)"
                                          R"("simpleText":"Rain.","simpleTitle":"Weather"}])");
    try {
        pack(R"("fr": "Temps")");
        ADD_FAILURE() << "players of other languages would read nothing";
    } catch (const std::runtime_error& error) {
        EXPECT_STREQ(error.what(), "news.json: notice 7: no simpleTitle in English");
    }
}

TEST(AssetBundleUtility, ChoosesTheVariantWantedMost) {
    const Names all{"a.hd", "a.ja.x", "b.hd", "b.sd"};
    const auto chosen = [&all](const char* name, const Names& wanted) {
        return AssetBundleUtility::ApplyVariantName(name, all, wanted);
    };
    EXPECT_EQ(chosen("b", {"sd", "hd"}), "b.sd");
    EXPECT_EQ(chosen("b.hd", {"sd", "hd"}), "b.sd");
    EXPECT_EQ(chosen("b.hd", {"ja"}), "b");
    EXPECT_EQ(chosen("a", {"ja"}), "a");
    EXPECT_TRUE(AssetBundleUtility::IsStreamingAssetBundle("StreamingAssetBundles/song"));
    EXPECT_FALSE(AssetBundleUtility::IsStreamingAssetBundle("x/streamingassetbundles/song"));
    EXPECT_EQ(AssetBundleUtility::GetFileNameFromAssetBundleName("android"),
              "e4bbe5b7a4c1eb55652965aee885dd59bd2ee7f4");
}

}
