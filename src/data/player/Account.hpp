#pragma once

#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/Event.hpp"
#include "engine/format/DateTime.hpp"
#include "protocol/messages/account/LoginBonusMessages.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "protocol/messages/story/StaminaMessages.hpp"

// What the server tells of the account as a whole. Times are Unix times in milliseconds.

namespace Mirror {

/// Who the player is, and the stamina.
struct Common {
    /// Only the time at which it will be full is kept: how much there is now follows from the clock.
    struct Stamina {
        std::int64_t recoveryTime = 0; // 0: it is full
        std::int32_t staminaMax = 0;
        std::int32_t tankValue = 0, tankMax = 0; // of the reserve tank
        std::int32_t recoveryCountToday = 0;

        void UpdateStamina(const Zephyk::Api::StaminaInfo& info);
        void UpdateStamina(const Zephyk::Api::RecoverStaminaResponse& response);

        static std::int32_t RecoverSecond(); // for each point
        std::int64_t GetMaxRecoverySec() const;
        std::int32_t GetCurrentStaminaValue() const;
        TimeSpan GetNextStaminaSpan() const;
    };

    std::string name;
    std::int32_t assistPhraseId = 0, honorId = 0;
    Language language = Language::None;
    std::int64_t totalUserExp = 0; // all points that missions ever brought
    std::int32_t ratingRank = 0, ratingPoint = 0, playerBestRank = 0, ratingBestPoint = 0;
    Stamina stamina;
    Stamina staminaTmp; // came with the reward of a mission, and counts once the rewards are shown

    std::int32_t PlayerLevel() const { return playerLevel; } // 0 until it is known
    void SetPlayerLevel(std::int32_t level);
    /// The level has changed.
    Event changed;

    void UpdateCommon(const Zephyk::Api::UserStatus& status);
    void UpdateName(const std::string& newName);
    void UpdateLanguage(const Zephyk::Api::UserSetting& setting);
    void UpdateRatingParam(const Zephyk::Api::RatingTopInfoResponse& response);
    void UpdateRatingParam(const Zephyk::Api::GetResultRatingBattleResponse& response);
    void StaminaUpdate() { stamina = staminaTmp; }

private:
    std::int32_t playerLevel = 0;
};

/// What the last new-day check brought.
class LoginData {
public:
    /// Every response tells the server's time, which the game's clock follows.
    void UpdateLastResponseReceiveTime(std::int64_t time);
    std::int64_t LastResponseReceiveTime() const { return lastResponseReceiveTime; }

    void UpdateNewDayResponse(const Zephyk::Api::CheckNewDayResponse& response) { checkNewDayResponse = response; }
    std::int64_t LastLoginCheckTime() const { return checkNewDayResponse.common.serverTime; }
    bool IsNewDay() const { return checkNewDayResponse.newDay != 0; }
    /// With the login bonuses.
    const Zephyk::Api::CheckNewDayResponse& GetCheckNewDayResponse() const { return checkNewDayResponse; }

private:
    std::int64_t lastResponseReceiveTime = 0;
    Zephyk::Api::CheckNewDayResponse checkNewDayResponse;
};

/// The announced maintenance.
struct MaintenanceData {
    bool maintenanceFlag = false;
    std::int32_t maintenanceMode = 0;                                // 0: planned
    bool andJp = false, andWw = false, iosJp = false, iosWw = false; // whom it keeps out; this app is the first
    std::int64_t beginDate = 0, endDate = 0;                         // the end is -1 when nobody knows it
    std::string infomationPath;                                      // the id of the notice that explains it
    FIELDS(maintenanceFlag, maintenanceMode, andJp, andWw, iosJp, iosWw, beginDate, endDate, infomationPath)

    /// Takes the text of the maintenance server. Throws when it is malformed, and changes nothing then.
    void Setting(const std::string& json);
};

/// The versions that the server asks for. 0: unknown.
struct VersionData {
    std::int32_t masterDataRequireVersion = 0, assetBundleRequireVersion = 0;
    std::int32_t romRequireMajorVersion = 0, romRequireMinorVersion = 0; // of the app

    void Update(const Zephyk::Api::GetVersionResponse& response);
    /// Both parts in one number.
    void UpdateRomRequireVersion(std::int32_t value);

    /// The design tables or asset bundles on this device are not those that the server plays with.
    bool IsDataUpdateRequired() const;
};

/// What the badges count.
class NotificationData {
public:
    void UpdateData(const Zephyk::Api::NotificationStatus& status);
    void UpdateData(const Zephyk::Api::NotificationStatus& status, std::vector<Zephyk::Api::EventBanner> banners);

    /// The player took presents: the server's numbers are older.
    void AddPresentReceivedCount(std::int32_t add);
    void AddLimitedPresentReceiveCount(std::int32_t add);

    std::int32_t PresentBadge() const { return notificationStatus.presentCount - presentReceived; }
    std::int32_t LimitedPresentBadge() const { return notificationStatus.limitedPresentCount - limitedPresentReceived; }
    const Zephyk::Api::NotificationStatus& GetNotificationStatus() const { return notificationStatus; }
    const std::vector<Zephyk::Api::EventBanner>& EventBannerList() const { return eventBannerList; }

    Event changed;

private:
    Zephyk::Api::NotificationStatus notificationStatus;
    std::vector<Zephyk::Api::EventBanner> eventBannerList;
    std::int32_t presentReceived = 0, limitedPresentReceived = 0;
};

/// The notices, most important first.
class InformationData {
public:
    struct Data {
        std::int32_t id = 0, platform = 0, category = 0, priorityFlg = 0, displayFlg = 0;
        std::string langId, bannerPath, simpleTitle, simpleText, detailTitle, detailText;
        std::int64_t startTime = 0, endTime = 0;
        std::int32_t displayOrder = 0; // the highest comes first
        FIELDS(id, platform, category, priorityFlg, displayFlg, langId, bannerPath, simpleTitle, simpleText,
               detailTitle, detailText, startTime, endTime, displayOrder)
    };

    /// In place of the notices before.
    void AddListData(std::vector<Data> listData);
    const std::vector<Data>& List() const { return list; }

private:
    std::vector<Data> list;
};

/// The newest versions of what the shops offer.
struct LatestAttentionVersionData {
    std::int64_t gashaVersion = 0, tradingVersion = 0, shopItemVersion = 0, shopPackageVersion = 0;
    bool isTradingUnreshuffled = false;

    void UpdateLatestAttentionVersionData(const Zephyk::Api::GetLatestAttentionVersionResponse& response);
};

}
