#pragma once

namespace Mirror {

/// The bonuses that the ranks of the player's characters give to all of them.
class CharacterBonusData {};

}
