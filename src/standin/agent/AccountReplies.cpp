#include "protocol/messages/account/AccountMessages.hpp"

#include "protocol/messages/online/PeerMessages.hpp"
#include "standin/Presence.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Match.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Parties.hpp"
#include "standin/agent/Profile.hpp"
#include "standin/agent/Rewards.hpp"

namespace StandIn {

using namespace Zephyk::Api;

namespace {

std::int32_t Kind(SnsType type) {
    return static_cast<std::int32_t>(type);
}

/// Those of one kind that the player has.
void EraseLinks(Session& session, std::int32_t kind) {
    std::erase_if(session.world.outsideAccounts,
                  [&](const auto& link) { return link.first.first == kind && link.second == session.player->Uid(); });
}

/// Later links replace the player's earlier ones, but never that of another game, which might have no other.
template <class Reply>
Reply Link(Session& session, const OutsideAccount& account) {
    if (!session.player)
        throw Refusal{StatusCode::ERROR_API_ACCESS_DENIED};
    if (account.second.empty()) // the player would rely on a link that leads nowhere
        throw Refusal{StatusCode::ERROR_API_INVALID_PARAMETER};
    constexpr std::int16_t STILL_REGISTERED = 701;
    auto& links = session.world.outsideAccounts;
    if (const auto known = links.find(account); known != links.end() && known->second != session.player->Uid())
        throw Refusal{STILL_REGISTERED};
    const auto before = links;
    EraseLinks(session, account.first);
    links[account] = session.player->Uid();
    session.world.KeepOrUndo([&] { links = before; }); // without his device, he has nothing else
    return {};
}

template <class Reply>
Reply Unlink(Session& session, std::int32_t kind) {
    if (!session.player)
        throw Refusal{StatusCode::ERROR_API_ACCESS_DENIED};
    EraseLinks(session, kind);
    return {};
}

GetSnsListResponse GetSnsList(Session& session, const GetSnsListRequest&) {
    if (!session.player)
        throw Refusal{StatusCode::ERROR_API_ACCESS_DENIED};
    std::int32_t linked = 0;
    for (const auto& [account, uid] : session.world.outsideAccounts)
        if (uid == session.player->Uid())
            linked |= account.first == GAME_CENTER ? 8 : account.first == Kind(SnsType::Hvr) ? 16 : 1 << account.first;
    GetSnsListResponse reply;
    reply.snsListType = SnsListType(linked);
    return reply;
}

}

void AddAccountReplies(Replies& replies) {
    replies.On([](Session& session, const HelloRequest& request) {
        if (session.player)
            throw Refusal{StatusCode::ERROR_API_ACCESS_DENIED};
        Player& player = session.world.Redeem(request.guid.value);
        if (Session* const earlier = player.Get<Presence>().session)
            earlier->isReplaced = true;
        session.Greet(player);
        player.TakePushes(); // what came while the player was away is lost
        player.Get<Presence>() = {.session = &session, .postponed = {}};
        player.Get<Match>().EndSearch(); // his room stays open
        player.Get<UploadedPages>() = {};
        HelloResponse reply;
        reply.uid = player.Uid();
        return reply;
    });
    replies.On([](Player& player, const CreateUserRequest&) {
        if (std::exchange(player.Get<Profile>().isCreated, true))
            throw Refusal{StatusCode::ERROR_EXISTING_USER};
        player.Get<Profile>().name = "PLAYER"; // until he has a name
        for (PartyCharacterEquipmentInfo& member : player.Get<Parties>().Find(0).partyCharacters)
            member.characterId = Parties::NOBODY; // until he has put his first party together
        GiveFirstShards(player);
        return CreateUserResponse();
    });
    replies.On([](Player& player, const LoginUserRequest&) { // from who has been created before
        GiveFirstShards(player);                             // the servers may have forgotten him since
        return LoginUserResponse();
    });
    replies.On([](Player& player, const GetUserCodeRequest&) {
        GetUserCodeResponse reply;
        reply.playerId = PlayerId(player.Uid());
        reply.friendCode = FriendCode(player.Uid());
        return reply;
    });
    replies.On([](Session& session, const RegisterSnsIdRequest& request) {
        if (request.snsT < SnsType::Facebook || request.snsT > SnsType::Hvr)
            throw Refusal{StatusCode::ERROR_API_INVALID_PARAMETER};
        return Link<RegisterSnsIdResponse>(session, Identify(Kind(request.snsT), request.token.value.Text()));
    });
    replies.On([](Session& session, const RegisterGameCenterIdRequest& request) {
        return Link<RegisterGameCenterIdResponse>(session, {GAME_CENTER, request.gameCenterId.value.Text()});
    });
    replies.On([](Session& session, const RegisterHvrIdRequest& request) {
        return Link<RegisterHvrIdResponse>(session, Identify(Kind(SnsType::Hvr), request.code.value.Text()));
    });
    replies.On([](Session& session, const UnregisterSnsIdRequest& request) {
        return Unlink<UnregisterSnsIdResponse>(session, Kind(request.snsT));
    });
    replies.On([](Session& session, const UnregisterGameCenterIdRequest&) {
        return Unlink<UnregisterGameCenterIdResponse>(session, GAME_CENTER);
    });
    replies.On([](Session& session, const UnregisterHvrIdRequest&) {
        return Unlink<UnregisterHvrIdResponse>(session, Kind(SnsType::Hvr));
    });
    replies.On(GetSnsList);
}

}
