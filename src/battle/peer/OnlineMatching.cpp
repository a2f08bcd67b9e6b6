// How a link finds the other player.

#include "battle/peer/OnlineLink.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/RatingGroup.hpp"
#include "data/master/SettingGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/text/ParseNumber.hpp"
#include "protocol/messages/online/MatchMessages.hpp"
#include "protocol/messages/online/RatingMessages.hpp"
#include "requests/ClientRequest.hpp"

#include <algorithm>

using namespace Zephyk::Api;

namespace {

constexpr std::int16_t HAS_TOKEN = 1002, NO_OPPONENT = 1005;

/// The last battles were all lost.
bool NeedsGhost(OnlineLink::MatchingType type) {
    const auto setting = common_setting::GetData("ghost_lose_count");
    const std::optional<int> limit = setting ? TryParseNumber<int>(setting->value) : std::nullopt;
    if (type != OnlineLink::MatchingType::Rating || !limit)
        return false;
    const std::vector<std::uint8_t>& results = Saves().onlineData.Results();
    const auto lastOther = std::find_if(results.rbegin(), results.rend(), [](std::uint8_t result) {
        return result != std::uint8_t(BattleResultForZephykApi::Lose);
    });
    return lastOther - results.rbegin() >= *limit;
}

template <class Reply>
bool IsControllingSide(const Reply& reply) {
    if constexpr (requires { reply.controlling; })
        return reply.controlling == 1;
    else
        return reply.controling == 1; // as that message spells it
}

}

int OnlineLink::RoomFor(MatchingType type) const {
    constexpr int NONE = -1;
    if (fixedRoomId >= 0)
        return fixedRoomId;
    if (type == MatchingType::BattleCheck)
        return battleCheckRoomId;
    const std::int32_t rank = Player().common.ratingRank;
    for (const rating_matching_table& row : rating_matching_table::data())
        if (row.matching_type == int(type) && row.rank_min <= rank && rank <= row.rank_max)
            return row.rate_matchig_group;
    return NONE;
}

Routine OnlineLink::RequestMatching(MatchingType type, Found found) {
    return Run(FindAnybody(type, std::move(found)));
}

Routine OnlineLink::RequestMatching(std::string token, Found found) {
    return Run(FindHost(std::move(token), std::move(found)));
}

Routine OnlineLink::WaitForFriend(Found found) {
    return Run(FindGuest(std::move(found)));
}

/// The search ends with whoever waits for it, and he goes on when it is stopped.
Routine OnlineLink::Run(Routine search) {
    CancelMatching();
    const RoutineHandle own = matching = StartCoroutine(std::move(search));
    const Finally stop([link = Ref<OnlineLink>(this), own] {
        if (link)
            link->StopCoroutine(own);
    });
    co_yield own;
}

void OnlineLink::CancelMatching() {
    StopCoroutine(matching);
    if (IsConnected())
        SayFarewell();
    PeerNetworkManager::CancelMatching();
}

Routine OnlineLink::FindAnybody(MatchingType type, Found found) {
    const bool isForceGhost = NeedsGhost(type);
    refusal = 0;
    co_yield Seconds{matchingDelay};
    const int tries = type == MatchingType::BattleCheck ? 1 : isForceGhost ? 0 : retryCount;
    for (int i = 0; i < tries && !IsConnected() && refusal != NO_OPPONENT; i++) // nobody waits so long twice
        co_yield Try({.type = type, .roomId = RoomFor(type)});
    if (IsConnected() || type == MatchingType::BattleCheck)
        co_return found({.id = opponentId, .status = refusal});
    co_yield Seconds{ghostDelay};
    found({.id = Opponent::GHOST, .isForceGhost = isForceGhost});
}

Routine OnlineLink::FindHost(std::string token, Found found) {
    const CallbackOf<const FrinedMatchCanceledResponse&> onLeft =
        Bound(this, [this](const auto& push) { OnCanceled(push.uid); });
    ClientRequest::Instance()->GetPushes().Listen(onLeft);
    co_yield Try({.type = MatchingType::FriendGuest, .token = std::move(token)});
    found({.id = opponentId, .status = refusal});
}

/// A guest who goes again by himself is no failure, nor is one whom the server has turned away meanwhile.
Routine OnlineLink::FindGuest(Found found) {
    for (guest = 0; guest == 0;) {
        while (guests.empty())
            co_yield NextFrame;
        guest = guests.front();
        guests.pop_front();
        co_yield Try({.type = MatchingType::FriendHost, .guest = guest});
        if (refusal != 0)
            guest = 0;
    }
    found({.id = opponentId, .status = refusal});
}

Routine OnlineLink::Try(Wanted wanted) {
    EndMatching();
    refusal = 0;
    leaver = 0;
    guest = wanted.guest; // whoever came to an earlier room can't end this link
    tryNumber++;
    peerInfos.clear();
    p2pConnection = ConnectionStatus::Searching;
    const Finally unlessLinked([link = Ref<OnlineLink>(this), wanted] {
        if (link && !link->IsConnected())
            link->GiveUp(wanted);
    });
    co_yield AskServer(wanted);
    if (opponentId != 0 && p2pConnection == ConnectionStatus::Searching)
        co_yield OpenLink();
    if (IsChecking() && !wanted.IsFriend() && wanted.type != MatchingType::BattleCheck)
        co_yield CheckPing();
    if (IsChecking())
        co_yield CheckVersion();
    if (IsChecking())
        p2pConnection = ConnectionStatus::Connected;
}

/// The server also hears of it when its answer is on the way: then the opponent needn't wait for this client. He may
/// have begun already: then only the link tells him.
void OnlineLink::GiveUp(const Wanted& wanted) {
    const bool hasFailed = p2pConnection == ConnectionStatus::Disconnected;
    SayFarewell();
    EndMatching();
    if (hasFailed || refusal != 0 || !ClientRequest::Instance())
        return;
    if (wanted.type == MatchingType::FriendHost) // it may still wait for its turn
        ClientRequest::Instance()->AbortRequest<AcceptFriendMatchResponse>();
    if (wanted.IsFriend())
        ClientRequest::CancelFriendMatch();
    else
        ClientRequest::CancelRankMatch();
}

ICommand OnlineLink::AskServer(const Wanted& wanted) {
    const auto isOver = [this, number = tryNumber] { // and the reply comes too late
        return number != tryNumber || p2pConnection != ConnectionStatus::Searching;
    };
    const auto take = Bound(this, [this, isOver](const auto& reply) {
        if (isOver() || reply.uid == ClientRequest::Instance()->UserId())
            return;
        opponentId = reply.uid;
        isControlling = IsControllingSide(reply);
    });
    const auto refuse = Bound(this, [this, isOver](const auto& reply) {
        if (!isOver())
            refusal = reply.resultStatus;
        return AfterRefusal::GoOn;
    });
    const auto listen =
        Bound(this, [this](const RecvPeerInfoResponse& info) { peerInfos[info.from] = info.opponentPeerInfo; });
    if (wanted.type == MatchingType::FriendHost)
        return ClientRequest::AcceptFriendMatch({.uid = wanted.guest}, take, refuse, listen);
    if (wanted.type == MatchingType::FriendGuest)
        return ClientRequest::RequestFriendMatch({.token = {wanted.token}}, take, refuse, listen);
    return ClientRequest::RequestRankMatch({.roomId = std::uint8_t(wanted.roomId)}, take, refuse, listen);
}

Routine OnlineLink::CreateFriendToken(CallbackOf<const std::string&> created) {
    const auto onGuest = Bound(this, [this](const FriendMatchRequestResponse& push) { OnGuest(push.uid); });
    const auto onLeft = Bound(this, [this](const FrinedMatchCanceledResponse& push) { OnCanceled(push.uid); });
    const auto token = std::make_shared<std::string>();
    const auto status = std::make_shared<std::int16_t>(0);
    const auto take = Free([token](const auto& reply) { *token = reply.token.value.Text(); });
    const auto refuse = Free([status](const auto& reply) {
        *status = reply.resultStatus;
        return AfterRefusal::GoOn;
    });
    co_yield ClientRequest::CreateFriendMatchToken(take, refuse, onGuest, onLeft);
    if (*status == HAS_TOKEN)
        co_yield ClientRequest::GetCurrentFriendMatchToken(take, refuse, onGuest, onLeft);
    else
        roomStageId = StageSetting::STATGE_RANDOM_ID;
    created(*token);
}

ICommand OnlineLink::DeliverFriendMatchToken(const std::vector<std::int64_t>& uids) const {
    return ClientRequest::DeliverFriendMatchToken(
        {.uids = uids}, {}, Free([](const DeliverFriendMatchTokenResponse&) { return AfterRefusal::GoOn; }));
}

ICommand OnlineLink::InvalidateFriendToken() {
    DenyGuests();
    return ClientRequest::InvalidateFriendMatchToken(
        {}, Free([](const InvalidateFriendMatchTokenResponse&) { return AfterRefusal::GoOn; }));
}

/// Else they would wait for an answer.
void OnlineLink::DenyGuests() {
    for (; !guests.empty(); guests.pop_front())
        ClientRequest::DenyFriendMatch({.uid = guests.front()});
}

void OnlineLink::OnGuest(std::int64_t uid) {
    if (std::ranges::find(guests, uid) == guests.end())
        guests.push_back(uid);
}

/// Through the server, which may say so of a friend who is fighting here, too.
void OnlineLink::OnCanceled(std::int64_t uid) {
    std::erase(guests, uid);
    if (!IsConnected())
        OnLeft(uid);
}

/// By himself, whatever this client did, so nobody need be asked.
void OnlineLink::OnLeft(std::int64_t uid) {
    if (uid == 0 || (uid != guest && uid != opponentId))
        return;
    guest = 0;
    leaver = uid;
    const bool wasConnected = IsConnected();
    EndMatching();
    if (wasConnected)
        Tell(ErrorType::IceLinkError, false, -1);
}
