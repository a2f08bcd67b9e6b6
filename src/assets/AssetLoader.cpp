#include "assets/AssetLoader.hpp"

#include "assets/bundles/AssetBundleManager.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/device/Device.hpp"
#include "engine/drawing/Renderer.hpp"

namespace {

/// Whether bundles may stay in memory that nobody holds.
bool IsMemoryLarge() {
    constexpr int MEGABYTES = 2000;
    return Application::Current().GetDevice().memoryMegabytes > MEGABYTES;
}

}

bool AssetLoader::isCashAssetBundle(const std::string& path, bool isStreaming) const {
    return AssetBundleManager::Instance()->IsCachedAssetBundle(isStreaming ? StreamingName(path) : path);
}

Routine AssetLoader::StreamingLoading(std::string path) {
    if (path.empty() || (Saves().streamingPath.IsContain(path) && isCashAssetBundle(path, true)))
        co_return;
    RoutineHandle& task = loadStreamingTaskList[path];
    if (!task || !task->KeepWaiting())
        task = StartCoroutine(FetchProc(path));
    co_yield task;
}

Routine AssetLoader::FetchProc(std::string path) {
    AssetBundleManager& manager = *AssetBundleManager::Instance();
    const auto view = isCashAssetBundle(path, true) ? nullptr : manager.ShowLoading(true);
    const AssetBundleManager::Handle file = manager.LoadAssetBundle(StreamingName(path));
    co_yield file;
    const std::string& fullPath = file->StreamingAssetBundlePath();
    if (fullPath.empty())
        co_return; // the player knows
    if (Saves().streamingPath.IsContain(path))
        Saves().streamingPath.UpdateFullPath(path, fullPath);
    else
        Saves().streamingPath.AddStreamingData(path, fullPath);
}

Routine AssetLoader::DownloadAssetBundle(std::string filePath, Callback onFinish, bool isDispose) {
    AssetBundleManager& manager = *AssetBundleManager::Instance();
    const AssetBundleManager::Handle bundle = manager.LoadAssetBundle(filePath);
    co_yield bundle;
    if (isDispose)
        manager.CleanOnMemoryCache(filePath);
    onFinish();
}

Routine AssetLoader::UnloadAsset() {
    if (!IsMemoryLarge())
        AssetBundleManager::Instance()->CleanOnMemoryCache();
    Application::Current().GetAssets()->Sweep();
    Application::Current().GetRenderer().Sweep();
    co_yield NextFrame;
}

void AssetLoader::DisposePoolAssetBundle() {
    Saves().streamingPath.Clear();
    AssetBundleManager::Instance()->CleanAllAssetBundle();
}

void AssetLoader::AssetBundleCacingClear() {
    AssetBundleManager::Instance()->CleanCache();
}

void AssetLoader::LoadAllAssetBundles(Callback onFinish) {
    AssetBundleManager::Instance()->LoadAllAssetBundles(std::move(onFinish));
}

float AssetLoader::DownloadProgress() const {
    return AssetBundleManager::Instance()->Progress();
}
