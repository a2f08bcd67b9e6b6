#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "shell/framework/LoadedScenes.hpp"
#include "shell/framework/NvChangeSceneData.hpp"
#include "shell/framework/OpenScenes.hpp"

#include <list>
#include <map>
#include <set>
#include <string>
#include <vector>

/// The scene manager: one active scene, and over it a pile of dialogs, flows and sub-screens. Every request runs as
/// one routine, which can be stopped at any yield and then leaves nothing locked, loaded or waiting.
class SceneRoot : public SingletonComponent<SceneRoot> {
public:
    /// What the cover does: fade in and out; fade in, and be gone at once; be there at once, and fade out; fade in, and
    /// stay until the next screen is there.
    enum class FadePattern { Default, InOnly, OutOnly, Stays };

    struct ChangeRequest {
        std::string sceneTag;
        Callback onLoad = {};   // the scene is in place, but not yet shown
        Callback onFinish = {}; // it is shown
        SceneChangeProductionType type = SceneChangeProductionType::None;
        FadePattern pattern = FadePattern::Default;
        bool isAdditive = false;
        Callback closeReady = {};
        Callback closeFinish = {};
    };

    std::vector<std::string> WithOutHeaderSceneTags;
    std::vector<std::string> InitialPoolSceneTags;
    std::vector<std::string> MenuPoolSceneTags;   // always loaded as pooled: only hidden when they are left
    std::vector<std::string> LeftAtHomeSceneTags; // kept from visit to visit, until the player goes home
    FIELDS(WithOutHeaderSceneTags, InitialPoolSceneTags, MenuPoolSceneTags, LeftAtHomeSceneTags)

    // Changes and opens return false when they refuse: then nothing was touched, and the caller can ask again. A change
    // that is asked for while a scene closes waits until that one may be left.
    [[nodiscard]] bool ChangeScene(const ChangeRequest& request);
    [[nodiscard]] bool ChangeInstantScene(const std::string& sceneTag, Callback onLoad = {}, Callback onFinish = {},
                                          SceneChangeProductionType type = SceneChangeProductionType::None);

    /// Puts a scene on the pile. In onLoad it is the PiledScene, so that its opener can hand it its data. A dialog that
    /// is open already comes again once it is closed, unless the owner of onLoad has gone by then.
    bool OpenScene(const std::string& sceneTag, Callback onLoad = {}, Callback closeReady = {},
                   Callback closeFinish = {}, SceneChangeProductionType type = SceneChangeProductionType::None);

    /// The top of the pile when none is given. Ignored while another scene closes, and for the active scene, which only
    /// another one can follow.
    void CloseScene(Ref<SceneBase> target = {});
    /// Closes the top of the pile, unless it may not be left.
    Routine PieldSceneCheckProc();
    void AddAdditubeSceneEvent(const std::string& sceneTag, Callback ready, Callback finish);

    // Scenes that stay loaded
    Routine AddPoolScene(std::vector<std::string> sceneTags, Callback onFinish = {}, Callback onDone = {});
    void StartAddInitialPoolScene(Callback onFinish);
    void StartAddMenuPoolScene(Callback onFinish, Callback onDone);
    /// Loads a scene ahead of its use. It goes with the scene that is on top now.
    void AddTemporaryPoolScene(const std::string& sceneTag, Callback onFinish = {});
    void AddDeleteReservationScene(const std::string& sceneTag);
    bool IsPoolNow() const { return !MenuPoolSceneTags.empty() && loadedScenes.Find(MenuPoolSceneTags.front()); }
    int MenuPoolCount() const { return static_cast<int>(MenuPoolSceneTags.size()); }
    void DestoryAllScene();
    void DestroyAllPoolScene();
    void DestroyMenuPoolScene();

    /// Stops everything, whatever state it is in, and goes to the given screen.
    void ForceHomeBack(const std::string& homeTag = "Home");
    /// The same to the title. Nothing is kept, whatever the last two arguments say.
    void ForceTitleBack(Callback onFinish = {}, bool isCacheClear = false, const std::string& sceneTag = "Title");
    /// Tells that the server has closed a part of the game, with the text that it has for this status, and leaves.
    void OpenSceneMaintenanceError(std::int32_t errorCode);
    /// Closes an error dialog that is still open, since there is never more than one.
    Routine CommonErrorDialogCheckProc();
    /// Greets the server again after the app was in the background.
    void SuspensionConnect();
    Routine CompleteMiissionCheckProc(bool isForce);

    static constexpr int DOWNLOAD_STEPS = 21;
    /// Asks the server for all that the player has. The callback runs at each step, the first time at once.
    Routine DownloadUserData(Callback connectDone);
    /// Where a new game day begins: with its login bonus, or at home.
    [[nodiscard]] bool ChangeNewDayScene(bool isCheckLoginBonus);
    /// Tells of an error of the server by its number, under a title that belongs to it or is given.
    void OpenNoticeErrorDialog(std::int32_t id, Callback closeFinish);
    void OpenNoticeErrorDialog(std::int32_t id, const std::string& messageId, Callback closeFinish);
    /// The told scenes that announce a story event of these days, and weren't seen yet.
    static std::vector<std::int32_t> NoticeDemoIds();

    // What is open
    Ref<SceneBase> ActiveScene() const { return activeScene; }
    Ref<SceneBase> PiledScene() const;
    Ref<SceneBase> CurrentScene() const;
    std::string CurrentSceneTag() const;
    /// The scene that is seen under this one; nothing when there is none.
    Ref<SceneBase> GetBackScene(const Ref<SceneBase>& scene) const;
    /// The one that covers all below it.
    Ref<SceneBase> FrontScreen() const;
    const std::map<std::string, Ref<SceneBase>>& LoadSceneList() const { return loadedScenes.All(); }
    int TopOrder() const;
    const std::string& NextSceneTag() const { return nextSceneTag; }
    const std::string& BeforeSceneTag() const { return beforeSceneTag; }

    bool IsChange() const { return changes > 0; }
    /// One runs, or waits for the player's leave.
    bool IsChangeComing() const { return IsChange() || pendingChanges > 0; }
    bool IsOpenSceneNow() const { return !openingSceneTags.empty(); }
    /// Not while the scene that closes asks the player: its question opens and closes meanwhile.
    bool IsCloseSceneNow() const { return closes > 0; }
    bool IsOpenErrorDialog() const;
    bool IsForceTitleBack() const { return isForceTitleBack; }
    bool IsSuspensionConnecting() const { return isSuspensionConnecting; }
    /// The player links the account to another device.
    bool IsAccountCooperation() const { return isAccountCooperation; }
    void SetAccountCooperation(bool value) { isAccountCooperation = value; }
    bool IsUseWebView() const;
    bool IsAdvertising() const { return IsPiled("Advertising"); }
    /// The screen that is changed to has no header.
    bool IsWithOutHeader() const;

    /// Switches all that stands around the menus on or off, whatever the screens want of it.
    void SetSceneRootObj(bool value);
    void UnloadReservation() { loadedScenes.UnloadAssets(); }
    NvChangeSceneData& ChangeSceneData() { return changeSceneData; }

private:
    struct AdditiveSceneEvent {
        Callback closeReady;
        Callback closeFinish;
    };

    // The road of every change and open
    bool MayStart(const ChangeRequest& request) const;
    Routine ChangeProc(ChangeRequest request);
    Routine StopInputProc(Ref<SceneBase> scene);
    Routine LeaveCheckProc(Ref<SceneBase> scene);
    Routine EndSceneProc(Ref<SceneBase> scene);
    Routine CoverProc(ChangeRequest request);
    Routine UncoverProc(ChangeRequest request);
    Routine ActivateSceneProc(ChangeRequest request);
    Routine ReturnProc(ChangeRequest request);
    Routine StartSceneProc(ChangeRequest request);
    Routine AnswerProc(Answer answer, Ref<SceneBase> scene);
    void ForgetMenus();
    Routine SaveProc();
    void PutInFront(const ChangeRequest& request, const Ref<SceneBase>& scene);

    // The interface around the scenes
    void ChangeBg(const SceneBase& scene);
    void SetMenuParts(const Ref<SceneBase>& scene, bool isAdditube);
    void SetTitleAndFooter(SceneBase& scene, bool isAdditube);

    Routine SceneMaintenanceErrorProc(std::int32_t errorCode);

    // The pile
    Routine OpenProc(ChangeRequest request);
    Routine CloseProc(Ref<SceneBase> target);
    Routine LeavePileProc(Ref<SceneBase> target);
    Routine HoldInputInTutorial();
    void TakeOffPile(const Ref<SceneBase>& scene);
    Routine TakeDownProc();
    Routine HomeBackProc(std::string homeTag);
    Routine TitleBackProc(Callback onFinish);
    Routine SuspensionConnectProc();
    void ShowPile();
    bool IsActive(const std::string& sceneTag) const { return activeScene && activeScene->SceneTag() == sceneTag; }
    bool IsPiled(const std::string& sceneTag) const;
    bool IsDialogOpen(const std::string& sceneTag) const;
    bool IsShown(const Ref<SceneBase>& scene) const;

    // What stays, and what goes
    Routine LoadSceneProc(std::string sceneTag, bool isPool);
    Routine PoolSceneProc(std::string sceneTag, Callback onFinish);
    void Dispose(const Ref<SceneBase>& scene, bool isForce, bool isSceneDispose);
    void DisposeByForce(const std::vector<std::string>& sceneTags);
    bool LeaveScene(const Ref<SceneBase>& scene, bool isSceneDispose);
    void DeleteResavationScene(const std::string& sceneTag);

    Ref<SceneBase> activeScene;
    std::vector<Ref<SceneBase>> piledSceneList; // the top last; a tag that was opened twice stands there twice
    LoadedScenes loadedScenes;
    std::map<std::string, std::vector<AdditiveSceneEvent>> additiveSceneEventList;
    std::map<std::string, std::vector<std::string>> deleteReservationSceneTagList;
    std::list<std::string> openRequests; // in their order; some still wait for the dialog that they want
    std::multiset<std::string> openingSceneTags;
    std::set<std::string> closingSceneTags;
    std::string nextSceneTag, beforeSceneTag;
    int changes = 0;        // that run
    int pendingChanges = 0; // that wait for the player's leave
    int closes = 0;
    int closeChecks = 0;
    bool isViewFooter = false;
    bool isForceTitleBack = false;
    bool isAccountCooperation = false;
    bool isSuspensionConnecting = false;
    NvChangeSceneData changeSceneData;
};
