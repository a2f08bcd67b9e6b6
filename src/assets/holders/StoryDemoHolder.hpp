#pragma once

#include "assets/holders/HolderBase.hpp"
#include "engine/format/Format.hpp"

/// What the characters say in a scene of the story.
class StoryDemoScenarioData : public DataAsset {
public:
    struct Line {
        std::int32_t who = 0; // a character
        std::string text;     // by its id
        FIELDS(who, text)
    };
    std::string bg; // the place where it is told
    std::vector<Line> lines;
    FIELDS(bg, lines)
};

/// Holds the scenes of the story while they are told.
class StoryDemoHolder : public HolderBase {
public:
    FIELDS()

    /// With the picture of its place.
    void AddAssetScenario(std::int32_t id, Callback onFinish) {
        const auto addBackground = [this, id, onFinish = std::move(onFinish)] {
            const auto scenario = GetAssetScenario(id);
            if (scenario && !scenario->bg.empty())
                Load(int(AssetTags::BgData), id, SourceOf<Sprite>("demo/bg/" + scenario->bg), onFinish);
            else
                onFinish();
        };
        Load(int(AssetTags::ScenarioData), id, SourceOf<StoryDemoScenarioData>(Format("demo/scenario/{0:D8}", {id})),
             Bound(this, addBackground));
    }
    /// Absent when it isn't held.
    std::shared_ptr<const StoryDemoScenarioData> GetAssetScenario(std::int32_t id) const {
        return Get<StoryDemoScenarioData>(int(AssetTags::ScenarioData), id).Get();
    }
    /// As images name it; empty when it isn't held.
    std::string GetAssetBg(std::int32_t id) const { return Get<Sprite>(int(AssetTags::BgData), id).Name(); }

private:
    enum class AssetTags { ScenarioData, BgData };
};
