#include "requests/NetworkConfig.hpp"

#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/records/Bytes.hpp"
#include "engine/records/Cipher.hpp"
#include "engine/records/Digest.hpp"
#include "engine/records/Records.hpp"
#include "requests/HttpCode.hpp"
#include "requests/ReviewFile.hpp"
#include "shell/dialogs/Question.hpp"
#include "shell/downloads/NvAssetBundleManager.hpp"
#include "shell/framework/SceneRoot.hpp"

namespace {

constexpr std::size_t ASSET_VERSION = 0, MASTER_VERSION = 8, ROM_VERSION = 16, INDEX_LENGTH = 24;
constexpr int UNKNOWN_CODE = 9999;

struct ServiceStatusResponse {
    std::int32_t status = 0;
    FIELDS(status)
};

int IndexCodeOf(const HttpDownload& index) {
    const int code = index.Error().empty() ? 0 : FailureCodeOf(index);
    return code > 0 ? code : UNKNOWN_CODE;
}

bool IsOnThisMachine(const std::string& address) {
    const std::string host = address.substr(0, address.find_first_of(":/", std::string_view("http://").size()));
    return host == "http://127.0.0.1" || host == "http://localhost";
}

/// A page of some other server is no index, though it comes with success.
bool IsIndex(const std::string& text) {
    return text.size() >= INDEX_LENGTH && text.find_first_not_of("0123456789abcdefABCDEF") >= INDEX_LENGTH;
}

}

std::string NetworkConfig::InfomationServer() const {
    const std::string language = Languages::Of(LanguageMasterData::ViewLanguage()).code;
    return InfomationAddress() + "/" + language + "/information_" + language + ".json";
}

Routine NetworkConfig::Initialize() {
    const Mirror::VersionData& required = Player().version;
    if (required.assetBundleRequireVersion > 0 && required.masterDataRequireVersion > 0) {
        SetDirectories(std::uint32_t(required.assetBundleRequireVersion),
                       std::uint32_t(required.masterDataRequireVersion));
        co_return;
    }
    for (;;) {
        const auto index = NvAssetBundleManager::Instance()->DownloadNote(DataServer() + "index");
        while (!index->IsDone())
            co_yield NextFrame;
        if (index->Error().empty() && IsIndex(index->Body())) {
            SetDirectories(GetVersionValue(index->Body(), ASSET_VERSION),
                           GetVersionValue(index->Body(), MASTER_VERSION));
            Player().version.UpdateRomRequireVersion(std::int32_t(GetVersionValue(index->Body(), ROM_VERSION)));
            co_return;
        }
        const std::string code = Format("NC00{0:0000}", {std::int64_t(IndexCodeOf(*index))});
        co_yield Question::Error(Localized("GEN_0301", {code}), Localized("GEN_1001"));
    }
}

Routine NetworkConfig::GetServiceStatus() {
    const auto file = NvAssetBundleManager::Instance()->DownloadNote(serviceStatusURL);
    while (!file->IsDone())
        co_yield NextFrame;
    const bool isRead = file->Error().empty() && Guard("service status", [&] {
                            serviceStatus = ServiceStatusType(FromJsonText<ServiceStatusResponse>(file->Body()).status);
                        });
    if (isRead)
        co_return;
    const std::string code = Format("SS{0:D6}", {std::int64_t(HttpCodeOf(*file))});
    co_yield Question::Error(Localized("GEN_0301", {code}), Localized("GEN_1000"));
    SceneRoot::Instance()->ForceTitleBack();
}

/// The file names a login server: nobody on the way may write one of his own.
Routine NetworkConfig::CheckReview() {
    review.reset();
    if (useSSL && examinationURL.starts_with("http://") && !IsOnThisMachine(examinationURL))
        co_return Log("review file", "it must come over https");
    const auto file = NvAssetBundleManager::Instance()->DownloadNote(examinationURL);
    while (!file->IsDone())
        co_yield NextFrame;
    if (file->Error().empty())
        Guard("review file", [&] { review = ReadReviewFile(file->Body(), examinationKey, appVersion); });
}

void NetworkConfig::SetDirectories(std::uint32_t newAssetVersion, std::uint32_t newMasterVersion) {
    assetVersion = std::int32_t(newAssetVersion);
    masterVersion = std::int32_t(newMasterVersion);
    assetBundleURL = DataServer() + GetDirectoryName(newAssetVersion, "asset") + "/a/";
    masterDataURL = DataServer() + GetDirectoryName(newMasterVersion, "master") + "/m/";
}

std::string NetworkConfig::GetDirectoryName(std::uint32_t value, const std::string& name) {
    return Sha1Text(ToBytes(value) + name);
}

std::uint32_t NetworkConfig::GetVersionValue(const std::string& text, std::size_t start) {
    constexpr std::size_t SIZE = 4;
    const auto bytes = FromHex(std::string_view(text).substr(std::min(start, text.size()), 2 * SIZE));
    return bytes && bytes->size() == SIZE ? std::uint32_t(FromBytes(*bytes)) : 0;
}
