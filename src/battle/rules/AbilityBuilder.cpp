#include "battle/rules/AbilityBuilder.hpp"

#include "battle/BattleManager.hpp"
#include "data/AbilityEffectGroup.hpp"
#include "data/master/AbilityGroup.hpp"
#include "data/master/EventGroup.hpp"
#include "data/master/ItemGroup.hpp"
#include "engine/core/Log.hpp"
#include "rules/battle/CharacterMasterProxy.hpp"
#include "rules/equipment/EquipFunction.hpp"

#include <algorithm>
#include <charconv>

namespace {

using LevelTable = character_skill_level_table::Table;

/// The parameter of an effect slot, given its number and what the table says.
using ChangeParam = std::function<float(int slot, float base)>;

/// Nothing for a name that stands for none.
template <class T>
std::shared_ptr<const T> LoadAsset(const std::string& name) {
    std::shared_ptr<const T> asset;
    if (!name.empty() && name != "-1" && name != "null")
        Guard("ability asset " + name, [&] { asset = Asset<T>::Load("ability/" + name).Get(); });
    return asset;
}

/// An asset's name, perhaps with an argument: "gender_1".
void AddExpression(const std::string& reference, AbilityTarget::Evaluator& evaluator) {
    const std::size_t end = reference.rfind('_');
    AbilityTarget::Expression expression{LoadAsset<AbilityTargetExpressionBase>(reference.substr(0, end))};
    if (end != reference.npos)
        std::from_chars(reference.data() + end + 1, reference.data() + reference.size(), expression.argument);
    if (expression.asset)
        evaluator.push_back(std::move(expression));
}

AbilityTarget MakeTarget(const ability_effect_master& row) {
    AbilityTarget target{.side = TargetSide(row.target / 10), .character = TargetCharacter(row.target % 10)};
    const std::array groups{
        std::array{&row.cond_evaluator_id_a1, &row.cond_evaluator_id_a2, &row.cond_evaluator_id_a3},
        std::array{&row.cond_evaluator_id_b1, &row.cond_evaluator_id_b2, &row.cond_evaluator_id_b3},
        std::array{&row.cond_evaluator_id_c1, &row.cond_evaluator_id_c2, &row.cond_evaluator_id_c3}};
    for (std::size_t i = 0; i < groups.size(); i++)
        for (const std::string* const reference : groups[i])
            AddExpression(*reference, target.evaluators[i]);
    return target;
}

std::optional<AbilityEffectHolder> MakeEffect(const ability_master& ability, int slot, const LevelTable* level,
                                              const ChangeParam& changeParam) {
    const auto row = ability_effect_master::GetData(ability.EffectID(slot));
    const auto effect = row ? LoadAsset<AbilityEffectBase>(row->function_asset_name) : nullptr;
    auto trigger = LoadAsset<AbilityTriggerBase>(ability.TriggerAssetName(slot));
    if (!effect)
        return {};
    if (!trigger) // the effect never works by itself, but still as a rule, which asks none
        trigger = std::make_shared<const AbilityTriggerBase>();
    AbilityEffectHolder holder{.abilityEffectId = row->ability_effect_id,
                               .nameId = row->name_id,
                               .trigger = trigger,
                               .triggerState = {.ownerAbilityId = ability.ability_id},
                               .triggerPosition = TriggerPosition(ability.TriggerPosition(slot)),
                               .effect = effect,
                               .attribute = AbilityEffectGroup::ToAttribute(row->group) | effect->OwnAttribute(),
                               .target = MakeTarget(*row),
                               .invokableCount = ability.InvokableCount(slot)};
    const auto ofTable = float(ability.Parameter(slot));
    const float param = changeParam ? changeParam(slot, ofTable) : ofTable;
    const std::int32_t turns = ability.TurnCount(slot);
    holder.paramsByCosmo.fill(param);
    holder.durationByCosmo.fill(turns);
    for (std::size_t cosmo = 0; level && cosmo < AbilityEffectHolder::COSMO_LEVELS; cosmo++) {
        holder.paramsByCosmo[cosmo] += level->ParamsByCosmo(slot)[cosmo];
        if (turns >= 0)
            holder.durationByCosmo[cosmo] += level->TimeCountsByCosmo(slot)[cosmo];
    }
    return holder;
}

std::optional<AbilityHolder> MakeAbility(std::int32_t abilityId, std::int32_t ownerIndex, const LevelTable* level = {},
                                         const ChangeParam& changeParam = {}) {
    const auto ability = ability_master::GetData(abilityId);
    if (!ability)
        return {};
    AbilityHolder holder{.abilityId = abilityId, .ownerIndex = ownerIndex};
    for (int slot = 1; slot <= 5; slot++)
        if (std::optional<AbilityEffectHolder> effect = MakeEffect(*ability, slot, level, changeParam)) {
            if (ownerIndex >= 0 || effect->target.character != TargetCharacter::OwnerCharacter)
                holder.effectHolders.push_back(std::move(*effect));
            else
                Log("ability " + std::to_string(abilityId), "it is for its owner, but a team's has none");
        }
    return holder;
}

std::optional<AbilityHolder> OfSkill(std::int32_t skillId, std::int32_t level, std::int32_t ownerIndex) {
    const auto skill = character_skill_spec_master::GetData(skillId);
    return skill ? MakeAbility(skill->skill_ability_id, ownerIndex, GetSkillLevelTable(skillId, level).get())
                 : std::nullopt;
}

/// The ability of a full set: six pieces of one.
std::int32_t GetEquipSetAbility(const std::vector<SEquipmentInfo>& equipments) {
    constexpr std::size_t PIECES = 6;
    const auto setOf = [](const SEquipmentInfo& piece) {
        const auto row = item_equipment::GetData(piece.equipmentId);
        return row ? row->set_id : -1;
    };
    const bool isFull =
        equipments.size() == PIECES && std::ranges::all_of(equipments, [&](const SEquipmentInfo& piece) {
            return setOf(piece) == setOf(equipments.front());
        });
    const auto set = isFull ? set_effect_master::GetData(setOf(equipments.front())) : nullptr;
    return set ? set->set_ability_id : -1;
}

ChangeParam OfEquipment(const SEquipmentAbilityInfo& rolled) {
    return [=](int slot, float base) {
        const std::int32_t param =
            NumberedColumn(std::array{&rolled.effectParam1, &rolled.effectParam2, &rolled.effectParam3,
                                      &rolled.effectParam4, &rolled.effectParam5},
                           slot, 0);
        return EquipFunction::GetEquipAbilityParam(rolled.abilityId, float(param), base);
    };
}

}

std::optional<AbilityHolder> AbilityBuilder::OfAbilityId(std::int32_t abilityId, std::int32_t ownerIndex) {
    return MakeAbility(abilityId, ownerIndex);
}

std::vector<AbilityHolder> AbilityBuilder::OfBattleCharacter(const CharacterMasterProxy& info,
                                                             std::int32_t charaIndex) {
    const BattleSetting& setting = BattleManager::Instance()->battleSetting;
    std::vector<AbilityHolder> abilities;
    const auto add = [&](std::optional<AbilityHolder> ability) {
        if (ability)
            abilities.push_back(std::move(*ability));
    };
    for (const CosmoType type : {CosmoType::A, CosmoType::B, CosmoType::C})
        if (auto ability = OfSkill(info.GetChargeSkillId(type), info.GetChargeSkillLevel(type), charaIndex)) {
            ability->chargeSkill = type;
            for (AbilityEffectHolder& holder : ability->effectHolders)
                holder.triggerState.belongChargeSkill = true;
            add(std::move(ability));
        }
    for (int number = 1; number <= CharacterMasterProxy::PASSIVE_SKILLS; number++)
        add(OfSkill(info.passive_skill_id(number), info.passive_skill_level(number), charaIndex));
    for (const SEquipmentInfo& piece : info.equipments())
        for (const SEquipmentAbilityInfo& rolled : {piece.ability1, piece.ability2, piece.ability3})
            add(MakeAbility(rolled.abilityId, charaIndex, nullptr, OfEquipment(rolled)));
    add(OfAbilityId(GetEquipSetAbility(info.equipments()), charaIndex));
    if (info.isStoryChara()) // events favour friends, not strays that look like them
        return abilities;
    constexpr std::int32_t RANK_EVENT = 0;
    if (const auto special = event_special_character::GetEventSpecialCharacterData(
            info.character_id(), setting.GetRankEventGroupID(), RANK_EVENT);
        special && setting.isRankEvent())
        add(MakeAbility(AbilityManager::SpecialEffect, charaIndex, nullptr,
                        [&](int, float) { return float(special->battle_bonus_value); }));
    for (const std::int32_t id : info.GetAdditionalAbilityIDs(setting.GetEventGroupID()))
        add(OfAbilityId(id, charaIndex));
    return abilities;
}

std::vector<AbilityHolder> AbilityBuilder::OfBackupCharacter(const CharacterMasterProxy& info,
                                                             std::int32_t indexInBackup) {
    std::optional<AbilityHolder> ability = OfSkill(info.team_skill_id(), info.team_skill_level(), -1);
    if (!ability)
        return {};
    ability->ownerCharacterIndexInBackup = indexInBackup;
    return {std::move(*ability)};
}
