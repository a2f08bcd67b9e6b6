#include "protocol/messages/social/FriendMessages.hpp"

#include "protocol/messages/online/HistoryMessages.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Neighbours.hpp"

#include <ranges>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

SearchUserResponse Search(World& world, Player&, const SearchUserRequest& request) {
    for (auto& [uid, player] : world.Players())
        if (FriendCode(uid) == request.friendCode.Text()) {
            SearchUserResponse reply;
            reply.userInfo = Describe<UserInfo>(player, world.Now());
            return reply;
        }
    throw Refusal{StatusCode::ERROR_FRIEND_SEARCH_NOT_FOUND};
}

/// Requests that wait for an answer keep nobody from making friends.
bool HasAllFriends(Player& player) {
    return std::int64_t(player.Get<Friends>().friends.size()) >= DesignSetting("max_friend_and_recv_num");
}

/// Whoever is asked needs a place for that, too.
bool IsFull(Player& player) {
    const Friends& known = player.Get<Friends>();
    return std::int64_t(known.friends.size() + known.requests.size()) >= DesignSetting("max_friend_and_recv_num");
}

SendFriendRequestResponse Ask(World& world, Player& player, const SendFriendRequestRequest& request) {
    const std::int64_t other = request.otherUserId;
    if (other == player.Uid())
        throw Refusal{StatusCode::ERROR_FRIEND_REQUEST_OWN};
    if (!world.Players().contains(other))
        throw Refusal{StatusCode::ERROR_FRIEND_NOT_EXIST_USER};
    if (player.Get<Friends>().friends.contains(other))
        throw Refusal{StatusCode::ERROR_FRIEND_REQUEST_ALREADY_FRIEND};
    std::vector<std::int64_t>& requests = world.GetPlayer(other).Get<Friends>().requests;
    if (std::ranges::count(requests, player.Uid()) > 0)
        return {};
    if (HasAllFriends(player))
        throw Refusal{StatusCode::ERROR_FRIEND_AND_RECV_MAX_OWN};
    if (IsFull(world.GetPlayer(other)))
        throw Refusal{StatusCode::ERROR_FRIEND_AND_RECV_MAX_OTHER};
    requests.push_back(player.Uid());
    return {};
}

/// Each request is answered once.
bool TakeRequest(Player& player, std::int64_t other) {
    player.Get<Friends>().seenRequests.erase(other);
    return std::erase(player.Get<Friends>().requests, other) > 0;
}

/// Also when both have asked.
void Befriend(Player& player, Player& other) {
    TakeRequest(player, other.Uid());
    TakeRequest(other, player.Uid());
    player.Get<Friends>().friends[other.Uid()] = true;
    other.Get<Friends>().friends[player.Uid()] = true;
    other.SetNow(player.Now()); // he may be away
    for (Player* const one : {&player, &other})
        Missions::Of(*one).Count(MissionCondition::FriendsMade, 1, -1);
}

ApproveFriendRequestResponse Approve(World& world, Player& player, const ApproveFriendRequestRequest& request) {
    const Friends& known = player.Get<Friends>();
    if (known.friends.contains(request.otherUserId))
        throw Refusal{StatusCode::ERROR_FRIEND_APPROVE_ALREADY_FRIEND};
    if (std::ranges::count(known.requests, request.otherUserId) == 0)
        throw Refusal{StatusCode::ERROR_FRIEND_NOT_EXIST_REQUEST};
    Player& other = world.GetPlayer(request.otherUserId);
    if (HasAllFriends(player)) // no client could read a longer list
        throw Refusal{StatusCode::ERROR_FRIEND_AND_RECV_MAX_OWN};
    if (HasAllFriends(other))
        throw Refusal{StatusCode::ERROR_FRIEND_AND_RECV_MAX_OTHER};
    Befriend(player, other);
    return {};
}

/// Neighbours don't keep anybody waiting: they have said yes by the time he looks, unless he has no place left.
void HearFromNeighbours(World& world, Player& player) {
    for (Player& other : std::views::values(world.Players()))
        if (!IsReal(other.Uid()) && std::ranges::count(other.Get<Friends>().requests, player.Uid()) > 0 &&
            !HasAllFriends(player))
            Befriend(player, other);
}

DissolveFriendResponse Dissolve(World& world, Player& player, const DissolveFriendRequest& request) {
    if (player.Get<Friends>().friends.erase(request.otherUserId) == 0)
        throw Refusal{StatusCode::ERROR_FRIEND_DISSOLVE_NOT_FRIEND_OWN};
    world.GetPlayer(request.otherUserId).Get<Friends>().friends.erase(player.Uid());
    return {};
}

GetFriendListResponse List(World& world, Player& player, const GetFriendListRequest&) {
    HearFromNeighbours(world, player);
    GetFriendListResponse reply;
    for (const auto& [uid, isNew] : player.Get<Friends>().friends) {
        reply.friendList.push_back(Describe<UserFriendInfo>(world.GetPlayer(uid), world.Now()));
        reply.friendList.back().friendNewBadge = isNew;
    }
    return reply;
}

GetRequestListResponse ListRequests(World& world, Player& player, const GetRequestListRequest&) {
    GetRequestListResponse reply;
    for (const std::int64_t uid : player.Get<Friends>().requests) {
        reply.requestList.push_back(Describe<UserFriendInfo>(world.GetPlayer(uid), world.Now()));
        reply.requestList.back().friendNewBadge = !player.Get<Friends>().seenRequests.contains(uid);
    }
    return reply;
}

/// His rank in the season that is asked for.
GetPlayerBattleStatusResponse ShowPlayer(World& world, Player&, const GetPlayerBattleStatusRequest& request) {
    if (!world.Players().contains(request.userId))
        throw Refusal{StatusCode::ERROR_FRIEND_NOT_EXIST_USER};
    Player& shown = world.GetPlayer(request.userId);
    const auto info = Describe<UserInfo>(shown, world.Now());
    GetPlayerBattleStatusResponse reply;
    reply.userId = info.userId;
    reply.playerName = info.playerName;
    reply.zlv = info.zlv;
    reply.ratingPoint = std::max(shown.Get<Rating>().PointsIn(request.seasonId), 0);
    reply.playerRank = Rating::RankOf(reply.ratingPoint);
    reply.lastAccess = info.lastAccess;
    reply.battleCharacterList = ShownParty(shown);
    return reply;
}

}

void AddFriendReplies(Replies& replies) {
    replies.On(Search);
    replies.On(Ask);
    replies.On(Approve);
    replies.On(Dissolve);
    replies.On(List);
    replies.On(ListRequests);
    replies.On(ShowPlayer);
    replies.On([](Player& player, const RejectFriendRequestRequest& request) {
        if (!TakeRequest(player, request.otherUserId))
            throw Refusal{StatusCode::ERROR_FRIEND_NOT_EXIST_REQUEST};
        return RejectFriendRequestResponse();
    });
    replies.On([](Player& player, const OffFriendNewBadgeRequest& request) {
        auto& [friends, requests, seenRequests] = player.Get<Friends>();
        for (const std::int64_t uid : request.offFriendNewBadgeList) {
            if (const auto found = friends.find(uid); found != friends.end())
                found->second = false;
            if (std::ranges::count(requests, uid) > 0)
                seenRequests.insert(uid);
        }
        return OffFriendNewBadgeResponse();
    });
}

}
