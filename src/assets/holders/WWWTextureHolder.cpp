#include "assets/holders/WWWTextureHolder.hpp"

#include "assets/OnWorker.hpp"
#include "engine/drawing/Texture.hpp"

Routine WWWTextureHolder::RequestSprite(std::string url, Ref<RawImage> targetImage) {
    targetImage->SetEnabled(false);
    const auto [known, isNew] = poolList.try_emplace(url, std::make_shared<Picture>());
    const std::shared_ptr<Picture> picture = known->second;
    if (isNew)
        picture->download = StartCoroutine(DownloadProc(url, picture));
    co_yield picture->download;
    if (!picture->texture)
        poolList.erase(url); // whoever asks later tries again
    else if (targetImage) {
        targetImage->texture = picture->texture;
        targetImage->SetEnabled(true);
    }
}

Routine WWWTextureHolder::DownloadProc(std::string url, std::shared_ptr<Picture> picture) {
    constexpr int ATTEMPTS = 3;
    for (int attempt = 0; attempt < ATTEMPTS && !picture->texture; attempt++) {
        co_yield Seconds{float(attempt)};
        const auto download = AssetBundleManager::Instance()->DownloadData(url);
        co_yield Condition([&download] { return download->IsDone() ? Waiting::Over : Waiting::On; });
        if (!download->Error().empty())
            continue;
        const auto unpacked = std::make_shared<std::shared_ptr<const Texture>>(); // the worker's until it is done
        co_yield OnWorker(url, [download, unpacked] { *unpacked = Texture::FromFile(download->Body()); });
        picture->texture = *unpacked;
    }
}

void WWWTextureHolder::DisposeAll(bool isAssetBundleClear) {
    HolderBase::DisposeAll(isAssetBundleClear);
    poolList.clear();
}
