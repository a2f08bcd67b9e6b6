#pragma once

#include "data/master/MasterGroup.hpp"
#include "engine/math/Fields.hpp"

struct AbilityGroup;

/// One thing that an ability does in a battle.
struct ability_effect_master : MasterRow<AbilityGroup, ability_effect_master> {
    std::int32_t ability_effect_id = 0;
    std::int32_t base_ability_effect_id = 0; // whose assets are needed too
    std::int32_t name_id = 0, detail_id = 0;
    std::int16_t group = 0;
    std::int16_t target = 0; // below 10 the own side, from 10 the other, from 20 both
    std::string function_asset_name;
    std::string cond_evaluator_id_a1; // who is hit: three sets of three tests
    std::string cond_evaluator_id_a2, cond_evaluator_id_a3, cond_evaluator_id_b1, cond_evaluator_id_b2;
    std::string cond_evaluator_id_b3, cond_evaluator_id_c1, cond_evaluator_id_c2, cond_evaluator_id_c3;
    std::int16_t release_flag = 0;
    FIELDS(ability_effect_id, base_ability_effect_id, name_id, detail_id, group, target, function_asset_name,
           cond_evaluator_id_a1, cond_evaluator_id_a2, cond_evaluator_id_a3, cond_evaluator_id_b1, cond_evaluator_id_b2,
           cond_evaluator_id_b3, cond_evaluator_id_c1, cond_evaluator_id_c2, cond_evaluator_id_c3, release_flag)

    /// Adds "Buff" or "DeBuff" to the list of each side that the effect hits. A list may be left out.
    void GetBuffDeBuffName(std::vector<std::string>* own, std::vector<std::string>* another) const;
};

/// An ability. Its id tells of what kind it is.
struct ability_master : MasterRow<AbilityGroup, ability_master> {
    /// The first id of each kind.
    enum HeadAbilityID {
        ChargeSkillAbility = 0,
        TeamEffectAbility = 10000,
        PassiveAbility = 30000,
        Charge = 70000,
        CpuAbility = 80000,
        SystemAbility = 90000,
        EquipAbility = 100000,
        EquipSetEffect = 500000,
        EventAbility = 1000000,
        StoryAbility = 1100000
    };

    std::int32_t ability_id = 0, ability_name_id = 0, ability_detail_id = 0;
    std::int32_t ability_effect1_id = 0; // below 0 when the slot is empty
    std::string effect1_trigger_asset_name;
    std::int16_t effect1_trigger_position = 0;
    std::int32_t effect1_param = 0;
    std::int16_t effect1_turn_count = 0, effect1_invokable_count = 0;
    std::int32_t ability_effect2_id = 0;
    std::string effect2_trigger_asset_name;
    std::int16_t effect2_trigger_position = 0;
    std::int32_t effect2_param = 0;
    std::int16_t effect2_turn_count = 0, effect2_invokable_count = 0;
    std::int32_t ability_effect3_id = 0;
    std::string effect3_trigger_asset_name;
    std::int16_t effect3_trigger_position = 0;
    std::int32_t effect3_param = 0;
    std::int16_t effect3_turn_count = 0, effect3_invokable_count = 0;
    std::int32_t ability_effect4_id = 0;
    std::string effect4_trigger_asset_name;
    std::int16_t effect4_trigger_position = 0;
    std::int32_t effect4_param = 0;
    std::int16_t effect4_turn_count = 0, effect4_invokable_count = 0;
    std::int32_t ability_effect5_id = 0;
    std::string effect5_trigger_asset_name;
    std::int16_t effect5_trigger_position = 0;
    std::int32_t effect5_param = 0;
    std::int16_t effect5_turn_count = 0, effect5_invokable_count = 0, release_flag = 0;
    FIELDS(ability_id, ability_name_id, ability_detail_id, ability_effect1_id, effect1_trigger_asset_name,
           effect1_trigger_position, effect1_param, effect1_turn_count, effect1_invokable_count, ability_effect2_id,
           effect2_trigger_asset_name, effect2_trigger_position, effect2_param, effect2_turn_count,
           effect2_invokable_count, ability_effect3_id, effect3_trigger_asset_name, effect3_trigger_position,
           effect3_param, effect3_turn_count, effect3_invokable_count, ability_effect4_id, effect4_trigger_asset_name,
           effect4_trigger_position, effect4_param, effect4_turn_count, effect4_invokable_count, ability_effect5_id,
           effect5_trigger_asset_name, effect5_trigger_position, effect5_param, effect5_turn_count,
           effect5_invokable_count, release_flag)

    // Of one of the five slots, counted from 1; -1 or an empty text for no such slot.
    std::int32_t EffectID(int abilityIndex) const;
    std::int32_t Parameter(int abilityIndex) const;
    std::string TriggerAssetName(int abilityIndex) const;
    std::int32_t TriggerPosition(int abilityIndex) const;
    std::int32_t TurnCount(int abilityIndex) const;
    std::int32_t InvokableCount(int abilityIndex) const;

    /// That of each of its effects.
    void GetBuffDeBuffName(std::vector<std::string>* own, std::vector<std::string>* another) const;

    /// The formats of the ids of an ability's texts.
    static std::string GetLocalizeKeyFromatName(std::int32_t abilityId);
    static std::string GetLocalizeKeyFormatDetail(std::int32_t abilityId);

    /// The name or the description with the number `keyId`; below 0 the ability's own.
    static std::string CreateLocalizedText(std::int32_t abilityId, bool isName, std::int32_t keyId);
    static std::string LocalizedNameText(std::int32_t abilityId) { return CreateLocalizedText(abilityId, true, -1); }
    static std::string LocalizedDetailText(std::int32_t abilityId) { return CreateLocalizedText(abilityId, false, -1); }
    std::string LocalizedAbilityName() const { return CreateLocalizedText(ability_id, true, ability_name_id); }
    std::string LocalizedAbilityDetail() const { return CreateLocalizedText(ability_id, false, ability_detail_id); }
};

/// Abilities and what they do.
struct AbilityGroup : MasterGroup<5, ability_effect_master, ability_master> {};
