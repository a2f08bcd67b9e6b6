#pragma once

#include "assets/holders/DataHolder.hpp"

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
class StoryDemoHolder : public DataHolder<StoryDemoScenarioData> {
public:
    /// With the picture of its place.
    void AddAssetScenario(std::int32_t id, Callback onFinish) {
        AddAsset(id, Bound(this, [this, id, onFinish = std::move(onFinish)] {
                     const auto scenario = GetAsset(id);
                     if (scenario && !scenario->bg.empty())
                         Load(BACKGROUND, id, SourceOf<Sprite>("demo/bg/" + scenario->bg), onFinish);
                     else
                         onFinish();
                 }));
    }
    /// As images name it; empty when it isn't held.
    std::string GetAssetBg(std::int32_t id) const { return Get<Sprite>(BACKGROUND, id).Name(); }

private:
    static constexpr int BACKGROUND = DATA + 1;

    std::string PathOf(std::int32_t id) const override { return Format("demo/scenario/{0:D8}", {id}); }
};
