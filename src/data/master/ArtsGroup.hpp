#pragma once

#include "data/CosmoType.hpp"
#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

#include <algorithm>

struct ArtsGroup;

/// A card of energy that a character brings into a battle.
struct cosmo_master : MasterRow<ArtsGroup, cosmo_master> {
    std::int32_t cosmo_id = 0;
    std::int16_t cosmo_category = 0; // 0 A, 1 B, 2 C
    std::int32_t cosmo_name_id = 0, cosmo_detail_id = 0, ability_id = 0;
    std::string artscard_icon_asset_name;
    std::int16_t release_flag = 0;
    FIELDS(cosmo_id, cosmo_category, cosmo_name_id, cosmo_detail_id, ability_id, artscard_icon_asset_name, release_flag)

    CosmoType Type() const { return CosmoType(std::clamp<int>(cosmo_category, int(CosmoType::A), int(CosmoType::C))); }
};

/// The cards of energy.
struct ArtsGroup : MasterGroup<6, cosmo_master> {};
