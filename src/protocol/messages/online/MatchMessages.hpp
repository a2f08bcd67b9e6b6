/*
 * Defines the messages that bring two players together, either through a friend match or through a
 * rank match. A request and its answers share one command id, as 0xA005 does for asking, being
 * matched and failing, while 0xA007, 0xA008 and 0xA00D have only a response. A player gets a
 * token, passes it on, and the other sends it back in RequestFriendMatchRequest; the owner then
 * accepts or denies by uid. AddMatchMessages passes on just what MatchMessages lists, so a new
 * struct must be added there too.
 */
#pragma once

#include "protocol/api/Message.hpp"

namespace Zephyk::Api {

// How two players meet: by a token that one gives the other, or by rank.

struct CreateFriendMatchTokenRequest : Request<0xA001> {};

struct CreateFriendMatchTokenResponse : Response<0xA001> {
    Secret<String16> token;
    FIELDS(token)
};

struct CreateFriendMatchTokenErrorResponse : ErrorResponse<0xA001> {};

struct GetCurrentFriendMatchTokenRequest : Request<0xA002> {};

struct GetCurrentFriendMatchTokenResponse : Response<0xA002> {
    Secret<String16> token;
    FIELDS(token)
};

struct GetCurrentFriendMatchTokenErrorResponse : ErrorResponse<0xA002> {};

// Has a plain response but no error response of its own, unlike creating or reading the token.
struct InvalidateFriendMatchTokenRequest : Request<0xA003> {};
struct InvalidateFriendMatchTokenResponse : Response<0xA003> {};

struct RequestFriendMatchRequest : Request<0xA005> {
    Secret<String16> token;
    FIELDS(token)
};

struct RequestFriendMatchResponse : Response<0xA005> {
    std::int64_t uid = 0;
    std::uint8_t controlling = 0;
    FIELDS(uid, controlling)
};

struct RequestFriendMatchErrorResponse : ErrorResponse<0xA005> {};

struct CancelFriendMatchRequest : Request<0xA006> {};
struct CancelFriendMatchResponse : Response<0xA006> {
    // Takes the id from the response type instead of repeating 0xA005, so the two can't drift
    // apart. RequestFriendMatchResponse must therefore be declared above this struct.
    static constexpr std::uint16_t CANCELED = RequestFriendMatchResponse::CmdId;
};

/// Comes unasked: somebody wants to play with this player's token.
struct FriendMatchRequestResponse : Response<0xA007> {
    // The uid to put into AcceptFriendMatchRequest or DenyFriendMatchRequest when answering.
    std::int64_t uid = 0;
    FIELDS(uid)
};

/// Comes unasked: the other player withdrew.
struct FrinedMatchCanceledResponse : Response<0xA008> {
    std::int64_t uid = 0;
    FIELDS(uid)
};

struct AcceptFriendMatchRequest : Request<0xA009> {
    std::int64_t uid = 0;
    FIELDS(uid)
};

struct AcceptFriendMatchResponse : Response<0xA009> {
    std::int64_t uid = 0;
    // This member is `controling`, while the other match answers have `controlling`, so a template
    // can't read them all by one name.
    std::uint8_t controling = 0;
    FIELDS(uid, controling)
};

struct AcceptFriendMatchErrorResponse : ErrorResponse<0xA009> {};

struct DenyFriendMatchRequest : Request<0xA00A> {
    std::int64_t uid = 0;
    FIELDS(uid)
};

struct DenyFriendMatchResponse : Response<0xA00A> {};

struct DeliverFriendMatchTokenRequest : Request<0xA00B> {
    std::vector<std::int64_t> uids;
    FIELDS(uids)
};

struct DeliverFriendMatchTokenResponse : Response<0xA00B> {
    // Holds no uids, so an entry can be tied to a player only by its position in the request's
    // `uids`. Elements of a vector of bool are proxies, so a loop can't bind them to `bool&`.
    std::vector<bool> results;
    FIELDS(results)
};

struct DeliverFriendMatchTokenErrorResponse : ErrorResponse<0xA00B> {};

// Names the other player by uid, so no token is involved; the answer has the same fields as that
// of a match by token.
struct RequestDirectFriendMatchRequest : Request<0xA00C> {
    std::int64_t to = 0;
    FIELDS(to)
};

struct RequestDirectFriendMatchResponse : Response<0xA00C> {
    std::int64_t uid = 0;
    std::uint8_t controlling = 0;
    FIELDS(uid, controlling)
};

struct RequestDirectFriendMatchErrorResponse : ErrorResponse<0xA00C> {};

/// Comes unasked: a friend sent a token.
struct FriendMatchTokenReceivedResponse : Response<0xA00D> {
    std::int64_t from = 0;
    // Has the same type as the token in RequestFriendMatchRequest, so it can be sent on there
    // unchanged.
    Secret<String16> token;
    FIELDS(from, token)
};

struct RequestRankMatchRequest : Request<0xA101> {
    std::uint8_t roomId = 0;
    FIELDS(roomId)
};

struct RequestRankMatchResponse : Response<0xA101> {
    std::int64_t uid = 0;
    std::uint8_t controlling = 0;
    FIELDS(uid, controlling)
};

struct RequestRankMatchErrorResponse : ErrorResponse<0xA101> {};

// Asks for a rank match with a region in front of the room. It has an id of its own, so its
// answers arrive as separate types from those of RequestRankMatchRequest.
struct RequestRankMatchExRequest : Request<0xA102> {
    String2 regionId;
    std::uint8_t roomId = 0;
    FIELDS(regionId, roomId)
};

struct RequestRankMatchExResponse : Response<0xA102> {
    std::int64_t uid = 0;
    std::uint8_t controlling = 0;
    FIELDS(uid, controlling)
};

struct RequestRankMatchExErrorResponse : ErrorResponse<0xA102> {};

struct CancelRankMatchRequest : Request<0xA103> {};
struct CancelRankMatchResponse : Response<0xA103> {
    // Refers to the match without a region, 0xA101; RequestRankMatchExResponse has the id 0xA102.
    static constexpr std::uint16_t CANCELED = RequestRankMatchResponse::CmdId;
};

using MatchMessages = MessageList<
    CreateFriendMatchTokenRequest, CreateFriendMatchTokenResponse, CreateFriendMatchTokenErrorResponse,
    GetCurrentFriendMatchTokenRequest, GetCurrentFriendMatchTokenResponse, GetCurrentFriendMatchTokenErrorResponse,
    InvalidateFriendMatchTokenRequest, InvalidateFriendMatchTokenResponse, RequestFriendMatchRequest,
    RequestFriendMatchResponse, RequestFriendMatchErrorResponse, CancelFriendMatchRequest, CancelFriendMatchResponse,
    FriendMatchRequestResponse, FrinedMatchCanceledResponse, AcceptFriendMatchRequest, AcceptFriendMatchResponse,
    AcceptFriendMatchErrorResponse, DenyFriendMatchRequest, DenyFriendMatchResponse, DeliverFriendMatchTokenRequest,
    DeliverFriendMatchTokenResponse, DeliverFriendMatchTokenErrorResponse, RequestDirectFriendMatchRequest,
    RequestDirectFriendMatchResponse, RequestDirectFriendMatchErrorResponse, FriendMatchTokenReceivedResponse,
    RequestRankMatchRequest, RequestRankMatchResponse, RequestRankMatchErrorResponse, RequestRankMatchExRequest,
    RequestRankMatchExResponse, RequestRankMatchExErrorResponse, CancelRankMatchRequest, CancelRankMatchResponse>;
void AddMatchMessages(MessageTable& table);

}
