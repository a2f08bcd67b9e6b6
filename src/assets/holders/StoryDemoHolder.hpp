#pragma once

#include "assets/holders/DataHolder.hpp"
#include "engine/scenario/AdvRow.hpp"

/// A scene of the story, as it is made from what its writer wrote.
class StoryDemoScenarioData : public DataAsset {
public:
    std::vector<AdvRow> book;
    FIELDS(book)
};

/// Holds the scenes of the story while they are told.
class StoryDemoHolder : public DataHolder<StoryDemoScenarioData> {
public:
    void AddAssetScenario(std::int32_t id, Callback onFinish) { AddAsset(id, std::move(onFinish)); }

private:
    std::string PathOf(std::int32_t id) const override { return Format("demo/scenario/{0:D8}", {id}); }
};
