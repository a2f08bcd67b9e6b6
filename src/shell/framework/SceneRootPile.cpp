#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/EmptyScene.hpp"
#include "shell/framework/SceneRoot.hpp"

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

int SceneRoot::TopOrder() const {
    int topOrder = 0;
    for (const Ref<SceneBase>& scene : piledSceneList)
        topOrder = std::max(topOrder, scene->CanvasOrder());
    return topOrder;
}

bool SceneRoot::IsOpenErrorDialog() const {
    return openingSceneTags.contains(CommonDialog::ERROR_TAG) || IsPiled(CommonDialog::ERROR_TAG);
}

bool SceneRoot::IsPiled(const std::string& sceneTag) const {
    return std::ranges::any_of(piledSceneList, [&](const auto& scene) { return scene->SceneTag() == sceneTag; });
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
    if (isErrorDialog ? IsOpenErrorDialog() : !MayStart(request))
        return false;
    StartCoroutine(OpenProc(request));
    return true;
}

Routine SceneRoot::OpenProc(ChangeRequest request) {
    const auto opening = openingSceneTags.insert(request.sceneTag);
    const Finally opened([this, opening] { openingSceneTags.erase(opening); });
    const bool isErrorDialog = request.sceneTag == CommonDialog::ERROR_TAG;
    while (closingSceneTag == request.sceneTag || (IsChange() && !isErrorDialog)) // the close may lead to a change
        co_yield NextFrame;
    co_yield ChangeProc(request);
}

void SceneRoot::CloseScene(Ref<SceneBase> target) {
    if (target && !IsCloseSceneNow())
        StartCoroutine(CloseProc(target));
}

Routine SceneRoot::CloseProc(Ref<SceneBase> target) {
    closingSceneTag = target->SceneTag();
    const Finally closed([this] { closingSceneTag.clear(); });
    const InputHold hold;
    co_yield LeaveCheckProc(target);
    if (!target || !target->IsChangeSceneEnable())
        co_return;

    co_yield EndSceneProc(target);
    // Every opener of this tag gets its answer, not only the first.
    const auto events = additiveSceneEventList.extract(closingSceneTag);
    if (events)
        for (const AdditiveSceneEvent& event : events.mapped())
            event.closeReady();
    Dispose(target, false, true);
    co_yield UnloadSceneProc();
    ShowPile();
    co_yield NextFrame;
    if (events)
        for (const AdditiveSceneEvent& event : events.mapped())
            event.closeFinish();
}

/// Shows what no full screen covers, and hides the rest. Whoever changes the pile calls it.
void SceneRoot::ShowPile() {
    std::vector<Ref<SceneBase>> scenes{activeScene};
    scenes.insert(scenes.end(), piledSceneList.begin(), piledSceneList.end());
    std::set<std::string> seenTags;
    bool isCovered = false;
    for (const Ref<SceneBase>& scene : std::views::reverse(scenes)) {
        const bool isSeen = !scene || !seenTags.insert(scene->SceneTag()).second;
        if (isSeen)
            continue;                                                      // opened twice: the upper place counts
        const bool isSettled = scene->GetSceneState() == SceneState::Wait; // others show themselves when they start
        if (isSettled && scene->Enabled() == isCovered)
            scene->SceneActive(!isCovered);
        isCovered = isCovered || scene->CoversOthers();
    }
}

void SceneRoot::ForceHomeBack(const std::string& homeTag) {
    StopAllCoroutines();
    StartCoroutine(HomeBackProc(homeTag));
}

Routine SceneRoot::HomeBackProc(std::string homeTag) {
    GeneralRoot::Instance()->ray->Disable(true);
    for (const Ref<SceneBase>& scene : piledSceneList)
        scene->SetDisplay(false);
    if (activeScene)
        activeScene->SkipAnimation();

    Answer left;
    while (!ChangeInstantScene(EmptyScene::TAG, {}, left.Hand(), SceneChangeProductionType::Fade))
        co_yield NextFrame;
    co_yield left;
    while (!piledSceneList.empty())
        Dispose(piledSceneList.back(), false, true);
    co_yield UnloadSceneProc();
    while (!ChangeInstantScene(homeTag, {}, {}, SceneChangeProductionType::Fade))
        co_yield NextFrame;
}
