#include "standin/agent/Neighbours.hpp"

#include "engine/format/Format.hpp"
#include "engine/records/Records.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/RankingEvent.hpp"

#include <cmath>
#include <ranges>
#include <string_view>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

constexpr std::int64_t MINUTE = HOUR / 60;

/// Who he is, and the one character that others see of him.
struct Look {
    std::string name;
    std::int16_t characterId = 1;
    std::int64_t experience = 0, thanks = 0, awayFor = 0;
};

void Dress(World& world, Player& player, const Look& look) {
    player.Get<Profile>().name = look.name;
    player.Get<Profile>().lastSeen = world.Now() - look.awayFor;
    Characters& characters = player.Get<Characters>();
    characters.owned.clear();
    characters.skills.clear();
    characters.Add(look.characterId);
    Characters::AddExperience(characters.owned.front(), look.experience);
    Missions::Of(player).points = look.thanks;
}

/// What others may know of a piece. The fields are named alike.
BattleCharacterEquipmentInfo Shown(const EquipmentInfo& piece) {
    BattleCharacterEquipmentInfo shown;
    JsonReader().Read(JsonWriter().Write(piece), shown);
    return shown;
}

}

std::vector<BattleCharacterInfo> RealParty(Player& player, const PartyInfo& chosen) {
    std::vector<BattleCharacterInfo> party;
    for (const PartyCharacterEquipmentInfo& member : chosen.partyCharacters) {
        if (member.characterId == Parties::NOBODY)
            continue;
        const CharacterInfo& character = player.Get<Characters>().Find(member.characterId);
        party.push_back({character.characterId,
                         character.charaExp,
                         character.charaLevel,
                         character.charaRank,
                         member.partyMemberId,
                         {}});
        for (const std::int64_t piece : member.equipmentInsIds)
            party.back().equipmentInfoList.push_back(piece == Parties::NO_EQUIPMENT
                                                         ? BattleCharacterEquipmentInfo{.equipmentId = -1}
                                                         : Shown(player.Get<Equipment>().Find(piece)));
    }
    return party;
}

std::vector<BattleCharacterInfo> RivalParty(Player& rival) {
    constexpr std::int32_t SIZE = 6;
    const CharacterInfo& leader = LeaderOf(rival);
    std::vector<BattleCharacterInfo> party;
    const std::vector<std::int16_t> cast = Characters::Cast();
    auto place = std::size_t(std::ranges::find(cast, leader.characterId) - cast.begin());
    const std::int32_t size = std::min(SIZE, std::int32_t(cast.size()));
    for (std::int32_t member = 0; member < size; member++, place += 5) {
        while (std::ranges::count(party, cast[place % cast.size()], &BattleCharacterInfo::characterId) > 0)
            place++;
        party.push_back({cast[place % cast.size()],
                         0,
                         std::max(leader.charaLevel - 3 * member, 1),
                         leader.charaRank,
                         std::uint8_t(member),
                         {}});
    }
    return party;
}

std::vector<BattleCharacterInfo> ShownParty(Player& player) {
    constexpr std::int32_t PARTS = 6, LEVELS_FOR_PIECE = 15;
    if (IsReal(player.Uid()))
        return RealParty(player, player.Get<Parties>().parties.at(player.Get<Parties>().mainPartyId));
    Equipment wardrobe;
    std::vector<BattleCharacterInfo> party = RivalParty(player);
    for (BattleCharacterInfo& member : party)
        for (std::int32_t part = 0; part < std::min(member.charaLevel / LEVELS_FOR_PIECE, PARTS); part++)
            member.equipmentInfoList.push_back(Shown(wardrobe.Add(part + 1)));
    return party;
}

void AddNeighbours(World& world, Player& player) {
    const std::array looks{Look{"Mira", 24, 9'000, 600, 12 * MINUTE}, Look{"Tobias", 7, 31'000, 2'400, 5 * HOUR},
                           Look{"Yuna", 16, 64'000, 7'000, 3 * DAY}};
    for (std::size_t i = 0; i < looks.size(); i++) {
        Player& neighbour = world.GetPlayer(FIRST_NEIGHBOUR + std::int64_t(i));
        Dress(world, neighbour, looks[i]);
        neighbour.Get<Rating>().points = std::int32_t(150 * i);
        const std::int32_t season = neighbour.Get<Rating>().season = Rating::CurrentSeason(world.Now());
        neighbour.Get<Rating>().finished = {{season - 2, std::int32_t(220 - 60 * i)},
                                            {season - 1, std::int32_t(90 + 130 * i)}};
        if (i == 0) {
            player.Get<Friends>().requests.push_back(neighbour.Uid());
            continue;
        }
        player.Get<Friends>().friends[neighbour.Uid()] = true;
        neighbour.Get<Friends>().friends[player.Uid()] = true;
    }
}

void AddRivals(World& world) {
    constexpr std::string_view NAMES =
        "Otto Mei Ravi 千代 Bruno Sylvie Kofi 小雨 Paloma Nils Aiko Tomás Greta ゆき Amir Lucía Finn 阿明 Odette Hugo "
        "Sora Ines Pavel もも Zadie Luan Marisol Bo Céline けんた Farid Astrid Joon 雪兒 Dario Wren Beatriz Ivar Noor "
        "はると Élise Caio Runa Petra 大福 Samir Lotte Ronja Kjell まい Teo Hilda Jun 風太 Amélie Rui Vera Nico ねこ "
        "Ximena";
    const std::int32_t season = Rating::CurrentSeason(world.Now());
    std::int64_t uid = FIRST_RIVAL;
    for (const auto& name : std::views::split(NAMES, ' ')) {
        Player& rival = world.GetPlayer(uid);
        const auto place = std::int32_t(uid++ - FIRST_RIVAL);
        Dress(world, rival,
              {.name = std::string(name.begin(), name.end()),
               .characterId = Characters::OfCast(place * 7),
               .experience = 107'000 - 1'700 * place,
               .thanks = 24'000 - 380 * place,
               .awayFor = (1 + place * 7 % 30) * (3 + place) * 3 * MINUTE});
        Rating& rating = rival.Get<Rating>();
        rating.points = rating.strength = 1'640 - 27 * place; // so that each victory passes somebody
        rating.season = season;
        for (std::int32_t ago = 1; ago < std::min(season, 12); ago++) // somebody else led in each
            rating.finished[season - ago] = 1'480 - 40 * ago - 23 * ((place + 11 * (ago - 1)) % 60);
        RankingEvent& event = rival.Get<RankingEvent>();
        event.pace = std::int32_t(120'000 * std::pow(0.94, place));
        event.bestScore = 6'300 - 45 * place;
        event.bestPower = 1'880 - 21 * place;
    }
}

/// Three of six fight, in an order of their own; 0 for the others.
static std::int16_t ChosenAs(std::size_t member, std::size_t battle) {
    constexpr std::array<std::int16_t, 6> ORDER{1, 0, 2, 0, 3, 0};
    return ORDER[(member + battle) % ORDER.size()];
}

void AddHistory(World& world, Player& player) {
    constexpr int BATTLES = 12, FRIENDLY = 4, REPORTED = 7;
    constexpr std::int64_t FRIEND = FIRST_NEIGHBOUR + 1;
    using enum BattleResultForZephykApi;
    constexpr std::array RESULTS{Win, Win, Lose, Win, Draw, Win, Lose};
    Rating& rating = player.Get<Rating>();
    for (int i = 0; i < BATTLES; i++) {
        const bool isFriendly = i % FRIENDLY == FRIENDLY - 1;
        Player& other = world.GetPlayer(isFriendly ? FRIEND : FIRST_RIVAL + 34 + 2 * i);
        const auto info = Describe<UserInfo>(other, world.Now());
        const BattleResultForZephykApi result = RESULTS[std::size_t(i) % RESULTS.size()];
        const auto type = isFriendly ? OnlineBattleType::Friend : OnlineBattleType::Rating;
        OnlineBattleHistory battle{.userOnlineBattleId = BATTLES - i,
                                   .alerted = i == REPORTED - 1,
                                   .battleType = std::int16_t(type),
                                   .battleResult = std::int16_t(result),
                                   .enemyPlayerName = info.playerName,
                                   .enemyUserId = info.userId,
                                   .enemyZlv = info.zlv,
                                   .enemyPlayerRank = info.playerRank,
                                   .enemyCharacterId = info.characterId,
                                   .rpDelta = isFriendly ? 0 : Rating::GainFor(result, false),
                                   .battleStartDate = world.Now() - (1 + 5 * i) * HOUR - 7 * i * MINUTE,
                                   .sharedBattleId = Format("ZB{0:D6}", {480'211 + 7'919 * (BATTLES - i)}),
                                   .enemyFriend = isFriendly};
        for (std::size_t member = 0; member < 6; member++) {
            const CharacterInfo& mine = player.Get<Characters>().owned.at(member);
            battle.myCharacterList.push_back(
                {mine.characterId, mine.charaExp, mine.charaLevel, mine.charaRank, ChosenAs(member, std::size_t(i))});
        }
        for (const BattleCharacterInfo& theirs : ShownParty(other))
            battle.enemyCharacterList.push_back({theirs.characterId, theirs.charaExp, theirs.charaLevel,
                                                 theirs.charaRank,
                                                 ChosenAs(battle.enemyCharacterList.size(), std::size_t(i + 1))});
        rating.history.push_back(std::move(battle));
        rating.friendly += isFriendly;
        rating.wins += result == Win && !isFriendly;
    }
    rating.streak = rating.bestStreak = 2; // the newest
}

}
