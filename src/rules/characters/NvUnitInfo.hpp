#pragma once

#include "data/player/UserUnit.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"

#include <optional>

/// A character in a list, whether or not the player owns it. What it is worth is computed when it is first asked for.
class NvUnitInfo {
public:
    using UnitInfo = Mirror::UserUnit::UnitInfo;

    explicit NvUnitInfo(std::int32_t id) : id(id) {}
    static std::vector<NvUnitInfo> Convert(const SharedRows<UnitInfo>& units);

    /// The player's, as it was when it was first asked for. One that he doesn't own has no experience.
    const UnitInfo& info() const;
    const CharacterMasterProxy& proxy() const;

    std::int32_t id;
    bool isHit = false; // it passed the filter

private:
    mutable std::optional<UnitInfo> info_;
    mutable std::optional<CharacterMasterProxy> proxy_;
};
