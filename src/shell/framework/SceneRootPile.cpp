#include "assets/AssetHolderRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/Application.hpp"
#include "engine/core/AnswerOf.hpp"
#include "engine/core/Claim.hpp"
#include "engine/core/Objects.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "protocol/messages/story/StoryMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/CustomMessage.hpp"
#include "requests/MissionManager.hpp"
#include "requests/RequestError.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/Footer.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/PictureSettings.hpp"
#include "shell/chrome/UIBackButton.hpp"
#include "shell/chrome/UIFade.hpp"
#include "shell/chrome/UIMenuMask.hpp"
#include "shell/chrome/UIRay.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/framework/EmptyScene.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/util/Define.hpp"

#include <algorithm>
#include <ranges>

Ref<SceneBase> SceneRoot::PiledScene() const {
    return piledSceneList.empty() ? nullptr : piledSceneList.back();
}

Ref<SceneBase> SceneRoot::CurrentScene() const {
    return piledSceneList.empty() ? activeScene : piledSceneList.back();
}

std::string SceneRoot::CurrentSceneTag() const {
    const Ref<SceneBase> current = CurrentScene();
    return current ? current->SceneTag() : "";
}

Ref<SceneBase> SceneRoot::GetBackScene(const Ref<SceneBase>& scene) const {
    const auto place = std::ranges::find(piledSceneList, scene);
    for (auto below = place; below != piledSceneList.begin() && place != piledSceneList.end();)
        if (!(*--below == scene)) // it may stand there twice
            return *below;
    return activeScene == scene ? nullptr : activeScene;
}

Ref<SceneBase> SceneRoot::FrontScreen() const {
    for (const Ref<SceneBase>& scene : std::views::reverse(piledSceneList))
        if (scene->CoversOthers())
            return scene;
    return activeScene;
}

int SceneRoot::TopOrder() const {
    int topOrder = 0;
    for (const Ref<SceneBase>& scene : piledSceneList)
        topOrder = std::max(topOrder, scene->CanvasOrder());
    return topOrder;
}

bool SceneRoot::IsOpenErrorDialog() const {
    return openingSceneTags.contains(CommonDialog::ERROR_TAG) || IsPiled(CommonDialog::ERROR_TAG);
}

bool SceneRoot::IsUseWebView() const {
    return std::ranges::any_of(piledSceneList, [](const auto& scene) { return scene->isUseWebView; });
}

bool SceneRoot::IsPiled(const std::string& sceneTag) const {
    return std::ranges::any_of(piledSceneList, [&](const auto& scene) { return scene->SceneTag() == sceneTag; });
}

/// The second use of a dialog would overwrite the question that the player still has to answer.
bool SceneRoot::IsDialogOpen(const std::string& sceneTag) const {
    return IsPiled(sceneTag) && loadedScenes.Find(sceneTag)->sceneType == SceneType::Dialog;
}

bool SceneRoot::IsShown(const Ref<SceneBase>& scene) const {
    return scene && (scene == activeScene || std::ranges::count(piledSceneList, scene) > 0);
}

bool SceneRoot::OpenScene(const std::string& sceneTag, Callback onLoad, Callback closeReady, Callback closeFinish,
                          SceneChangeProductionType type) {
    const ChangeRequest request{.sceneTag = sceneTag,
                                .onLoad = std::move(onLoad),
                                .type = type,
                                .isAdditive = true,
                                .closeReady = std::move(closeReady),
                                .closeFinish = std::move(closeFinish)};
    const bool isErrorDialog = sceneTag == CommonDialog::ERROR_TAG; // it must come through whatever runs, but once
    if (isErrorDialog && IsOpenErrorDialog())
        Log("scene", "return:" + sceneTag);
    if (isErrorDialog ? IsOpenErrorDialog() : !MayStart(request))
        return false;
    StartCoroutine(OpenProc(request));
    return true;
}

Routine SceneRoot::OpenProc(ChangeRequest request) {
    const auto place = openRequests.insert(openRequests.end(), request.sceneTag);
    const Finally served([this, place] { openRequests.erase(place); });
    while (std::ranges::find(openRequests, request.sceneTag) != place || IsDialogOpen(request.sceneTag))
        co_yield NextFrame;

    const auto opening = openingSceneTags.insert(request.sceneTag);
    const Finally opened([this, opening] { openingSceneTags.erase(opening); });
    const bool isErrorDialog = request.sceneTag == CommonDialog::ERROR_TAG;
    while (closingSceneTags.contains(request.sceneTag) || (IsChange() && !isErrorDialog)) // the close may lead to one
        co_yield NextFrame;
    if (!IsActive(request.sceneTag)) // a change may have made it that
        co_yield ChangeProc(request);
}

void SceneRoot::AddAdditubeSceneEvent(const std::string& sceneTag, Callback ready, Callback finish) {
    additiveSceneEventList[sceneTag].push_back({std::move(ready), std::move(finish)});
}

void SceneRoot::CloseScene(Ref<SceneBase> target) {
    const Ref<SceneBase> closed = target ? target : PiledScene();
    if (!closed || closed == activeScene)
        Log("scene", "nothing lies over " + (activeScene ? activeScene->SceneTag() : "nothing") + " that could close");
    else if (!IsCloseSceneNow() && !closingSceneTags.contains(closed->SceneTag()))
        StartCoroutine(CloseProc(closed));
}

Routine SceneRoot::PieldSceneCheckProc() {
    while (IsOpenSceneNow() || IsCloseSceneNow())
        co_yield NextFrame;
    if (PiledScene())
        co_yield CloseProc(PiledScene());
}

Routine SceneRoot::CloseProc(Ref<SceneBase> target) {
    StartCoroutine(HoldInputInTutorial());
    co_yield LeavePileProc(target);
    const InputHold hold; // until whatever waited for this close has taken the input over
    co_yield NextFrame;
}

Routine SceneRoot::LeavePileProc(Ref<SceneBase> target) {
    const std::string sceneTag = target->SceneTag();
    const Finally closed([this, sceneTag] { closingSceneTags.erase(sceneTag); });
    closingSceneTags.insert(sceneTag);
    InputHold hold;
    Claim close(closes);
    Claim check(closeChecks);
    co_yield StopInputProc(target);
    close.Drop();
    hold.CoverUpTo(*target);
    co_yield LeaveCheckProc(target);
    while (IsCloseSceneNow())
        co_yield NextFrame; // its question still does
    hold.CoverAll();
    close.Take();
    check.Drop();
    if (!IsShown(target) || !target->IsChangeSceneEnable())
        co_return;

    co_yield EndSceneProc(target);
    // Every opener of this tag gets its answer, not only the first.
    const auto events = additiveSceneEventList.extract(sceneTag);
    if (events)
        for (const AdditiveSceneEvent& event : events.mapped())
            event.closeReady();
    const bool wasCovering = target && target->CoversOthers();
    if (target)
        Dispose(target, false, true);
    GeneralRoot::Instance()->GetUIBackButton()->ResetBackFlag(); // nothing starts that would
    ShowPile();
    if (wasCovering)
        SetMenuParts(CurrentScene(), true);
    co_yield SaveProc();
    co_yield loadedScenes.UnloadProc();
    co_yield NextFrame;
    if (events)
        for (const AdditiveSceneEvent& event : events.mapped())
            event.closeFinish();
}

/// The tutorial has its own time to point at what comes next.
Routine SceneRoot::HoldInputInTutorial() {
    constexpr Seconds PAUSE{1};
    const bool isRunning =
        Saves().userData.IsCreateUser() && Player().tutorialData.state != Mirror::Tutorial::State::FinishedAll;
    if (!isRunning || !activeScene || IsActive(Define::titleSceneTag))
        co_return;
    const InputHold hold;
    co_yield PAUSE;
}

/// As a close, but at once and unasked. Its openers get their answers too.
void SceneRoot::TakeOffPile(const Ref<SceneBase>& scene) {
    const auto events = additiveSceneEventList.extract(scene->SceneTag());
    Dispose(scene, false, true);
    if (events)
        for (const AdditiveSceneEvent& event : events.mapped()) {
            event.closeReady();
            event.closeFinish();
        }
}

/// Shows what no full screen covers, and hides the rest. Whoever changes the pile calls it. What lies under a screen
/// goes while that one comes, and comes while it goes; behind the cover of a change all of it happens at once.
void SceneRoot::ShowPile() {
    const bool isUnseen = GeneralRoot::Instance()->GetUIFade()->Display();
    const auto isCovering = [isUnseen](const SceneBase& scene) {
        const SceneState state = scene.GetSceneState();
        return scene.CoversOthers() && (isUnseen || state == SceneState::In || state == SceneState::Wait);
    };
    std::vector<Ref<SceneBase>> scenes{activeScene};
    scenes.insert(scenes.end(), piledSceneList.begin(), piledSceneList.end());
    std::set<std::string> seenTags;
    bool isCovered = false;
    int menuOrder = 0;
    for (const Ref<SceneBase>& scene : std::views::reverse(scenes)) {
        const bool isSeen = !scene || !seenTags.insert(scene->SceneTag()).second;
        if (isSeen)
            continue; // opened twice: the upper place counts
        if (scene->Enabled() == isCovered)
            scene->SceneActive(!isCovered, true);
        if (!isCovered && isCovering(*scene))
            menuOrder = scene->CanvasOrder();
        isCovered = isCovered || isCovering(*scene);
    }
    GeneralRoot::Instance()->PlaceMenuParts(menuOrder);
}

void SceneRoot::ForceHomeBack(const std::string& homeTag) {
    StopAllCoroutines();
    ClientRequest::Instance()->GiveUpAll();
    StartCoroutine(HomeBackProc(homeTag));
}

/// Ends all that runs or is shown, whatever state it is in: a screen would take the request that was given up for done,
/// and lead on. The empty scene is left.
Routine SceneRoot::TakeDownProc() {
    for (const Ref<SceneBase>& scene : piledSceneList)
        scene->ForceStop();
    if (activeScene)
        activeScene->ForceStop();
    {
        const Claim change(changes); // no other one begins meanwhile
        co_yield CoverProc({.type = SceneChangeProductionType::Fade});
    }
    GeneralRoot::Instance()->UiTutorial()->Hide();
    GeneralRoot::Instance()->UIBackgroundPanel()->ForceHide();
    GeneralRoot::Instance()->UIFooter()->ForceClose();
    GeneralRoot::Instance()->GetFinalCamera()->ForceHide();
    GeneralRoot::Instance()->GetAndroidBackButton()->Dispose();
    GeneralRoot::Instance()->GetMissionManager()->ForceNoticeStop();
    for (const Ref<SceneBase>& scene : piledSceneList)
        scene->SetDisplay(false);
    if (activeScene)
        activeScene->ForceAnimationDisable();

    Answer left;
    const ChangeRequest leave{.sceneTag = EmptyScene::TAG,
                              .onLoad = Free([] { EmptyScene::Mask(); }),
                              .onFinish = left.Hand(),
                              .type = SceneChangeProductionType::Fade,
                              .pattern = FadePattern::Stays};
    while (!ChangeScene(leave))
        co_yield NextFrame;
    co_yield left;
    while (!piledSceneList.empty())
        Dispose(piledSceneList.back(), false, true);
    co_yield loadedScenes.UnloadProc();
    GeneralRoot::Instance()->UIBackground()->SetDisplay(false);
    SetSceneRootObj(true);
}

Routine SceneRoot::HomeBackProc(std::string homeTag) {
    const InputHold hold;
    co_yield TakeDownProc();
    while (!ChangeInstantScene(homeTag, {}, {}, SceneChangeProductionType::Fade))
        co_yield NextFrame;
}

void SceneRoot::ForceTitleBack(Callback onFinish, [[maybe_unused]] bool isCacheClear,
                               [[maybe_unused]] const std::string& sceneTag) {
    StopAllCoroutines();
    ClientRequest::Instance()->GiveUpAll();
    StartCoroutine(TitleBackProc(std::move(onFinish)));
}

/// The game begins anew, and the start leads to the title.
Routine SceneRoot::TitleBackProc(Callback onFinish) {
    const InputHold hold;
    isForceTitleBack = true;
    const Finally arrived([this] { isForceTitleBack = false; });
    const Ref<GeneralRoot> general = GeneralRoot::Instance();
    general->GetMissionManager()->isMissionCompleteCheckDirty = false; // home asks anew
    general->Picture()->SetForcePowerSetting(false);
    general->Picture()->ResetPowerSavingAsUserSetting();
    co_yield TakeDownProc();
    DestoryAllScene();
    std::vector<std::string> left; // what screens had loaded ahead
    for (const auto& [tag, scene] : loadedScenes.All())
        if (!(scene == activeScene))
            left.push_back(tag);
    DisposeByForce(left);
    co_yield loadedScenes.UnloadProc();
    general->referenceRemove();
    co_yield AssetHolderRoot::Instance()->ResetProc();
    general->ResetUserData();
    changeSceneData = {};
    while (!ChangeInstantScene(Define::initialLoadSceneTag, {}, onFinish, SceneChangeProductionType::Fade))
        co_yield NextFrame;
}

void SceneRoot::OpenSceneMaintenanceError(std::int32_t errorCode) {
    StopAllCoroutines();
    if (activeScene)
        activeScene->ForceStop(); // it takes the refused request for done
    StartCoroutine(SceneMaintenanceErrorProc(errorCode));
}

/// Whoever comes back asks the server again. There is no home before all is loaded, and none for the player who can't
/// go on with the tutorial.
Routine SceneRoot::SceneMaintenanceErrorProc(std::int32_t errorCode) {
    AnswerOf<Zephyk::Api::GetCustomMessageResponse> reply;
    co_yield ClientRequest::GetCustomMessage(
        {.customMessageId = errorCode}, reply.Hand(),
        Free([](const Zephyk::Api::GetCustomMessageResponse&) { return AfterRefusal::GoOn; }));
    const RequestError closed{Format("CR{0:000000}", {std::int64_t(errorCode)}), std::int16_t(errorCode)};
    const std::string message = reply ? CustomMessage::WithLocalDates(reply->message.Text()) : "";
    co_yield CommonErrorDialogCheckProc(); // it may have been caught half open
    co_yield Question::Error(message.empty() ? closed.Message() : message);

    UserData& player = Player();
    if (errorCode == Zephyk::Api::StatusCode::ERROR_MAINTENANCE_RATINGBATTLE) {
        player.RemoveApiRequest(Zephyk::Api::RatingTopInfoRequest::CmdId);
        UserDataRoot::Instance()->runState.areRatedBattlesClosed = true;
    } else if (IsClosed(Closable::Story, std::int16_t(errorCode))) {
        player.RemoveApiRequest(Zephyk::Api::GetStoryTopInfoRequest::CmdId);
        UserDataRoot::Instance()->runState.isStoryClosed = true;
    }
    const bool isInTutorial = player.tutorialData.state != Mirror::Tutorial::State::FinishedAll;
    const bool isLoaded = UserDataRoot::Instance()->runState.isCommonAssetsReady;
    if (!isLoaded || (isInTutorial && errorCode == Zephyk::Api::StatusCode::ERROR_MAINTENANCE_MAINSTORY))
        ForceTitleBack();
    else
        ForceHomeBack();
}

Routine SceneRoot::CommonErrorDialogCheckProc() {
    while (IsOpenErrorDialog()) {
        if (!openingSceneTags.contains(CommonDialog::ERROR_TAG))
            CloseScene(loadedScenes.All().at(CommonDialog::ERROR_TAG));
        co_yield NextFrame;
    }
}

void SceneRoot::SuspensionConnect() {
    StartCoroutine(SuspensionConnectProc());
}

/// On the manager, not on a screen that may go meanwhile: taps are dead until it has ended.
Routine SceneRoot::SuspensionConnectProc() {
    isSuspensionConnecting = true;
    const Finally connected([this] { isSuspensionConnecting = false; });
    const InputHold hold;
    co_yield ClientRequest::Instance()->Hello();
    while (PiledScene() && IsCloseSceneNow())
        co_yield NextFrame;
}

Routine SceneRoot::CompleteMiissionCheckProc(bool isForce) {
    const Ref<MissionManager> missions = MissionManager::Instance();
    if (std::exchange(missions->isMissionCompleteCheckDirty, false) || isForce)
        co_yield missions->CompleteRequest();
}
