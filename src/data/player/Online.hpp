#pragma once

#include "engine/format/DateTime.hpp"
#include "protocol/messages/online/HistoryMessages.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "protocol/messages/social/FriendMessages.hpp"

namespace Mirror {

enum class FriendBattleType { Host, Client };

/// Battles against other players.
class Online {
public:
    /// The battle that began last.
    struct BattleInfo {
        Zephyk::Api::OnlineBattleType onlineBattleType{};
        FriendBattleType friendBattleType = FriendBattleType::Host;
        std::int64_t enemyUserId = 0;
        std::string enemyUserName;
        std::int32_t partyId = 0;
        std::vector<std::int16_t> characterIds;
        // When the computer plays a party of the story: its characters, and those that were chosen
        std::vector<std::int32_t> ghostAllCharacterIds, ghostSelCharacterIds;
        std::int32_t storyPartyId = 0;
        std::vector<std::int32_t> koCharacterIds; // the enemy's, at the end of the battle
    };

    /// How much there is now follows from the clock.
    struct StaminaInfo {
        std::int32_t max = 0;
        DateTime maxDate;  // when it will be full
        TimeSpan interval; // for each point; without one it is always full
    };

    Zephyk::Api::RatingTopInfoResponse topInfo;
    BattleInfo battleInfo;
    StaminaInfo staminaInfo;

    void SetBattleInfoUser(const Zephyk::Api::PlayRatingBattleRequest& request);
    void SetBattleInfoUser(const Zephyk::Api::PlayFriendBattleRequest& request, FriendBattleType friendBattleType);

    /// The computer plays this party of the story.
    void SetBattleInfoGhost(std::vector<std::int32_t> allCharacterIds, std::vector<std::int32_t> selCharacterIds,
                            std::int32_t storyPartyId);

    void UpdateOnlineStaminaInfo(const Zephyk::Api::OnlineStaminaInfo& info);
    std::int32_t GetCurrentStamina() const;
    /// Nothing when it is full.
    TimeSpan GetNextStaminaSpan() const;

private:
    std::int64_t TicksUntilFull() const;
};

/// The player's friends.
class Friend {
public:
    void SetFriendList(std::vector<Zephyk::Api::UserFriendInfo> friendList) { friends = std::move(friendList); }
    void RemoveFriend(std::int64_t userId);
    bool IsFriend(std::int64_t userId) const;
    /// In the server's order.
    const std::vector<Zephyk::Api::UserFriendInfo>& GetFriendList() const { return friends; }

private:
    std::vector<Zephyk::Api::UserFriendInfo> friends;
};

/// The battles fought online.
struct History {
    std::vector<Zephyk::Api::OnlineBattleHistory> battleHistories;
};

}
