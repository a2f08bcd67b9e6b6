#pragma once

#include "assets/bundles/AssetBundleCache.hpp"
#include "assets/bundles/AssetBundlePlayer.hpp"
#include "assets/bundles/BundleFolder.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "engine/http/HttpClient.hpp"

#include <deque>

/// Brings asset bundles and streaming files from the data server, and keeps them on the device. They open in the order
/// in which they were asked for, each after those that it needs. Every request ends: with an open bundle, or without
/// one.
class AssetBundleManager : public SingletonComponent<AssetBundleManager> {
public:
    /// When the device runs short of memory, it lets go of what is open only for later use.
    void Update() override;

    /// To drop it gives the bundle back.
    using Handle = std::shared_ptr<const AssetBundlePlayer>;
    using LoadCallback = CallbackOf<const Handle&>;

    static constexpr std::size_t kParallelDownloadsCount = 2;
    static constexpr int kAutoRetryCount = 3;
    static constexpr const char *kDownloadTimeoutErrorMessage = "Manual Timeout",
                                *kDownloadDiskFullErrorMessage = "Disk Full", *kNotStoredErrorMessage = "Not Stored",
                                *kCrcErrorMessage = "CRC Mismatch";

    /// The folder of today's bundles on the data server. Ends with "/".
    const std::string& BaseURL() const { return baseURL; }
    void SetBaseURL(const std::string& url) { baseURL = url; }
    /// What of a bundle's variants is wanted, the dearest first. What is open in memory only for later use goes when it
    /// may be another variant now.
    void SetVariants(std::vector<std::string> wanted);

    /// Learns which bundles there are. When that fails for good, the callback comes all the same, and there are none.
    /// It doesn't come when the player returns to the title instead.
    void LoadRootManifest(Callback onFinished);
    /// Absent until it is loaded.
    const std::shared_ptr<const AssetBundleCatalog>& Catalog() const { return catalog; }
    std::int32_t ContentsVersion() const { return catalog ? catalog->ContentsVersion() : 0; }
    std::uint32_t ContentsHash() const { return catalog ? catalog->ContentsHash() : 0; }

    /// By its name, without variant. Absent when the name is empty. The callback runs within the call when it is open
    /// already.
    Handle LoadAssetBundle(const std::string& assetBundleName, LoadCallback onFinished = {});
    /// Brings all bundles onto the device, without opening them. The callback doesn't come when everything is given up.
    virtual RoutineHandle LoadAllAssetBundles(Callback onFinished = {});

    /// Which variant of a bundle is wanted now.
    std::string ApplyVariantName(const std::string& assetBundleName) const;
    /// Nothing has to be downloaded for it.
    bool IsCachedAssetBundle(const std::string& assetBundleName) const;
    /// Of an open one; else 0.
    int GetAssetBundleContainAssetCount(const std::string& assetBundleName) const;
    /// Where it lies below the base address. Of the catalogue when no name is given.
    std::string GetFileNameFromAssetBundleName(const std::string& assetBundleName) const;

    // What is still to be downloaded, in bytes
    std::int64_t GetDownloadSize(const std::vector<std::string>& assetBundleNames) const;
    std::int64_t GetDownloadSizeByLoadAllAssetBundles() const;
    /// Of one bundle, without those that it needs.
    std::int64_t GetMissingSize(const std::string& assetBundleName) const;
    /// What the downloads take on the device.
    std::int64_t GetCacheSize() const;

    /// Of all that was asked for since the queue was empty, from 0 to 1.
    float Progress() const { return progress; }
    /// How many of them still come.
    std::size_t WaitingCount() const { return waiting.size() + active.size(); }
    /// How many bundles are open, or on their way.
    std::size_t BundleCount() const;

    /// For whoever measures: a bundle or file has come, or couldn't be had. From its turn on it took so many seconds.
    CallbackOf<const AssetBundlePlayer&, bool /* isDownload */, double> onArrived;

    using Download = std::shared_ptr<const HttpDownload>;
    using DownloadCallback = CallbackOf<const Download&>;

    /// A plain file. `onUpdate` runs once a frame until the download is done, in that frame too; then `onFinished`
    /// runs, also after a failure. Both may be left out by whoever asks the download itself.
    Download DownloadData(const std::string& url, DownloadCallback onUpdate, DownloadCallback onFinished);
    Download DownloadData(const std::string& url, DownloadCallback onFinished = {}) {
        return DownloadData(url, {}, std::move(onFinished));
    }
    /// A file of a few words, without which the game doesn't go on. It fails where it has more: however slowly a server
    /// sends it, the player isn't kept waiting for hours.
    Download DownloadNote(const std::string& url) {
        constexpr std::size_t LARGEST = 20'000;
        return http.Get(url, LARGEST);
    }

    /// For as long as the result is held, the player sees that something is loaded, or downloaded.
    virtual std::shared_ptr<void> ShowLoading(bool /* isDownload */) { return nullptr; }

    /// Lets go of what is open only for later use.
    void CleanOnMemoryCache() { onMemoryCache.clear(); }
    void CleanOnMemoryCache(const std::string& assetBundleName) {
        onMemoryCache.erase(ApplyVariantName(assetBundleName));
    }
    /// Closes all bundles, also those that somebody holds, and gives up whatever is on its way. What was loaded from
    /// them stays.
    void CleanAllAssetBundle();
    /// Deletes all downloads from the device.
    void CleanCache();

protected:
    /// A file on its way.
    struct Transfer;
    /// Brings it from the device or, when that hasn't got it, from the data server.
    virtual Routine TryProc(std::shared_ptr<Transfer> transfer);
    virtual bool IsCached(const std::string& name) const;

    /// What couldn't be had after all tries.
    struct Failure {
        std::string assetBundleName; // empty for the catalogue
        std::shared_ptr<const HttpDownload> www;
        std::string error;
    };
    /// Asks the player what to do. Without an answer the request ends without a bundle. No two of them run at once.
    virtual Routine DownloadError(Failure failure, Callback retry);
    virtual void ProgressStart() {}
    virtual void ProgressUpdate() {}
    virtual void ProgressFinished() {}

private:
    using Bundle = std::shared_ptr<AssetBundlePlayer>;

    /// One that is read or downloaded, or has come and waits for its turn to open.
    struct Active {
        Bundle bundle;
        std::shared_ptr<Transfer> transfer;
        RoutineHandle routine;
        bool isDownload;
        double begin = 0; // on the unscaled clock
    };

    Routine FollowProc(Download download, DownloadCallback onUpdate, DownloadCallback onFinished);
    bool MayStart(const Bundle& download) const;
    bool IsAmongFirst(const Transfer& transfer) const;

    Bundle Request(const std::string& name, int depth = 0);
    void Enter(const Bundle& bundle);
    Routine QueueProc();
    void StartNext();
    void OpenArrived();
    void UpdateProgress();
    void Open(const Active& arrived);
    void Finish(const Bundle& bundle);

    std::shared_ptr<Transfer> MakeTransfer(const AssetBundlePlayer& bundle) const;
    Routine TransferProc(std::shared_ptr<Transfer> transfer);
    Routine WatchProc(std::shared_ptr<Transfer> transfer);
    Routine StoreProc(std::shared_ptr<Transfer> transfer);
    Routine ErrorProc(std::shared_ptr<Transfer> transfer, Callback retry);
    Routine RootManifestProc(Callback onFinished);
    Routine CatalogueProc();
    Routine AllBundlesProc(Callback onFinished);

    void OpenCaches();
    void Record();
    Routine DropOldProc(std::shared_ptr<const AssetBundleCatalog> arrived);

    HttpClient http; // for plain files
    HttpClient dataServer{kParallelDownloadsCount};
    std::string baseURL;
    std::vector<std::string> variants;
    std::shared_ptr<const AssetBundleCatalog> catalog;
    BundleFolder bundleFolder;
    AssetBundleCache streamingFiles;
    int unrecorded = 0;               // of the streaming files on the device
    std::filesystem::path dataFolder; // that the caches were opened in

    std::map<std::string, std::weak_ptr<AssetBundlePlayer>> known; // open or on their way, by name with variant
    std::map<std::string, Bundle> onMemoryCache;
    std::deque<Bundle> waiting;
    std::deque<Active> active;
    double askedSize = 0; // of all since the queue was empty
    RoutineHandle rootManifest;
    std::vector<RoutineHandle> fullDownloads;
    float progress = 0;
    bool isProcessing = false;
    int errorRecoveries = 0;
};
