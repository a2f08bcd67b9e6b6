#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "protocol/messages/account/AccountMessages.hpp"
#include "requests/ClientRequest.hpp"
#include "requests/DeviceCodes.hpp"
#include "requests/SaveSteps.hpp"

using namespace Zephyk::Api;

ICommand ApiCalls::CreateUser(OnSucceeded<CreateUserResponse> onSucceeded, OnFailure<CreateUserResponse> onFailure) {
    // Also done when an earlier reply was lost: the account is this device's own.
    constexpr RequestFlags CREATION{.successStatus = StatusCode::ERROR_EXISTING_USER};
    return ApiCall<CreateUserRequest, CreateUserResponse, CREATION>()(DeviceCodes::Describe<CreateUserRequest>(),
                                                                      std::move(onSucceeded), std::move(onFailure));
}

void AddAccountSteps(SaveSteps& steps) {
    steps.On([](UserData&, const CreateUserResponse&) { // whose id the greeting told
        Saves().userData.UpdateUid(ClientRequest::Instance()->UserId());
    });
    steps.On([](UserData&, const GetUserCodeResponse& reply) {
        Saves().userData.UpdateUserCode(reply.playerId.Text(), reply.friendCode.Text());
    });
    steps.On([](UserData& player, const SetOptionsRequest& request, const SetOptionsResponse&) {
        player.common.UpdateLanguage(request.userSetting);
    });
    steps.On(
        [](UserData& player, const GetOptionsResponse& reply) { player.common.UpdateLanguage(reply.userSetting); });
    steps.On([](UserData& player, const GetLatestAttentionVersionResponse& reply) {
        player.latestAttentionVersion.UpdateLatestAttentionVersionData(reply);
    });
    steps.On([](UserData& player, const CheckNewDayResponse& reply) {
        std::vector<RewardResult> beginner, comeback;
        for (const FirstLoginBonusItem& day : reply.firstLoginBonusItemList)
            beginner.push_back(day.loginBonusItem);
        for (const ComebackLoginBonusItem& day : reply.comebackLoginBonusItemList)
            comeback.insert(comeback.end(), day.loginBonusItemList.begin(), day.loginBonusItemList.end());
        NoteGains(ItemParameter::TAG_LOGIN_BOUNUS_BEGINER, beginner);
        NoteGains(ItemParameter::TAG_LOGIN_BOUNUS_COMEBACK, comeback);
        player.login.UpdateNewDayResponse(reply);
        CheckMissions(); // some ask no more than to turn up
    });
}
