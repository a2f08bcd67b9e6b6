#include "data/master/ItemGroup.hpp"

#include "assets/LanguageMasterData.hpp"
#include "shell/platform/TimeFunction.hpp"

#include <algorithm>

std::pair<std::int16_t, std::int16_t> equipment_ability_table::Table::GetAbilityParameterRange(int effectIndex) const {
    const std::array least{&equipment_effect1_param_min, &equipment_effect2_param_min, &equipment_effect3_param_min,
                           &equipment_effect4_param_min, &equipment_effect5_param_min};
    const std::array most{&equipment_effect1_param_max, &equipment_effect2_param_max, &equipment_effect3_param_max,
                          &equipment_effect4_param_max, &equipment_effect5_param_max};
    return {NumberedColumn(least, effectIndex + 1, std::int16_t(0)),
            NumberedColumn(most, effectIndex + 1, std::int16_t(0))};
}

std::string item_equipment::LocalizedEquipName() const {
    return LanguageMasterData::GetLocalizeText(Format("EQN_{0:D4}", {std::int64_t(item_id)}));
}

std::int32_t item_equipment::GetSlotAbilityTableID(int slotIndex) const {
    return NumberedColumn(std::array{&slot1_ability_table_id, &slot2_ability_table_id, &slot3_ability_table_id},
                          slotIndex + 1, -1);
}

std::vector<std::vector<std::shared_ptr<const item_equipment>>> item_equipment::AllDataByPart() {
    std::vector<std::vector<std::shared_ptr<const item_equipment>>> parts;
    const MasterRows<item_equipment> pieces = data();
    for (const item_equipment& piece : pieces) {
        auto part = std::ranges::find_if(parts, [&](const auto& worn) { return worn[0]->group_id == piece.group_id; });
        if (part == parts.end())
            part = parts.emplace(parts.end());
        part->push_back(pieces.Hold(&piece));
    }
    return parts;
}

bool item_stamina_recover::IsTimeLimited() const {
    return TimeFunction::GetUnixDateDateTime(begin_date, false).GetParts().year >= 2000;
}
