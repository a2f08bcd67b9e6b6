#include "data/player/Online.hpp"

#include "data/TimeFunction.hpp"

#include <algorithm>

namespace Mirror {

void Online::SetBattleInfoUser(const Zephyk::Api::PlayRatingBattleRequest& request) {
    battleInfo.onlineBattleType = Zephyk::Api::OnlineBattleType::Rating;
    battleInfo.enemyUserId = request.enemyUid;
    battleInfo.enemyUserName = request.enemyName.Text();
    battleInfo.partyId = request.partyId;
    battleInfo.characterIds = request.myCharacterIdList;
}

void Online::SetBattleInfoUser(const Zephyk::Api::PlayFriendBattleRequest& request, FriendBattleType friendBattleType) {
    battleInfo.onlineBattleType = Zephyk::Api::OnlineBattleType::Friend;
    battleInfo.friendBattleType = friendBattleType;
    battleInfo.enemyUserId = request.enemyUid;
    battleInfo.partyId = request.partyId;
    battleInfo.characterIds = request.myCharacterIdList;
}

void Online::SetBattleInfoGhost(std::vector<std::int32_t> allCharacterIds, std::vector<std::int32_t> selCharacterIds,
                                std::int32_t storyPartyId) {
    battleInfo.ghostAllCharacterIds = std::move(allCharacterIds);
    battleInfo.ghostSelCharacterIds = std::move(selCharacterIds);
    battleInfo.storyPartyId = storyPartyId;
}

void Online::UpdateOnlineStaminaInfo(const Zephyk::Api::OnlineStaminaInfo& info) {
    staminaInfo = {.max = info.maxStamina,
                   .maxDate = TimeFunction::FromUnixTime(info.maxHealingTime),
                   .interval = {info.healingInterval * TimeSpan::SECOND}};
}

std::int64_t Online::TicksUntilFull() const {
    const TimeSpan left = staminaInfo.maxDate - TimeFunction::NowDateTime();
    return staminaInfo.interval > TimeSpan() ? std::max<std::int64_t>(left.ticks, 0) : 0;
}

std::int32_t Online::GetCurrentStamina() const {
    const std::int64_t left = TicksUntilFull();
    const std::int64_t missing = left > 0 ? (left - 1) / staminaInfo.interval.ticks + 1 : 0;
    return std::int32_t(staminaInfo.max - missing);
}

TimeSpan Online::GetNextStaminaSpan() const {
    const std::int64_t left = TicksUntilFull();
    return {left > 0 ? (left - 1) % staminaInfo.interval.ticks + 1 : 0};
}

void Friend::RemoveFriend(std::int64_t userId) {
    std::erase_if(friends, [userId](const auto& friendInfo) { return friendInfo.userId == userId; });
}

bool Friend::IsFriend(std::int64_t userId) const {
    return std::ranges::find(friends, userId, &Zephyk::Api::UserFriendInfo::userId) != friends.end();
}

}
