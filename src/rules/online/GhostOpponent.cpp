#include "rules/online/GhostOpponent.hpp"

#include "data/UserDataRoot.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/master/RatingGroup.hpp"
#include "data/player/UserData.hpp"
#include "engine/math/FreeRandom.hpp"
#include "engine/text/ParseNumber.hpp"
#include "protocol/messages/online/RatingMessages.hpp"

#include <algorithm>

using Zephyk::Api::RatingTopInfoResponse;

namespace {

using MatchingRow = std::shared_ptr<const rating_matching_table>;

/// The first row whose range holds the value, or else the nearest one.
template <class Column>
MatchingRow NearestRow(std::int32_t value, Column least, Column most) {
    const MasterRows<rating_matching_table> rows = rating_matching_table::data();
    const auto distance = [&](const rating_matching_table& row) {
        return std::max({row.*least - value, value - row.*most, 0});
    };
    return ExpectRow<rating_matching_table>(rows.Hold(std::ranges::min_element(rows, {}, distance)), value,
                                            "nobody plays with {0}");
}

/// Nothing where there is nothing to choose from.
std::int32_t DrawDistance(std::int32_t least, std::int32_t end) {
    return least < end ? FreeRandom::Next(least, end) : 0;
}

/// Anything but the player's own points, within reach of them. Nobody has more than the first of the season.
std::int32_t DrawNear(const story_party& party, const RatingTopInfoResponse& player) {
    const MatchingRow row = NearestRow(player.rank, &rating_matching_table::rank_min, &rating_matching_table::rank_max);
    const auto first = rating_battle_rank::GetData(row->rank_min),
               next = rating_battle_rank::GetData(row->rank_max + 1);
    const std::int32_t least = std::max(player.rp - party.ghost_rate_point_min, first ? first->rank_up_point : 0);
    if (player.seasonRanking == 1)
        return least < player.rp ? FreeRandom::Next(least, player.rp + 1) : player.rp;
    std::int32_t most = player.rp + party.ghost_rate_point_max;
    if (next)
        most = std::min(most, next->rank_up_point - 1);
    const bool isOwnBetween = least <= player.rp && player.rp <= most;
    const std::int32_t count = most - least + 1 - std::int32_t(isOwnBetween);
    if (count <= 0)
        return player.rp;
    const std::int32_t drawn = least + FreeRandom::Next(0, count);
    return isOwnBetween && drawn >= player.rp ? drawn + 1 : drawn;
}

/// They belong to the player's own rank.
std::int32_t DrawPoints(const story_party& party, const RatingTopInfoResponse& player) {
    constexpr std::int32_t MOST = 999'999;
    std::int32_t points = std::min(DrawNear(party, player), MOST);
    if (const auto next = rating_battle_rank::GetData(player.rank + 1))
        points = std::min(points, next->rank_up_point - 1);
    const auto rank = rating_battle_rank::GetData(player.rank);
    return std::max(points, rank ? rank->rank_up_point : 0);
}

/// Whoever has more points stands higher.
std::int32_t DrawRanking(const story_party& party, const RatingTopInfoResponse& player, std::int32_t points) {
    const std::int32_t own = player.seasonRanking;
    if (own <= 0 || points == player.rp)
        return own;
    if (points < player.rp)
        return own + DrawDistance(party.ghost_rank_min_subtraction, party.ghost_rank_max_subtraction + 1);
    return own - DrawDistance(party.ghost_rank_min_addition < own ? party.ghost_rank_min_addition : 1,
                              party.ghost_rank_max_addition < own ? party.ghost_rank_max_addition + 1 : own);
}

/// Nobody likes to lose to himself.
std::string DrawName(std::int32_t storyPartyId) {
    std::vector<std::string> names;
    for (const ghoast_name& row : ghoast_name::data()) {
        const std::array parties{row.story_party_id, row.story_party_id2, row.story_party_id3, row.story_party_id4,
                                 row.story_party_id5};
        if (std::ranges::count(parties, storyPartyId) > 0 && row.name != Player().common.name)
            names.push_back(row.name);
    }
    return names.empty() ? "" : names[std::size_t(FreeRandom::Next(0, int(names.size())))];
}

}

GhostOpponent GhostOpponent::Draw(std::int32_t partyPower, const RatingTopInfoResponse& player) {
    constexpr std::size_t FIGHTERS = 3;
    const MatchingRow row = NearestRow(partyPower, &rating_matching_table::wp_min, &rating_matching_table::wp_max);
    const auto last = ParseNumber<std::int32_t>(row->ghost_id_max_1);
    const auto party =
        ExpectRow<story_party>(FreeRandom::Next(ParseNumber<std::int32_t>(row->ghost_id_min_1), last + 1),
                               "there is no party {0} for a ghost");
    GhostOpponent ghost{.storyPartyId = party->story_party_id};
    for (const std::int32_t id : {party->story_party_story_character1_id, party->story_party_story_character2_id,
                                  party->story_party_story_character3_id, party->story_party_story_character4_id,
                                  party->story_party_story_character5_id, party->story_party_story_character6_id})
        if (story_character_master::GetData(id)) {
            ghost.characterIds.push_back(id);
            ghost.team.battleCharacters.push_back(CharacterMasterProxy::OfStory(id));
        }
    ghost.fighterIds = ghost.characterIds;
    while (ghost.fighterIds.size() > FIGHTERS)
        ghost.fighterIds.erase(ghost.fighterIds.begin() + FreeRandom::Next(0, int(ghost.fighterIds.size())));
    ghost.team.userName = DrawName(party->story_party_id);
    ghost.team.ratingRank = player.rank;
    ghost.team.ratingPoint = DrawPoints(*party, player);
    ghost.team.ranking = DrawRanking(*party, player, std::int32_t(ghost.team.ratingPoint));
    ghost.team.partyPower = FreeRandom::Next(party->ghost_power_min, party->ghost_power_max + 1);
    return ghost;
}
