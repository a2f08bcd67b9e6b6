#pragma once

// As CommonHeaders.hpp, for whoever knows the game's data: the tables that many of them include, and what the servers
// say of the player.

#include "CommonHeaders.hpp"

#include "data/master/BoostGroup.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/CommonGroup.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/master/RankEventGroup.hpp"
#include "data/master/StoryGroup.hpp"
#include "data/player/UserData.hpp"
