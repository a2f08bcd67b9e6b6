#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/math/CappedSum.hpp"
#include "requests/ApiCalls.hpp"
#include "requests/MissionManager.hpp"
#include "requests/SaveSteps.hpp"
#include "shell/chrome/GeneralRoot.hpp"

#include <tuple>

using namespace Zephyk::Api;

/// A caller that checks no missions here also takes back what was to be checked.
ICommand ApiCalls::RatingTopInfo(bool isMissionCompleteCheckDirty, OnSucceeded<RatingTopInfoResponse> onSucceeded,
                                 OnFailure<RatingTopInfoResponse> onFailure) {
    const auto mark = [=](const RatingTopInfoResponse&) {
        GeneralRoot::Instance()->GetMissionManager()->isMissionCompleteCheckDirty = isMissionCompleteCheckDirty;
    };
    return ApiCall<RatingTopInfoRequest, RatingTopInfoResponse, RATING>()(SaveFirst(mark, std::move(onSucceeded)),
                                                                          std::move(onFailure));
}

ICommand ApiCalls::PlayFriendBattle(const PlayFriendBattleRequest& request, Mirror::FriendBattleType friendBattleType,
                                    OnSucceeded<PlayFriendBattleResponse> onSucceeded,
                                    OnFailure<PlayFriendBattleResponse> onFailure) {
    const auto remember = [=](const PlayFriendBattleResponse&) {
        Player().onlineData.SetBattleInfoUser(request, friendBattleType);
    };
    return ApiCall<PlayFriendBattleRequest, PlayFriendBattleResponse>()(
        request, SaveFirst(remember, std::move(onSucceeded)), std::move(onFailure));
}

namespace {

void SaveRatingResult(UserData& player, const GetResultRatingBattleRequest& request,
                      const GetResultRatingBattleResponse& reply) {
    Saved::Online& record = Saves().onlineData;
    const bool mayBeBooked = record.MayBeBooked();
    record.AddResult(std::uint8_t(request.battleResult));
    record.ClearSession();
    record.Save();
    CheckMissions();
    std::vector<RewardResult> rewards = reply.ratingBattleBasicReward;
    for (const FirstRankUpReward& rank : reply.firstRankUpRewardList)
        rewards.insert(rewards.end(), rank.rewards.begin(), rank.rewards.end());
    for (const FriendshipPointStatus& friendship : reply.friendshipPoint)
        rewards.insert(rewards.end(), friendship.reawrds.begin(), friendship.reawrds.end());
    NoteGains(ItemParameter::TAG_RATING_BATTLE_REWARD, rewards);
    std::vector<FriendshipPointStatus> friendships = reply.friendshipPoint;
    if (!mayBeBooked) {
        player.item.UpdateZeny(CappedSum(reply.zenyGainInfo.zeny, reply.zenyGainInfo.zenyEffect));
    } else { // the server may only repeat what it said then
        ApiCalls::GetUserItemAndPoint();
        std::erase_if(friendships, [&player](const FriendshipPointStatus& old) {
            const auto unit = player.unit.GetUnit(old.characterId);
            return unit && std::tuple(old.lapNum, old.level, old.point) <
                               std::tuple(unit->friendshipLap, unit->friendshipLevel, unit->friendshipPoint);
        });
    }
    player.RemoveApiRequest(GetOnlineBattleHistoryRequest::CmdId);
    player.common.UpdateRatingParam(reply);
    player.unit.UpdateUnitFriendshipPoint(friendships);
}

}

void AddRatingSteps(SaveSteps& steps) {
    steps.On([](UserData& player, const RatingTopInfoResponse& reply) {
        player.common.UpdateRatingParam(reply);
        player.onlineData.topInfo = reply;
        UserDataRoot::Instance()->runState.areRatedBattlesClosed = false;
        player.onlineData.UpdateOnlineStaminaInfo(reply.onlineStaminaInfo);
    });
    steps.On([](UserData& player, const RecoverOnlineStaminaResponse& reply) {
        player.onlineData.UpdateOnlineStaminaInfo(reply.onlineStaminaInfo);
    });
    steps.On([](UserData& player, const GetOnlineBattleHistoryResponse& reply) {
        player.history.battleHistories = reply.OnlineBattleHistoryList;
    });

    steps.On([](UserData&, const GetRatingBattleInfoResponse& reply) {
        UserDataRoot::Instance()->sessionInfo = reply.sessionInfo;
    });
    steps.On([](UserData& player, const PlayRatingBattleRequest& request, const PlayRatingBattleResponse& reply) {
        player.onlineData.SetBattleInfoUser(request);
        player.onlineData.UpdateOnlineStaminaInfo(reply.onlineStaminaInfo);
    });
    steps.On(SaveRatingResult);

    steps.On([](UserData&, const PlayFriendBattleResponse& reply) {
        UserDataRoot::Instance()->sessionInfo = reply.sessionInfo;
    });
    steps.On([](UserData& player, const GetResultFriendBattleResponse&) {
        Saved::Friend& record = Saves().friendData;
        record.SetSessionKey("");
        record.Save();
        player.RemoveApiRequest(GetOnlineBattleHistoryRequest::CmdId);
    });
}
