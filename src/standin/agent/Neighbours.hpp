#pragma once

#include "standin/Replies.hpp"
#include "standin/agent/Characters.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Parties.hpp"
#include "standin/agent/Profile.hpp"
#include "standin/agent/Rating.hpp"

#include <algorithm>
#include <set>

namespace StandIn {

/// Who is a friend of whom. Requests wait for an answer.
struct Friends {
    std::map<std::int64_t, bool> friends; // by their ids, true while they are new
    std::vector<std::int64_t> requests;
    std::set<std::int64_t> seenRequests;
    FIELDS(friends, requests, seenRequests)
};

/// The first of his party.
inline const Zephyk::Api::CharacterInfo& LeaderOf(Player& player) {
    const Parties& parties = player.Get<Parties>();
    const std::vector<Zephyk::Api::CharacterInfo>& owned = player.Get<Characters>().owned;
    for (const auto& place : parties.parties.at(parties.mainPartyId).partyCharacters)
        if (const auto leader = std::ranges::find(owned, place.characterId, &Zephyk::Api::CharacterInfo::characterId);
            leader != owned.end())
            return *leader;
    return owned.front();
}

/// What players see of each other, in any of the records that tell it.
template <class Info>
Info Describe(Player& player, std::int64_t now) {
    const Rating& rating = player.Get<Rating>();
    const Zephyk::Api::CharacterInfo& character = LeaderOf(player);
    Info info;
    info.userId = player.Uid();
    info.playerName = player.Get<Profile>().name;
    info.zlv = static_cast<std::int16_t>(player.Get<Missions>().Level());
    info.playerRank = Rating::RankOf(rating.points);
    info.ratingPoint = rating.points;
    info.characterId = character.characterId;
    info.charaLevel = character.charaLevel;
    info.charaRank = character.charaRank;
    const std::int64_t lastSeen = player.Get<Profile>().lastSeen;
    info.lastAccess = lastSeen > 0 ? lastSeen : now;
    return info;
}

/// All players, the best first.
template <class Score>
std::vector<Player*> Ranking(World& world, Score score) {
    std::vector<Player*> players;
    for (auto& [uid, player] : world.Players())
        players.push_back(&player);
    std::ranges::stable_sort(players, std::ranges::greater(), [score](Player* player) { return score(*player); });
    return players;
}

/// The party of somebody who isn't real. He owns one character; his other five follow from it. They wear nothing yet.
std::vector<Zephyk::Api::BattleCharacterInfo> RivalParty(Player& rival);

/// One of a player's parties, with all that it wears.
std::vector<Zephyk::Api::BattleCharacterInfo> RealParty(Player& player, const Zephyk::Api::PartyInfo& chosen);

/// The party that others see, in all that it wears.
std::vector<Zephyk::Api::BattleCharacterInfo> ShownParty(Player& player);

/// Three others, so that nobody plays alone: two friends, and one who wants to be.
void AddNeighbours(World& world, Player& player);

/// Everybody else, from the best down: enough for several pages of every ranking.
void AddRivals(World& world);

/// What the player has fought lately, against rivals and a friend.
void AddHistory(World& world, Player& player);

}
