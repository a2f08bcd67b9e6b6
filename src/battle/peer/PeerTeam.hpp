#pragma once

#include "battle/peer/PeerMessages.hpp"
#include "rules/battle/TeamInfo.hpp"

/// A side on its way to the other player's client.
namespace PeerTeam {

TeamInfoMessage ToMessage(const TeamInfo& team);
/// Throws when no battle can be fought with the side: it has too many characters, some that come twice or that nobody
/// knows, or values beyond all bounds. How strong they are, only its own client knows. Who plays it isn't told.
TeamInfo FromMessage(const TeamInfoMessage& message);
/// The same, but characters may come twice, as they do in stories.
TeamInfo FromRecord(const TeamInfoMessage& message);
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

}
