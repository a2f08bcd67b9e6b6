#include "engine/assets/AssetSource.hpp"
#include "engine/assets/Archive.hpp"
#include "engine/assets/DataAsset.hpp"
#include "engine/loading/SceneFiller.hpp"
#include "engine/loading/ScenePictures.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/ui/Image.hpp"
#include "engine/ui/Mesh.hpp"
#include "support/engine/TestEngine.hpp"

#include <future>
#include <gtest/gtest.h>

namespace {

class Poster : public DataAsset {
public:
    Asset<Sprite> picture, frame, paper;
    FIELDS(picture, frame, paper)
};

std::string SpriteOfWidth(int width) {
    return R"({"size": [)" + std::to_string(width) + ", 10]}";
}

class AssetSourceTest : public testing::Test {
protected:
    static TypeTable Types() {
        TypeTable types;
        types.AddData<Poster>();
        return types;
    }
    static Content AppFiles() {
        Content content;
        for (const char* const name : {"picture", "frame", "paper"})
            content.Add(Sprite::FileOf(name), SpriteOfWidth(1));
        content.Add("styles.json", R"({"framed": {"sprite": "frame"}, "other": {"sprite": "paper"}})");
        content.Add("templates/card.json", R"({"image": {"sprite": "paper"}, "next": "card"})");
        content.Add("scenes/Wall.json", R"({"title": {"style": "framed"}, "cards": ["card", "nothing"]})");
        return content;
    }
    std::shared_ptr<AssetSource> Source(const std::map<std::string, int>& widths, AssetSource::Needs needs) {
        Content files;
        files.Add(DataAsset::FileOf("poster"),
                  R"({"class": "Poster", "picture": "picture", "frame": "frame", "paper": "paper"})");
        for (const auto& [name, width] : widths)
            files.Add(Sprite::FileOf(name), SpriteOfWidth(width));
        return std::make_shared<AssetSource>(files, engine.GetApplication().GetScenes().Types(), std::move(needs));
    }

    TestEngine engine{Types(), AppFiles()};
};

TEST_F(AssetSourceTest, LooksInItselfThenInWhatItNeeds) {
    const auto app = engine.GetApplication().GetAssets();
    const auto frames = Source({{"picture", 2}, {"frame", 2}}, {app});
    const auto japanese = Source({{"picture", 3}}, {frames, app}), french = Source({{"picture", 4}}, {frames, app});
    const auto poster = japanese->Load<Poster>("poster"), other = french->Load<Poster>("poster");
    EXPECT_EQ(poster->picture->size.x, 3);
    EXPECT_EQ(other->picture->size.x, 4) << "one name, two pictures";
    EXPECT_EQ(poster->frame->size.x, 2);
    EXPECT_EQ(poster->frame.Get(), other->frame.Get()) << "loaded twice";
    EXPECT_EQ(poster->paper->size.x, 1);
    EXPECT_EQ(Asset<Sprite>::Load("picture")->size.x, 1) << "the app's own names still mean its own assets";
    EXPECT_THROW(Asset<Poster>::Load("poster"), std::runtime_error);
    EXPECT_EQ(french->LoadAll<Poster>().size(), 1u);
    EXPECT_EQ(french->LoadAll<Sprite>().at(0)->size.x, 4);
}

TEST_F(AssetSourceTest, WhatABundleBringsReplacesTheAppsOwn) {
    const auto app = engine.GetApplication().GetAssets();
    const auto width = [] { return Asset<Sprite>::Load("picture")->size.x; };
    EXPECT_EQ(width(), 1);
    auto bundle = Source({{"picture", 2}}, {app});
    app->AddOpen(bundle);
    EXPECT_EQ(width(), 2);
    bundle.reset();
    EXPECT_EQ(width(), 1);
}

TEST_F(AssetSourceTest, FindsThePicturesOfASceneBeforeItIsBuilt) {
    std::vector<std::string> names;
    for (const auto& sprite : LoadPicturesOf(*engine.GetApplication().GetAssets(), "scenes/Wall.json"))
        names.push_back(sprite.Name());
    EXPECT_EQ(names, (std::vector<std::string>{"frame", "paper"}));

    Scenes& scenes = engine.GetApplication().GetScenes();
    scenes.unpacksPicturesFirst = true;
    const auto load = scenes.Load("Wall");
    EXPECT_TRUE(engine.RunUntil([&] { return !load->KeepWaiting(); }));
}

TEST_F(AssetSourceTest, AnImageKeepsItsPictureUntilTheNextOneIsUnpacked) {
    engine.GetApplication().GetScenes().unpacksPicturesFirst = true;
    auto& image = engine.AddObject("image").Add<Image>();
    const auto triangles = [&image] {
        Mesh mesh;
        image.MakeMesh(mesh);
        return mesh.vertices.size() / 3;
    };
    image.sprite = "picture";
    EXPECT_EQ(triangles(), 0u) << "not a plain colour";
    EXPECT_TRUE(engine.RunUntil([&] { return !image.IsUnpacking(); }));
    EXPECT_EQ(triangles(), 2u);
    image.sprite = "frame";
    EXPECT_EQ(triangles(), 2u) << "the old one";
    image.sprite = "nothing";
    EXPECT_TRUE(engine.RunUntil([&] { return !image.IsUnpacking(); }));
    EXPECT_EQ(engine.Log().size(), 0u);
    EXPECT_EQ(triangles(), 2u) << "a plain colour shows that there is none";
    EXPECT_EQ(engine.Log().size(), 1u);
}

TEST(AssetStore, OneSlowAssetKeepsNobodyFromAnother) {
    std::promise<void> fastIsThere;
    AssetStore<int> store([&](const std::string& name) {
        if (name == "slow" && fastIsThere.get_future().wait_for(std::chrono::seconds(20)) != std::future_status::ready)
            throw std::runtime_error("waited for each other");
        return std::make_shared<const int>(1);
    });
    auto slow = std::async(std::launch::async, [&] { return store.Get("slow"); });
    EXPECT_TRUE(store.Get("fast"));
    fastIsThere.set_value();
    EXPECT_TRUE(slow.get());
}

TEST(AssetStore, TwoThreadsNeverWaitForEachOther) {
    std::atomic<int> begun = 0;
    AssetStore<int>* all = nullptr;
    AssetStore<int> store([&](const std::string& name) {
        for (begun++; begun < 2;) // each has one in hand, and wants the other's
            std::this_thread::yield();
        return all->Get(name == "a" ? "b" : "a").Get();
    });
    all = &store;
    const auto fails = [&](const char* name) {
        return std::async(std::launch::async, [&store, name] {
            try {
                store.Get(name);
            } catch (const std::runtime_error&) {
                return true;
            }
            return false;
        });
    };
    auto first = fails("a"), second = fails("b");
    EXPECT_TRUE(first.get());
    EXPECT_TRUE(second.get());
}

TEST(Archive, ASmallFileCannotTakeAllMemory) {
    constexpr std::size_t MOST = 100'000;
    for (const bool isTooLarge : {false, true}) {
        const std::string text(isTooLarge ? MOST + 1 : MOST - 100, ' ');
        const std::string packed = PackArchive({{"a", text}});
        if (isTooLarge)
            EXPECT_THROW(UnpackArchive(packed, MOST), std::runtime_error);
        else
            EXPECT_EQ(UnpackArchive(packed, MOST).Read("a"), text);
        EXPECT_EQ(Inflate(Deflate(text), MOST).has_value(), !isTooLarge);
    }
}

TEST(Archive, ComesBackWholeOrNotAtAll) {
    const std::map<std::string, std::string> files{{"a/empty", ""}, {"b", std::string("\0\xff text", 7)}};
    const std::string packed = PackArchive(files);
    const auto isWhole = [&files](const std::string& bytes) {
        const Content content = UnpackArchive(bytes);
        return content.PathsIn() == std::vector<std::string>{"a/empty", "b"} && content.Read("b") == files.at("b");
    };
    EXPECT_TRUE(isWhole(packed));
    for (std::size_t size = 0; size < packed.size(); size++)
        EXPECT_THROW(UnpackArchive(packed.substr(0, size)), std::runtime_error) << size;
    for (std::size_t at = 0; at < packed.size(); at++) {
        std::string damaged = packed;
        damaged[at] ^= 0x40;
        try {
            EXPECT_TRUE(isWhole(damaged)) << at; // some bits mean nothing
        } catch (const std::runtime_error&) {
        }
    }
}

}
