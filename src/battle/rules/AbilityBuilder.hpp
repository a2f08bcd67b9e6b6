#pragma once

#include "battle/rules/AbilityManager.hpp"
#include "rules/battle/SEquipmentInfo.hpp"

#include <optional>

class CharacterMasterProxy;

/// Makes abilities from the design tables. What the tables lack is left out; a missing asset is logged.
namespace AbilityBuilder {

/// Everything that a battle character can do, with its skills, equipment and what an event gives it.
std::vector<AbilityHolder> OfBattleCharacter(const CharacterMasterProxy& info, std::int32_t charaIndex);
/// What a backup member does for its team.
std::vector<AbilityHolder> OfBackupCharacter(const CharacterMasterProxy& info, std::int32_t indexInBackup);
std::optional<AbilityHolder> OfAbilityId(std::int32_t abilityId, std::int32_t ownerIndex);

}
