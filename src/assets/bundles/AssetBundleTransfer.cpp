#include "assets/bundles/AssetBundleTransfer.hpp"

#include "assets/OnWorker.hpp"
#include "engine/assets/Archive.hpp"
#include "engine/core/Claim.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/core/Restart.hpp"
#include "engine/device/Device.hpp"
#include "engine/files/SafeFile.hpp"
#include "engine/format/Format.hpp"
#include "engine/loading/Scenes.hpp"
#include "engine/records/Cipher.hpp"
#include "engine/records/Digest.hpp"

#include <algorithm>

// How files come from the data server, and where the device keeps them.

namespace {

constexpr const char* CATALOGUE = "android";
constexpr const char *BUNDLES = "bundles", *STREAMING_FOLDER = "streamingassetbundles",
                     *STREAMING_INDEX = "streamingassetbundles.cache", *DELETED = "deleted";
constexpr int MOST_UNRECORDED = 50; // streaming files that a game which is killed has to download again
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

/// On a worker. The folder itself stays: more may come into it meanwhile.
void Empty(const std::filesystem::path& folder) {
    const auto work = [folder] {
        for (const auto& entry : std::filesystem::directory_iterator(folder))
            std::filesystem::remove_all(entry.path());
    };
    OnWorker(folder, work, {});
}

const char* ErrorOf(Written written) {
    return written == Written::DiskIsFull ? AssetBundleManager::kDownloadDiskFullErrorMessage
                                          : AssetBundleManager::kNotStoredErrorMessage;
}

}

void AssetBundleManager::Transfer::Read() {
    const auto bytes = SafeFile(path).Read();
    if (!bytes || !IsRight(*bytes))
        return;
    isAsDescribed = info.has_value();
    Open(*bytes);
}

void AssetBundleManager::Transfer::Store() {
    const std::string& bytes = www->Body();
    if (!IsRight(bytes)) {
        error = kCrcErrorMessage;
        return;
    }
    const Written written = path.empty() ? Written::Well : TryToWrite([&] { Write(bytes); });
    if (written != Written::Well)
        error = ErrorOf(written);
    else if (!Guard("opening " + name, [&] { Open(bytes); }) && !info)
        error = "not a bundle"; // what the catalogue describes is as it shall be: another try would bring the same
}

bool AssetBundleManager::Transfer::IsRight(const std::string& bytes) const {
    return !info || (bytes.size() == info->size && Crc32(bytes) == info->crc);
}

void AssetBundleManager::Transfer::Write(const std::string& bytes) const {
    if (isStreaming) {
        CreateFolder(path.parent_path());
        SafeFile(path).Replace(bytes, false);
    } else {
        BundleFolder::Write(path, bytes);
    }
}

void AssetBundleManager::Transfer::Open(const std::string& bytes) {
    if (isStreaming || !isOpened)
        return;
    Content opened = UnpackArchive(bytes);
    if (crypto)
        opened = UnpackArchive(crypto->Decrypt(opened.Read(opened.PathsIn().at(0))));
    content = std::move(opened);
}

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
    else if (bundleFolder.IsOpen())
        transfer->path = bundleFolder.PathOf(transfer->file, transfer->version);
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
        // The player isn't kept waiting any longer after half a minute of silence.
        const bool isHopeless =
            transfer->error == kDownloadDiskFullErrorMessage || transfer->error == kDownloadTimeoutErrorMessage;
        if (tries < kAutoRetryCount && !isHopeless)
            continue;
        if (transfer->error == kCrcErrorMessage) // the server has other files by now than this catalogue names
            bundleFolder.Remove(GetFileNameFromAssetBundleName(""));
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
    const bool isKept =
        transfer->isStreaming ? IsCached(transfer->name) : bundleFolder.Has(transfer->file, transfer->version);
    if (isKept && (transfer->isStreaming || !transfer->isOpened))
        co_return;
    if (isKept) {
        co_yield OnWorker(transfer->path, [transfer] { transfer->Read(); });
        if (transfer->content || transfer->isAsDescribed)
            co_return;
        bundleFolder.Remove(transfer->file); // damaged
    }
    transfer->www = dataServer.Get(transfer->url, transfer->info ? transfer->info->size : HttpClient::MOST);
    co_yield WatchProc(transfer);
    if (transfer->error.empty())
        co_yield StoreProc(transfer);
}

/// The client gives up what comes to a halt. What waits for its turn hasn't.
Routine AssetBundleManager::WatchProc(std::shared_ptr<Transfer> transfer) {
    const HttpDownload& www = *transfer->www;
    for (; !www.IsDone(); co_yield NextFrame)
        transfer->progress = www.Progress() * (transfer->crypto ? DOWNLOADED : 1);
    transfer->error = www.HasTimedOut()                    ? kDownloadTimeoutErrorMessage
                      : www.IsTooLarge() && transfer->info ? kCrcErrorMessage // another file than that one
                                                           : www.Error();
}

Routine AssetBundleManager::StoreProc(std::shared_ptr<Transfer> transfer) {
    co_yield OnWorker(transfer->path, [transfer] { transfer->Store(); });
    if (!transfer->error.empty())
        co_return;
    if (!transfer->isStreaming) {
        if (bundleFolder.IsOpen())
            bundleFolder.Add(transfer->file, transfer->version, transfer->www->Body().size());
    } else if (transfer->info) { // without a catalogue nobody knows which version has come
        streamingFiles.SetInfo(transfer->name, *transfer->info);
        if (++unrecorded == MOST_UNRECORDED)
            Record();
    }
}

/// Writes which streaming files there are. That takes the longer the more they are, so it isn't done for each.
void AssetBundleManager::Record() {
    unrecorded = 0;
    const std::filesystem::path path = dataFolder / STREAMING_INDEX;
    OnWorker(path, [path, files = streamingFiles] { files.SaveFile(path); }, {});
}

/// Streaming files of which the catalogue knows another version, or none. The index must not name them any more when
/// the new ones take their places.
Routine AssetBundleManager::DropOldProc(std::shared_ptr<const AssetBundleCatalog> arrived) {
    const std::vector<std::string> old = streamingFiles.RemoveOld(*arrived);
    if (old.empty())
        co_return;
    co_yield OnWorker(dataFolder / STREAMING_INDEX, [old, folder = dataFolder, files = streamingFiles] {
        std::error_code ignored;
        for (const std::string& file : old)
            std::filesystem::remove(folder / STREAMING_FOLDER / file, ignored);
        files.SaveFile(folder / STREAMING_INDEX);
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
    const std::filesystem::path bundles = folder / BUNDLES;
    std::error_code error;
    if (folder.empty() || (folder == dataFolder && std::filesystem::is_directory(bundles, error)))
        return;
    dataFolder = folder;
    bundleFolder.Open(bundles);
    streamingFiles.LoadFile(folder / STREAMING_INDEX);
    streamingFiles.RemoveLost(folder / STREAMING_FOLDER);
    if (std::filesystem::exists(folder / DELETED, error))
        Empty(folder / DELETED); // the game was ended meanwhile
}

void AssetBundleManager::CleanCache() {
    bundleFolder.Clear();
    streamingFiles.Clear();
    if (dataFolder.empty())
        return;
    // Thousands of files take their time. They go under another name, so that whatever comes meanwhile stays.
    const std::filesystem::path deleted = dataFolder / DELETED;
    Guard("deleting downloads", [&] {
        CreateFolder(deleted);
        for (const char* const name : {BUNDLES, STREAMING_FOLDER, STREAMING_INDEX})
            if (std::filesystem::exists(dataFolder / name))
                std::filesystem::rename(dataFolder / name, deleted / ToHex(RandomBytes(8)));
    });
    Empty(deleted);
}

// The catalogue

void AssetBundleManager::LoadRootManifest(Callback onFinished) {
    Restart(*this, rootManifest, RootManifestProc(std::move(onFinished)));
}

/// Whatever goes wrong, the player is told and may try again.
Routine AssetBundleManager::RootManifestProc(Callback onFinished) {
    catalog = nullptr;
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
    if (bundleFolder.IsOpen())
        transfer->path = bundleFolder.PathOf(transfer->file, transfer->version);
    co_yield TransferProc(transfer);
    if (transfer->content) {
        AssetBundlePlayer bundle(CATALOGUE);
        bundle.assets =
            std::make_shared<AssetSource>(std::move(*transfer->content), Application::Current().GetScenes().Types());
        const auto request = bundle.LoadAssetAsync<AssetBundleCatalog>("AssetBundleCatalog");
        co_yield request;
        const std::shared_ptr<const AssetBundleCatalog> arrived = request->GetAsset().Get();
        if (!arrived) {
            bundleFolder.Remove(transfer->file);
            throw std::runtime_error("there is no catalogue in it");
        }
        co_yield DropOldProc(arrived);
        catalog = arrived; // not before, or a new file could come under a name that is still being deleted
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
        return bundleFolder.Has(FileOf(name), TextOf(hash));
    const AssetBundleCache::Info* const info = streamingFiles.GetInfo(name);
    return info && hash.IsValid() && std::ranges::equal(info->hash, hash.words);
}

bool AssetBundleManager::IsCachedAssetBundle(const std::string& assetBundleName) const {
    return IsCached(ApplyVariantName(assetBundleName));
}

int AssetBundleManager::GetAssetBundleContainAssetCount(const std::string& assetBundleName) const {
    const auto found = known.find(ApplyVariantName(assetBundleName));
    const auto bundle = found == known.end() ? nullptr : found->second.lock();
    return bundle ? int(bundle->GetAllAssetNames().size()) : 0;
}
