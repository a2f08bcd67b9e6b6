#include "standin/login/LoginReplies.hpp"

#include "protocol/login/LoginMessages.hpp"
#include "standin/agent/Profile.hpp"

namespace StandIn {

using namespace Zephyk::Login::Api;

namespace {

/// Where the player said to live at the last login.
struct Residence {
    String2 region, language;
    FIELDS(region, language)
};

RequestLoginResponse LogIn(Session& session, const RequestLoginRequest& request) {
    Player& player = session.world.LogIn(request.Guid.value, request.Key.value);
    player.Get<Residence>() = {request.RegionId, request.LanguageId};
    RequestLoginResponse reply;
    reply.Uid = player.Uid();
    reply.AgentEndPoint = session.world.agentEndPoint;
    reply.Token = session.world.IssueToken(player);
    return reply;
}

/// From here on, the connection acts for the player whom the outside account belongs to.
Player& Find(Session& session, const OutsideAccount& account) {
    const auto found = session.world.outsideAccounts.find(account);
    if (found == session.world.outsideAccounts.end())
        throw Refusal{LoginStatus::NOT_FOUND};
    session.Greet(session.world.GetPlayer(found->second));
    return *session.player;
}

template <class Request>
Player& FindWithProof(Session& session, const Request& request) {
    return Find(session, Identify(static_cast<std::int32_t>(request.SnsT), request.Token.value.Text()));
}

RequestLoginIdWithSnsIdResponse GetLoginId(Session& session, const RequestLoginIdWithSnsIdRequest& request) {
    Player& player = FindWithProof(session, request);
    RequestLoginIdWithSnsIdResponse reply;
    for (const auto& [guid, account] : session.world.accounts)
        if (account.uid == player.Uid()) {
            reply.Guid = guid;
            reply.Key = account.key;
        }
    reply.RegionId = player.Get<Residence>().region;
    reply.LanguageId = player.Get<Residence>().language;
    return reply;
}

template <class Reply>
Reply Describe(Player& player) {
    Reply reply;
    reply.PlayerId = PlayerId(player.Uid());
    reply.PlayerName = player.Get<Profile>().name;
    return reply;
}

/// A new name and key for the player that the connection looked up.
RequestLoginIdResponse Rename(Session& session, const RequestLoginIdRequest& request) {
    if (!session.player)
        throw Refusal{LoginStatus::AUTHORIZATION_FAILURE};
    session.world.Rename(*session.player, request.NewGuid.value, request.NewKey.value);
    session.Greet(*session.player); // this device is the new one
    const Residence& residence = session.player->Get<Residence>();
    RequestLoginIdResponse reply;
    reply.Uid = session.player->Uid();
    reply.RegionId = residence.region;
    reply.LanguageId = residence.language;
    return reply;
}

}

const Replies& LoginReplies() {
    static const Replies table = [] {
        Replies replies(LoginMessages());
        replies.AddEmpty(AllLoginMessages());
        replies.On(LogIn);
        replies.On(GetLoginId);
        replies.On([](Session& session, const RequestUserInfoWithSnsIdRequest& request) {
            return Describe<RequestUserInfoWithSnsIdResponse>(FindWithProof(session, request));
        });
        replies.On([](Session& session, const RequestUserInfoWithGameCenterIdRequest& request) {
            return Describe<RequestUserInfoWithGameCenterIdResponse>(
                Find(session, {GAME_CENTER, request.GameCenterId.value.Text()}));
        });
        replies.On(Rename);
        return replies;
    }();
    return table;
}

}
