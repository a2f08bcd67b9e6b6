#pragma once

#include "protocol/api/Parties.hpp"

namespace StandIn {

/// The player's seven parties of six. The first one has the first characters, the others are empty.
struct Parties {
    static constexpr std::int16_t NOBODY = -1;
    static constexpr std::int64_t NO_EQUIPMENT = -1;

    std::uint8_t mainPartyId = 0;
    std::vector<Zephyk::Api::PartyInfo> parties;
    FIELDS(mainPartyId, parties)

    Parties();

    /// Refuses when there is none with the id.
    Zephyk::Api::PartyInfo& Find(std::int32_t partyId);

    /// Sold equipment is taken off.
    void TakeOff(std::int64_t equipmentInsId);
};

}
