#include "scenes/startup/BlankScene.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/AssetLoader.hpp"
#include "assets/bundles/AssetBundleManager.hpp"
#include "shell/framework/OpenScenes.hpp"

bool BlankScene::GoThrough(const Callback& onward) {
    return ChangeTo(TAG, {}, onward, SceneChangeProductionType::Fade);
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
