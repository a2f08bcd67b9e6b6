#include "shell/chrome/WaitingSign.hpp"

#include "shell/chrome/LoadingView.hpp"
#include "shell/framework/SceneRoot.hpp"

namespace {

Routine ShowProc(Ref<SceneBase> scene) {
    constexpr Seconds SHORT{0.3f}; // most waits; the overlay would block the screen a moment longer
    co_yield SHORT;
    std::optional<LoadingView> view;
    while (true) {
        if (!(SceneRoot::Instance()->CurrentScene() == scene))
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
