#include "standin/Periods.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Rating.hpp"
#include "standin/agent/Rewards.hpp"

#include <algorithm>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

constexpr std::int64_t POINT = Rating::HEALING_SECONDS * 1000;

}

std::int16_t Rating::RankOf(std::int32_t points) {
    const std::vector<DesignRow> ranks = DesignTable("RatingGroup", "rating_battle_rank");
    return static_cast<std::int16_t>(
        std::ranges::count_if(ranks, [points](const DesignRow& rank) { return rank["rank_up_point"] <= points; }));
}

std::int16_t Rating::CurrentSeason(std::int64_t now) {
    const std::vector<DesignRow> seasons = DesignTable("RatingGroup", "rating_battle_season");
    return static_cast<std::int16_t>(
        std::ranges::count_if(seasons, [now](const DesignRow& season) { return TimeIn(season, "begin_date") <= now; }));
}

OnlineStaminaInfo Rating::Stamina(std::int64_t now) const {
    const std::int64_t left = std::max<std::int64_t>(fullAt - now, 0), missing = (left + POINT - 1) / POINT;
    return {.currentStamina = static_cast<std::int16_t>(MAX_STAMINA - missing),
            .maxStamina = MAX_STAMINA,
            .healingInterval = HEALING_SECONDS,
            .nextHealingTime = missing > 0 ? fullAt - (missing - 1) * POINT : 0,
            .maxHealingTime = fullAt};
}

namespace {

RatingTopInfoResponse GetTopInfo(Player& player, const RatingTopInfoRequest&) {
    const std::int16_t seasonId = Rating::CurrentSeason(player.Now());
    const DesignRow season = FindDesign("RatingGroup", "rating_battle_season", "season_id", seasonId);
    const Rating& rating = player.Get<Rating>();
    RatingTopInfoResponse reply;
    reply.seasonEnableFlag = 1;
    reply.seasonNameId = static_cast<std::int16_t>(season["season_name_id"]);
    reply.seasonId = seasonId;
    reply.prevSeasonId = static_cast<std::int16_t>(reply.seasonId - 1);
    reply.beginDate = TimeIn(season, "begin_date");
    reply.endDate = TimeIn(season, "end_date");
    reply.rp = rating.points;
    reply.rank = Rating::RankOf(rating.points);
    reply.bestRp = rating.bestPoints;
    reply.bestRank = Rating::RankOf(rating.bestPoints);
    reply.onlineStaminaInfo = rating.Stamina(player.Now());
    reply.winningStreakNum = rating.streak;
    reply.bestWinningStreakNum = rating.bestStreak;
    return reply;
}

GetRatingBattleInfoResponse Prepare(Player& player, const GetRatingBattleInfoRequest&) {
    Rating& rating = player.Get<Rating>();
    rating.battle = {.sessionKey = "r" + std::to_string(player.Now()), .opponent = {}};
    GetRatingBattleInfoResponse reply;
    reply.sessionInfo.sessionKey.value = rating.battle.sessionKey;
    reply.rp = rating.points;
    reply.streakNum = rating.streak;
    return reply;
}

/// What the history will tell.
template <class Request>
OnlineBattleHistory Describe(const Request& request, OnlineBattleType type, std::int64_t now) {
    OnlineBattleHistory battle{.battleType = static_cast<std::int16_t>(type),
                               .enemyUserId = request.enemyUid,
                               .battleStartDate = now,
                               .enemyCharacterList = request.enemyCharacterList};
    if (!request.enemyCharacterList.empty())
        battle.enemyCharacterId = request.enemyCharacterList.front().characterId;
    for (const std::int16_t id : request.myCharacterIdList)
        battle.myCharacterList.push_back({.characterId = id});
    return battle;
}

PlayRatingBattleResponse Play(Player& player, const PlayRatingBattleRequest& request) {
    Rating& rating = player.Get<Rating>();
    if (rating.battle.sessionKey.empty() || rating.battle.sessionKey != request.sessionInfo.sessionKey.value.Text())
        throw Refusal{StatusCode::ERROR_RATING_SESSION_KEY_DISCORDANCE};
    if (rating.Stamina(player.Now()).currentStamina < 1)
        throw Refusal{StatusCode::ERROR_LACK_OF_ONLINE_STAMINA};
    rating.fullAt = std::max(rating.fullAt, player.Now()) + POINT;
    rating.battle.opponent = Describe(request, OnlineBattleType::Rating, player.Now());
    rating.battle.opponent.enemyPlayerName = request.enemyName;
    rating.battle.opponent.enemyPlayerRank = request.enemyRank;
    PlayRatingBattleResponse reply;
    reply.onlineStaminaInfo = rating.Stamina(player.Now());
    return reply;
}

PlayFriendBattleResponse PlayWithFriend(Player& player, const PlayFriendBattleRequest& request) {
    Rating& rating = player.Get<Rating>();
    rating.battle = {"f" + std::to_string(player.Now()), Describe(request, OnlineBattleType::Friend, player.Now())};
    PlayFriendBattleResponse reply;
    reply.sessionInfo.sessionKey.value = rating.battle.sessionKey;
    return reply;
}

/// A battle ends once.
template <class Request>
void End(Player& player, const Request& request, std::int32_t gain) {
    constexpr std::size_t MOST = 20;
    Rating& rating = player.Get<Rating>();
    if (rating.battle.sessionKey.empty() || rating.battle.sessionKey != request.sessionInfo.sessionKey.value.Text())
        throw Refusal{StatusCode::ERROR_RATING_SESSION_KEY_DISCORDANCE};
    OnlineBattleHistory battle = std::exchange(rating.battle, {}).opponent;
    battle.userOnlineBattleId = rating.history.empty() ? 1 : rating.history.front().userOnlineBattleId + 1;
    battle.battleResult = static_cast<std::int16_t>(request.battleResult);
    battle.rpDelta = gain;
    rating.history.insert(rating.history.begin(), battle);
    rating.history.resize(std::min(rating.history.size(), MOST));
    UploadedPages::CountFor(player, request.missionUploadPageCnt);
}

GetResultRatingBattleResponse TakeResult(Player& player, const GetResultRatingBattleRequest& request) {
    constexpr std::int32_t WON = 30, LOST = -15, PRIZE = 1'000;
    constexpr auto MATERIAL = static_cast<std::int16_t>(ItemCategory::GenericMaterial);
    Rating& rating = player.Get<Rating>();
    const bool isWon = request.battleResult == BattleResultForZephykApi::Win;
    const bool isLost = request.battleResult != BattleResultForZephykApi::Draw && !isWon;
    const std::int32_t gain = std::max(isWon ? WON : isLost ? LOST : 0, -rating.points);
    End(player, request, gain);
    rating.wins += isWon;

    GetResultRatingBattleResponse reply;
    const std::int16_t rankBefore = Rating::RankOf(rating.points);
    reply.totalGainPoint = reply.baseResultPoint = gain;
    reply.afterRate = rating.points += gain;
    reply.afterRank = Rating::RankOf(rating.points);
    reply.rankDelta = static_cast<std::int16_t>(reply.afterRank - rankBefore);
    rating.bestPoints = std::max(rating.bestPoints, rating.points);
    reply.streakNum = rating.streak = static_cast<std::int16_t>(isWon ? rating.streak + 1 : isLost ? 0 : rating.streak);
    rating.bestStreak = std::max(rating.bestStreak, rating.streak);
    Items& items = player.Get<Items>();
    if (isWon) {
        items.zeny += PRIZE;
        reply.ratingBattleBasicReward.push_back(Give(player, {MATERIAL, 1, 1}));
    }
    reply.zenyGainInfo.zeny = items.zeny; // what the player has now
    Missions::Of(player).Count(MissionCondition::RatedBattles, 1, -1);
    return reply;
}

/// For a stone, or for an item.
RecoverOnlineStaminaResponse Recover(Player& player, const RecoverOnlineStaminaRequest& request) {
    constexpr auto STONE = static_cast<std::int16_t>(ItemCategory::Stone);
    Rating& rating = player.Get<Rating>();
    if (rating.fullAt <= player.Now())
        throw Refusal{StatusCode::ERROR_ONLINE_STAMINA_IS_FULL};
    RecoverOnlineStaminaResponse reply;
    if (request.isUseStone)
        Pay(player, {STONE, 0, 1});
    else
        reply.userItem = {request.useItemId,
                          player.Get<Items>().Take(ItemCategory::OnlineStaminaRecover, {request.useItemId, 1})};
    rating.fullAt = 0;
    reply.stoneTotalCount = player.Get<Items>().StoneCount();
    reply.onlineStaminaInfo = rating.Stamina(player.Now());
    return reply;
}

/// One report for each battle against a player.
AlertUserResponse Report(Player& player, const AlertUserRequest& request) {
    std::vector<OnlineBattleHistory>& history = player.Get<Rating>().history;
    const auto battle =
        std::ranges::find(history, request.userOnlineBattleId, &OnlineBattleHistory::userOnlineBattleId);
    if (battle == history.end())
        throw Refusal{StatusCode::ERROR_ALERT_NO_HISTORY};
    if (std::exchange(battle->alerted, 1) != 0)
        throw Refusal{StatusCode::ERROR_ALREADY_ALERTED};
    return {};
}

}

void AddRatingReplies(Replies& replies) {
    replies.On(GetTopInfo);
    replies.On(Prepare);
    replies.On(Play);
    replies.On(TakeResult);
    replies.On(PlayWithFriend);
    replies.On([](Player& player, const GetResultFriendBattleRequest& request) {
        End(player, request, 0);
        return GetResultFriendBattleResponse();
    });
    replies.On([](Player& player, const GetFriendBattleInfoRequest&) {
        const Rating& rating = player.Get<Rating>();
        GetFriendBattleInfoResponse reply;
        reply.rp = rating.points;
        reply.rank = Rating::RankOf(rating.points);
        reply.bestRp = rating.bestPoints;
        reply.bestRank = Rating::RankOf(rating.bestPoints);
        return reply;
    });
    replies.On([](Player& player, const GetOnlineBattleHistoryRequest&) {
        GetOnlineBattleHistoryResponse reply;
        reply.OnlineBattleHistoryList = player.Get<Rating>().history;
        return reply;
    });
    replies.On(Recover);
    replies.On(Report);
}

}
