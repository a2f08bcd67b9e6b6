#pragma once

#include "battle/peer/PeerNetworkManager.hpp"
#include "rules/battle/BattleSetting.hpp"
#include "shell/dialogs/Question.hpp"

/// What the screens of a battle between two players share when they lose each other.
struct LostLink {
    /// Whoever finds the link down hears of it as soon as it is known who was to blame, else when it is lost.
    static void Listen(const PeerNetworkManager::OnP2PDisconnected& handler);
    /// With the code that the support asks for, if anything has gone wrong.
    static Question Tell(const char* text, const std::string& code);
    /// To where the player can begin again. No battle has begun: it counts for nobody.
    static Routine GoBack(BattleSetting::OnlineBattleType type, BattleSetting::FriendBattleType role);
};
