#pragma once

#include "engine/core/Component.hpp"

#include <map>
#include <string>

/// What screens and the start ask of the downloads, beyond what their holders load.
class AssetLoader : public Component {
public:
    FIELDS()

    /// Brings a sound bank or a film onto the device, and records where it lies. Whoever asks for one that is on its
    /// way waits for it.
    Routine StreamingLoading(std::string path);
    /// Brings a bundle onto the device. Without `isDispose` it stays open until it is needed.
    Routine DownloadAssetBundle(std::string filePath, Callback onFinish, bool isDispose);
    /// Nothing has to be downloaded for it.
    bool isCashAssetBundle(const std::string& path, bool isStreaming) const;
    /// The bundle that stands for a sound bank or a film.
    static std::string StreamingName(const std::string& path) { return "streamingassetbundles/" + path; }

    /// Frees what nobody refers to any more.
    Routine UnloadAsset();
    /// Closes all bundles; the next ones to ask open them again.
    void DisposePoolAssetBundle();
    /// Deletes all downloaded bundles from the device.
    void AssetBundleCacingClear();

    void LoadAllAssetBundles(Callback onFinish);
    /// Of all that is on its way, from 0 to 1.
    float DownloadProgress() const;

private:
    Routine FetchProc(std::string path);

    std::map<std::string, RoutineHandle> loadStreamingTaskList; // by path
};
