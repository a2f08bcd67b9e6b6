#pragma once

#include "data/ItemGains.hpp"
#include "data/texts/ItemSpriteData.hpp"
#include "engine/core/Component.hpp"
#include "protocol/messages/social/PresentMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"

#include <map>

/// What is known of any item by its category, one of master::ItemCategory, and its id in there: its name, how many the
/// player owns and may own. What makes no sense for a category throws. It also remembers what rewards brought, by their
/// source.
class ItemParameter : public Component {
public:
    static constexpr std::int32_t MAX_EUIP_ITEM_ID = 1; // GENERAL: each one is room for a piece of equipment
    static constexpr std::int32_t MEDAL_ID = 1;         // EXCHANGE: what the exchange shop takes

    Asset<GeneralData> generalData; // icons
    FIELDS(generalData)

    static std::string GetItemName(std::int32_t type, std::int32_t id);
    static std::string GetItemInfo(std::int32_t type, std::int32_t id);
    /// The name of its icon; empty when it has none, as shards here.
    static std::string GetItemSprite(std::int32_t type, std::int32_t id, bool isSmall);

    /// As shown to the player.
    static std::int64_t GetItemNum(std::int32_t type, std::int32_t id);
    /// As held against the limit, which all equipment shares.
    static std::int64_t ItemCount(std::int32_t type, std::int32_t id);
    /// The largest number where the tables have 0, which is none.
    static std::int64_t GetItemCountLimit(std::int32_t type, std::int32_t id);

    /// Sets what the player owns now, whatever it is. Mission points come with their level, by the missions alone.
    static void UpdateItem(std::int32_t type, std::int32_t id, std::int64_t count);
    static void ClearItem(std::int32_t type);

    static bool IsAddItemCount(const Zephyk::Api::PresentBox& present);
    /// The ids of presents, `max` at most, that fit below the limits together.
    static std::vector<std::int64_t> GetreceiveGroupIds(const std::vector<Zephyk::Api::PresentBox>& presents,
                                                        std::size_t max);

    // Sources of rewards
    static constexpr const char* TAG_PRESENT = "present";
    static constexpr const char* TAG_GASHA_REWARD = "gashaReward";
    static constexpr const char* TAG_GASHA_OMAKE = "bonusReward";
    static constexpr const char* TAG_STORY_REWARD = "storyReward";
    static constexpr const char* TAG_DISPATCH = "dispatch";
    static constexpr const char* TAG_FIRST_RANKUP_REWARD = "firstRankUpReward";
    static constexpr const char* TAG_RATING_BATTLE_REWARD = "ratingBattleReward";
    static constexpr const char* TAG_MISSION_REWARD = "mission_reward";
    static constexpr const char* TAG_MISSION_SP_REWARD = "mission_sp_reward";
    static constexpr const char* TAG_LOGIN_BOUNUS_DAILY = "loginBonusDaily";
    static constexpr const char* TAG_LOGIN_BOUNUS_BEGINER = "loginBonusBeginer";
    static constexpr const char* TAG_LOGIN_BOUNUS_COMEBACK = "loginBonusComeBack";
    static constexpr const char* TAG_LOGIN_BOUNUS_EVENT = "loginBonusEvent";
    static constexpr const char* TAG_LOGIN_BOUNUS_SEVEN = "loginBonusSeven";
    static constexpr const char* TAG_RANKING_REWARD = "rankingReward";
    static constexpr const char* TAG_SEASON_REWARD = "seasonReward";
    static constexpr const char* TAG_EX_RANKUP_REWARD = "exRankUpReward";
    static constexpr const char* TAG_EXCHANGE_TRADE = "exchangeTrade";
    static constexpr const char* TAG_SHOP_PURCHASE = "shopPurchase";
    static constexpr const char* TAG_VIP_REWARD = "vipReward";

    /// Puts what came among the player's holdings and remembers it, beside what the source brought since its last
    /// reset.
    void UpdateItemInsList(const std::string& tag, const std::vector<Zephyk::Api::ItemIns>& itemInsLink);
    void UpdateItemInsList(const std::string& tag, const Zephyk::Api::RewardResult& reward);
    void UpdateItemInsList(const std::string& tag, const Zephyk::Api::RewardResultWithBonusFlag& reward);
    void UpdateItemInsList(const std::string& tag, const Zephyk::Api::PbRewardResult& reward);

    /// Nothing for a source that brought nothing. What they return lives until the source is reset.
    const ItemInsResult* GetItemInsResult(const std::string& tag) const;
    const ItemInsAdd* GetItemInsAdd(const std::string& tag) const;
    void ResetItemInsList(const std::string& tag);

    /// What the dialog says that shows a single present.
    struct Message {
        std::string titleText, messageText;
    };
    Message message;

private:
    std::map<std::string, ItemInsResult> itemInsResultList;
    std::map<std::string, ItemInsAdd> itemInsAddList;
};
