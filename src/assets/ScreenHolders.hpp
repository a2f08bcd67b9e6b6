#pragma once

#include "assets/holders/PictureHolder.hpp"
#include "assets/holders/StoryDemoHolder.hpp"
#include "assets/holders/TutorialHolder.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "graphics/character/ProductionData.hpp"

/// The pictures on which a character stands alone.
class CharacterOnePicHolder : public PictureHolder {
public:
    void AddSprite(std::int32_t characterId, Callback onFinish) {
        AddPicture(NameOf(characterId), std::move(onFinish));
    }
    /// As images name it; empty when it isn't held.
    std::string GetSprite(std::int32_t characterId) const { return GetPicture(NameOf(characterId)); }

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
class DemoHolder : public HolderBase {
public:
    FIELDS()

    void AddProductionData(std::int32_t productionId, Callback onFinish) {
        Load(0, productionId, SourceOf<DemoProductionData>(Format("demo/production/{0:D9}", {productionId})),
             std::move(onFinish));
    }
    /// Absent when it isn't held.
    std::shared_ptr<const DemoProductionData> GetProductionData(std::int32_t productionId) const {
        return Get<DemoProductionData>(0, productionId).Get();
    }
};

/// What characters play when they rise by a rank.
class RankupHolder : public HolderBase {
public:
    FIELDS()

    void AddRankUpOrvelAsset(Callback onFinish) {
        Load(0, 0, SourceOf<RankupData>("rankup/rankup_00"), std::move(onFinish));
    }
    /// Absent when it isn't held.
    std::shared_ptr<const RankupData> GetOrvelData() const { return Get<RankupData>(0, 0).Get(); }
};

/// The holders that only a screen or two use. Those that many do are in `AssetHolderRoot`, which clears these, too.
class ScreenHolders : public SingletonComponent<ScreenHolders> {
public:
    Ref<CharacterOnePicHolder> onePicHolder;
    Ref<DemoHolder> demoHolder;
    Ref<HonorHolder> honorHolder;
    Ref<RankupHolder> rankupHolder;
    Ref<StoryDemoHolder> storyDemoHolder;
    Ref<TutorialHolder> tutorialHolder;
    FIELDS(onePicHolder, demoHolder, honorHolder, rankupHolder, storyDemoHolder, tutorialHolder)
};
