#include "assets/bundles/AssetBundleManager.hpp"

#include "assets/OnWorker.hpp"
#include "engine/assets/Archive.hpp"
#include "engine/assets/AssetBundleCrypto.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Scenes.hpp"
#include "engine/device/Device.hpp"
#include "engine/files/SafeFile.hpp"
#include "engine/format/Format.hpp"
#include "engine/records/Digest.hpp"
#include "engine/text/Ascii.hpp"
#include "shell/framework/Claim.hpp"

#include <algorithm>
#include <numeric>

namespace {

constexpr std::size_t WAITING_DOWNLOADS = 1; // that have come before it is their turn to open
// Small ones are asked for ahead, so that the data server is busy until the next frame.
constexpr std::size_t SMALL_DOWNLOADS = 32;
constexpr std::uint64_t SMALL_SIZE = 200'000; // in bytes, of all together
constexpr const char* CATALOGUE = "android";
constexpr const char *STREAMING_FOLDER = "streamingassetbundles", *STREAMING_INDEX = "streamingassetbundles.cache";
// How far an enciphered bundle is once it has come, and once it is deciphered
constexpr float DOWNLOADED = 0.8F, DECIPHERED = 0.95F;

/// The folders of an address name the version of all below them; the server may have another name next time.
std::string VersionOf(const std::string& url) {
    return Sha1Text(url.substr(std::min(url.find('/', url.find("//") + 2), url.size())));
}

std::string TextOf(const Hash128& hash) {
    std::string text;
    for (const std::uint32_t word : hash.words)
        text += Format("{0:x8}", {std::int64_t(word)});
    return text;
}

std::string FileOf(const std::string& name) {
    return AssetBundleUtility::GetFileNameFromAssetBundleName(
        name, AssetBundleUtility::IsStreamingAssetBundle(name) ? "" : AssetBundleUtility::GetPlatformString());
}

}

/// A file of the data server on its way: first what is wanted, then what came of it. A worker owns it while it works.
struct AssetBundleManager::Transfer {
    std::string name; // empty for the catalogue
    std::string url, file, version;
    std::filesystem::path path; // where it is kept; empty on a device that keeps nothing
    bool isStreaming = false;
    bool isOpened = true;
    std::optional<AssetBundleCache::Info> info;      // what the server says of it
    std::shared_ptr<const AssetBundleCrypto> crypto; // for one that is enciphered

    std::shared_ptr<const HttpDownload> www;
    float progress = 0;
    std::string error;
    std::optional<Content> content;

    void Read() {
        if (const auto bytes = SafeFile(path).Read(); bytes && IsRight(*bytes))
            Open(*bytes);
    }

    void Store() {
        const std::string& bytes = www->Body();
        if (!IsRight(bytes)) {
            error = kCrcErrorMessage;
            return;
        }
        const Written written = path.empty() ? Written::Well : TryToWrite([&] { Write(bytes); });
        if (written != Written::Well)
            error = ErrorOf(written);
        else if (!Guard("opening " + name, [&] { Open(bytes); }))
            error = "not a bundle";
    }

    static const char* ErrorOf(Written written) {
        return written == Written::DiskIsFull ? kDownloadDiskFullErrorMessage : "can't be stored";
    }

private:
    bool IsRight(const std::string& bytes) const {
        return !info || (bytes.size() == info->size && Crc32(bytes) == info->crc);
    }

    void Write(const std::string& bytes) const {
        if (isStreaming) {
            CreateFolder(path.parent_path());
            SafeFile(path).Replace(bytes, false);
        } else {
            BundleCache::Write(path, bytes);
        }
    }

    void Open(const std::string& bytes) {
        if (isStreaming || !isOpened)
            return;
        content = UnpackArchive(bytes);
        if (crypto)
            content = UnpackArchive(crypto->Decrypt(content->Read(content->PathsIn().at(0))));
    }
};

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

/// With what it needs, which opens before it.
AssetBundleManager::Bundle AssetBundleManager::Request(const std::string& name) {
    if (const Bundle bundle = known[name].lock())
        return bundle;
    const auto bundle = std::make_shared<AssetBundlePlayer>(name);
    known[name] = bundle;
    if (catalog)
        for (const std::string& need : catalog->GetAllDependencies(name))
            if (!need.empty())
                bundle->needs.push_back(Request(ApplyVariantName(need)));
    Enter(bundle);
    return bundle;
}

void AssetBundleManager::Enter(const Bundle& bundle) {
    if (catalog && !std::ranges::binary_search(catalog->GetAllAssetBundles(), bundle->name)) {
        Log("asset bundles", "there is no " + bundle->name);
        return Finish(bundle);
    }
    if (readWritten) {
        const auto written = std::make_shared<Transfer>();
        bundle->isWritten = true;
        if (AssetBundleUtility::IsStreamingAssetBundle(bundle->name)) {
            bundle->path = writtenFolder / (bundle->name.substr(bundle->name.find('/') + 1) + ".acb");
            if (!std::filesystem::exists(bundle->path))
                bundle->path = "/dev/null";
        } else
            written->content = readWritten(bundle->name);
        Open({bundle, written, {}, false});
        Finish(bundle);
        return onArrived(*bundle, false, 0);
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
    const Finally ended([this] { isProcessing = false; });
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

// Files

std::shared_ptr<AssetBundleManager::Transfer> AssetBundleManager::MakeTransfer(const AssetBundlePlayer& bundle) const {
    const auto transfer = std::make_shared<Transfer>();
    transfer->name = bundle.name;
    transfer->file = FileOf(bundle.name);
    transfer->url = baseURL + transfer->file;
    transfer->isStreaming = AssetBundleUtility::IsStreamingAssetBundle(bundle.name);
    transfer->isOpened = bundle.isOpened;
    if (bundle.isOpened && AssetBundleCrypto::IsCrypto(bundle.name))
        transfer->crypto = std::make_shared<AssetBundleCrypto>(Application::Current().GetScenes().GetContent());
    if (catalog) {
        const Hash128 hash = catalog->GetAssetBundleHash(bundle.name);
        transfer->version = TextOf(hash);
        transfer->info = {{hash.words.begin(), hash.words.end()},
                          catalog->GetAssetBundleCrc(bundle.name),
                          catalog->GetAssetBundleFileSize(bundle.name)};
    }
    if (transfer->isStreaming)
        transfer->path = dataFolder / STREAMING_FOLDER / transfer->file;
    else if (cache.IsOpen())
        transfer->path = cache.PathOf(transfer->file, transfer->version);
    return transfer;
}

/// Ends once the file is there, or nobody wants to try again.
Routine AssetBundleManager::TransferProc(std::shared_ptr<Transfer> transfer) {
    for (int tries = 0;; tries++) {
        transfer->error.clear();
        co_yield TryProc(transfer);
        if (transfer->error.empty()) {
            if (transfer->crypto)
                transfer->progress = DECIPHERED;
            co_return;
        }
        Log("asset bundle " + (transfer->name.empty() ? CATALOGUE : transfer->name), transfer->error);
        if (tries < kAutoRetryCount && transfer->error != kDownloadDiskFullErrorMessage)
            continue;
        if (transfer->error == kCrcErrorMessage) // the server has other files by now than this catalogue names
            cache.Remove(GetFileNameFromAssetBundleName(""));
        if (!IsAmongFirst(*transfer)) { // the player is asked about those before it, which may help this one, too
            while (!IsAmongFirst(*transfer))
                co_yield NextFrame;
            continue;
        }
        Answer again;
        co_yield ErrorProc(transfer, again.Hand());
        if (!again.HasCome())
            co_return;
    }
}

Routine AssetBundleManager::TryProc(std::shared_ptr<Transfer> transfer) {
    const bool isKept = transfer->isStreaming ? IsCached(transfer->name) : cache.Has(transfer->file, transfer->version);
    if (isKept && (transfer->isStreaming || !transfer->isOpened))
        co_return;
    if (isKept) {
        co_yield OnWorker(transfer->path, [transfer] { transfer->Read(); });
        if (transfer->content)
            co_return;
        cache.Remove(transfer->file); // damaged
    }
    transfer->www = dataServer.Get(transfer->url);
    co_yield WatchProc(transfer);
    if (transfer->error.empty())
        co_yield StoreProc(transfer);
}

Routine AssetBundleManager::WatchProc(std::shared_ptr<Transfer> transfer) {
    const HttpDownload& www = *transfer->www;
    double lastChange = Clock().UnscaledTime();
    for (float seen = -1; !www.IsDone(); co_yield NextFrame) {
        if (std::exchange(seen, www.Progress()) != www.Progress())
            lastChange = Clock().UnscaledTime();
        transfer->progress = www.Progress() * (transfer->crypto ? DOWNLOADED : 1);
        if (Clock().UnscaledTime() - lastChange > kNetworkTimeout) {
            transfer->error = kDownloadTimeoutErrorMessage;
            co_return;
        }
    }
    transfer->error = www.HasTimedOut() ? kDownloadTimeoutErrorMessage : www.Error();
}

Routine AssetBundleManager::StoreProc(std::shared_ptr<Transfer> transfer) {
    if (transfer->isStreaming && streamingFiles.GetInfo(transfer->name)) {
        streamingFiles.RemoveInfo(transfer->name); // before another version takes its place
        co_yield RecordProc(transfer);
    }
    co_yield OnWorker(transfer->path, [transfer] { transfer->Store(); });
    if (!transfer->error.empty())
        co_return;
    if (transfer->isStreaming && transfer->info) {
        streamingFiles.SetInfo(transfer->name, *transfer->info);
        co_yield RecordProc(transfer);
    } else if (cache.IsOpen()) {
        cache.Add(transfer->file, transfer->version, transfer->www->Body().size());
    }
}

/// Of the streaming files.
Routine AssetBundleManager::RecordProc(std::shared_ptr<Transfer> transfer) {
    const std::filesystem::path path = dataFolder / STREAMING_INDEX;
    co_yield OnWorker(path, [path, transfer, files = streamingFiles] {
        if (const Written written = TryToWrite([&] { files.SaveFile(path); }); written != Written::Well)
            transfer->error = Transfer::ErrorOf(written);
    });
}

Routine AssetBundleManager::ErrorProc(std::shared_ptr<Transfer> transfer, Callback retry) {
    while (errorRecoveries > 0)
        co_yield NextFrame;
    const Claim claim(errorRecoveries);
    co_yield DownloadError({transfer->name, transfer->www, transfer->error}, std::move(retry));
}

Routine AssetBundleManager::DownloadError(Failure, Callback) {
    co_return;
}

void AssetBundleManager::OpenCaches() {
    const std::filesystem::path& folder = Application::Current().GetDevice().dataFolder;
    const std::filesystem::path bundles = folder / "bundles";
    std::error_code isHidden;
    if (folder.empty() || (folder == dataFolder && std::filesystem::is_directory(bundles, isHidden)))
        return;
    dataFolder = folder;
    cache.Open(bundles);
    streamingFiles.LoadFile(folder / STREAMING_INDEX);
    streamingFiles.RemoveLost(folder / STREAMING_FOLDER);
}

void AssetBundleManager::CleanCache() {
    cache.Clear();
    streamingFiles.Clear();
    if (dataFolder.empty())
        return;
    const std::filesystem::path index = dataFolder / STREAMING_INDEX;
    Application::Current().GetFiles().Do(index, [index, folder = dataFolder / STREAMING_FOLDER] {
        std::error_code ignored;
        std::filesystem::remove_all(folder, ignored);
        std::filesystem::remove_all(index, ignored);
        return FileQueue::Then();
    });
}

// The catalogue

void AssetBundleManager::UseWritten(AssetBundleCatalog written, ReadWritten read, std::filesystem::path folder) {
    catalog = std::make_shared<AssetBundleCatalog>(std::move(written));
    readWritten = std::move(read);
    writtenFolder = std::move(folder);
}

void AssetBundleManager::LoadRootManifest(Callback onFinished) {
    StopCoroutine(rootManifest);
    rootManifest = StartCoroutine(RootManifestProc(std::move(onFinished)));
}

/// Whatever goes wrong, the player is told and may try again.
Routine AssetBundleManager::RootManifestProc(Callback onFinished) {
    catalog = nullptr;
    readWritten = {};
    for (bool isRetry = true; isRetry && !(co_yield CatalogueProc());) {
        Answer again;
        const auto failed = std::make_shared<Transfer>();
        failed->error = "the catalogue can't be opened";
        co_yield ErrorProc(failed, again.Hand());
        isRetry = again.HasCome();
    }
    onFinished();
}

Routine AssetBundleManager::CatalogueProc() {
    if (baseURL.empty())
        throw std::logic_error("nobody has said where the asset bundles lie");
    OpenCaches();
    const auto transfer = std::make_shared<Transfer>();
    transfer->file = GetFileNameFromAssetBundleName("");
    transfer->url = baseURL + transfer->file;
    transfer->version = VersionOf(baseURL);
    if (cache.IsOpen())
        transfer->path = cache.PathOf(transfer->file, transfer->version);
    co_yield TransferProc(transfer);
    if (transfer->content) {
        AssetBundlePlayer bundle(CATALOGUE);
        bundle.assets =
            std::make_shared<AssetSource>(std::move(*transfer->content), Application::Current().GetScenes().Types());
        const auto request = bundle.LoadAssetAsync<AssetBundleCatalog>("AssetBundleCatalog");
        co_yield request;
        catalog = request->GetAsset().Get();
    }
}

std::string AssetBundleManager::GetFileNameFromAssetBundleName(const std::string& assetBundleName) const {
    return assetBundleName.empty() ? AssetBundleUtility::GetFileNameFromAssetBundleName(CATALOGUE)
                                   : FileOf(ApplyVariantName(assetBundleName));
}

bool AssetBundleManager::IsCached(const std::string& name) const {
    if (!catalog)
        return false;
    const Hash128 hash = catalog->GetAssetBundleHash(name);
    if (!AssetBundleUtility::IsStreamingAssetBundle(name))
        return cache.Has(FileOf(name), TextOf(hash));
    const AssetBundleCache::Info* const info = streamingFiles.GetInfo(name);
    return info && hash.IsValid() && std::ranges::equal(info->hash, hash.words);
}

bool AssetBundleManager::IsCachedAssetBundle(const std::string& assetBundleName) const {
    return readWritten || IsCached(ApplyVariantName(assetBundleName));
}

int AssetBundleManager::GetAssetBundleContainAssetCount(const std::string& assetBundleName) const {
    const auto found = known.find(ApplyVariantName(assetBundleName));
    const auto bundle = found == known.end() ? nullptr : found->second.lock();
    return bundle ? int(bundle->GetAllAssetNames().size()) : 0;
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
    std::int64_t size = cache.Size();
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
