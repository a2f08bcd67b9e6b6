#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "protocol/messages/shop/HomeMessages.hpp"
#include "protocol/messages/social/FriendMessages.hpp"
#include "protocol/messages/social/PresentMessages.hpp"
#include "protocol/messages/social/ProfileMessages.hpp"
#include "requests/ApiCalls.hpp"
#include "requests/SaveSteps.hpp"

using namespace Zephyk::Api;

ICommand ApiCalls::GetHomeInfo(OnSucceeded<GetHomeInfoResponse> onSucceeded, OnFailure<GetHomeInfoResponse> onFailure,
                               bool isForce) {
    if (!isForce && !Player().isUpdateRequestTime(GetHomeInfoRequest::CmdId))
        return {};
    return ApiCall<GetHomeInfoRequest, GetHomeInfoResponse>()(std::move(onSucceeded), std::move(onFailure));
}

/// Home, presents, profile and friends.
void AddProfileSteps(SaveSteps& steps) {
    steps.On([](UserData& player, const GetNotificationStatusResponse& reply) {
        player.notification.UpdateData(reply.notificationStatus);
    });
    steps.On([](UserData&, const ReceivePresentBoxResponse&) { CheckMissions(); });
    steps.On([](UserData& player, const UpdateUserNameRequest& request, const UpdateUserNameResponse&) {
        player.common.UpdateName(request.playerName.Text());
    });
    steps.On([](UserData& player, const GetAvatarResponse& reply) {
        player.unit.avatarInfo.UpdateStyle(reply.avatarStatus);
    });

    steps.On([](UserData&, const SendFriendRequestResponse&) { CheckMissions(); });
    steps.On([](UserData&, const ApproveFriendRequestResponse&) { CheckMissions(); });
    steps.On([](UserData& player, const DissolveFriendRequest& request, const DissolveFriendResponse&) {
        player.friends.RemoveFriend(request.otherUserId);
    });
    steps.On([](UserData& player, const GetFriendListResponse& reply) {
        player.friends.SetFriendList(reply.friendList);
        CheckMissions();
    });
}
