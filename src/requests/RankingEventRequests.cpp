#include "data/ItemParameter.hpp"
#include "data/player/UserData.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "requests/SaveSteps.hpp"

using namespace Zephyk::Api;

void AddRankingEventSteps(SaveSteps& steps) {
    steps.On([](UserData& player, const GetRankingEventInfoResponse& reply) {
        const RankingEventInfo& info = reply.rankingEventInfo;
        Mirror::RankEvent& event = player.rankEventData;
        event.Update(info);
        event.groupId = info.rankingEventGroupId;
        event.dailyRank = info.dailyRank;
        event.dailyPercent = info.dailyPercent;
        event.dailyRankUpdatedAt = info.dailyRankUpdatedAt;
        event.totalRankRewardReceivableFlg = info.totalRankRewardReceivableFlg;
        event.dailyRankRewardReceivableFlg = info.dailyRankRewardReceivableFlg;
    });
    steps.On([](UserData& player, const GetRankingEventRankingInfoResponse& reply) {
        player.rankEventData.status = reply.eventStatus;
    });
    steps.On([](UserData&, const GetRankingEventTotalScoreRewardResponse& reply) {
        NoteGains(ItemParameter::TAG_MISSION_REWARD, reply.gainedRewardItemList);
    });
    steps.On([](UserData&, const GetRankingEventRankingRewardResponse& reply) {
        NoteGains(ItemParameter::TAG_MISSION_REWARD, reply.gainedRewardItemList);
    });
}
