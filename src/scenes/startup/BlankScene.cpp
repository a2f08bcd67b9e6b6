#include "scenes/startup/BlankScene.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/AssetLoader.hpp"
#include "assets/bundles/AssetBundleManager.hpp"
#include "shell/framework/SceneRoot.hpp"

bool BlankScene::GoThrough(const Callback& onward) {
    return SceneRoot::Instance()->ChangeScene({.sceneTag = TAG,
                                               .onFinish = onward,
                                               .type = SceneChangeProductionType::Fade,
                                               .pattern = SceneRoot::FadePattern::Stays});
}

Routine BlankScene::ChangeSceneCheckProc() {
    constexpr Seconds UNLOAD_WAIT_TIME{0.1f};
    if (AssetBundleManager::IsExist()) {
        AssetBundleManager::Instance()->CleanOnMemoryCache();
        co_yield UNLOAD_WAIT_TIME;
    }
    if (AssetHolderRoot::IsExist()) {
        co_yield AssetHolderRoot::Instance()->loader->UnloadAsset();
        co_yield UNLOAD_WAIT_TIME;
    }
}
