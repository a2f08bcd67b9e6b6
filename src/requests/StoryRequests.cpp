#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/math/CappedSum.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/story/StaminaMessages.hpp"
#include "protocol/messages/story/StoryBattleMessages.hpp"
#include "requests/ApiCalls.hpp"
#include "requests/SaveSteps.hpp"
#include "shell/platform/QvLocalPush.hpp"

using namespace Zephyk::Api;
using master::ItemCategory;

ICommand ApiCalls::GetStoryModeStatusAll() {
    return PagedApiCall<GetStoryModeStatusRequest, GetStoryModeStatusResponse>()();
}

ICommand ApiCalls::GetTrainCategoryInfoAll() {
    return PagedApiCall<GetTrainCategoryInfoRequest, GetTrainCategoryInfoResponse>()();
}

ICommand ApiCalls::GetTrainBattleInfoAll() {
    return PagedApiCall<GetTrainBattleInfoRequest, GetTrainBattleInfoResponse>()();
}

Routine ApiCalls::GetStoryAll() {
    co_yield GetStoryModeStatusAll();
    co_yield GetTrainCategoryInfoAll();
    co_yield GetTrainBattleInfoAll();
}

namespace {

void ForgetBattle() {
    Saved::Story& record = Saves().storyData;
    record.ClearResumeBattleInfo();
    record.Save();
}

}

/// The device remembers the battle until its result is told.
ICommand ApiCalls::PlayStoryBattle(const PlayStoryBattleRequest& request, bool isPlayDemo, std::int32_t itemId,
                                   OnSucceeded<PlayStoryBattleResponse> onSucceeded,
                                   OnFailure<PlayStoryBattleResponse> onFailure) {
    const auto remember = [=](const PlayStoryBattleResponse& reply) {
        Saved::Story& record = Saves().storyData;
        record.SetResumeBattleInfo(request, reply, isPlayDemo, itemId);
        record.Save();
    };
    return ApiCall<PlayStoryBattleRequest, PlayStoryBattleResponse, STORY>()(
        request, SaveFirst(remember, std::move(onSucceeded)), std::move(onFailure));
}

ICommand ApiCalls::CheckBattleSession(CheckBattleSessionRequest request,
                                      OnSucceeded<CheckBattleSessionResponse> onSucceeded,
                                      OnFailure<CheckBattleSessionResponse> onFailure) {
    request.battleType = 1; // a story battle: the server knows no other kind here
    return ApiCall<CheckBattleSessionRequest, CheckBattleSessionResponse>()(request, std::move(onSucceeded),
                                                                            std::move(onFailure));
}

namespace {

/// What a training was paid with.
template <class Request, class Reply>
void Pay(UserData& player, const Request& request, const Reply& reply) {
    if (request.isUseStone)
        player.item.UpdateStones(reply.stoneTotalCount);
    else if (request.isUseItem)
        SetCount(reply.item.itemType, reply.item.itemId, reply.item.itemNum);
}

void SaveResult(UserData& player, const GetResultStoryBattleResponse& reply) {
    ForgetBattle();
    CheckMissions();
    player.storyData.UpdateMasterInfo(reply.storyModeStatus);
    constexpr const char* TAG = ItemParameter::TAG_STORY_REWARD;
    ItemParameter& items = *UserDataRoot::Instance()->itemParameter;
    items.ResetItemInsList(TAG);
    const auto note = [&items](const auto& rewards) {
        for (const auto& reward : rewards)
            items.UpdateItemInsList(TAG, reward);
    };
    note(reply.storyBattleFirstReward);
    note(reply.storyBattleBasicReward);
    for (const FriendshipPointStatus& friendship : reply.friendshipPoint)
        note(friendship.reawrds);
    note(reply.challengeClearReward);
    note(reply.challengeCompleteReward);
    player.item.UpdateZeny(CappedSum(reply.zenyGainInfo.zeny, reply.zenyGainInfo.zenyEffect));
    player.item.UpdateVzpt(CappedSum(reply.vzptGainInfo.vzpt, reply.vzptGainInfo.vzptEffect));
    player.unit.UpdateUnitFriendshipPoint(reply.friendshipPoint);
    player.unit.UpdateUnitExp(reply.experienceInfoList);
}

void SaveRecovery(UserData& player, const RecoverStaminaRequest& request, const RecoverStaminaResponse& reply) {
    player.item.UpdateStones(reply.stoneTotalCount);
    player.common.stamina.UpdateStamina(reply);
    QvLocalPush::Instance()->RegisterFullStamina();
    if (request.useItemId < 0)
        return;
    const std::int32_t owned = player.item.GetOtherItemNum(ItemCategory::STAMINA_RECOVER, request.useItemId);
    ItemParameter::UpdateItem(ItemCategory::STAMINA_RECOVER, request.useItemId, owned - request.useItemCount);
}

}

void AddStorySteps(SaveSteps& steps) {
    steps.On([](UserData& player, const GetStoryModeStatusRequest& request, const GetStoryModeStatusResponse& reply) {
        if (request.page == 1)
            player.storyData.masterInfo.clear();
        player.storyData.UpdateMasterInfo(reply);
    });
    steps.On(
        [](UserData& player, const GetTrainCategoryInfoRequest& request, const GetTrainCategoryInfoResponse& reply) {
            if (request.page == 1)
                player.storyData.trainGroupInfo.clear();
            player.storyData.UpdateTrainGroupInfo(reply);
        });
    steps.On([](UserData& player, const GetTrainBattleInfoRequest& request, const GetTrainBattleInfoResponse& reply) {
        if (request.page == 1)
            player.storyData.trainInfo.clear();
        player.storyData.UpdateTrainInfo(reply);
    });

    steps.On([](UserData& player, const PlayStoryBattleRequest& request, const PlayStoryBattleResponse& reply) {
        player.common.stamina.recoveryTime = reply.staminaFullDatetime;
        if (request.useSkipTicket > 0)
            ItemParameter::UpdateItem(ItemCategory::SKIP_TICKET, 0, reply.afterSkipTicketCount);
        if (reply.afterSpecialItemCount >= 0)
            ItemParameter::UpdateItem(ItemCategory::EVENT_SPECIAL_ITEM, request.specialItemId,
                                      reply.afterSpecialItemCount);
        player.storyData.UpdateTrainInfo(reply.trainBattleInfo);
        UserDataRoot::Instance()->sessionInfo = reply.sessionInfo;
        QvLocalPush::Instance()->RegisterFullStamina();
    });
    steps.On([](UserData&, const CheckBattleSessionResponse& reply) { // the server may have given the battle up
        if (reply.checkResult != 1)
            ForgetBattle();
    });
    steps.On(SaveResult);

    steps.On(SaveRecovery);
    steps.On([](UserData& player, const OpenStoryBattleRequest& request, const OpenStoryBattleResponse& reply) {
        player.storyData.UpdateTrainGroupInfo(reply.trainCategoryInfo);
        Pay(player, request, reply);
    });
    steps.On([](UserData& player, const RecoverStoryBattleRequest& request, const RecoverStoryBattleResponse& reply) {
        player.storyData.UpdateTrainInfo(reply.trainBattleInfo);
        Pay(player, request, reply);
    });
}
