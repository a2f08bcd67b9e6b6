#include "assets/StoryDemoLoader.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/ScreenHolders.hpp"
#include "assets/data/BattleCharacterData.hpp"
#include "assets/sound/CueSheetWrapper.hpp"
#include "engine/Application.hpp"
#include "engine/sound/Sound.hpp"
#include "engine/text/ParseNumber.hpp"

#include <algorithm>
#include <deque>

namespace {

constexpr const char* ACTORS_SHEET = "se_battle_cmn"; // what all sound like who act

}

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

/// All of it side by side, as downloads are. Only films say themselves what they need.
Routine StoryDemoLoader::LoadNeeds(std::shared_ptr<const StoryDemoScenarioData> scenario) {
    const ScreenHolders& holders = *ScreenHolders::Instance();
    std::deque<Answer> numbered, others;
    for (const std::string& number : scenario->productions) {
        const auto film = ParseNumber<std::int32_t>(number);
        if (!holders.demoHolder->GetAsset(film))
            films.push_back(film);
        holders.demoHolder->AddAsset(film, numbered.emplace_back().Hand());
    }
    for (const std::string& name : scenario->bgs)
        holders.storyDemoHolder->AddAssetBg(name, others.emplace_back().Hand());
    for (const std::string& name : scenario->sprites)
        holders.storyDemoHolder->AddAssetCutin(name, others.emplace_back().Hand());
    for (const std::string& name : scenario->stages)
        LoadStage(name, others.emplace_back().Hand());

    std::map<std::string, bool> wanted; // cue sheets, and whether they are music
    for (const std::string& sheet : scenario->bgmSheets)
        wanted[sheet] = true;
    for (const auto* const list : {&scenario->seSheets, &scenario->voiceSheets})
        for (const std::string& sheet : *list)
            wanted.try_emplace(sheet, false);
    for (const std::string& character : scenario->characters)
        wanted.try_emplace(VoiceSheetOf(character), false);
    for (const Answer& film : numbered)
        co_yield film;
    for (const std::string& number : scenario->productions)
        if (const auto film = ScreenHolders::Instance()->demoHolder->GetAsset(ParseNumber<std::int32_t>(number))) {
            if (!film->stageDataName.empty())
                LoadStage(film->stageDataName, others.emplace_back().Hand());
            wanted.try_emplace(ACTORS_SHEET, false);
            for (const auto& actor : film->characters)
                for (const auto& [type, sheet] : film->CueSheetsOf(actor))
                    wanted.try_emplace(sheet, false);
        }
    wanted.erase("");

    std::vector<RoutineHandle> loading;
    for (const auto& [sheet, isMusic] : wanted)
        if (!Application::Current().GetSound().HasCueSheet(sheet)) {
            sheets.push_back(sheet);
            loading.push_back(StartCoroutine(AssetHolderRoot::Instance()->AddCueSheetProc(sheet, isMusic)));
        }
    for (const RoutineHandle& sheet : loading)
        co_yield sheet;
    for (const Answer& other : others)
        co_yield other;
}

void StoryDemoLoader::LoadStage(const std::string& name, Callback onFinish) {
    const Ref<BattleHolder> holder = AssetHolderRoot::Instance()->battleHolder;
    if (!holder->GetStageAsset(name))
        stages.push_back(name);
    holder->AddStageAsset(name, std::move(onFinish));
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
    for (const std::string& stage : std::exchange(stages, {}))
        AssetHolderRoot::Instance()->battleHolder->DisposeStageAsset(stage);
    for (const std::int32_t film : std::exchange(films, {}))
        ScreenHolders::Instance()->demoHolder->DisposeAsset(film);
    ScreenHolders::Instance()->storyDemoHolder->DisposeAll(true);
}
