#pragma once

#include "protocol/api/Message.hpp"
#include "protocol/api/Rewards.hpp"

namespace Zephyk::Api {

// The check for a new game day, and the bonuses that come with one.

/// The day of a login bonus that the player has reached, counted from 1.
struct LoginBonusProgress {
    std::int32_t loginBonusId = 0;
    std::int16_t loginDays = 0;
    FIELDS(loginBonusId, loginDays)
};

/// A day of the bonus for new players.
struct FirstLoginBonusItem {
    std::int16_t loginBonusAcquiredKbn = 0;
    RewardResult loginBonusItem;
    std::uint8_t dayType = 0;
    FIELDS(loginBonusAcquiredKbn, loginBonusItem, dayType)
};

/// A day of the bonus for players who come back.
struct ComebackLoginBonusItem {
    std::int16_t loginBonusAcquiredKbn = 0;
    std::vector<RewardResult> loginBonusItemList;
    std::int32_t loginBonusComebackId = 0;
    std::int16_t loginBonusDayId = 0;
    FIELDS(loginBonusAcquiredKbn, loginBonusItemList, loginBonusComebackId, loginBonusDayId)
};

/// An item of a login bonus.
struct LoginBonusItem {
    std::int16_t bonusType = 0, vipFlag = 0, categoryId = 0;
    std::int32_t itemId = 0, itemCount = 0;
    FIELDS(bonusType, vipFlag, categoryId, itemId, itemCount)
};

struct CheckNewDayRequest : Request<0x1011> {
    std::int64_t nonce = 0;
    FIELDS(nonce)
};

struct CheckNewDayResponse : Response<0x1011> {
    CommonResponse common;
    std::uint8_t newDay = 0;
    std::int32_t totalLoginCount = 0, continuousLoginCount = 0;
    std::vector<FirstLoginBonusItem> firstLoginBonusItemList;
    std::vector<ComebackLoginBonusItem> comebackLoginBonusItemList;
    std::int16_t expiredVipCount = 0;
    LoginBonusProgress loginBonusMonthly;
    std::vector<LoginBonusProgress> loginBonusEventList;
    std::int32_t loginBonusSpecificDayId = 0;
    std::vector<std::int16_t> loginBonusSpecificDayList;
    std::int64_t comebackEventCloseDatetime = 0;
    FIELDS(common, newDay, totalLoginCount, continuousLoginCount, firstLoginBonusItemList, comebackLoginBonusItemList,
           expiredVipCount, loginBonusMonthly, loginBonusEventList, loginBonusSpecificDayId, loginBonusSpecificDayList,
           comebackEventCloseDatetime)
};

using LoginBonusMessages = MessageList<CheckNewDayRequest, CheckNewDayResponse>;
void AddLoginBonusMessages(MessageTable& table);

}
