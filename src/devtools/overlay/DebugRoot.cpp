#include "devtools/overlay/DebugRoot.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "battle/BattleManager.hpp"
#include "devtools/overlay/TeamLog.hpp"
#include "engine/Application.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/device/Device.hpp"
#include "engine/format/Format.hpp"
#include "engine/loading/Scenes.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/NetworkConfig.hpp"
#include "scenes/battle/BattleScene.hpp"
#include "scenes/battle/BeforeBattleLoad.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/downloads/NvAssetBundleManager.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/platform/QvLogManager.hpp"

#include <fstream>
#include <malloc.h>
#include <unistd.h>

namespace {

/// What this program takes of the machine's memory.
float UsedMegabytes() {
    std::int64_t all = 0, resident = 0; // in pages
    std::ifstream("/proc/self/statm") >> all >> resident;
    return std::round(float(resident * sysconf(_SC_PAGESIZE)) / (1 << 20));
}

}

void DebugRoot::Switch() {
    Scenes& scenes = Application::Current().GetScenes();
    if (scenes.Find(TAG))
        scenes.Unload(TAG);
    else
        scenes.Load(TAG);
}

void DebugRoot::Awake() {
    constexpr int OVER_ALL_PANELS = 2'000'000;
    SingletonComponent::Awake();
    GetGameObject().Get<Canvas>()->order = OVER_ALL_PANELS;
}

void DebugRoot::Start() {
    for (const Ref<GameObject>& page : debugViews)
        page->SetActive(false);
    ShowPage();
    ShowWayLoadAsset();
    apiDisconnect->SetActive(false);
    debugMemoryGage->GetGameObject().SetActive(false);
    loadingTimeLogText->SetText("");
    debugMemoryGage->UpdateActiveMemory(float(Application::Current().GetDevice().memoryMegabytes));
    NvAssetBundleManager::Instance()->onArrived =
        Bound(this, [this](const AssetBundlePlayer& bundle, bool isDownload, double seconds) {
            const std::string name = bundle.AssetBundleName();
            const std::size_t folder = AssetBundleUtility::IsStreamingAssetBundle(name) ? name.find('/') + 1 : 0;
            history->AddHistory(isDownload, name.substr(folder), seconds);
        });
    ClientRequest::Instance()->onExchanged =
        Bound(this, [this](std::uint16_t command, double seconds) { history->AddConnect(command, seconds); });
}

void DebugRoot::OnDestroy() {
    if (isDisconnectAPI)
        SwitchAPIState();
    if (AssetHolderRoot::IsExist())
        AssetHolderRoot::Instance()->battleHolder->chosenIndividualLoading.reset();
}

void DebugRoot::Update() {
    constexpr double BETWEEN = 0.5;
    WatchScenes();
    if ((isViewActive || isViewMemoryState) && Clock().UnscaledTime() >= lastFigures + BETWEEN)
        ShowFigures();
}

void DebugRoot::WatchScenes() {
    const SceneRoot& scenes = *SceneRoot::Instance();
    const bool isOther = wasChanging || !scenes.IsOpenSceneNow(); // what only lies over it is no other screen
    const bool isChanging = scenes.IsChange() && isOther;
    if (isChanging == std::exchange(wasChanging, isChanging))
        return;
    if (isChanging) {
        debugSceneWatch->EndSceneWatch();
        debugSceneWatch->StartLoadWatch(scenes.NextSceneTag());
        if (scenes.NextSceneTag() == BeforeBattleLoad::TAG)
            battleBegin = Clock().UnscaledTime();
        return;
    }
    debugSceneWatch->EndLoadWatch();
    debugSceneWatch->StartSceneWatch();
    if (scenes.CurrentSceneTag() == Battle::TAG && battleBegin >= 0)
        AddLoadingTimeLog(Clock().UnscaledTime() - std::exchange(battleBegin, -1));
}

void DebugRoot::ShowFigures() {
    lastFigures = Clock().UnscaledTime();
    debugMemoryGage->UpdateUseMemory(UsedMegabytes());
    UIRayView->SetText(CurrentSceneTag() +
                       (GeneralRoot::Instance()->GetUIRay()->IsBlocking() ? ": input is blocked" : ""));
    logText->SetText(QvLogManager::Instance()->GetLogText());
    errors->Show(QvLogManager::Instance()->Errors());
    for (const bool isPlayer : {true, false}) {
        const Ref<BattleManager> battle = BattleManager::Instance();
        const bool isFought = battle && battle->isBattleStart;
        teams[!isPlayer]->SetText(isFought ? TeamManagerToLog(battle->GetTeam(isPlayer)) : "");
        buffs[!isPlayer]->SetText(isFought ? TeamManagerToBuffLog(battle->GetTeam(isPlayer)) : "");
    }
    connectedServer->SetText(Format("{0}: {1}", {NetworkConfig::Instance()->ApiServer(),
                                                 ClientRequest::Instance()->IsServerConnected() ? "connected" : "-"}));
}

void DebugRoot::ShowPage() const {
    debugViews.at(std::size_t(currentViewIndex))->SetActive(isViewActive);
    switchViewButton->SetActive(isViewActive);
}

void DebugRoot::onPushDebugView() {
    isViewActive = !isViewActive;
    ShowPage();
    if (isViewActive)
        ShowFigures();
}

void DebugRoot::OnSwitchView(bool goNextPage) {
    const int count = int(debugViews.size());
    debugViews.at(std::size_t(currentViewIndex))->SetActive(false);
    currentViewIndex = (currentViewIndex + (goNextPage ? 1 : count - 1)) % count;
    ShowPage();
}

void DebugRoot::FpsOnOff() {
    Fps->GetGameObject().SetActive(!Fps->GetGameObject().Active());
}

void DebugRoot::SwitchMemoryStateView() {
    isViewMemoryState = !isViewMemoryState;
    debugMemoryGage->GetGameObject().SetActive(isViewMemoryState);
    ShowFigures();
}

void DebugRoot::WayLoadAsset() {
    BattleHolder& holder = *AssetHolderRoot::Instance()->battleHolder;
    holder.chosenIndividualLoading = !holder.IsIndividualLoading();
    ShowWayLoadAsset();
}

void DebugRoot::ShowWayLoadAsset() const {
    const bool isIndividual = AssetHolderRoot::Instance()->battleHolder->IsIndividualLoading();
    individualLoadingText->SetText(isIndividual ? "One by one" : "All at once");
}

void DebugRoot::SwitchAPIState() {
    isDisconnectAPI = !isDisconnectAPI;
    Application::Current().GetDevice().isNetworkReachable = !isDisconnectAPI;
    if (apiDisconnect)
        apiDisconnect->SetActive(isDisconnectAPI);
}

void DebugRoot::CleanMemory() {
    NvAssetBundleManager::Instance()->CleanOnMemoryCache();
    AssetLoader& loader = *AssetHolderRoot::Instance()->loader;
    loader.StartCoroutine(loader.UnloadAsset());
    malloc_trim(0);
    ShowFigures();
}

void DebugRoot::Connect() {
    ClientRequest::Instance()->Hello();
}

void DebugRoot::Disconnect() {
    ClientRequest::Instance()->Disconnect();
}

void DebugRoot::WriteToLogAll() {
    QvLogManager::Instance()->WriteToLogAll();
}

void DebugRoot::AddLoadingTimeLog(double sec) {
    loadingTimeLog.push_back(Format("battle loading : {0:0.##} sec", {sec}));
    if (loadingTimeLog.size() > LOADING_TIME_LOG_MAX)
        loadingTimeLog.pop_front();
    std::string lines;
    for (const std::string& line : loadingTimeLog)
        lines += line + "\n";
    loadingTimeLogText->SetText(lines);
}
