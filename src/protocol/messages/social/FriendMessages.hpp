/*
 * Declares the messages for finding users, asking for friendship, answering such requests, ending
 * a friendship and clearing badges. Calls that act on one person name them by a 64-bit
 * otherUserId, while the lists return UserFriendInfo entries with a userId of the same width.
 * Those actions answer with a CommonOnlyResponse, which adds no fields here, so a caller that
 * wants the new state has to fetch a list again.
 */
#pragma once

#include "protocol/api/Message.hpp"
#include "protocol/api/Users.hpp"

namespace Zephyk::Api {

// Friends.

/// A friend, or somebody who asked to be one.
struct UserFriendInfo {
    std::int64_t userId = 0;
    String10 playerName;
    std::int16_t zlv = 0, playerRank = 0;
    std::int32_t ratingPoint = 0;
    std::int16_t characterId = 0;
    std::int32_t charaLevel = 0;
    std::uint8_t charaRank = 0;
    std::int64_t lastAccess = 0;
    std::uint8_t friendNewBadge = 0;
    FIELDS(userId, playerName, zlv, playerRank, ratingPoint, characterId, charaLevel, charaRank, lastAccess,
           friendNewBadge)
};

struct SearchUserRequest : Request<0x1108> {
    // The search goes by friendCode, not by userId. The reply holds one UserInfo by value rather
    // than a list, so a UserInfo is present in the struct even when nobody was found.
    String8 friendCode;
    FIELDS(friendCode)
};

struct SearchUserResponse : Response<0x1108> {
    CommonResponse common;
    UserInfo userInfo;
    FIELDS(common, userInfo)
};

struct SendFriendRequestRequest : Request<0x1109> {
    std::int64_t otherUserId = 0;
    FIELDS(otherUserId)
};

struct SendFriendRequestResponse : CommonOnlyResponse<0x1109> {};

struct ApproveFriendRequestRequest : Request<0x110A> {
    std::int64_t otherUserId = 0;
    FIELDS(otherUserId)
};

struct ApproveFriendRequestResponse : CommonOnlyResponse<0x110A> {};

struct RejectFriendRequestRequest : Request<0x110B> {
    std::int64_t otherUserId = 0;
    FIELDS(otherUserId)
};

struct RejectFriendRequestResponse : CommonOnlyResponse<0x110B> {};

struct GetFriendListRequest : Request<0x110C> {};

struct GetFriendListResponse : Response<0x110C> {
    CommonResponse common;
    // Friends and open requests share the entry type UserFriendInfo. Only the response type and
    // the name of the list tell them apart.
    std::vector<UserFriendInfo> friendList;
    FIELDS(common, friendList)
};

struct GetRequestListRequest : Request<0x110D> {};

struct GetRequestListResponse : Response<0x110D> {
    CommonResponse common;
    std::vector<UserFriendInfo> requestList;
    FIELDS(common, requestList)
};

struct DissolveFriendRequest : Request<0x110E> {
    std::int64_t otherUserId = 0;
    FIELDS(otherUserId)
};

struct DissolveFriendResponse : CommonOnlyResponse<0x110E> {};

struct OffFriendNewBadgeRequest : Request<0x1115> {
    // Takes a list, so one call can cover several friends. It's empty until the sender fills it.
    std::vector<std::int64_t> offFriendNewBadgeList;
    FIELDS(offFriendNewBadgeList)
};

struct OffFriendNewBadgeResponse : CommonOnlyResponse<0x1115> {};

using FriendMessages =
    MessageList<SearchUserRequest, SearchUserResponse, SendFriendRequestRequest, SendFriendRequestResponse,
                ApproveFriendRequestRequest, ApproveFriendRequestResponse, RejectFriendRequestRequest,
                RejectFriendRequestResponse, GetFriendListRequest, GetFriendListResponse, GetRequestListRequest,
                GetRequestListResponse, DissolveFriendRequest, DissolveFriendResponse, OffFriendNewBadgeRequest,
                OffFriendNewBadgeResponse>;
// Adds what FriendMessages lists, so a new pair belongs there as well.
void AddFriendMessages(MessageTable& table);

}
