#pragma once

#include "rules/battle/CharacterMasterProxy.hpp"

/// The make-up of one side, as whoever starts the battle hands it over.
struct TeamInfo {
    std::vector<CharacterMasterProxy> battleCharacters; // the first begins on the field
    std::vector<CharacterMasterProxy> backupCharacters; // never on the field; they help from outside
    std::string name;                                   // of the party
    std::string userName;                               // of the player, in online battles, as what follows
    std::int64_t ratingPoint = 0;
    std::int32_t ratingRank = 0, ranking = 0, assistPhrase = 0, honor = 0;
    std::int32_t randomSeed = 0; // whatever is left to chance for this side follows from it
    std::int32_t partyPower = 0;
    std::string aiDataAssetName; // of the computer that plays this side
    std::int32_t aiDataMarrowfallMin = 0, aiDataMarrowfallMax = 0;
    std::int32_t aiDataTimeRateToThink = 0; // percent of the time limit that it takes at most

    /// The members on the field come first, then those in the back.
    const CharacterMasterProxy& GetCharacterMasterAt(std::size_t indexInTeam) const;
    /// Gives the player's characters what they wear in one of his parties.
    void SetBattleMemberEquip(std::int32_t partyIndex);
};
