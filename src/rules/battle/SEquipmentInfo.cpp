#include "rules/battle/SEquipmentInfo.hpp"

#include "data/master/ItemGroup.hpp"

#include <algorithm>

SEquipmentAbilityInfo SEquipmentAbilityInfo::AsAllowed() const {
    static constexpr std::array EFFECTS{&SEquipmentAbilityInfo::effectParam1, &SEquipmentAbilityInfo::effectParam2,
                                        &SEquipmentAbilityInfo::effectParam3, &SEquipmentAbilityInfo::effectParam4,
                                        &SEquipmentAbilityInfo::effectParam5};
    SEquipmentAbilityInfo best;
    for (const equipment_ability_table& slot : equipment_ability_table::data())
        for (const equipment_ability_table::Table& entry : slot.table) {
            if (entry.equipment_ability_id != abilityId)
                continue;
            SEquipmentAbilityInfo allowed = *this;
            for (std::size_t effect = 0; effect < EFFECTS.size(); effect++) {
                const auto [least, most] = entry.GetAbilityParameterRange(int(effect));
                std::int32_t& value = allowed.*EFFECTS[effect];
                value = std::clamp<std::int32_t>(value, least, most);
            }
            if (allowed == *this)
                return allowed;
            if (best.abilityId < 0 || allowed.effectParam1 > best.effectParam1)
                best = allowed;
        }
    return best;
}
