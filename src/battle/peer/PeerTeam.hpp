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
/// Short enough to be shown.
bool IsName(const std::string& name);

}
