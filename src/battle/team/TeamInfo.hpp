#pragma once

#include "battle/team/CharacterMasterProxy.hpp"

/// The make-up of one side, as whoever starts the battle hands it over.
struct TeamInfo {
    std::vector<CharacterMasterProxy> battleCharacters; // the first begins on the field
    std::vector<CharacterMasterProxy> backupCharacters; // never on the field; they help from outside
    std::int32_t randomSeed = 0;
    std::string aiDataAssetName;            // of the computer that plays this side
    std::int32_t aiDataTimeRateToThink = 0; // percent of the time limit that it takes at most
};
