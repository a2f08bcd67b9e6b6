#pragma once

#include "data/CosmoType.hpp"
#include "protocol/api/Parties.hpp"

#include <array>
#include <cstdint>
#include <string>
#include <vector>

namespace Mirror {

/// The pieces of equipment that a character wears, by their instance ids; -1 where it wears none.
using Equips = std::array<std::int64_t, 6>;
inline constexpr Equips CLEAR_EQUIP{-1, -1, -1, -1, -1, -1};

/// The player's parties and the one in use.
struct Party {
    static constexpr int PARTY_MAX = 7, MEMBER_MAX = 6;
    using CosmoCount = std::array<std::int32_t, 3>; // by CosmoType

    /// A party of six slots.
    struct PartyInfo {
        struct PartyCharacter {
            std::int32_t characterId = -1; // -1: the slot is empty
            std::int32_t number = 0;       // of the slot
            Equips equips = CLEAR_EQUIP;
            CosmoType supportSkill = CosmoType::None;
            CosmoCount cosmoCount{};
            std::int32_t power = 0;

            /// Puts a character into the slot, or empties it with the id -1.
            void UpdateCharacterId(std::int32_t newCharacterId, CosmoType newSupportSkill, const Equips& newEquips);
            /// Counts the cosmos and the power anew.
            void Initialize(std::int32_t partyIndex);
        };

        std::int32_t id = 0;   // also its place in the list of parties
        std::string partyName; // empty until the player names it
        std::array<PartyCharacter, MEMBER_MAX> characters;
        CosmoCount cosmoCount{}; // of all slots, as the power
        std::int32_t power = 0;

        /// Slots and equipment that the message lacks stay empty.
        explicit PartyInfo(const Zephyk::Api::PartyInfo& info);

        std::string Name() const;
        /// Empties every slot.
        void MemberClera();
        void Initialize();
    };

    std::vector<PartyInfo> partyInfo; // in the server's order
    std::int32_t activePartyIndex = 0;

    void UpdateParty(const std::vector<Zephyk::Api::PartyInfo>& parties);
    void UpdateParty(std::size_t index, const PartyInfo& info);

    /// Counts and power depend on the tables and on the characters: whoever changes these calls this.
    void Initialize();
};

}
