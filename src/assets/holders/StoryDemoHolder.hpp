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
    std::vector<Line> lines;
    FIELDS(lines)
};

/// Holds the scenes of the story while they are told.
class StoryDemoHolder : public HolderBase {
public:
    FIELDS()

    void AddAssetScenario(std::int32_t id, Callback onFinish) {
        Load(0, id, SourceOf<StoryDemoScenarioData>(Format("demo/scenario/{0:D8}", {id})), std::move(onFinish));
    }
    /// Absent when it isn't held.
    std::shared_ptr<const StoryDemoScenarioData> GetAssetScenario(std::int32_t id) const {
        return Get<StoryDemoScenarioData>(0, id).Get();
    }
};
