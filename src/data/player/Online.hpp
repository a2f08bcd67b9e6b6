#pragma once

namespace Mirror {

/// Battles against other players.
class Online {};

/// The player's friends.
class Friend {};

/// The battles fought online.
class History {};

}
