#include "data/master/AbilityGroup.hpp"

#include "data/AbilityEffectGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"

#include <algorithm>

namespace {

struct TextFormats {
    std::int32_t firstId; // of the kind of abilities
    const char* name;
    const char* detail;
};

const TextFormats& FormatsOf(std::int32_t abilityId) {
    static constexpr std::array<TextFormats, 6> KINDS{{
        {ability_master::EquipSetEffect, "SEN_{0:D6}", "SED_{0:D6}"},
        {ability_master::EquipAbility, "EAN_{0:D4}", "EAD_{0:D4}"},
        {ability_master::Charge, "CSN_{0:D5}", "CSD_{0:D5}"},
        {ability_master::PassiveAbility, "PSN_{0:D5}", "PSD_{0:D5}"},
        {ability_master::TeamEffectAbility, "TEN_{0:D5}", "TED_{0:D5}"},
        {ability_master::ChargeSkillAbility, "CSN_{0:D5}", "CSD_{0:D5}"},
    }};
    const auto found = std::ranges::find_if(KINDS, [=](const TextFormats& kind) { return abilityId >= kind.firstId; });
    return found == KINDS.end() ? KINDS.back() : *found;
}

}

void ability_effect_master::GetBuffDeBuffName(std::vector<std::string>* own, std::vector<std::string>* another) const {
    const char* const name = AbilityEffectGroup::ToAttribute(group) & AbilityEffectGroup::Positive ? "Buff" : "DeBuff";
    const bool hitsBoth = target >= 20 && target <= 29;
    if (own && ((target >= -9 && target <= 9) || hitsBoth))
        own->push_back(name);
    if (another && ((target >= 10 && target <= 19) || hitsBoth))
        another->push_back(name);
}

std::int32_t ability_master::EffectID(int abilityIndex) const {
    return NumberedColumn(std::array{&ability_effect1_id, &ability_effect2_id, &ability_effect3_id, &ability_effect4_id,
                                     &ability_effect5_id},
                          abilityIndex, -1);
}

std::int32_t ability_master::Parameter(int abilityIndex) const {
    return NumberedColumn(std::array{&effect1_param, &effect2_param, &effect3_param, &effect4_param, &effect5_param},
                          abilityIndex, -1);
}

std::string ability_master::TriggerAssetName(int abilityIndex) const {
    return NumberedColumn(std::array{&effect1_trigger_asset_name, &effect2_trigger_asset_name,
                                     &effect3_trigger_asset_name, &effect4_trigger_asset_name,
                                     &effect5_trigger_asset_name},
                          abilityIndex, "");
}

std::int32_t ability_master::TriggerPosition(int abilityIndex) const {
    return NumberedColumn(std::array{&effect1_trigger_position, &effect2_trigger_position, &effect3_trigger_position,
                                     &effect4_trigger_position, &effect5_trigger_position},
                          abilityIndex, -1);
}

std::int32_t ability_master::TurnCount(int abilityIndex) const {
    return NumberedColumn(std::array{&effect1_turn_count, &effect2_turn_count, &effect3_turn_count, &effect4_turn_count,
                                     &effect5_turn_count},
                          abilityIndex, -1);
}

std::int32_t ability_master::InvokableCount(int abilityIndex) const {
    return NumberedColumn(std::array{&effect1_invokable_count, &effect2_invokable_count, &effect3_invokable_count,
                                     &effect4_invokable_count, &effect5_invokable_count},
                          abilityIndex, -1);
}

void ability_master::GetBuffDeBuffName(std::vector<std::string>* own, std::vector<std::string>* another) const {
    for (const std::int32_t id :
         {ability_effect1_id, ability_effect2_id, ability_effect3_id, ability_effect4_id, ability_effect5_id})
        if (const auto effect = id < 0 ? nullptr : ability_effect_master::GetData(id))
            effect->GetBuffDeBuffName(own, another);
}

std::string ability_master::GetLocalizeKeyFromatName(std::int32_t abilityId) {
    return FormatsOf(abilityId).name;
}

std::string ability_master::GetLocalizeKeyFormatDetail(std::int32_t abilityId) {
    return FormatsOf(abilityId).detail;
}

std::string ability_master::CreateLocalizedText(std::int32_t abilityId, bool isName, std::int32_t keyId) {
    if (const auto ability = keyId < 0 ? GetData(abilityId) : nullptr)
        keyId = isName ? ability->ability_name_id : ability->ability_detail_id;
    const std::string format = isName ? GetLocalizeKeyFromatName(abilityId) : GetLocalizeKeyFormatDetail(abilityId);
    return Localized(Format(format, {std::int64_t(keyId)}));
}
