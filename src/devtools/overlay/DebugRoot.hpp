#pragma once

#include "devtools/overlay/DebugWidgets.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// Lies over all screens and measures what they cost: frames, memory, loads and requests. A small button opens and
/// closes its pages.
class DebugRoot : public SingletonComponent<DebugRoot> {
public:
    static constexpr const char* TAG = "DebugMain";
    static constexpr std::size_t LOADING_TIME_LOG_MAX = 3;

    std::vector<Ref<GameObject>> debugViews; // the pages
    Ref<GameObject> switchViewButton;        // holds the buttons that change the page
    Ref<StatisticsDrawer> Fps;
    Ref<DebugLPLoadKeeper> processorLoad;
    Ref<DebugMemoryGage> debugMemoryGage;
    Ref<DebugSceneWatch> debugSceneWatch;
    Ref<TextExpansion> loadingTimeLogText;    // of the last battles
    Ref<TextExpansion> individualLoadingText; // how battles load: one thing after the other, or all at once
    Ref<TextExpansion> UIRayView;             // which scene is on top, and whether it takes touches
    Ref<DebugAssetLoadHistoryView> history;
    Ref<TextExpansion> logText;
    Ref<DebugErrorHistoryView> errors;
    std::array<Ref<TextExpansion>, 2> teams, buffs; // of the running battle, the player's side first
    Ref<TextExpansion> connectedServer;
    Ref<GameObject> apiDisconnect; // the mark of a device without a network
    FIELDS(debugViews, switchViewButton, Fps, processorLoad, debugMemoryGage, debugSceneWatch, loadingTimeLogText,
           individualLoadingText, UIRayView, history, logText, errors, teams, buffs, connectedServer, apiDisconnect)
    OPERATIONS(onPushDebugView, OnSwitchView, FpsOnOff, SwitchMemoryStateView, WayLoadAsset, SwitchAPIState,
               CleanMemory, Connect, Disconnect, WriteToLogAll)

    /// Lays it over the game, or takes it away.
    static void Switch();

    void Awake() override;
    void Start() override;
    void Update() override;
    void OnDestroy() override;

    void onPushDebugView();
    /// From the last page to the first, and back.
    void OnSwitchView(bool goNextPage);
    // What is also seen while the pages are closed
    void FpsOnOff();
    void SwitchMemoryStateView();
    /// The next battle loads the other way, until the overlay goes.
    void WayLoadAsset();
    /// As if the device had lost its network. Battles between players notice.
    void SwitchAPIState();
    /// Lets go of all that can be had again.
    void CleanMemory();
    void Connect();
    void Disconnect();
    void WriteToLogAll();

    void AddLoadingTimeLog(double sec);

    bool IsViewActive() const { return isViewActive; }
    int CurrentView() const { return currentViewIndex; }

private:
    void ShowPage() const;
    void ShowWayLoadAsset() const;
    void WatchScenes();
    void ShowFigures();

    int currentViewIndex = 0;
    bool isViewActive = false, isViewMemoryState = false, isDisconnectAPI = false;
    bool wasChanging = false;                 // to another screen
    double battleBegin = -1, lastFigures = 0; // on the unscaled clock
    std::deque<std::string> loadingTimeLog;
};
