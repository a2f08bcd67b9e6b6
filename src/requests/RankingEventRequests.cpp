#include "data/ItemParameter.hpp"
#include "data/player/UserData.hpp"
#include "protocol/messages/story/RankingEventMessages.hpp"
#include "requests/SaveSteps.hpp"

using namespace Zephyk::Api;

void AddRankingEventSteps(SaveSteps& steps) {
    steps.On([](UserData& player, const GetRankingEventInfoResponse& reply) {
        const RankingEventInfo& info = reply.rankingEventInfo;
        Mirror::RankEvent& event = player.rankEventData;
        event.groupId = info.rankingEventGroupId;
        event.status = info.status;
        event.totalScore = info.totalScore;
        event.dailyScore = info.dailyScore;
        event.bestScore = info.bestScore;
        event.dailyBestScore = info.dailyBestScore;
        event.exPoint = info.exPt;
        event.totalRank = info.totalRank;
        event.totalPercent = info.totalPercent;
        event.totalRankUpdatedAt = info.totalRankUpdatedAt;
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
