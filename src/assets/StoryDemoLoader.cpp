#include "assets/StoryDemoLoader.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/ScreenHolders.hpp"
#include "assets/data/BattleCharacterData.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "engine/Application.hpp"
#include "engine/sound/Sound.hpp"

#include <algorithm>

Routine StoryDemoLoader::Loading(Callback onFinish) {
    const Ref<StoryDemoHolder> holder = ScreenHolders::Instance()->storyDemoHolder;
    Answer master;
    holder->AddAssetMaster(master.Hand());
    co_yield master;
    std::vector<std::int32_t> claimed;
    for (auto& [id, state] : loadingStoryDemos)
        if (state == LoadState::NONE) {
            state = LoadState::LOADING;
            claimed.push_back(id);
        }
    for (const std::int32_t id : claimed) {
        Answer scenario;
        holder->AddAssetScenario(id, scenario.Hand());
        co_yield scenario;
        if (const auto data = holder->GetAssetScenario(id))
            co_yield LoadNeeds(data);
        if (const auto known = loadingStoryDemos.find(id); known != loadingStoryDemos.end())
            known->second = LoadState::LOADED;
    }
    while (std::ranges::any_of(loadingStoryDemos, [](const auto& demo) { return demo.second == LoadState::LOADING; }))
        co_yield NextFrame; // another run brings it
    onFinish();
}

Routine StoryDemoLoader::LoadNeeds(std::shared_ptr<const StoryDemoScenarioData> scenario) {
    const Ref<StoryDemoHolder> holder = ScreenHolders::Instance()->storyDemoHolder;
    for (const std::string& name : scenario->bgs) {
        Answer opened;
        holder->AddAssetBg(name, opened.Hand());
        co_yield opened;
    }
    for (const std::string& name : scenario->sprites) {
        Answer opened;
        holder->AddAssetCutin(name, opened.Hand());
        co_yield opened;
    }
    for (const std::string& sheet : scenario->bgmSheets)
        co_yield LoadSheet(sheet, true);
    for (const auto* const list : {&scenario->seSheets, &scenario->voiceSheets})
        for (const std::string& sheet : *list)
            co_yield LoadSheet(sheet, false);
    for (const std::string& character : scenario->characters)
        co_yield LoadSheet(VoiceSheetOf(character), false);
}

Routine StoryDemoLoader::LoadSheet(std::string sheet, bool isMusic) {
    if (Application::Current().GetSound().HasCueSheet(sheet))
        co_return;
    sheets.push_back(sheet);
    co_yield AssetHolderRoot::Instance()->AddCueSheetProc(sheet, isMusic);
}

bool StoryDemoLoader::IsLoadedStoryDemo(std::int32_t storyDemoId) const {
    const auto known = loadingStoryDemos.find(storyDemoId);
    return known != loadingStoryDemos.end() && known->second == LoadState::LOADED;
}

void StoryDemoLoader::ReleaseStoryDemoAll() {
    StopAllCoroutines();
    loadingStoryDemos.clear();
    for (const std::string& sheet : std::exchange(sheets, {}))
        CueSheetWrapper::UnregisterCueSheet(sheet);
    ScreenHolders::Instance()->storyDemoHolder->DisposeAll(true);
}
