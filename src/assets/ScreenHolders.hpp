#pragma once

#include "assets/StoryDemoLoader.hpp"
#include "assets/data/ProductionData.hpp"
#include "assets/holders/PictureHolder.hpp"
#include "assets/holders/TutorialHolder.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "engine/loading/Template.hpp"
#include "engine/ui/Image.hpp"

/// The pictures on which a character stands alone, and how all screens show them.
class CharacterOnePicHolder : public PictureHolder {
public:
    void AddAsset(std::int32_t characterId, Callback onFinish) {
        Open("character/onepic/prefab", Bound(this, [this, characterId, onFinish = std::move(onFinish)] {
                 AddPicture(NameOf(characterId), onFinish);
             }));
    }
    /// A new one in the parent, once it is held.
    Image& InstantiatePrefab(GameObject& parent, std::int32_t characterId) const {
        auto& picture = Instantiate(Template<Image>{"CharacterOnePic"}, parent);
        picture.sprite = GetPicture(NameOf(characterId));
        return picture;
    }

private:
    static std::string NameOf(std::int32_t characterId) {
        return Format("character/onepic/sprite/{0:D4}", {characterId});
    }
};

/// The plates under the titles of players.
class HonorHolder : public PictureHolder {
public:
    void AddFrame(std::int32_t frameId, Callback onFinish) { AddPicture(NameOf(frameId), std::move(onFinish)); }
    std::string GetFrame(std::int32_t frameId) const { return GetPicture(NameOf(frameId)); }

private:
    static std::string NameOf(std::int32_t frameId) {
        return Format("ui/texture/menu/degframe/degframe_{0:D4}", {frameId});
    }
};

/// The short films of the story.
class DemoHolder : public DataHolder<DemoProductionData> {
    std::string PathOf(std::int32_t productionId) const override {
        return Format("demo/production/{0:D9}", {productionId});
    }
};

/// What characters play when they rise by a rank. There is only one such film, 0.
class RankupHolder : public DataHolder<RankupData> {
    std::string PathOf(std::int32_t id) const override { return Format("rankup/rankup_{0:D2}", {id}); }
};

/// The holders that only a screen or two use. Those that many do are in `AssetHolderRoot`, which clears these, too.
class ScreenHolders : public SingletonComponent<ScreenHolders> {
public:
    Ref<CharacterOnePicHolder> onePicHolder;
    Ref<DemoHolder> demoHolder;
    Ref<HonorHolder> honorHolder;
    Ref<RankupHolder> rankupHolder;
    Ref<StoryDemoHolder> storyDemoHolder;
    Ref<StoryDemoLoader> storyDemoLoader;
    Ref<PictureHolder> storyHolder; // the titles of its parts
    Ref<TutorialHolder> tutorialHolder;
    FIELDS(onePicHolder, demoHolder, honorHolder, rankupHolder, storyDemoHolder, storyDemoLoader, storyHolder,
           tutorialHolder)
};
