#pragma once

#include "assets/holders/StoryDemoHolder.hpp"

/// Fetches all that scenes of the story need before they are told.
class StoryDemoLoader : public Component {
public:
    enum class LoadState { NONE, LOADING, LOADED };

    FIELDS()

    /// One that is known already keeps its state.
    void AddLoadStoryDemoId(std::int32_t storyDemoId) { loadingStoryDemos.try_emplace(storyDemoId, LoadState::NONE); }
    /// Everything that waits. What isn't there is left out, and logged.
    Routine Loading(Callback onFinish = {});
    void StartLoadStoryDemo(Callback onFinish = {}) { StartCoroutine(Loading(std::move(onFinish))); }
    bool IsLoadedStoryDemo(std::int32_t storyDemoId) const;
    /// Also what is still on its way.
    void ReleaseStoryDemoAll();

private:
    Routine LoadNeeds(std::shared_ptr<const StoryDemoScenarioData> scenario);
    void LoadStage(const std::string& name, Callback onFinish);

    std::map<std::int32_t, LoadState> loadingStoryDemos;
    // Those that nobody else had brought
    std::vector<std::string> sheets, stages;
    std::vector<std::int32_t> films;
};
