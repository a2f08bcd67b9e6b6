#pragma once

#include "standin/Player.hpp"

namespace StandIn {

/// Gives the player what weeks of play bring: all characters at different levels, a store full of equipment, and some
/// of every item. Menus are looked at, and tested, with this one.
void Grow(Player& player);

}
