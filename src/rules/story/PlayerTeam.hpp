#pragma once

#include "rules/battle/BattleSetting.hpp"

/// The player's side of a battle: these characters of a party fight, all others of it help from outside. They wear what
/// they wear in that party.
TeamInfo PlayerTeam(std::int32_t partyId, const std::vector<std::int32_t>& fighterIds);

/// The one that a lesson brings for the player.
TeamInfo LessonTeam(std::int32_t storyMasterId);

/// A battle of the story as its tables have it.
BattleSetting MakeStorySetting(const story_master& battle, TeamInfo player);

/// For the dice of a side, from the clock. The other side takes one more, else both would throw alike.
std::int32_t NewRandomSeed();
