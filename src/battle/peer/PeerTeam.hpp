#pragma once

#include "battle/peer/PeerMessages.hpp"
#include "rules/battle/TeamInfo.hpp"

/// A side on its way to the other player's client.
namespace PeerTeam {

TeamInfoMessage ToMessage(const TeamInfo& team);
/// Throws when the message tells of a side that can't be: with too many characters, or some that come twice, that
/// nobody knows, or that are worth less than nothing or more than they can be. Who plays it isn't told.
TeamInfo FromMessage(const TeamInfoMessage& message);
/// The same of a side that this client has written down itself. Guests of stories are worth what their story says.
TeamInfo FromRecord(const TeamInfoMessage& record);
/// What a side is besides its characters, in whichever form.
template <class From, class To>
void CopyPlayer(const From& from, To& to) {
    to.randomSeed = from.randomSeed;
    to.ratingPoint = from.ratingPoint;
    to.ratingRank = from.ratingRank;
    to.ranking = from.ranking;
    to.partyPower = from.partyPower;
    to.assistPhrase = from.assistPhrase;
    to.honor = from.honor;
    to.name = from.name;
    to.userName = from.userName;
}
/// Short enough to be shown.
bool IsName(const std::string& name);
/// Of rated battles; 0 before the first.
bool IsRatingRank(std::int32_t rank);

}
