#pragma once

#include "rules/battle/BattleSetting.hpp"

/// The ways back from battles.
struct BattleExit {
    /// To the screen that sent the player there, or else to the list from which he chose it, as he left it. Where that
    /// is closed by now, to the story's top, or home when a ranking event is over. A new player goes on with his
    /// tutorial.
    static void Go(std::int32_t storyMasterId);
    /// Only to the screen that sent the player there for what it lacks. False when none has, or he has left that way.
    [[nodiscard]] static bool Return();
    /// From a battle against another player, which may have ended without a result.
    static Routine GoOnline(bool hasResult = false);
    /// From one against a friend: both are still linked.
    static Routine FightAgain(BattleSetting::FriendBattleType type);
    /// To a new room of the player's own.
    static Routine GoToLobby();
    /// To where rooms are opened and entered.
    static Routine GoToFriends();

private:
    static Routine GoProc(std::int32_t storyMasterId);
};
