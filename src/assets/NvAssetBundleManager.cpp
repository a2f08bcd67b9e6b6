#include "assets/NvAssetBundleManager.hpp"

NvAssetBundleManager::Download NvAssetBundleManager::DownloadData(const std::string& url, DownloadCallback onUpdate,
                                                                  DownloadCallback onFinished) {
    const Download download = http.Get(url);
    if (onUpdate || onFinished)
        StartCoroutine(FollowProc(download, std::move(onUpdate), std::move(onFinished)));
    return download;
}

Routine NvAssetBundleManager::FollowProc(Download download, DownloadCallback onUpdate, DownloadCallback onFinished) {
    for (bool isDone = false; !isDone;) {
        isDone = download->IsDone();
        onUpdate(download);
        if (!isDone)
            co_yield NextFrame;
    }
    onFinished(download);
}
