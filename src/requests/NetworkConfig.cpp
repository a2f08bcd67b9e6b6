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
    const Ref<UserData> player = UserDataRoot::Instance()->userData;
    const Mirror::VersionData& required = player->version;
    if (required.assetBundleRequireVersion != 0 && required.masterDataRequireVersion != 0) {
        SetDirectories(std::uint32_t(required.assetBundleRequireVersion),
                       std::uint32_t(required.masterDataRequireVersion));
        co_return;
    }
    for (;;) {
        const auto index = NvAssetBundleManager::Instance()->DownloadData(DataServer() + "index");
        while (!index->IsDone())
            co_yield NextFrame;
        if (index->Error().empty() && IsIndex(index->Body())) {
            SetDirectories(GetVersionValue(index->Body(), ASSET_VERSION),
                           GetVersionValue(index->Body(), MASTER_VERSION));
            player->version.UpdateRomRequireVersion(std::int32_t(GetVersionValue(index->Body(), ROM_VERSION)));
            co_return;
        }
        const std::string code = Format("NC00{0:0000}", {std::int64_t(IndexCodeOf(*index))});
        co_yield Question::Error(Localized("GEN_0301", {code}), Localized("GEN_1001"));
    }
}

Routine NetworkConfig::GetServiceStatus() {
    const auto file = NvAssetBundleManager::Instance()->DownloadData(serviceStatusURL);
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

Routine NetworkConfig::CheckReview() {
    const auto file = NvAssetBundleManager::Instance()->DownloadData(examinationURL);
    while (!file->IsDone())
        co_yield NextFrame;
    review.reset();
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
