#pragma once

#include "battle/peer/PeerNetworkManager.hpp"

/// What a player can tell the support about a lost link.
namespace PeerNetworkErrorCode {

/// Where he is told.
enum class UseScene { None, FriendBattleLobby, Select6_3, BeforeBattleLoad, Battle };

/// `addInfo` is the phase of the battle, or how far the screen was; -1 for none.
std::string GetPeerNetworkErrorCode(PeerNetworkManager::ErrorType error, bool isLocalCause, UseScene scene,
                                    int addInfo);
/// In the player's language. It also goes into the log.
std::string GetPeerNetworkErrorCodeLocalize(PeerNetworkManager::ErrorType error, bool isLocalCause, UseScene scene,
                                            int addInfo);

}
