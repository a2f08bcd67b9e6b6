#include "data/player/Events.hpp"

#include "protocol/messages/story/RankingEventMessages.hpp"

void Mirror::RankEvent::Update(const Zephyk::Api::RankingEventInfo& info) {
    status = info.status;
    totalScore = info.totalScore;
    dailyScore = info.dailyScore;
    bestScore = info.bestScore;
    dailyBestScore = info.dailyBestScore;
    exPoint = info.exPt;
    totalRank = info.totalRank;
    totalPercent = info.totalPercent;
    totalRankUpdatedAt = info.totalRankUpdatedAt;
}
