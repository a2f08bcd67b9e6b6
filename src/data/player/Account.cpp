#include "data/player/Account.hpp"

#include "data/DataBaseRoot.hpp"
#include "data/TimeFunction.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/records/Records.hpp"

#include <algorithm>
#include <functional>
#include <tuple>

namespace Mirror {

void Common::Stamina::UpdateStamina(const Zephyk::Api::StaminaInfo& info) {
    recoveryTime = info.nextHealingTime;
    if (info.currentStamina < info.maxStamina)
        recoveryTime += std::int64_t(RecoverSecond()) * (info.maxStamina - info.currentStamina - 1) * 1000;
    staminaMax = info.maxStamina;
    tankValue = info.currentSubtank;
    tankMax = info.maxSubtank;
    recoveryCountToday = info.healingCount;
}

void Common::Stamina::UpdateStamina(const Zephyk::Api::RecoverStaminaResponse& response) {
    recoveryTime = response.recoveryTime;
    tankValue = response.subTankStaminaCount;
    recoveryCountToday = response.recoveryCountToday;
}

std::int32_t Common::Stamina::RecoverSecond() {
    return std::max(MasterDataManager::SettingNumber("st_recovery_second"), 1);
}

std::int64_t Common::Stamina::GetMaxRecoverySec() const {
    if (recoveryTime <= 0)
        return 0;
    const TimeSpan left = TimeFunction::FromUnixTime(recoveryTime) - TimeFunction::NowDateTime();
    return std::max<std::int64_t>(left.ticks / TimeSpan::SECOND, 0);
}

std::int32_t Common::Stamina::GetCurrentStaminaValue() const {
    const std::int64_t seconds = GetMaxRecoverySec();
    return seconds < 1 ? staminaMax : std::int32_t(staminaMax - seconds / RecoverSecond() - 1);
}

TimeSpan Common::Stamina::GetNextStaminaSpan() const {
    const std::int64_t seconds = GetMaxRecoverySec();
    return {seconds < 1 ? 0 : seconds % RecoverSecond() * TimeSpan::SECOND};
}

void Common::SetPlayerLevel(std::int32_t level) {
    if (std::exchange(playerLevel, level) != level)
        changed();
}

void Common::UpdateCommon(const Zephyk::Api::UserStatus& status) {
    UpdateName(status.playerName.Text());
    totalUserExp = status.sparkingPoint;
    SetPlayerLevel(status.zlv);
    assistPhraseId = status.assistPhraseId;
    honorId = status.honorId;
}

void Common::UpdateName(const std::string& newName) {
    name = newName;
    Saves().common.SetName(newName);
}

void Common::UpdateLanguage(const Zephyk::Api::UserSetting& setting) {
    const int kind = setting.languageId + 1; // the server's list begins with Japanese
    language = kind < int(Language::Count) ? Language(kind) : Language::None;
}

void Common::UpdateRatingParam(const Zephyk::Api::RatingTopInfoResponse& response) {
    ratingRank = response.rank;
    ratingPoint = response.rp;
    playerBestRank = response.bestRank;
    ratingBestPoint = response.bestRp;
}

void Common::UpdateRatingParam(const Zephyk::Api::GetResultRatingBattleResponse& response) {
    ratingRank = response.afterRank;
    ratingPoint = response.afterRate;
}

void LoginData::UpdateLastResponseReceiveTime(std::int64_t time) {
    lastResponseReceiveTime = time;
    TimeFunction::SetServerTime(time);
}

void MaintenanceData::Setting(const std::string& json) {
    *this = FromJsonText<MaintenanceData>(json);
}

void VersionData::Update(const Zephyk::Api::GetVersionResponse& response) {
    masterDataRequireVersion = response.masterCdnVersion;
    assetBundleRequireVersion = response.assetVersion;
    UpdateRomRequireVersion(response.androidRomVersion);
}

void VersionData::UpdateRomRequireVersion(std::int32_t value) {
    constexpr int PART_BITS = 10, PART_MASK = (1 << PART_BITS) - 1;
    value = std::max(value, 0); // below, no version is asked for
    romRequireMajorVersion = value & PART_MASK;
    romRequireMinorVersion = value >> PART_BITS & PART_MASK;
}

void NotificationData::UpdateData(const Zephyk::Api::NotificationStatus& status) {
    notificationStatus = status;
    presentReceived = limitedPresentReceived = 0;
    changed();
}

void NotificationData::UpdateData(const Zephyk::Api::NotificationStatus& status,
                                  std::vector<Zephyk::Api::EventBanner> banners) {
    eventBannerList = std::move(banners);
    UpdateData(status);
}

void NotificationData::AddPresentReceivedCount(std::int32_t add) {
    presentReceived += add;
    changed();
}

void NotificationData::AddLimitedPresentReceiveCount(std::int32_t add) {
    limitedPresentReceived += add;
    changed();
}

void InformationData::AddListData(std::vector<Data> listData) {
    list = std::move(listData);
    std::ranges::sort(list, std::greater(), [](const Data& notice) {
        return std::tuple(notice.priorityFlg, notice.displayOrder, notice.startTime);
    });
}

void LatestAttentionVersionData::UpdateLatestAttentionVersionData(
    const Zephyk::Api::GetLatestAttentionVersionResponse& response) {
    gashaVersion = response.gashaVersion;
    tradingVersion = response.tradingVersion;
    shopItemVersion = response.shopItemVersion;
    shopPackageVersion = response.shopPackageVersion;
    isTradingUnreshuffled = response.isTradingUnreshuffled != 0;
}

}
