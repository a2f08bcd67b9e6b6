#include "engine/format/DateTime.hpp"
#include "engine/format/Format.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Friendship.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Parties.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Promotion.hpp"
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

OnlineStaminaInfo Rating::Stamina(std::int64_t now) const {
    const std::int64_t left = std::max<std::int64_t>(fullAt - now, 0);
    const std::int64_t missing = std::min<std::int64_t>((left + POINT - 1) / POINT, MAX_STAMINA);
    return {.currentStamina = static_cast<std::int16_t>(MAX_STAMINA - missing),
            .maxStamina = MAX_STAMINA,
            .healingInterval = HEALING_SECONDS,
            .nextHealingTime = missing > 0 ? fullAt - (missing - 1) * POINT : 0,
            .maxHealingTime = fullAt};
}

void Rating::GiveStaminaBack() {
    if (!battle.sessionKey.empty() && !std::exchange(battle.isGivenBack, true))
        fullAt -= POINT;
}

std::int32_t Rating::GainFor(BattleResultForZephykApi result, bool isGhost) {
    using enum BattleResultForZephykApi;
    return result == Draw ? 0 : result == Win ? (isGhost ? 20 : 30) : (isGhost ? -10 : -15);
}

namespace {

void CheckParty(Player& player, std::uint8_t partyId) {
    if (std::ranges::all_of(player.Get<Parties>().Find(partyId).partyCharacters,
                            [](const auto& member) { return member.characterId == Parties::NOBODY; }))
        throw Refusal{StatusCode::ERROR_RATING_NO_PARTY_CHARA_USE};
}

GetRatingBattleInfoResponse Prepare(Player& player, const GetRatingBattleInfoRequest& request) {
    const std::int16_t season = Rating::CurrentSeason(player.Now());
    if (player.Now() >= FindDesign("RatingGroup", "rating_battle_season", "season_id", season).Time("end_date"))
        throw Refusal{StatusCode::ERROR_RATING_NO_CURRENT_SEASON};
    CheckParty(player, request.partyId);
    Rating& rating = player.Get<Rating>();
    rating.offeredKey = "r" + std::to_string(player.Now());
    GetRatingBattleInfoResponse reply;
    reply.sessionInfo.sessionKey.value = rating.offeredKey;
    reply.rp = rating.points;
    reply.streakNum = rating.streak;
    return reply;
}

/// The same for both players, who send the same seed.
std::string SharedId(std::int64_t battleSeed, std::int64_t uid, std::int64_t enemyUid) {
    constexpr std::uint64_t IDS = 100'000'000, PRIME = 1'000'003;
    const std::uint64_t players = std::uint64_t(uid) + std::uint64_t(enemyUid);
    return Format("ZB{0:D8}", {std::int64_t((std::uint64_t(battleSeed) + players * PRIME) % IDS)});
}

/// What the history will tell. Those who fight have their place in the line, the others of the party none.
template <class Request>
OnlineBattleHistory Describe(Player& player, const Request& request, OnlineBattleType type) {
    OnlineBattleHistory battle{.battleType = static_cast<std::int16_t>(type),
                               .enemyUserId = request.enemyUid,
                               .battleStartDate = player.Now(),
                               .sharedBattleId = SharedId(request.battleSeed, player.Uid(), request.enemyUid),
                               .enemyCharacterList = request.enemyCharacterList};
    if (!request.enemyCharacterList.empty())
        battle.enemyCharacterId = request.enemyCharacterList.front().characterId;
    std::vector<CharacterInfoMinimum>& own = battle.myCharacterList;
    for (const std::int16_t id : request.myCharacterIdList)
        own.push_back({.characterId = id, .charaSelect = static_cast<std::int16_t>(own.size() + 1)});
    for (const auto& member : player.Get<Parties>().Find(request.partyId).partyCharacters)
        if (member.characterId != Parties::NOBODY &&
            std::ranges::count(own, member.characterId, &CharacterInfoMinimum::characterId) == 0)
            own.push_back({.characterId = member.characterId});
    return battle;
}

/// The player's own. The others of his party only look on.
std::vector<std::int16_t> FightersOf(const OnlineBattleHistory& battle) {
    std::vector<std::int16_t> fighters;
    for (const CharacterInfoMinimum& one : battle.myCharacterList)
        if (one.charaSelect > 0)
            fighters.push_back(one.characterId);
    return fighters;
}

Rating::Battle Begin(World& world, Player& player, OnlineBattleHistory opponent, const std::string& sessionKey) {
    if (opponent.enemyUserId == player.Uid())
        throw Refusal{StatusCode::ERROR_ENEMY_UID_OWN};
    for (const std::int16_t fighter : FightersOf(opponent))
        if (std::ranges::count(player.Get<Characters>().owned, fighter, &CharacterInfo::characterId) == 0)
            throw Refusal{StatusCode::ERROR_RATING_NO_HAVE_CHARACTER};
    const auto other = world.Players().find(opponent.enemyUserId);
    const bool isKnown = other != world.Players().end(); // the computer is as strong as the player
    opponent.enemyZlv = Describe<UserInfo>(isKnown ? other->second : player, player.Now()).zlv;
    return {sessionKey, opponent};
}

PlayRatingBattleResponse Play(World& world, Player& player, const PlayRatingBattleRequest& request) {
    Rating& rating = player.Get<Rating>();
    if (rating.offeredKey.empty() || rating.offeredKey != request.sessionInfo.sessionKey.value.Text())
        throw Refusal{StatusCode::ERROR_RATING_SESSION_KEY_DISCORDANCE};
    if (rating.Stamina(player.Now()).currentStamina < 1)
        throw Refusal{StatusCode::ERROR_LACK_OF_ONLINE_STAMINA};
    OnlineBattleHistory opponent = Describe(player, request, OnlineBattleType::Rating);
    opponent.enemyPlayerName = request.enemyName;
    opponent.enemyPlayerRank = request.enemyRank;
    rating.battle = Begin(world, player, opponent, rating.offeredKey);
    rating.offeredKey.clear();
    rating.fullAt = std::max(rating.fullAt, player.Now()) + POINT;
    PlayRatingBattleResponse reply;
    reply.onlineStaminaInfo = rating.Stamina(player.Now());
    return reply;
}

PlayFriendBattleResponse PlayWithFriend(World& world, Player& player, const PlayFriendBattleRequest& request) {
    CheckParty(player, request.partyId);
    OnlineBattleHistory opponent = Describe(player, request, OnlineBattleType::Friend);
    if (const auto other = world.Players().find(request.enemyUid); other != world.Players().end()) {
        const auto info = Describe<UserInfo>(other->second, player.Now());
        opponent.enemyPlayerName = info.playerName;
        opponent.enemyPlayerRank = info.playerRank;
    }
    const std::string key = "f" + std::to_string(player.Now());
    player.Get<Rating>().friendBattle = Begin(world, player, opponent, key);
    PlayFriendBattleResponse reply;
    reply.sessionInfo.sessionKey.value = key;
    return reply;
}

/// As the player's own characters are now.
void Complete(Player& player, OnlineBattleHistory& battle) {
    for (CharacterInfoMinimum& one : battle.myCharacterList)
        for (const CharacterInfo& mine : player.Get<Characters>().owned)
            if (mine.characterId == one.characterId)
                one = {mine.characterId, mine.charaExp, mine.charaLevel, mine.charaRank, one.charaSelect};
}

/// As he has told already.
bool HasOtherWon(World& world, const OnlineBattleHistory& battle) {
    const auto other = world.Players().find(battle.enemyUserId);
    return other != world.Players().end() &&
           std::ranges::any_of(other->second.Get<Rating>().history, [&battle](const OnlineBattleHistory& told) {
               return told.sharedBattleId.Text() == battle.sharedBattleId.Text() &&
                      told.battleResult == std::int16_t(BattleResultForZephykApi::Win);
           });
}

/// A battle ends once. Two players who have lost each other can't both win it: for whoever tells it later it is a draw.
/// So is what broke off, as long as the other one hasn't told that he has won.
template <class Request>
OnlineBattleHistory TakeBattle(World& world, Player& player, Rating::Battle& open, const Request& told) {
    using enum BattleResultForZephykApi;
    if (open.sessionKey.empty() || open.sessionKey != told.sessionInfo.sessionKey.value.Text())
        throw Refusal{StatusCode::ERROR_RATING_SESSION_KEY_DISCORDANCE};
    OnlineBattleHistory battle = std::exchange(open, {}).opponent;
    const bool isDraw = battle.enemyUserId > 0 && told.battleResult == (HasOtherWon(world, battle) ? Win : Unjust);
    battle.battleResult = std::int16_t(isDraw ? Draw : told.battleResult);
    Complete(player, battle);
    UploadedPages::CountFor(player, told.missionUploadPageCnt);
    return battle;
}

void Keep(Rating& rating, OnlineBattleHistory battle, std::int32_t gain) {
    constexpr std::size_t MOST = 20;
    battle.userOnlineBattleId = rating.history.empty() ? 1 : rating.history.front().userOnlineBattleId + 1;
    battle.rpDelta = gain;
    rating.history.insert(rating.history.begin(), battle);
    rating.history.resize(std::min(rating.history.size(), MOST));
}

/// What the season's favourites among the player's own add.
std::int32_t BonusOf(const OnlineBattleHistory& battle, std::int16_t type, std::int64_t now) {
    std::int32_t bonus = 0;
    const std::vector<std::int16_t> fighters = FightersOf(battle);
    for (const TrendCharacter& favourite : Rating::Favourites(Rating::CurrentSeason(now)))
        if (favourite.trendBonusType == type && std::ranges::count(fighters, favourite.characterId) > 0)
            bonus += favourite.trendBonusValue;
    return bonus;
}

/// For each rank that the player reaches for the first time. They come as presents.
void RewardNewRanks(Player& player, std::int16_t before, GetResultRatingBattleResponse& reply) {
    constexpr std::int32_t TITLE = 4;
    for (std::int16_t rank = before + 1; rank <= reply.afterRank; rank++) {
        FirstRankUpReward& reward = reply.firstRankUpRewardList.emplace_back(FirstRankUpReward{rank, {}});
        reward.rewards.push_back(GiveAsPresent(player, {ItemCategory::STONE, 0, rank % 5 == 0 ? 20 : 5}));
        if (rank == 10)
            reward.rewards.push_back(GiveAsPresent(player, {ItemCategory::HONOR, TITLE, 1}));
    }
}

/// Besides the points.
void RewardVictory(Player& player, const OnlineBattleHistory& battle, GetResultRatingBattleResponse& reply) {
    constexpr std::int32_t PRIZE = 1'000, FRIENDSHIP = 10;
    for (const Item& prize : {Item{ItemCategory::ZENY, 0, PRIZE},
                              Item{ItemCategory::GENERIC_MATERIAL, 1, 1 + BonusOf(battle, 1, player.Now())}})
        reply.ratingBattleBasicReward.push_back(Give(player, prize));
    for (const std::int16_t fighter : FightersOf(battle))
        if (Characters::IsKnown(fighter))
            if (const auto friendship = Befriend(player, fighter, FRIENDSHIP))
                reply.friendshipPoint.push_back(*friendship);
}

enum class PromotionStatus : std::uint8_t { None, Start, Now, Succeeded, Failed };

/// What the result brings, in place of what a victory or a defeat is worth else: the lines that players read add up.
void SetGain(GetResultRatingBattleResponse& reply, std::int32_t points) {
    reply.baseResultPoint = reply.totalGainPoint = points;
    reply.streakBonusPoint = reply.trendBonusPoint = 0;
}

/// Points alone don't reach a guarded rank: who has enough of them stays below it until he has won some games, in which
/// there are no points.
PromotionStatus Promote(Player& player, BattleResultForZephykApi result, GetResultRatingBattleResponse& reply) {
    constexpr std::int32_t SETBACK = 30;
    const std::int32_t points = player.Get<Rating>().points;
    Promotion& promotion = player.Get<Promotion>();
    const std::vector<DesignRow> ranks = DesignTable("RatingGroup", "rating_battle_rank");
    const auto guarded = std::ranges::find_if(ranks, [points](const DesignRow& rank) {
        return rank["rank_up_cond_type"] > 0 && rank["rank_up_point"] > points;
    });
    if (guarded == ranks.end())
        return PromotionStatus::None;
    const auto border = static_cast<std::int32_t>((*guarded)["rank_up_point"]);
    if (!promotion.isRunning) {
        const std::int32_t most = border - 1 - points;
        if (reply.totalGainPoint <= most)
            return PromotionStatus::None;
        promotion = {.isRunning = true, .results = {}};
        SetGain(reply, most);
        return PromotionStatus::Start;
    }
    promotion.results.push_back(result);
    reply.promotionBattleWltab = promotion.results;
    SetGain(reply, 0);
    const auto games = (*guarded)["rank_up_cond_value1"], wanted = (*guarded)["rank_up_cond_value2"],
               wins = std::int64_t(std::ranges::count(promotion.results, BattleResultForZephykApi::Win));
    const bool isWon = wins >= wanted;
    if (!isWon && std::int64_t(promotion.results.size()) - wins <= games - wanted)
        return PromotionStatus::Now;
    promotion = {};
    SetGain(reply, isWon ? border - points : -SETBACK);
    return isWon ? PromotionStatus::Succeeded : PromotionStatus::Failed;
}

GetResultRatingBattleResponse TakeResult(World& world, Player& player, const GetResultRatingBattleRequest& told) {
    constexpr std::int32_t STREAK = 5, STREAK_BONUS = 10;
    using enum BattleResultForZephykApi;
    Rating& rating = player.Get<Rating>();
    const bool wasGivenBack = rating.battle.isGivenBack;
    const OnlineBattleHistory battle = TakeBattle(world, player, rating.battle, told);
    const auto result = BattleResultForZephykApi(battle.battleResult);
    const bool isWon = result == Win;
    const bool isVoid = result == Draw && told.battleResult != Draw; // nobody knows who has won
    if (isVoid != wasGivenBack)
        rating.fullAt += isVoid ? -POINT : POINT;
    GetResultRatingBattleResponse reply;
    reply.streakBonusPoint = isWon && (rating.streak + 1) % STREAK == 0 ? STREAK_BONUS : 0;
    reply.baseResultPoint = std::max(Rating::GainFor(result, battle.enemyUserId < 0), -rating.points) +
                            reply.streakBonusPoint; // players see no line for it
    reply.trendBonusPoint = isWon ? BonusOf(battle, 0, player.Now()) : 0;
    reply.totalGainPoint = reply.baseResultPoint + reply.trendBonusPoint;
    if (!isVoid) {
        reply.promotionBattleStatus = static_cast<std::uint8_t>(Promote(player, result, reply));
        Missions::Of(player).Count(MissionCondition::RatedBattles, 1, -1);
    }
    Keep(rating, battle, reply.totalGainPoint);
    rating.wins += isWon;

    const std::int16_t rankBefore = Rating::RankOf(rating.points);
    rating.points += reply.totalGainPoint;
    reply.afterRate = rating.points;
    reply.afterRank = Rating::RankOf(rating.points);
    reply.rankDelta = static_cast<std::int16_t>(reply.afterRank - rankBefore);
    RewardNewRanks(player, Rating::RankOf(rating.bestPoints), reply);
    rating.bestPoints = std::max(rating.bestPoints, rating.points);
    if (result != Draw)
        rating.streak = static_cast<std::int16_t>(isWon ? rating.streak + 1 : 0);
    reply.streakNum = rating.streak;
    rating.bestStreak = std::max(rating.bestStreak, rating.streak);
    if (isWon)
        RewardVictory(player, battle, reply);
    reply.zenyGainInfo.zeny = player.Get<Items>().zeny; // what the player has now
    return reply;
}

GetResultFriendBattleResponse TakeFriendResult(World& world, Player& player, const GetResultFriendBattleRequest& told) {
    Rating& rating = player.Get<Rating>();
    Keep(rating, TakeBattle(world, player, rating.friendBattle, told), 0);
    rating.friendly++;
    return {};
}

/// For a stone, or for an item.
RecoverOnlineStaminaResponse Recover(Player& player, const RecoverOnlineStaminaRequest& request) {
    Rating& rating = player.Get<Rating>();
    if (rating.fullAt <= player.Now())
        throw Refusal{StatusCode::ERROR_ONLINE_STAMINA_IS_FULL};
    RecoverOnlineStaminaResponse reply;
    if (request.isUseStone)
        Pay(player, {ItemCategory::STONE, 0, 1});
    else
        reply.userItem = {request.useItemId,
                          player.Get<Items>().Take(ItemCategory::ONLINESTAMINA_RECOVER, {request.useItemId, 1})};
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
    if (battle->enemyUserId < 0)
        throw Refusal{StatusCode::ERROR_CANNOT_ALERT_CPU_PLAYER};
    if (std::exchange(battle->alerted, 1) != 0)
        throw Refusal{StatusCode::ERROR_ALREADY_ALERTED};
    return {};
}

}

void AddRatingReplies(Replies& replies) {
    replies.On(Prepare);
    replies.On(Play);
    replies.On(TakeResult);
    replies.On(PlayWithFriend);
    replies.On(TakeFriendResult);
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
        const std::vector<OnlineBattleHistory>& history = player.Get<Rating>().history;
        const auto count = std::ptrdiff_t(FitOnPage(history, 0, history.size())); // there is one page
        reply.OnlineBattleHistoryList.assign(history.begin(), history.begin() + count);
        return reply;
    });
    replies.On(Recover);
    replies.On(Report);
}

}
