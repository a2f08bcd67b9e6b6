/*
 * Turns raw item rows into answers about equipment and stamina items. Numbered columns are read
 * through NumberedColumn, which counts from 1, so callers that count from 0 add 1 first. The rest
 * follows ids to texts and other rows, sorts pieces by group_id, and compares an end date with the
 * present.
 */
#include "data/master/ItemGroup.hpp"

#include "data/TimeFunction.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/texts/LanguageMasterData.hpp"

#include <algorithm>

// Both arrays must keep the same column order, since one index picks from each: effectIndex 0
// gives the minimum and maximum of effect 1.
std::pair<std::int16_t, std::int16_t> equipment_ability_table::Table::GetAbilityParameterRange(int effectIndex) const {
    const std::array least{&equipment_effect1_param_min, &equipment_effect2_param_min, &equipment_effect3_param_min,
                           &equipment_effect4_param_min, &equipment_effect5_param_min};
    const std::array most{&equipment_effect1_param_max, &equipment_effect2_param_max, &equipment_effect3_param_max,
                          &equipment_effect4_param_max, &equipment_effect5_param_max};
    return {NumberedColumn(least, effectIndex + 1, std::int16_t(0)),
            NumberedColumn(most, effectIndex + 1, std::int16_t(0))};
}

// The key of the text comes from item_id, not name_id: 42 gives EQN_0042.
std::string item_equipment::LocalizedEquipName() const {
    return Localized(Format("EQN_{0:D4}", {std::int64_t(item_id)}));
}

std::int32_t item_equipment::GetSlotAbilityTableID(int slotIndex) const {
    return NumberedColumn(std::array{&slot1_ability_table_id, &slot2_ability_table_id, &slot3_ability_table_id},
                          slotIndex + 1, -1);
}

std::shared_ptr<const item_equipment_base_status> item_equipment::BaseStatus() const {
    return ExpectRow<item_equipment_base_status>(base_status_id, "想定外のbase_status_id:{0}");
}

std::vector<std::vector<std::shared_ptr<const item_equipment>>> item_equipment::AllDataByPart() {
    std::vector<std::vector<std::shared_ptr<const item_equipment>>> parts;
    const MasterRows<item_equipment> pieces = data();
    for (const item_equipment& piece : pieces) {
        // Reading worn[0] needs lists that are never empty; each new list gets its first piece
        // below, before the next search.
        auto part = std::ranges::find_if(parts, [&](const auto& worn) { return worn[0]->group_id == piece.group_id; });
        if (part == parts.end())
            part = parts.emplace(parts.end());
        part->push_back(pieces.Hold(&piece));
    }
    return parts;
}

std::int32_t item_equipment_base_status::Value(int index, std::size_t abilityCount) const {
    const auto column = [index](const std::int32_t& first, const std::int32_t& second, const std::int32_t& third) {
        return NumberedColumn(std::array{&first, &second, &third}, index, 0);
    };
    std::int32_t value = column(effect1_param, effect2_param, effect3_param);
    // With a base of 100 and enhancements of 20 and 30, two abilities give 120 and three give 150;
    // one gives 100.
    if (abilityCount == 2 || abilityCount == 3)
        value += column(effect1_enhance1_param, effect2_enhance1_param, effect3_enhance1_param);
    if (abilityCount == 3)
        value += column(effect1_enhance2_param, effect2_enhance2_param, effect3_enhance2_param);
    return value;
}

/// Without both dates there is no limit: a forgotten cell must not cost the player his bag.
bool item_stamina_recover::IsTimeLimited() const {
    const auto isDate = [](const std::string& text) {
        try {
            // A date that parses but lies before 2000 counts as none, just like text that fails to
            // parse.
            return DateTime::Parse(text).GetParts().year >= 2000;
        } catch (const std::exception&) {
            return false;
        }
    };
    return isDate(begin_date) && isDate(end_date);
}

bool item_stamina_recover::IsOver() const {
    // The limit is tested first, so end_date is converted only once it is known to parse.
    return IsTimeLimited() && TimeFunction::GetUnixDateDateTime(end_date, true) < TimeFunction::NowDateTime();
}
