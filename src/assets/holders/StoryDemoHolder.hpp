#pragma once

#include "assets/holders/DataHolder.hpp"
#include "engine/scenario/AdvRow.hpp"
#include "engine/scenario/AdvSettings.hpp"
#include "engine/scenario/LanguageManagerBase.hpp"

/// What all told scenes share: whatever they call by a label.
class StoryDemoMasterData : public DataAsset {
public:
    std::vector<AdvFace> faces;
    std::vector<AdvGraphic> graphics;
    std::vector<AdvSound> sounds;
    FIELDS(faces, graphics, sounds)
};

/// A scene of the story, as it is made from what its writer wrote.
class StoryDemoScenarioData : public DataAsset {
public:
    std::vector<AdvRow> book;
    LanguageManagerBase::Texts texts;
    std::vector<std::string> characters, bgs, sprites, bgmSheets, seSheets, voiceSheets, stages, productions;
    FIELDS(book, texts, characters, bgs, sprites, bgmSheets, seSheets, voiceSheets, stages, productions)
};

/// Holds the scenes of the story while they are told.
class StoryDemoHolder : public DataHolder<StoryDemoScenarioData> {
public:
    void AddAssetMaster(Callback onFinish) {
        Load(MASTER, 0, SourceOf<StoryDemoMasterData>("demo/master"), std::move(onFinish));
    }
    std::shared_ptr<const StoryDemoMasterData> GetAssetMaster() const {
        return Get<StoryDemoMasterData>(MASTER, 0).Get();
    }
    void AddAssetScenario(std::int32_t id, Callback onFinish) { AddAsset(id, std::move(onFinish)); }
    std::shared_ptr<const StoryDemoScenarioData> GetAssetScenario(std::int32_t id) const { return GetAsset(id); }
    // Pictures are named by what shows them, so it is enough that they are there.
    void AddAssetBg(const std::string& name, Callback onFinish) { Open("demo/bg/" + name, std::move(onFinish)); }
    void AddAssetCutin(const std::string& name, Callback onFinish) { Open("demo/cutin/" + name, std::move(onFinish)); }

private:
    static constexpr int MASTER = DATA + 1; // a tag

    std::string PathOf(std::int32_t id) const override { return Format("demo/scenario/{0:D8}", {id}); }
};
