#pragma once

#include "assets/bundles/AssetBundleUtility.hpp"
#include "engine/Application.hpp"
#include "engine/assets/AssetSource.hpp"
#include "engine/core/Callback.hpp"
#include "engine/files/FileQueue.hpp"

#include <cstdint>
#include <stdexcept>

/// An asset that a worker loads. A routine waits for it with `co_yield`.
template <class T>
class AssetBundleRequestPlayer {
public:
    bool KeepWaiting() const { return !isDone; }
    /// Absent when there was none.
    const Asset<T>& GetAsset() const { return asset; }

private:
    friend class AssetBundlePlayer;

    Asset<T> asset;
    bool isDone = false;
};

/// A bundle that somebody asked for: on its way, or open. It stays open, with those that it needs, for as long as
/// anybody holds it. A routine waits for it with `co_yield`.
class AssetBundlePlayer {
public:
    explicit AssetBundlePlayer(std::string name) : name(std::move(name)) {}

    /// The name without variant.
    std::string AssetBundleName() const { return AssetBundleUtility::BaseNameOf(name); }
    const std::string& AssetBundleNameWithVariant() const { return name; }
    /// It is open, or couldn't be had.
    bool IsDone() const { return isDone; }
    bool KeepWaiting() const { return !isDone; }
    /// From 0 to 1.
    float Progress() const { return progress; }

    /// Absent until it is open, and when it couldn't be had. Throws for a streaming file.
    const std::shared_ptr<AssetSource>& Assets() const {
        MustBeStreaming(false);
        return assets;
    }
    std::vector<std::string> GetAllAssetNames() const {
        return Assets() ? Assets()->Files().PathsIn() : std::vector<std::string>();
    }
    /// The first of the class when no name is given. Nothing to wait for while the bundle isn't open.
    template <class T>
    std::shared_ptr<const AssetBundleRequestPlayer<T>> LoadAssetAsync(const std::string& assetName = "") const;

    /// Where a streaming file lies on the device. Empty until it is there. Throws for a bundle.
    const std::string& StreamingAssetBundlePath() const {
        MustBeStreaming(true);
        return path;
    }

private:
    friend class AssetBundleManager;

    void MustBeStreaming(bool value) const {
        if (AssetBundleUtility::IsStreamingAssetBundle(name) != value)
            throw std::logic_error(name + (value ? " is no streaming file" : " is only a file"));
    }

    const std::string name;
    std::uint32_t fileSize = 0;
    bool isDone = false;
    bool isOpened = true; // or only brought onto the device
    float progress = 0;
    std::vector<std::shared_ptr<const AssetBundlePlayer>> needs;
    std::shared_ptr<AssetSource> assets;
    std::string path;
    std::vector<CallbackOf<const std::shared_ptr<const AssetBundlePlayer>&>> onFinished;
};

template <class T>
std::shared_ptr<const AssetBundleRequestPlayer<T>>
AssetBundlePlayer::LoadAssetAsync(const std::string& assetName) const {
    if (!Assets())
        return nullptr;
    const auto request = std::make_shared<AssetBundleRequestPlayer<T>>();
    const auto load = [request, assetName, source = assets]() -> FileQueue::Then {
        Guard("asset " + assetName,
              [&] { request->asset = assetName.empty() ? source->LoadFirst<T>() : source->Load<T>(assetName); });
        return [request] { request->isDone = true; };
    };
    Application::Current().GetFiles().Do(name + ':' + assetName, load);
    return request;
}
