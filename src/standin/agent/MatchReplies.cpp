#include "protocol/messages/online/MatchMessages.hpp"

#include "protocol/messages/online/PeerMessages.hpp"
#include "standin/Presence.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Logins.hpp"
#include "standin/agent/Match.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Rating.hpp"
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

/// What one player's client writes to another one's. Without end, that would keep the other one from playing: then it
/// is lost.
template <class Message>
void Tell(Player& from, Player& to, const Message& message) {
    constexpr std::size_t MOST = 30;
    constexpr std::chrono::seconds LATELY(5);
    std::vector<Presence::Clock::time_point>& told = from.Get<Match>().told;
    const Presence::Clock::time_point now = Presence::Clock::now();
    std::erase_if(told, [&](const auto& when) { return when < now - LATELY; });
    if (told.size() >= MOST || !to.Get<Presence>().session)
        return;
    told.push_back(now);
    to.Push(message);
}

void StopSearch(Player& player) {
    player.Get<Match>().EndSearch();
    player.Get<Match>().opponent = 0;
    player.Get<Presence>().CallBack();
}

void Pair(Player& one, Player& other) {
    one.Get<Match>().opponent = other.Uid();
    other.Get<Match>().opponent = one.Uid();
    one.Get<Match>().meeting = other.Get<Match>().meeting = std::random_device()();
    one.Get<Match>().ways = other.Get<Match>().ways = 0;
}

bool IsAlone(World& world, const Player& player) {
    return std::ranges::none_of(world.Players(), [&](auto& other) {
        return other.first != player.Uid() && other.second.template Get<Presence>().session;
    });
}

bool HasMissedSeveral(Player& player) {
    return player.Get<Match>().missed.size() >= 3;
}

/// New, or has never fought anybody.
bool IsUnknown(Player& player) {
    constexpr std::int32_t DAYS = 3;
    return player.Get<Logins>().total < DAYS ||
           std::ranges::none_of(
               player.Get<Rating>().history, [](const OnlineBattleHistory& one) { return one.enemyUserId > 0; });
}

/// What speaks against their meeting: that they have just missed each other, above all. If either has missed several,
/// then also that he who waits is unknown, and how many he has missed.
struct Doubt {
    bool haveMissed = false, isUnknown = false;
    std::size_t others = 0;
    auto operator<=>(const Doubt&) const = default;
};
Doubt DoubtAbout(Player& player, Player& other) {
    const auto &missed = player.Get<Match>().missed, &missedByOther = other.Get<Match>().missed;
    Doubt doubt{.haveMissed = missed.contains(other.Uid()) || missedByOther.contains(player.Uid())};
    if (HasMissedSeveral(player) || HasMissedSeveral(other)) {
        doubt.isUnknown = IsUnknown(other);
        doubt.others = 1 + missedByOther.size();
    }
    return doubt;
}

/// Two who can't reach each other don't try for ever, nor is one bad minute the end of their evening.
bool HaveTriedEnough(Player& player, Player& other) {
    constexpr std::ptrdiff_t TWICE = 2;
    const auto isRecent = [](const auto& one) {
        return one.second > Presence::Clock::now() - std::chrono::minutes(10);
    };
    const auto [first, last] = player.Get<Match>().missed.equal_range(other.Uid());
    return std::count_if(first, last, isRecent) >= TWICE;
}

struct Found {
    Player* opponent = nullptr;
    bool mayWait = false;          // for a better one
    bool isAboutToBeFound = false; // by somebody else
};

/// Who waits in the same room, with the same tables: others can't fight him. Some clients never answer, or can't be
/// reached: one that may be such is the last resort, and nobody gets him a third time within minutes. No stranger takes
/// who has missed several before that one has waited: somebody better may still come for him, or he takes the stranger.
Found FindWaiting(World& world, Player& player) {
    if (!player.Get<Match>().room)
        return {};
    Found found;
    Doubt least;
    for (auto& [uid, other] : world.Players()) {
        const Presence& presence = other.Get<Presence>();
        if (&other == &player || other.Get<Match>().room != player.Get<Match>().room ||
            other.Get<Match>().tables != player.Get<Match>().tables || !presence.session || !presence.postponed ||
            HaveTriedEnough(player, other) || HaveTriedEnough(other, player))
            continue;
        const Doubt doubt = DoubtAbout(player, other);
        if (HasMissedSeveral(other) && IsUnknown(player) && !other.Get<Match>().hasWaited)
            found.isAboutToBeFound |= !doubt.haveMissed;
        else if ((player.Get<Match>().hasWaited || doubt == Doubt()) && (!found.opponent || doubt < least)) {
            found.opponent = &other;
            least = doubt;
        }
    }
    found.mayWait = least.haveMissed && found.isAboutToBeFound;
    return found;
}

void BringTogether(Player& one, Player& other) {
    Pair(one, other);
    one.Get<Match>().room = other.Get<Match>().room = std::nullopt;
    one.Get<Match>().missed.emplace(other.Uid(), Presence::Clock::now());
    other.Get<Match>().missed.emplace(one.Uid(), Presence::Clock::now());
}

/// To one who has waited.
template <class Reply>
void TellOf(const Player& opponent, Player& player, bool isControlling) {
    player.Get<Presence>().CallBack();
    auto found = ToRequest<Reply>(player.Get<Match>().requestNumber);
    found.uid = opponent.Uid();
    found.controlling = isControlling;
    player.Push(found);
}

/// After a while he hears that there is nobody; a little later if somebody may still find him.
template <class Reply, class Failure>
void LookAgainLater(World& world, Player& player, std::chrono::milliseconds patience, std::chrono::milliseconds more) {
    const auto pause = std::min<std::chrono::milliseconds>(patience, std::chrono::seconds(5));
    player.Get<Presence>().Postpone(pause, [&world, &player, left = patience - pause, more] {
        player.Get<Match>().hasWaited = true;
        const Found found = FindWaiting(world, player);
        const bool isLastLook = left.count() == 0 && more.count() == 0;
        if (found.opponent && (isLastLook || !found.mayWait)) {
            BringTogether(player, *found.opponent);
            TellOf<Reply>(player, *found.opponent, true);
            TellOf<Reply>(*found.opponent, player, false);
        } else if (left.count() > 0) {
            LookAgainLater<Reply, Failure>(world, player, left, more);
        } else if (found.isAboutToBeFound && more.count() > 0) {
            LookAgainLater<Reply, Failure>(world, player, more, {});
        } else {
            player.Push(ToRequest<Failure>(player.Get<Match>().requestNumber, NO_OPPONENT));
        }
    });
}

/// Who comes first waits for the next one in the same room; then both hear of each other.
template <class Reply, class Failure, class Request>
Reply FindOpponent(World& world, Player& player, const Request& request) {
    StopSearch(player);
    if (world.sparesLonePlayers && IsAlone(world, player))
        throw Refusal{NO_OPPONENT};
    Match& match = player.Get<Match>();
    std::erase_if(match.missed,
                  [](const auto& one) { return one.second < Presence::Clock::now() - std::chrono::minutes(30); });
    match.room = {Reply::CmdId, request.roomId};
    match.requestNumber = request.timestamp;
    match.hasWaited = false;
    if (Player* const other = FindWaiting(world, player).opponent) {
        BringTogether(player, *other);
        TellOf<Reply>(player, *other, true);
        Reply reply;
        reply.uid = other->Uid();
        return reply;
    }
    constexpr std::chrono::milliseconds MORE = std::chrono::seconds(3);
    LookAgainLater<Reply, Failure>(world, player, match.patience, std::min(match.patience, MORE));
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
            Tell(guest, host, push);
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
        Tell(guest, world.GetPlayer(host != 0 ? host : opponent), push);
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
        Tell(host, world.GetPlayer(uid), push);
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
        throw Refusal{NO_OPPONENT};   // or no longer: he has cancelled
    constexpr std::size_t MOST = 100; // his client takes no longer packets, and would end its connection
    if (request.myPeerInfo.candidates.size() > MOST)
        throw Refusal{INVALID_PARAMETER};
    constexpr int MOST_TRIES = 30;
    if (player.Get<Match>().ways >= MOST_TRIES) // the other one does something else by now
        throw Refusal{NO_OPPONENT};
    player.Get<Match>().ways++;
    RecvPeerInfoResponse push;
    push.from = player.Uid();
    push.opponentPeerInfo = request.myPeerInfo;
    Tell(player, other->second, push);
    return {};
}

TurnSrvInfo RelayFor(const World& world, const Player& player) {
    if (!world.relay)
        return {.turnEndpoint = {{127, 0, 0, 1}, 9}};
    world.relay->Revive();
    return world.relay->LoginFor(player.Uid());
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
