#include "protocol/messages/online/MatchMessages.hpp"

#include "protocol/messages/online/PeerMessages.hpp"
#include "standin/Presence.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Match.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/server/Relay.hpp"

#include <algorithm>
#include <random>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

// Statuses of these commands alone
constexpr std::int16_t DENIED = 9, HAS_TOKEN = 1002, TOKEN_NOT_FOUND = 1003, INVALID_PARAMETER = 1004,
                       NO_OPPONENT = 1005;

template <class Reply>
Reply ToRequest(std::int64_t number, std::int16_t status = 0) {
    Reply reply;
    reply.timestamp = number;
    reply.resultStatus = status;
    return reply;
}

void StopSearch(Player& player) {
    player.Get<Match>().EndSearch();
    player.Get<Match>().opponent = 0;
    player.Get<Presence>().CallBack();
}

void Pair(Player& one, Player& other) {
    one.Get<Match>().opponent = other.Uid();
    other.Get<Match>().opponent = one.Uid();
}

bool IsAlone(World& world, const Player& player) {
    return std::ranges::none_of(world.Players(), [&](auto& other) {
        return other.first != player.Uid() && other.second.template Get<Presence>().session;
    });
}

/// Who comes first waits for the next one in the same room; then both hear of each other. After a while he hears that
/// there is nobody.
template <class Reply, class Failure, class Request>
Reply FindOpponent(World& world, Player& player, const Request& request) {
    StopSearch(player);
    if (world.sparesLonePlayers && IsAlone(world, player))
        throw Refusal{NO_OPPONENT};
    Match& match = player.Get<Match>();
    match.room = {Reply::CmdId, request.roomId};
    match.requestNumber = request.timestamp;
    for (auto& [uid, other] : world.Players()) {
        Match& waiting = other.Get<Match>();
        if (&other == &player || waiting.room != match.room || waiting.tables != match.tables ||
            !other.Get<Presence>().session || !other.Get<Presence>().CallBack())
            continue;
        waiting.room = match.room = std::nullopt;
        Pair(player, other);
        auto found = ToRequest<Reply>(waiting.requestNumber);
        found.uid = player.Uid();
        found.controlling = 1;
        other.Push(found);
        Reply reply;
        reply.uid = uid;
        return reply;
    }
    player.Get<Presence>().Postpone(match.patience, [&player, number = request.timestamp] {
        player.Push(ToRequest<Failure>(number, NO_OPPONENT));
    });
    throw Later();
}

void AddRankMatches(Replies& replies) {
    replies.On(FindOpponent<RequestRankMatchResponse, RequestRankMatchErrorResponse, RequestRankMatchRequest>);
    replies.On(FindOpponent<RequestMatchingResultResponse, RequestMatchingResultResponse, RequestMatchingRequest>);
    replies.On([](Player& player, const CancelRankMatchRequest&) {
        StopSearch(player);
        return CancelRankMatchResponse();
    });
    replies.On([](Player& player, const CancelMatchingRequest&) {
        StopSearch(player);
        return CancelMatchingResponse();
    });
}

GetCurrentFriendMatchTokenResponse TokenOf(Player& player, const GetCurrentFriendMatchTokenRequest&) {
    if (player.Get<Match>().token.empty())
        throw Refusal{TOKEN_NOT_FOUND};
    GetCurrentFriendMatchTokenResponse reply;
    reply.token.value = player.Get<Match>().token;
    return reply;
}

// Tokens are easy to read out to a friend.
constexpr std::string_view TOKEN_LETTERS = "ABCDEFGHJKMNPQRSTUVWXYZ23456789";
constexpr std::size_t TOKEN_LENGTH = 8;

std::string NewToken() {
    std::random_device source;
    std::uniform_int_distribution<std::size_t> place(0, TOKEN_LETTERS.size() - 1);
    std::string token(TOKEN_LENGTH, ' ');
    std::ranges::generate(token, [&] { return TOKEN_LETTERS[place(source)]; });
    return token;
}

/// The guest waits until the host has answered, or has been silent for too long.
RequestFriendMatchResponse AskHost(World& world, Player& guest, const RequestFriendMatchRequest& request) {
    const std::string token = request.token.value.Text();
    if (token.size() != TOKEN_LENGTH || token.find_first_not_of(TOKEN_LETTERS) != std::string::npos)
        throw Refusal{INVALID_PARAMETER};
    StopSearch(guest);
    for (auto& [uid, host] : world.Players())
        if (uid != guest.Uid() && host.Get<Presence>().session && host.Get<Match>().token == token) {
            guest.Get<Match>().host = uid;
            guest.Get<Match>().requestNumber = request.timestamp;
            FriendMatchRequestResponse push;
            push.uid = guest.Uid();
            host.Push(push);
            guest.Get<Presence>().Postpone(guest.Get<Match>().patience, [&guest, number = request.timestamp] {
                guest.Get<Match>().host = 0;
                guest.Push(ToRequest<RequestFriendMatchErrorResponse>(number, DENIED));
            });
            throw Later();
        }
    throw Refusal{TOKEN_NOT_FOUND};
}

/// The guest who asked this host, and waits for him no longer.
Player& TakeGuest(World& world, const Player& host, std::int64_t uid) {
    const auto guest = world.Players().find(uid);
    if (guest == world.Players().end() || !guest->second.Get<Presence>().session ||
        guest->second.Get<Match>().host != host.Uid())
        throw Refusal{TOKEN_NOT_FOUND};
    guest->second.Get<Match>().host = 0;
    if (!guest->second.Get<Presence>().CallBack()) // he has been told that nobody lets him in
        throw Refusal{TOKEN_NOT_FOUND};
    return guest->second;
}

AcceptFriendMatchResponse Accept(World& world, Player& host, const AcceptFriendMatchRequest& request) {
    Player& guest = TakeGuest(world, host, request.uid);
    Pair(host, guest);
    auto answer = ToRequest<RequestFriendMatchResponse>(guest.Get<Match>().requestNumber);
    answer.uid = host.Uid();
    answer.controlling = 1;
    guest.Push(answer);
    AcceptFriendMatchResponse reply;
    reply.uid = guest.Uid();
    return reply;
}

DenyFriendMatchResponse Deny(World& world, Player& host, const DenyFriendMatchRequest& request) {
    Player& guest = TakeGuest(world, host, request.uid);
    guest.Push(ToRequest<RequestFriendMatchErrorResponse>(guest.Get<Match>().requestNumber, DENIED));
    return {};
}

/// Also when he has been let in already.
CancelFriendMatchResponse Withdraw(World& world, Player& guest, const CancelFriendMatchRequest&) {
    const std::int64_t host = std::exchange(guest.Get<Match>().host, 0), opponent = guest.Get<Match>().opponent;
    StopSearch(guest);
    if (host != 0 || opponent != 0) {
        FrinedMatchCanceledResponse push;
        push.uid = guest.Uid();
        world.GetPlayer(host != 0 ? host : opponent).Push(push);
    }
    return {};
}

DeliverFriendMatchTokenResponse Invite(World& world, Player& host, const DeliverFriendMatchTokenRequest& request) {
    constexpr std::size_t MOST = 10;
    if (host.Get<Match>().token.empty())
        throw Refusal{TOKEN_NOT_FOUND};
    if (request.uids.size() > MOST)
        throw Refusal{INVALID_PARAMETER};
    DeliverFriendMatchTokenResponse reply;
    for (const std::int64_t uid : request.uids) {
        reply.results.push_back(host.Get<Friends>().friends.contains(uid));
        if (!reply.results.back())
            continue;
        FriendMatchTokenReceivedResponse push;
        push.from = host.Uid();
        push.token.value = host.Get<Match>().token;
        world.GetPlayer(uid).Push(push);
    }
    return reply;
}

void AddFriendMatches(Replies& replies) {
    replies.On([](World& world, Player& player, const CreateFriendMatchTokenRequest&) {
        Match& match = player.Get<Match>();
        if (!match.token.empty())
            throw Refusal{HAS_TOKEN};
        match.token = NewToken();
        if (world.keep)
            world.keep(); // friends may ask for it at once, whatever happens to the servers
        CreateFriendMatchTokenResponse reply;
        reply.token.value = match.token;
        return reply;
    });
    replies.On(TokenOf);
    replies.On([](Player& player, const InvalidateFriendMatchTokenRequest&) {
        player.Get<Match>().token.clear();
        return InvalidateFriendMatchTokenResponse();
    });
    replies.On(AskHost);
    replies.On(Accept);
    replies.On(Deny);
    replies.On(Withdraw);
    replies.On(Invite);
}

SendPeerInfoResponse PassOn(World& world, Player& player, const SendPeerInfoRequest& request) {
    const auto other = world.Players().find(request.uid);
    if (other == world.Players().end() || !other->second.Get<Presence>().session ||
        other->second.Get<Match>().opponent != player.Uid())
        throw Refusal{NO_OPPONENT}; // or no longer: he has cancelled
    RecvPeerInfoResponse push;
    push.from = player.Uid();
    push.opponentPeerInfo = request.myPeerInfo;
    other->second.Push(push);
    return {};
}

TurnSrvInfo RelayFor(const World& world, const Player& player) {
    return world.relay ? world.relay->LoginFor(player.Uid()) : TurnSrvInfo{.turnEndpoint = {{127, 0, 0, 1}, 9}};
}

RequestTurnResponse FindRelay(World& world, Player& player, const RequestTurnRequest&) {
    RequestTurnResponse reply;
    reply.turnServer = RelayFor(world, player);
    return reply;
}

RequestTurnExResponse FindRelays(World& world, Player& player, const RequestTurnExRequest&) {
    RequestTurnExResponse reply;
    reply.turnServer = reply.secondStun = RelayFor(world, player);
    return reply;
}

}

void AddMatchReplies(Replies& replies) {
    replies.On(FindRelay);
    replies.On(FindRelays);
    AddRankMatches(replies);
    AddFriendMatches(replies);
    replies.On(PassOn);
}

}
