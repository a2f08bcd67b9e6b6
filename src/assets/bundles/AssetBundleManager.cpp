#include "assets/bundles/AssetBundleManager.hpp"

#include "assets/bundles/AssetBundleTransfer.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/device/Device.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/text/Ascii.hpp"

#include <algorithm>
#include <numeric>

namespace {

constexpr std::size_t WAITING_DOWNLOADS = 1; // that have come before it is their turn to open
// Small ones are asked for ahead, so that the data server is busy until the next frame.
constexpr std::size_t SMALL_DOWNLOADS = 32;
constexpr std::uint64_t SMALL_SIZE = 200'000; // in bytes, of all together

}

void AssetBundleManager::Update() {
    if (std::exchange(Application::Current().GetDevice().isMemoryLow, false))
        CleanOnMemoryCache();
}

// What is asked for

void AssetBundleManager::SetVariants(std::vector<std::string> wanted) {
    if (variants == wanted)
        return;
    variants = std::move(wanted);
    std::erase_if(onMemoryCache, [this](const auto& entry) {
        return catalog && !catalog->GetAllAssetBundlesWithVariant(entry.first).empty();
    });
}

std::string AssetBundleManager::ApplyVariantName(const std::string& assetBundleName) const {
    const std::string name = ToLower(assetBundleName);
    if (variants.empty() || !catalog)
        return name;
    return AssetBundleUtility::ApplyVariantName(name, catalog->GetAllAssetBundlesWithVariant(name), variants);
}

AssetBundleManager::Handle AssetBundleManager::LoadAssetBundle(const std::string& assetBundleName,
                                                               LoadCallback onFinished) {
    if (assetBundleName.empty())
        return nullptr;
    const Bundle bundle = Request(ApplyVariantName(assetBundleName));
    if (bundle->isDone)
        onFinished(bundle);
    else if (onFinished)
        bundle->onFinished.push_back(std::move(onFinished));
    return bundle;
}

/// With what it needs, which opens before it. Where more need each other in a row than any game has, the catalogue is
/// damaged, and the rest of them is left out.
AssetBundleManager::Bundle AssetBundleManager::Request(const std::string& name, int depth) {
    constexpr int DEEPEST = 100;
    if (const Bundle bundle = known[name].lock())
        return bundle;
    const auto bundle = std::make_shared<AssetBundlePlayer>(name);
    known[name] = bundle;
    if (catalog && depth < DEEPEST)
        for (const std::string& need : catalog->GetAllDependencies(name))
            if (!need.empty())
                bundle->needs.push_back(Request(ApplyVariantName(need), depth + 1));
    Enter(bundle);
    return bundle;
}

void AssetBundleManager::Enter(const Bundle& bundle) {
    if (catalog && !std::ranges::binary_search(catalog->GetAllAssetBundles(), bundle->name)) {
        Log("asset bundles", "there is no " + bundle->name);
        return Finish(bundle);
    }
    waiting.push_back(bundle);
    bundle->fileSize = catalog ? catalog->GetAssetBundleFileSize(bundle->name) : 0;
    askedSize += bundle->fileSize;
    if (!isProcessing)
        StartCoroutine(QueueProc());
}

// The queue

Routine AssetBundleManager::QueueProc() {
    isProcessing = true;
    const Finally ended([this] {
        isProcessing = false;
        if (unrecorded > 0)
            Record();
    });
    progress = 0;
    Guard("progress", [this] { ProgressStart(); });
    StartNext();
    co_yield NextFrame; // whoever asks for many does so in one frame, and the gauge must not go back
    while (WaitingCount() > 0) {
        OpenArrived();
        StartNext();
        UpdateProgress();
        co_yield NextFrame;
    }
    askedSize = 0;
    Guard("progress", [this] { ProgressFinished(); });
}

void AssetBundleManager::StartNext() {
    while (!waiting.empty()) {
        const Bundle next = waiting.front();
        if (std::ranges::count(active, next->name, [](const Active& other) { return other.bundle->name; }) > 0)
            return; // asked for once to open it, once only to store it
        const bool isDownload = !IsCached(next->name);
        if (isDownload && !MayStart(next))
            return;
        waiting.pop_front();
        const auto transfer = MakeTransfer(*next);
        active.push_back({next, transfer, StartCoroutine(TransferProc(transfer)), isDownload, Clock().UnscaledTime()});
    }
}

bool AssetBundleManager::MayStart(const Bundle& download) const {
    std::size_t downloads = 0, running = 0;
    std::uint64_t size = download->fileSize;
    for (const Active& other : active)
        if (other.isDownload) {
            downloads++;
            running += !(other.transfer->www && other.transfer->www->IsDone()); // then it is stored
            size += other.bundle->fileSize;
        }
    return (running < kParallelDownloadsCount && downloads < kParallelDownloadsCount + WAITING_DOWNLOADS) ||
           (downloads < SMALL_DOWNLOADS && size <= SMALL_SIZE);
}

/// Also one that isn't in the queue.
bool AssetBundleManager::IsAmongFirst(const Transfer& transfer) const {
    const auto place = std::ranges::find(active, &transfer, [](const Active& one) { return one.transfer.get(); });
    return place == active.end() || std::size_t(place - active.begin()) < kParallelDownloadsCount + WAITING_DOWNLOADS;
}

/// Callbacks may ask for more, and may clear all.
void AssetBundleManager::OpenArrived() {
    while (!active.empty() && !active.front().routine->KeepWaiting()) {
        const Active arrived = std::move(active.front());
        active.pop_front();
        Guard("asset bundle " + arrived.bundle->name, [&] { Open(arrived); });
        Finish(arrived.bundle);
        onArrived(*arrived.bundle, arrived.isDownload, Clock().UnscaledTime() - arrived.begin);
    }
}

void AssetBundleManager::Open(const Active& arrived) {
    AssetBundlePlayer& bundle = *arrived.bundle;
    Transfer& transfer = *arrived.transfer;
    if (transfer.error.empty() && transfer.isStreaming)
        bundle.path = transfer.path;
    if (!transfer.content)
        return;
    Application& application = Application::Current();
    AssetSource::Needs needs;
    for (const auto& need : bundle.needs)
        if (need->assets)
            needs.push_back(need->assets);
    needs.push_back(application.GetAssets());
    bundle.assets = std::make_shared<AssetSource>(std::move(*transfer.content), application.GetScenes().Types(), needs);
    application.GetAssets()->AddOpen(bundle.assets);
    if (!AssetBundleCrypto::IsCrypto(bundle.name))
        onMemoryCache[bundle.name] = arrived.bundle;
}

void AssetBundleManager::Finish(const Bundle& bundle) {
    bundle->isDone = true;
    bundle->progress = 1;
    const auto entry = known.find(bundle->name);
    if (!bundle->assets && bundle->path.empty() && entry != known.end() && entry->second.lock() == bundle)
        known.erase(entry); // the next request tries again
    for (const LoadCallback& callback : std::exchange(bundle->onFinished, {}))
        callback(bundle);
}

void AssetBundleManager::UpdateProgress() {
    double missing = 0;
    for (const Bundle& bundle : waiting)
        missing += bundle->fileSize;
    for (const Active& one : active) {
        one.bundle->progress = one.transfer->progress;
        missing += (1 - double(one.bundle->progress)) * one.bundle->fileSize;
    }
    const float before = std::exchange(progress, askedSize > 0 ? float(1 - missing / askedSize) : 0);
    if (progress != before)
        Guard("progress", [this] { ProgressUpdate(); });
}

std::size_t AssetBundleManager::BundleCount() const {
    return std::size_t(std::ranges::count_if(known, [](const auto& entry) { return !entry.second.expired(); }));
}

void AssetBundleManager::CleanAllAssetBundle() {
    onMemoryCache.clear();
    StopCoroutine(rootManifest);
    for (const RoutineHandle& download : std::exchange(fullDownloads, {}))
        StopCoroutine(download);
    std::vector<Bundle> unfinished;
    for (const Active& one : std::exchange(active, {})) {
        StopCoroutine(one.routine);
        unfinished.push_back(one.bundle);
    }
    std::ranges::move(std::exchange(waiting, {}), std::back_inserter(unfinished));
    for (const auto& [name, entry] : std::exchange(known, {}))
        if (const Bundle bundle = entry.lock()) {
            bundle->assets = nullptr;
            bundle->path.clear();
        }
    for (const Bundle& bundle : unfinished)
        Finish(bundle);
}

AssetBundleManager::Download AssetBundleManager::DownloadData(const std::string& url, DownloadCallback onUpdate,
                                                              DownloadCallback onFinished) {
    const Download download = http.Get(url);
    if (onUpdate || onFinished)
        StartCoroutine(FollowProc(download, std::move(onUpdate), std::move(onFinished)));
    return download;
}

Routine AssetBundleManager::FollowProc(Download download, DownloadCallback onUpdate, DownloadCallback onFinished) {
    for (bool isDone = false; !isDone;) {
        isDone = download->IsDone();
        onUpdate(download);
        if (!isDone)
            co_yield NextFrame;
    }
    onFinished(download);
}

// Sizes, and all at once

std::int64_t AssetBundleManager::GetMissingSize(const std::string& assetBundleName) const {
    const std::string name = ApplyVariantName(assetBundleName);
    return !catalog || IsCached(name) ? 0 : catalog->GetAssetBundleFileSize(name);
}

std::int64_t AssetBundleManager::GetDownloadSize(const std::vector<std::string>& assetBundleNames) const {
    std::set<std::string> names;
    for (const std::string& wanted : assetBundleNames) {
        const std::string name = ApplyVariantName(wanted);
        names.insert(name);
        if (catalog)
            for (const std::string& need : catalog->GetAllDependencies(name))
                names.insert(ApplyVariantName(need));
    }
    return std::accumulate(names.begin(), names.end(), std::int64_t(0),
                           [this](std::int64_t sum, const auto& name) { return sum + GetMissingSize(name); });
}

std::int64_t AssetBundleManager::GetDownloadSizeByLoadAllAssetBundles() const {
    return catalog ? GetDownloadSize(catalog->GetAllAssetBundlesUnique()) : 0;
}

std::int64_t AssetBundleManager::GetCacheSize() const {
    std::int64_t size = bundleFolder.Size();
    for (const AssetBundleCache::Info& info : streamingFiles.GetInfos())
        size += info.size;
    return size;
}

RoutineHandle AssetBundleManager::LoadAllAssetBundles(Callback onFinished) {
    return fullDownloads.emplace_back(StartCoroutine(AllBundlesProc(std::move(onFinished))));
}

Routine AssetBundleManager::AllBundlesProc(Callback onFinished) {
    std::vector<std::string> names;
    for (const std::string& name : catalog ? catalog->GetAllAssetBundlesUnique() : names)
        if (const std::string wanted = ApplyVariantName(name); !IsCached(wanted))
            names.push_back(wanted);
    // What needs the most others comes first, then what is large.
    std::ranges::stable_sort(names, std::greater(), [this](const std::string& name) {
        return std::pair(catalog->GetAllDependencies(name).size(), catalog->GetAssetBundleFileSize(name));
    });
    std::vector<Bundle> bundles;
    for (const std::string& name : names) {
        bundles.push_back(std::make_shared<AssetBundlePlayer>(name));
        bundles.back()->isOpened = false;
        Enter(bundles.back());
    }
    for (const Bundle& bundle : bundles)
        while (!bundle->isDone)
            co_yield NextFrame;
    onFinished();
}
