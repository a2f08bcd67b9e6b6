#pragma once

#include "data/records/LocalSaveBase.hpp"

#include <cstdint>
#include <vector>

// What the player has seen already, and small caches.

namespace Saved {

/// The event notice demos that were played. The demo scene writes them.
class EventNotice : public LocalRecord<EventNotice> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+EventNotice";
    FIELDS(readEventNoticeIds)

    const std::vector<std::int32_t>& ReadEventNoticeIds() const { return readEventNoticeIds; }
    void AddEventNotice(std::int32_t id);
    void ClearEventNotice() { Change(readEventNoticeIds, {}); }

private:
    std::vector<std::int32_t> readEventNoticeIds;
};

/// The news that were opened.
class Information : public LocalRecord<Information> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+Information";
    FIELDS(readIdList_)

    const std::vector<std::int32_t>& ReadIdList() const { return readIdList_; }
    void AddReadId(std::int32_t id);
    void RemoveReadId(std::int32_t id);

private:
    std::vector<std::int32_t> readIdList_;
};

/// Texts that the server sent for message ids.
class Message : public LocalRecord<Message> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+Message";

    struct Data {
        std::int32_t id = 0;
        std::string text;
        FIELDS(id, text)
    };
    FIELDS(dataList_)

    bool IsContain(std::int32_t id) const;
    /// Empty when the id isn't cached.
    std::string GetText(std::int32_t id) const;
    void UpdateData(std::int32_t id, const std::string& text);
    void Clear() { Change(dataList_, {}); }

private:
    std::vector<Data> dataList_;
};

/// The marks of new character bonuses.
class Character : public LocalRecord<Character> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+Character";
    FIELDS(bonus_new_flg_, clear_rank_bonus_count_)

    const std::vector<std::int32_t>& BonusNewFlg() const { return bonus_new_flg_; }
    std::int32_t ClearRankBonusCount() const { return clear_rank_bonus_count_; }
    void AddBonusNewFlg(std::int32_t id);
    void RemoveBonusNewFlg(const std::vector<std::int32_t>& bonusIds);
    /// False, without a change, when the count is no higher than before.
    bool UpdateClearRankBonusCount(std::int32_t count);

private:
    std::vector<std::int32_t> bonus_new_flg_;
    std::int32_t clear_rank_bonus_count_ = 0;
};

/// The 3D demos that were played.
class Demo3D : public LocalRecord<Demo3D> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+Demo3D";
    FIELDS(finished3dDemoStoryEventId, finished3dDemoRankEventId)

    void FinishStoryEventDemo(std::int32_t id);
    void FinishRankEventDemo(std::int32_t id);
    bool IsFinishedStoryEventDemo(std::int32_t id) const;
    bool IsFinishedRankEventDemo(std::int32_t id) const;

private:
    std::vector<std::int32_t> finished3dDemoStoryEventId, finished3dDemoRankEventId;
};

class TitleCharacter : public LocalRecord<TitleCharacter> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+TitleCharacter";
    FIELDS(titleSettingCacheId, priorityIdList)

    std::int32_t TitleSettingCacheId() const { return titleSettingCacheId; }
    const std::vector<std::int32_t>& PriorityIdList() const { return priorityIdList; }
    void UpdateTitleSettingCacheId(std::int32_t id) { Change(titleSettingCacheId, id); }
    void AddPriorityIdList(std::int32_t id);

private:
    std::int32_t titleSettingCacheId = 0;
    std::vector<std::int32_t> priorityIdList;
};

/// Where the streaming files of this run lie. Kept in memory only.
class StreamingPath : public LocalRecord<StreamingPath> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+StreamingPath";

    struct StreamingData {
        std::string path, fullPath;
        FIELDS(path, fullPath)
    };
    FIELDS(datalist)

    /// Empty when the path is unknown.
    std::string GetFullPath(const std::string& path) const;
    bool IsContain(const std::string& path) const;
    void AddStreamingData(const std::string& path, const std::string& fullPath) {
        datalist.push_back({path, fullPath});
    }
    void UpdateFullPath(const std::string& path, const std::string& fullPath);
    void Clear() { datalist.clear(); }

private:
    std::vector<StreamingData> datalist;
};

/// What the gacha and the shops held when the player last looked.
class LatestAttentionVersion : public LocalRecord<LatestAttentionVersion> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+LatestAttentionVersion";
    enum class VerType { Gasha, Trading, ShopItem, ShopPackage };
    FIELDS(gashaVersion_, tradingVersion_, shopItemVersion_, shopPackageVersion_, isTradingUnreshuffled_)

    std::int64_t GashaVersion() const { return gashaVersion_; }
    std::int64_t TradingVersion() const { return tradingVersion_; }
    std::int64_t ShopItemVersion() const { return shopItemVersion_; }
    std::int64_t ShopPackageVersion() const { return shopPackageVersion_; }
    bool IsTradingUnreshuffled() const { return isTradingUnreshuffled_; }
    void UpdateVersion(VerType type, std::int64_t value);
    void SetTradingUnreshuffled(bool flag) { Change(isTradingUnreshuffled_, flag); }

private:
    std::int64_t gashaVersion_ = 0, tradingVersion_ = 0, shopItemVersion_ = 0, shopPackageVersion_ = 0;
    bool isTradingUnreshuffled_ = false;
};

/// The notifications that the game has scheduled on the device.
class LocalNotification : public LocalRecord<LocalNotification> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+LocalNotification";
    FIELDS(notificationJsonList_, notificationIdList_)

    const std::vector<std::string>& Texts() const { return notificationJsonList_; }
    const std::vector<std::int32_t>& Ids() const { return notificationIdList_; }
    /// In place of the one that had the id.
    void Set(std::int32_t id, const std::string& text);
    void Remove(std::int32_t id);

private:
    std::vector<std::string> notificationJsonList_; // one for each id
    std::vector<std::int32_t> notificationIdList_;
};

/// The time-limited stamina items that the player holds.
class TimeOutItemData : public LocalRecord<TimeOutItemData> {
public:
    static constexpr const char* TYPE_NAME = "LocalSaveData+TimeOutItemData";
    FIELDS(stamina_, stamina_flg_)

    const std::vector<std::int32_t>& Stamina() const { return stamina_; }
    /// The server doesn't know the list yet.
    bool IsUntold() const { return stamina_flg_; }

    /// Leaves out items that never expire. Those that are over stay until the player was told.
    void UpdateData(std::int32_t id, std::int32_t count);
    void Remove(std::int32_t id);
    /// What the server knows.
    void SetStamina(std::vector<std::int32_t> ids) { Change(stamina_, std::move(ids)); }
    void SetUntold(bool isUntold) { Change(stamina_flg_, isUntold); }

private:
    std::vector<std::int32_t> stamina_;
    bool stamina_flg_ = false;
};

}
