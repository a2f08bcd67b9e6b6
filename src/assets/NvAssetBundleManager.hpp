#pragma once

#include "engine/http/HttpClient.hpp"
#include "shell/framework/SingletonComponent.hpp"

/// Fetches from the data server.
class NvAssetBundleManager : public SingletonComponent<NvAssetBundleManager> {
public:
    using Download = std::shared_ptr<const HttpDownload>;
    using DownloadCallback = CallbackOf<const Download&>;

    /// A plain file. `onUpdate` runs once a frame until the download is done, in that frame too; then `onFinished`
    /// runs, also after a failure. Both may be left out by whoever asks the download itself.
    Download DownloadData(const std::string& url, DownloadCallback onUpdate, DownloadCallback onFinished);
    Download DownloadData(const std::string& url, DownloadCallback onFinished = {}) {
        return DownloadData(url, {}, std::move(onFinished));
    }

private:
    Routine FollowProc(Download download, DownloadCallback onUpdate, DownloadCallback onFinished);

    HttpClient http;
};
