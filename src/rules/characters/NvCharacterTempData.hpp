#pragma once

#include "data/player/Party.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "rules/characters/NvUnitInfo.hpp"

/// What the screens of one party share while they are open: the party that is edited, and who is chosen.
class NvCharacterTempData : public SingletonComponent<NvCharacterTempData> {
public:
    using PartyInfo = Mirror::Party::PartyInfo;
    FIELDS()

    PartyInfo current_party_info{{}}; // a copy; the player's own changes once it is saved
    std::int32_t SelectMember = -1;   // the slot that was tapped; -1 for none
    std::int32_t SelectCharacterid = -1;

    /// Begins anew with the player's active party.
    void SetPartyInfo();
    bool IsInParty(std::int32_t characterId) const;

    /// The first who is there in the player's active party. An index that no party has is put right.
    static std::int32_t Leader();
    /// As the server keeps it.
    static Zephyk::Api::PartyInfo ToMessage(const PartyInfo& party);
    /// The player's characters, and with `isAll` those behind them whom he hasn't met.
    static std::vector<NvUnitInfo> InitUnitInfo(bool isAll);
};
