#include "engine/core/Routine.hpp"
#include "engine/format/DateTime.hpp"
#include "engine/format/Format.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Friendship.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Match.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Neighbours.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Parties.hpp"
#include "standin/agent/Presents.hpp"
#include "standin/agent/Promotion.hpp"
#include "standin/agent/Rating.hpp"
#include "standin/agent/Rewards.hpp"

#include <algorithm>
#include <functional>
#include <ranges>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

constexpr std::int64_t POINT = Rating::HEALING_SECONDS * 1000;
constexpr auto RATED = static_cast<std::int16_t>(OnlineBattleType::Rating);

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

void Rating::FollowClock(std::int64_t now) {
    fullAt = std::min(fullAt - std::max<std::int64_t>(paidAt - now, 0), now + MAX_STAMINA * POINT);
    paidAt = std::min(paidAt, now);
}

void Rating::PayStamina(std::int64_t now) {
    FollowClock(now);
    fullAt = std::min(std::max(fullAt, now) + POINT, now + MAX_STAMINA * POINT); // it may be paid for later
    paidAt = now;
}

void Rating::GiveStaminaBack(World& world) {
    const bool isGhost = battle.opponent.enemyUserId < 0;
    if (battle.sessionKey.empty() || !(battle.isMatched || isGhost) || battle.isGivenBack ||
        battle.opponent.battleType != RATED)
        return;
    if (!isGhost)
        for (const OnlineBattleHistory& told : world.GetPlayer(battle.opponent.enemyUserId).Get<Rating>().history)
            if (told.sharedBattleId.Text() == battle.opponent.sharedBattleId.Text() &&
                told.battleResult !=
                    static_cast<std::int16_t>(BattleResultForZephykApi::Draw)) // it may never have begun
                return;
    battle.isGivenBack = true;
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

/// The same for both players. Whom the server has brought together have a number in common; friends, who may fight
/// several times, only the seed that they send.
std::string SharedId(Player& player, std::int64_t battleSeed, std::int64_t enemyUid, OnlineBattleType type) {
    constexpr std::uint64_t IDS = 100'000'000, PRIME = 1'000'003;
    const Match& match = player.Get<Match>();
    const bool isMatched = type == OnlineBattleType::Rating && match.opponent == enemyUid && match.meeting != 0;
    const std::uint64_t players = std::uint64_t(player.Uid()) + std::uint64_t(enemyUid);
    return Format("ZB{0:D8}",
                  {std::int64_t((std::uint64_t(isMatched ? match.meeting : battleSeed) + players * PRIME) % IDS)});
}

/// What the history will tell. Those who fight have their place in the line, the others of the party none.
template <class Request>
OnlineBattleHistory Describe(Player& player, const Request& request, OnlineBattleType type) {
    OnlineBattleHistory battle{.battleType = static_cast<std::int16_t>(type),
                               .enemyUserId = request.enemyUid,
                               .battleStartDate = player.Now(),
                               .sharedBattleId = SharedId(player, request.battleSeed, request.enemyUid, type),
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

/// What his client has shown to the other player's may be better than what he owns.
bool Has(Player& player, const std::vector<CharacterInfoMinimum>& shown) {
    const std::vector<CharacterInfo>& owned = player.Get<Characters>().owned;
    return std::ranges::all_of(shown, [&](const CharacterInfoMinimum& one) {
        const auto real = std::ranges::find(owned, one.characterId, &CharacterInfo::characterId);
        return real != owned.end() && one.charaLevel <= real->charaLevel && one.charaRank <= RankOf(player, *real);
    });
}

void Begin(World& world, Player& player, const OnlineBattleHistory& opponent) {
    constexpr std::size_t MOST = 12; // two parties, and the history keeps them
    if (std::max(opponent.myCharacterList.size(), opponent.enemyCharacterList.size()) > MOST)
        throw Refusal{StatusCode::ERROR_RATING_NO_HAVE_CHARACTER};
    if (opponent.enemyUserId == player.Uid())
        throw Refusal{StatusCode::ERROR_ENEMY_UID_OWN};
    for (const std::int16_t fighter : FightersOf(opponent))
        if (std::ranges::count(player.Get<Characters>().owned, fighter, &CharacterInfo::characterId) == 0)
            throw Refusal{StatusCode::ERROR_RATING_NO_HAVE_CHARACTER};
    Rating& rating = player.Get<Rating>();
    const auto other = world.Players().find(opponent.enemyUserId);
    const bool isKnown = other != world.Players().end(); // the computer is as strong as the player
    if (isKnown && !Has(other->second, opponent.enemyCharacterList))
        throw Refusal{StatusCode::ERROR_RATING_NO_ENEMY_CHARA_INFO};
    const Rating::Battle& last = rating.battle;
    const std::int64_t before = last.opponent.enemyUserId;
    if (last.opponent.battleType == RATED && (last.isMatched || before < 0))
        rating.deserted[before] = last;
    else if (last.isMatched && rating.deserted[before].opponent.battleType != RATED) // which counts more
        rating.deserted[before] = last;
    rating.battle = {.number = ++rating.begun, .sessionKey = {}, .opponent = opponent};
    rating.battle.opponent.enemyZlv = Describe<UserInfo>(isKnown ? other->second : player, player.Now()).zlv;
    rating.battle.isMatched = isKnown && player.Get<Match>().opponent == other->first; // who may have left already
}

/// Whoever never tells of a battle that the other one has won has lost it: his app was killed, and he plays on another
/// device.
void EndDeserted(World& world, Player& player);

/// Opens the last battle against that opponent once more, though the next one may have begun; nothing without one. If
/// it is still undecided then, it goes on waiting.
void Reopen(Player& player, std::int64_t opponent, const std::function<void()>& end) {
    Rating& rating = player.Get<Rating>();
    auto deserted = rating.deserted.extract(opponent);
    if (deserted.empty())
        return;
    std::swap(rating.battle, deserted.mapped());
    const Finally close([&] {
        std::swap(rating.battle, deserted.mapped());
        if (!deserted.mapped().sessionKey.empty())
            rating.deserted.insert(std::move(deserted));
    });
    end();
}

PlayRatingBattleResponse Play(World& world, Player& player, const PlayRatingBattleRequest& request) {
    Rating& rating = player.Get<Rating>();
    if (rating.offeredKey.empty() || rating.offeredKey != request.sessionInfo.sessionKey.value.Text())
        throw Refusal{StatusCode::ERROR_RATING_SESSION_KEY_DISCORDANCE};
    EndDeserted(world, player);
    const auto earlier = rating.deserted;
    for (const std::int64_t opponent : std::views::keys(earlier)) // he has fought friends since
        Reopen(player, opponent, [&] { EndDeserted(world, player); });
    if (rating.Stamina(player.Now()).currentStamina < 1)
        throw Refusal{StatusCode::ERROR_LACK_OF_ONLINE_STAMINA};
    OnlineBattleHistory opponent = Describe(player, request, OnlineBattleType::Rating);
    opponent.enemyPlayerName = request.enemyName;
    opponent.enemyPlayerRank = request.enemyRank;
    Begin(world, player, opponent);
    std::erase_if(rating.deserted, [](const auto& one) { return one.first < 0; });
    for (Rating::Battle& known : std::views::values(rating.deserted))
        known.isTold = true; // from now on his client knows only the new one
    rating.battle.sessionKey = std::exchange(rating.offeredKey, {});
    rating.battle.nonce = request.nonce;
    rating.PayStamina(player.Now());
    PlayRatingBattleResponse reply;
    reply.onlineStaminaInfo = rating.Stamina(player.Now());
    return reply;
}

PlayFriendBattleResponse PlayWithFriend(World& world, Player& player, const PlayFriendBattleRequest& request) {
    CheckParty(player, request.partyId);
    if (player.Get<Rating>().battle.opponent.battleType != RATED) // which he may still tell
        EndDeserted(world, player);
    OnlineBattleHistory opponent = Describe(player, request, OnlineBattleType::Friend);
    if (const auto other = world.Players().find(request.enemyUid); other != world.Players().end()) {
        const auto info = Describe<UserInfo>(other->second, player.Now());
        opponent.enemyPlayerName = info.playerName;
        opponent.enemyPlayerRank = info.playerRank;
    }
    Begin(world, player, opponent);
    std::string& key = player.Get<Rating>().battle.sessionKey = "f" + std::to_string(player.Now());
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

/// A battle ends once, as what it was.
template <class Request>
void CheckSession(Player& player, const Request& request) {
    const Rating::Battle& battle = player.Get<Rating>().battle;
    if (battle.sessionKey.empty() || battle.sessionKey != request.sessionInfo.sessionKey.value.Text())
        throw Refusal{StatusCode::ERROR_RATING_SESSION_KEY_DISCORDANCE};
    if ((battle.opponent.battleType == RATED) != std::is_same_v<Request, GetResultRatingBattleRequest>)
        throw Refusal{StatusCode::ERROR_ONLINE_BATTLE_TYPE_NOT_MATCH};
}

template <class Request>
void End(World& world, Player& player, const Request& request, std::int32_t gain, const Promotion& before) {
    constexpr std::size_t MOST = 20;
    CheckSession(player, request);
    Rating& rating = player.Get<Rating>();
    const Rating::Battle fought = std::exchange(rating.battle, {});
    OnlineBattleHistory battle = fought.opponent;
    if (battle.battleType == RATED)
        for (Rating::Battle& earlier : std::views::values(rating.deserted))
            earlier.isPast |= earlier.number <= fought.number;
    battle.userOnlineBattleId = rating.history.empty() ? 1 : rating.history.front().userOnlineBattleId + 1;
    Complete(player, battle);
    battle.battleResult = static_cast<std::int16_t>(request.battleResult);
    battle.rpDelta = gain;
    if (fought.isMatched && request.battleResult == BattleResultForZephykApi::Win) {
        rating.victories[battle.enemyUserId] = {battle.sharedBattleId.Text(), request.koCharacterIdList, before};
        Player& loser = world.GetPlayer(battle.enemyUserId);
        Reopen(loser, player.Uid(), [&] {
            if (loser.Get<Rating>().battle.isTold) // else he may have won, too
                EndDeserted(world, loser);
        });
    }
    rating.history.insert(rating.history.begin(), battle);
    rating.history.resize(std::min(rating.history.size(), MOST));
    UploadedPages::CountFor(player, request.missionUploadPageCnt);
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
        reward.rewards.push_back({.item = {ItemCategory::STONE, 0, rank % 5 == 0 ? 20 : 5}});
        if (rank == 10)
            reward.rewards.push_back({.item = {ItemCategory::HONOR, TITLE, 1}});
        for (RewardResult& given : reward.rewards) {
            player.Get<Presents>().Add(given.item);
            given.resultCode = StatusCode::ERROR_GIVE_ITEMS_OVERFLOW_TO_PBOX;
        }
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

/// Those that may still turn out otherwise.
void ChangeEarlier(Player& player, const auto& change) {
    std::ranges::for_each(std::views::values(player.Get<Rating>().victories), change);
    std::ranges::for_each(std::views::values(player.Get<Rating>().deserted), change);
}

/// How much of a loss is covered by what promotion games have cut off since. It covers no other one then.
std::int32_t Spare(Player& player, std::int32_t spared, std::int32_t loss) {
    const std::int32_t used = std::clamp(loss, 0, spared);
    ChangeEarlier(player, [used](auto& battle) { battle.spared = std::max(battle.spared - used, 0); });
    return used;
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
        ChangeEarlier(player, [&](auto& battle) { battle.spared += reply.totalGainPoint - most; });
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
    if (isWon)
        ChangeEarlier(player, [border](auto& battle) { battle.secured = border; });
    SetGain(reply, isWon ? border - points : -SETBACK);
    return isWon ? PromotionStatus::Succeeded : PromotionStatus::Failed;
}

/// How many who took part in the battle were felled.
std::ptrdiff_t CountFelled(const std::vector<std::int32_t>& felled, const OnlineBattleHistory& battle) {
    return std::ranges::count_if(FightersOf(battle), [&](std::int16_t id) { return std::ranges::count(felled, id); });
}

/// Of a victory that is doubted later, no more is taken back than he has had ever since.
void SetPoints(Rating& rating, std::int32_t points) {
    rating.points = points;
    for (Rating::Victory& earlier : std::views::values(rating.victories))
        earlier.left = std::min(earlier.left, points);
}

/// What the player has told as won counts as a draw. Later battles have built upon his promotion games and streak, and
/// a rank for which he has won such games since stays his.
void TakeBack(Player& player, OnlineBattleHistory& told, const Rating::Victory& victory) {
    told.battleResult = static_cast<std::int16_t>(BattleResultForZephykApi::Draw);
    if (told.battleType != RATED)
        return;
    Rating& rating = player.Get<Rating>();
    const auto last = std::ranges::find(rating.history, RATED, &OnlineBattleHistory::battleType);
    rating.wins--;
    const std::int32_t whole = std::min(told.rpDelta, victory.left); // nobody falls below 0: then less is left of it
    const std::int32_t gain = whole - Spare(player, victory.spared, whole);
    for (Rating::Victory& earlier : std::views::values(rating.victories))
        earlier.left = std::max(earlier.left - gain, 0);
    SetPoints(rating, std::max(rating.points - gain, std::min(rating.points, victory.secured)));
    told.rpDelta = 0;
    if (&*last == &told) {
        rating.streak = static_cast<std::int16_t>(std::max(rating.streak - 1, 0));
        player.Get<Promotion>() = victory.promotion;
    }
}

/// What the other one has told of the battle of which the player has yet to tell: that he won it.
const Rating::Victory* ClaimOfOther(World& world, Player& player) {
    const Rating::Battle& battle = player.Get<Rating>().battle;
    if (!battle.isMatched)
        return nullptr;
    const auto& victories = world.GetPlayer(battle.opponent.enemyUserId).Get<Rating>().victories;
    const auto claim = victories.find(player.Uid());
    const bool isOfThis =
        claim != victories.end() && claim->second.sharedBattleId == battle.opponent.sharedBattleId.Text();
    return isOfThis ? &claim->second : nullptr;
}

/// It never got through loading, as the player's client noted before: it costs nothing, whatever the other one tells.
/// So it is if both only looked on from the first turn. His nonces are times, and stay ahead where the clock once was.
bool IsCalledOff(const GetResultRatingBattleRequest& told, const Rating::Battle& battle) {
    constexpr std::int64_t LOADING = 180'000;
    return told.battleResult == BattleResultForZephykApi::Draw && told.koCharacterIdList.empty() &&
           told.nonce - std::max(battle.nonce, battle.opponent.battleStartDate) < LOADING;
}

/// What counts of that which the player tells. Once he has told anything but a victory, the first one's stands for
/// good; else that one may hear that it didn't.
BattleResultForZephykApi Judge(World& world, Player& player, const std::vector<std::int32_t>& felled,
                               BattleResultForZephykApi result) {
    using enum BattleResultForZephykApi;
    const Rating::Victory* const claim = ClaimOfOther(world, player);
    if (!claim)
        return result;
    const Rating::Victory victory = *claim;
    const OnlineBattleHistory& battle = player.Get<Rating>().battle.opponent;
    Player& other = world.GetPlayer(battle.enemyUserId);
    Rating& rating = other.Get<Rating>();
    rating.victories.erase(player.Uid());
    if (result != Win)
        return result;
    const auto told = std::ranges::find_if(rating.history, [&victory](const OnlineBattleHistory& one) {
        return one.sharedBattleId.Text() == victory.sharedBattleId;
    });
    if (told == rating.history.end()) // so long ago that nobody can compare
        return Draw;
    // Each lost the way to the other one, or one of them lies. Whoever had felled more was about to win; that may be
    // the lie, so the other one has lost nothing by it.
    const std::ptrdiff_t lead = CountFelled(felled, *told) - CountFelled(victory.felled, battle);
    const bool hasEnded = Rating::CurrentSeason(told->battleStartDate) != Rating::CurrentSeason(player.Now());
    if (lead >= 0 && !hasEnded) // half of what it brought is gone already
        TakeBack(other, *told, victory);
    return lead > 0 ? Win : Draw;
}

/// The server may have been silent for both players. Nobody loses a battle that nobody has won: it counts once the
/// other one tells of his victory.
GetResultRatingBattleResponse BreakOff(World& world, Player& player) {
    Rating& rating = player.Get<Rating>();
    rating.GiveStaminaBack(world);
    rating.battle.isTold = true;
    rating.deserted[rating.battle.opponent.enemyUserId] = rating.battle;
    rating.battle = {};
    return {.afterRate = rating.points,
            .afterRank = Rating::RankOf(rating.points),
            .streakNum = rating.streak,
            .zenyGainInfo = {.zeny = player.Get<Items>().zeny}};
}

/// For the open battle. An old defeat costs nothing once its season has ended, nor a rank that he has won since.
std::int32_t PointsFor(Player& player, BattleResultForZephykApi result) {
    const Rating& rating = player.Get<Rating>();
    const Rating::Battle& battle = rating.battle;
    const bool hasEnded =
        battle.isPast && Rating::CurrentSeason(battle.opponent.battleStartDate) != Rating::CurrentSeason(player.Now());
    const std::int32_t least = hasEnded ? rating.points : std::min(battle.secured, rating.points);
    const std::int32_t gain = Rating::GainFor(result, battle.opponent.enemyUserId < 0);
    return std::max(gain + Spare(player, battle.spared, -gain), least - rating.points);
}

GetResultRatingBattleResponse TakeResult(World& world, Player& player, const GetResultRatingBattleRequest& told) {
    constexpr std::int32_t STREAK = 5, STREAK_BONUS = 10;
    using enum BattleResultForZephykApi;
    CheckSession(player, told);
    GetResultRatingBattleRequest request = told;
    Rating& rating = player.Get<Rating>();
    const bool haveHung = world.awakeSince > rating.battle.opponent.battleStartDate; // he may take that for his fault
    if (told.battleResult == Unjust && rating.battle.isMatched && (haveHung || !ClaimOfOther(world, player)))
        return BreakOff(world, player);
    const OnlineBattleHistory battle = rating.battle.opponent;
    const Promotion before = player.Get<Promotion>();
    const bool isCalledOff = IsCalledOff(told, rating.battle), isPast = rating.battle.isPast,
               isMatched = rating.battle.isMatched;
    if (isCalledOff && !rating.battle.isGivenBack)
        rating.fullAt -= POINT;
    else if (!isCalledOff && rating.battle.isGivenBack && !isPast) // it did begin
        rating.fullAt += POINT;
    request.battleResult = Judge(world, player, told.koCharacterIdList, told.battleResult);
    const bool isWon = request.battleResult == Win;
    const bool isLost = request.battleResult != Draw && !isWon;
    GetResultRatingBattleResponse reply;
    reply.streakBonusPoint = isWon && (rating.streak + 1) % STREAK == 0 ? STREAK_BONUS : 0;
    reply.baseResultPoint =
        PointsFor(player, request.battleResult) + reply.streakBonusPoint; // players see no line for it
    reply.trendBonusPoint = isWon ? BonusOf(battle, 0, player.Now()) : 0;
    reply.totalGainPoint = reply.baseResultPoint + reply.trendBonusPoint;
    const bool isDoubted = told.battleResult != request.battleResult && request.battleResult == Draw;
    if (!isCalledOff && !isDoubted && (isWon || !isPast)) // in doubt, nobody knows who has won
        reply.promotionBattleStatus = static_cast<std::uint8_t>(Promote(player, request.battleResult, reply));
    End(world, player, request, reply.totalGainPoint, before);
    rating.wins += isWon;

    const std::int16_t rankBefore = Rating::RankOf(rating.points);
    SetPoints(rating, rating.points + reply.totalGainPoint);
    reply.afterRate = rating.points;
    reply.afterRank = Rating::RankOf(rating.points);
    reply.rankDelta = static_cast<std::int16_t>(reply.afterRank - rankBefore);
    RewardNewRanks(player, Rating::RankOf(rating.bestPoints), reply);
    rating.bestPoints = std::max(rating.bestPoints, rating.points);
    if (isWon)
        rating.streak++;
    else if (isLost && !isPast)
        rating.streak = 0;
    reply.streakNum = rating.streak;
    rating.bestStreak = std::max(rating.bestStreak, rating.streak);
    if (isWon)
        RewardVictory(player, battle, reply);
    reply.zenyGainInfo.zeny = player.Get<Items>().zeny; // what the player has now
    if (!isCalledOff) {
        Missions::Of(player).Count(MissionCondition::RatedBattles, 1, -1);
        if (isMatched)
            world.GetPlayer(battle.enemyUserId).Get<Match>().missed.erase(player.Uid());
    } else if (isMatched) { // for which he may have waited for minutes: that is enough for a while
        const std::pair now(battle.enemyUserId, Presence::Clock::now());
        player.Get<Match>().missed.insert({now, now});
    }
    return reply;
}

/// Also of a battle that he couldn't tell before another one began, such as against a friend.
GetResultRatingBattleResponse TakeAnyResult(World& world, Player& player, const GetResultRatingBattleRequest& told) {
    const std::string key = told.sessionInfo.sessionKey.value.Text();
    const auto& deserted = player.Get<Rating>().deserted;
    const auto earlier = std::ranges::find_if(
        deserted, [&key](const auto& one) { return !one.second.isTold && one.second.sessionKey == key; });
    if (key.empty() || earlier == deserted.end())
        return TakeResult(world, player, told);
    GetResultRatingBattleResponse reply;
    Reopen(player, earlier->first, [&] { reply = TakeResult(world, player, told); });
    return reply;
}

GetResultFriendBattleResponse TakeFriendResult(World& world, Player& player, const GetResultFriendBattleRequest& told) {
    CheckSession(player, told);
    GetResultFriendBattleRequest request = told;
    request.battleResult = Judge(world, player, request.koCharacterIdList, request.battleResult);
    End(world, player, request, 0, {});
    player.Get<Rating>().friendly++;
    return {};
}

void EndDeserted(World& world, Player& player) {
    if (!ClaimOfOther(world, player))
        return;
    constexpr auto BROKEN_OFF = BattleResultForZephykApi::Unjust;
    const Rating::Battle battle = player.Get<Rating>().battle;
    SessionInfo session;
    session.sessionKey.value = battle.sessionKey;
    if (battle.opponent.battleType == RATED)
        TakeResult(world, player, {.battleResult = BROKEN_OFF, .sessionInfo = session});
    else
        TakeFriendResult(world, player, {.battleResult = BROKEN_OFF, .sessionInfo = session});
}

/// For a stone, or for an item.
RecoverOnlineStaminaResponse Recover(Player& player, const RecoverOnlineStaminaRequest& request) {
    Rating& rating = player.Get<Rating>();
    rating.FollowClock(player.Now());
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
    replies.On(TakeAnyResult);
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
