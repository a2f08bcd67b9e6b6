#include "protocol/messages/social/ProfileMessages.hpp"

#include "protocol/messages/shop/HomeMessages.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Profile.hpp"
#include "standin/agent/Stamina.hpp"

namespace StandIn {

using namespace Zephyk::Api;

String10 PlayerId(std::int64_t uid) {
    std::string digits = std::to_string(uid % 10'000'000'000);
    return std::string(10 - digits.size(), '0') + digits;
}

namespace {

GetHomeInfoResponse GetHomeInfo(Player& player, const GetHomeInfoRequest&) {
    const Profile& profile = player.Get<Profile>();
    const Missions& missions = player.Get<Missions>();
    GetHomeInfoResponse reply;
    reply.userStatus = {.playerId = PlayerId(player.Uid()),
                        .playerName = profile.name,
                        .zlv = missions.Level(),
                        .assistPhraseId = profile.assistPhraseId,
                        .honorId = profile.honorId};
    reply.staminaInfo = player.Get<Stamina>().Info(player.Now());
    player.Get<Presents>().Count(reply.notificationStatus, player.Now());
    reply.stoneStatus = player.Get<Items>().stones;
    reply.homeRankingEventInfo.status = NO_RANKING_EVENT;
    return reply;
}

}

void AddProfileReplies(Replies& replies) {
    replies.On(GetHomeInfo);
    replies.On([](Player& player, const UpdateUserNameRequest& request) {
        player.Get<Profile>().name = request.playerName;
        return UpdateUserNameResponse();
    });
    replies.On([](Player& player, const UpdateAvatarRequest& request) {
        player.Get<Profile>().avatar = request.avatarStatus;
        return UpdateAvatarResponse();
    });
    replies.On([](Player& player, const GetAvatarRequest&) {
        GetAvatarResponse reply;
        reply.avatarStatus = player.Get<Profile>().avatar;
        return reply;
    });
    replies.On([](Player& player, const SetAssistPhraseRequest& request) {
        player.Get<Profile>().assistPhraseId = request.assistPhraseId;
        return SetAssistPhraseResponse();
    });
    replies.On([](Player& player, const SetHonorRequest& request) {
        player.Get<Profile>().honorId = request.honorId;
        return SetHonorResponse();
    });
}

}
