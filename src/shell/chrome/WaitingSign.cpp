#include "shell/chrome/WaitingSign.hpp"

#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/LoadingView.hpp"
#include "shell/chrome/UILoading.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

namespace {

Routine ShowProc(Ref<SceneBase> scene) {
    constexpr Seconds SHORT{0.3f}; // as most waits are; the overlay would block the screen a moment longer
    if (!GeneralRoot::Instance()->GetUILoading()->Display())
        co_yield SHORT;
    std::optional<LoadingView> view;
    while (true) {
        if (!(CurrentScene() == scene))
            view.reset();
        else if (!view)
            view.emplace();
        co_yield NextFrame;
    }
}

}

WaitingSign::WaitingSign(const Ref<SceneBase>& scene)
    : showing(SceneRoot::Instance()->StartCoroutine(ShowProc(scene))) {}

WaitingSign::~WaitingSign() {
    if (SceneRoot::IsExist())
        SceneRoot::Instance()->StopCoroutine(showing);
}
