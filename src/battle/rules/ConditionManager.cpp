#include "battle/rules/ConditionManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/rules/Calculator.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/AbilityEffectGroup.hpp"

#include <algorithm>

using Kind = Btl::Condition;

namespace {

bool AnyLine(const ConditionManager::Conditions& conditions, Kind kind, ConditionSubType subType) {
    return std::ranges::any_of(
        conditions, [&](const auto& condition) { return condition.IsAffecting() && condition.HasLine(kind, subType); });
}

template <class Matches>
std::vector<Kind> KindsOf(const ConditionManager::Conditions& conditions, Matches&& matches) {
    std::vector<Kind> kinds;
    for (const auto& condition : conditions)
        if (condition.IsAffecting())
            for (const auto& line : condition.info)
                if (line.subType == ConditionSubType::Effect && matches(line.kind))
                    kinds.push_back(line.kind);
    return kinds;
}

Stats::Counter CounterOf(Kind kind) {
    switch (kind) {
    case Kind::Poison:
        return Stats::Counter::AddPoison;
    case Kind::Bleed:
        return Stats::Counter::AddBleed;
    case Kind::Burn:
        return Stats::Counter::AddBurn;
    case Kind::Stun:
        return Stats::Counter::AddStun;
    case Kind::Freeze:
        return Stats::Counter::AddFreeze;
    case Kind::Stone:
        return Stats::Counter::AddStone;
    case Kind::BlockChange:
        return Stats::Counter::AddBlockChange;
    case Kind::Hellfire:
        return Stats::Counter::AddHellfire;
    default:
        return Stats::Counter::_Invalid;
    }
}

void Count(const ConditionManager::AttachEffect& effect, ConditionManager::Owner owner) {
    Stats::Manager& stats = BattleManager::Instance()->GetTeam(owner.isLocal).statsMgr;
    for (const auto& line : effect.attachConditionInfo)
        if (line.subType == ConditionSubType::Effect)
            stats.AddPhaseLog(CounterOf(line.kind));
}

}

bool ConditionManager::ConditionBasicInfo::IsInExclusiveGroup() const {
    return subType == ConditionSubType::Effect && (kind == Kind::Stun || kind == Kind::Freeze || kind == Kind::Stone);
}

bool ConditionManager::ConditionBasicInfo::IsOverwritten() const {
    if (subType != ConditionSubType::Effect)
        return subType == ConditionSubType::Immune;
    switch (kind) {
    case Kind::HealthRegeneration:
    case Kind::Poison:
    case Kind::Bleed:
    case Kind::Burn:
    case Kind::BlockChange:
    case Kind::Hellfire:
    case Kind::SpeedChargeSkillReverse:
    case Kind::CounterChargeSkill:
        return true;
    default:
        return IsInExclusiveGroup();
    }
}

bool ConditionManager::AttachedCondition::HasLine(Kind kind, ConditionSubType subType) const {
    return std::ranges::any_of(info, [&](const ConditionBasicInfo& line) { return line.IsOf(kind, subType); });
}

bool ConditionManager::TryAttachToCharacter(const AttachEffect& effect, float parameter, bool isTargetLocal,
                                            int targetIndex, Owner owner) {
    if (!PassImmuneAndResist(effect, parameter, isTargetLocal, targetIndex, owner))
        return false;
    AttachToCharacter(effect, parameter, isTargetLocal, targetIndex, owner);
    return true;
}

void ConditionManager::AttachToCharacter(const AttachEffect& effect, float parameter, bool isTargetLocal,
                                         int targetIndex, Owner owner) {
    Count(effect, owner);
    Attach(ConditionsOf(isTargetLocal, targetIndex), effect, parameter, owner);
}

bool ConditionManager::TryAttachToTeam(const AttachEffect& effect, float parameter, bool isTargetLocal, Owner owner) {
    for (int index = 0; index < CHARACTERS; index++)
        if (!PassImmuneAndResist(effect, parameter, isTargetLocal, index, owner))
            return false;
    Count(effect, owner);
    Attach(teamConditions[RowOf(isTargetLocal)], effect, parameter, owner);
    return true;
}

void ConditionManager::AttachToGameLogic(const AttachEffect& effect, float parameter, Owner owner) {
    Attach(gameLogicConditions, effect, parameter, owner);
}

bool ConditionManager::PassImmuneAndResist(const AttachEffect& effect, float parameter, bool isTargetLocal,
                                           int targetIndex, Owner owner) const {
    if (effect.attribute & (AbilityEffectGroup::GameLogicChanges | AbilityEffectGroup::Positive))
        return true;
    return !AnyImmune(effect, isTargetLocal, targetIndex) &&
           !AnyResist(effect, parameter, isTargetLocal, targetIndex, owner);
}

bool ConditionManager::AnyImmune(const AttachEffect& effect, bool isTargetLocal, int targetIndex) const {
    return std::ranges::any_of(effect.testEffectKinds, [&](Kind kind) {
        return AnyCondition(isTargetLocal, targetIndex, kind, ConditionSubType::Immune);
    });
}

bool ConditionManager::AnyResist(const AttachEffect& effect, float parameter, bool isTargetLocal, int targetIndex,
                                 Owner owner) const {
    const bool refersToLuck = effect.attribute & AbilityEffectGroup::Condition;
    RandomGenerator& random = BattleManager::Instance()->GetTeam(owner.isLocal).syncRandom;
    return std::ranges::any_of(effect.testEffectKinds, [&](Kind kind) {
        const double probability =
            Calculator::Condition::AttachProbability(kind, refersToLuck, parameter, isTargetLocal, targetIndex, owner);
        return probability < 1 && !random.NextSuccess(probability);
    });
}

void ConditionManager::Attach(Conditions& conditions, const AttachEffect& effect, float parameter, Owner owner) const {
    const std::int32_t duration = Calculator::Condition::BuffedDuration(effect, owner); // what it replaces counts, too
    const auto gives = [&](const ConditionBasicInfo& old) {
        return std::ranges::any_of(effect.attachConditionInfo, [&](const ConditionBasicInfo& line) {
            return (line.IsOverwritten() && line.IsOf(old.kind, old.subType)) ||
                   (line.IsInExclusiveGroup() && old.IsInExclusiveGroup());
        });
    };
    for (AttachedCondition& old : conditions)
        if (old.IsAffecting() && std::ranges::any_of(old.info, gives))
            old.affectingStatus = AffectingStatus::RemovedByRule;

    conditions.push_back({.attribute = effect.attribute,
                          .info = effect.attachConditionInfo,
                          .argument = parameter,
                          .duration = duration < 0 ? AttachedCondition::FOREVER : duration,
                          .consumptionTiming = effect.consumptionTiming,
                          .consumableCount = effect.consumableCount,
                          .removeByChanging = effect.removeByChanging,
                          .icon = areIconsHidden ? -1 : effect.icon,
                          .isOwnerLocal = owner.isLocal,
                          .ownerIndex = owner.index});
}

int ConditionManager::Remove(const std::vector<std::uint32_t>& attributes, int count, bool isTargetLocal,
                             std::optional<int> targetIndex) {
    Conditions& conditions =
        targetIndex ? ConditionsOf(isTargetLocal, *targetIndex) : teamConditions[RowOf(isTargetLocal)];
    int removed = 0;
    for (AttachedCondition& condition : conditions) {
        if (!condition.IsAffecting())
            continue;
        if (std::ranges::find(attributes, condition.attribute) != attributes.end()) {
            condition.affectingStatus = AffectingStatus::RemovedByAbility;
            removed++;
            if (condition.attribute & AbilityEffectGroup::GameLogicChanges)
                for (const ConditionBasicInfo& line : condition.info)
                    if (line.subType == ConditionSubType::Effect &&
                        std::ranges::find(removeGameLogicCondition, line.kind) == removeGameLogicCondition.end())
                        removeGameLogicCondition.push_back(line.kind);
        }
        if (removed >= count)
            break;
    }
    return removed;
}

void ConditionManager::RemoveGameLogic(const std::vector<std::uint32_t>& attributes, bool removesTeamConditions) {
    if (RemoveInGameLogicChanges(attributes, gameLogicConditions) == 0)
        return;
    for (std::size_t side = 0; side < teamConditions.size(); side++)
        if (removesTeamConditions)
            RemoveInGameLogicChanges(attributes, teamConditions[side]);
        else
            for (Conditions& conditions : characterConditions[side])
                RemoveInGameLogicChanges(attributes, conditions);
}

int ConditionManager::RemoveInGameLogicChanges(const std::vector<std::uint32_t>& attributes,
                                               Conditions& conditions) const {
    const auto isPending = [&](Kind kind) {
        return std::ranges::find(removeGameLogicCondition, kind) != removeGameLogicCondition.end();
    };
    int removed = 0;
    for (AttachedCondition& condition : conditions) {
        const bool isMeant = condition.IsAffecting() && (condition.attribute & AbilityEffectGroup::GameLogicChanges) &&
                             std::ranges::find(attributes, condition.attribute) != attributes.end() &&
                             std::ranges::any_of(condition.info, [&](const ConditionBasicInfo& line) {
                                 return line.subType == ConditionSubType::Effect && isPending(line.kind);
                             });
        if (!isMeant)
            continue;
        condition.affectingStatus = AffectingStatus::RemovedByAbility;
        if (++removed >= int(removeGameLogicCondition.size()))
            break;
    }
    return removed;
}

const ConditionManager::Conditions& ConditionManager::GetTargetConditions(bool isLocal, int characterIndex) const {
    static const Conditions NONE;
    const bool isThere = characterIndex >= 0 && characterIndex < CHARACTERS;
    return isThere ? characterConditions[RowOf(isLocal)][std::size_t(characterIndex)] : NONE;
}

float ConditionManager::GetValue(bool isLocal, int characterIndex, Kind kind, ConditionSubType subType) const {
    float sum = 0;
    for (const AttachedCondition& condition : GetTargetConditions(isLocal, characterIndex))
        if (condition.IsAffecting())
            for (const ConditionBasicInfo& line : condition.info)
                if (line.IsOf(kind, subType))
                    sum += condition.argument * float(line.sign);
    return sum;
}

bool ConditionManager::AnyCondition(bool isLocal, int characterIndex, Kind kind, ConditionSubType subType) const {
    return AnyLine(GetTargetConditions(isLocal, characterIndex), kind, subType);
}

bool ConditionManager::AnyCondition(bool isLocal, Kind kind, ConditionSubType subType) const {
    return AnyLine(GetTargetConditions(isLocal), kind, subType);
}

bool ConditionManager::AnyCondition(Kind kind, ConditionSubType subType) const {
    return AnyLine(gameLogicConditions, kind, subType);
}

bool ConditionManager::CanMove(bool isLocal, int characterIndex) const {
    return !GetDisablingConditionIfHas(isLocal, characterIndex);
}

std::optional<Kind> ConditionManager::GetDisablingConditionIfHas(bool isLocal, int characterIndex) const {
    const std::vector<Kind> kinds = KindsOf(GetTargetConditions(isLocal, characterIndex), Btl::IsDisable);
    return kinds.empty() ? std::nullopt : std::optional(std::ranges::min(kinds));
}

std::int32_t ConditionManager::GetDisablingTurn(bool isLocal, int characterIndex) const {
    for (const AttachedCondition& condition : GetTargetConditions(isLocal, characterIndex))
        if (condition.IsAffecting() && std::ranges::any_of(condition.info, [](const ConditionBasicInfo& line) {
                return line.subType == ConditionSubType::Effect && Btl::IsDisable(line.kind);
            }))
            return condition.duration;
    return -1;
}

double ConditionManager::GetRemainedHealthChangeValue(bool isLocal, int characterIndex, Kind kind) const {
    double sum = 0;
    for (const AttachedCondition& condition : GetTargetConditions(isLocal, characterIndex))
        if (condition.IsAffecting())
            for (const ConditionBasicInfo& line : condition.info)
                if (line.IsOf(kind, ConditionSubType::Effect))
                    sum += double(condition.argument) * line.sign * (condition.duration - condition.passedTurn);
    return sum;
}

std::vector<Kind> ConditionManager::GetSlipDamages(bool isLocal, int characterIndex) const {
    return KindsOf(GetTargetConditions(isLocal, characterIndex), Btl::IsSlipDamage);
}

std::vector<Kind> ConditionManager::GetHighRankSlipDamage(bool isLocal, int characterIndex) const {
    return KindsOf(GetTargetConditions(isLocal, characterIndex), [](Kind kind) { return kind == Kind::Hellfire; });
}

void ConditionManager::ConsumeCondition(bool isLocal, int characterIndex, ConsumptionTiming timing) {
    for (AttachedCondition& condition : ConditionsOf(isLocal, characterIndex))
        if (condition.IsAffecting() && condition.consumptionTiming == timing && --condition.consumableCount <= 0)
            condition.affectingStatus = AffectingStatus::RemovedByConsumption;
}

template <class Matches>
void ConditionManager::Expire(bool isLocal, int characterIndex, Matches&& matches) {
    for (AttachedCondition& condition : ConditionsOf(isLocal, characterIndex))
        if (condition.IsAffecting() && matches(condition))
            condition.affectingStatus = AffectingStatus::RemovedByRule;
}

void ConditionManager::ExpireConditionsByClench(bool isLocal, int characterIndex) {
    Expire(isLocal, characterIndex, [](const AttachedCondition& condition) {
        return std::ranges::any_of(condition.info,
                                   [](const ConditionBasicInfo& line) { return line.kind == Kind::Clench; });
    });
}

void ConditionManager::ExpireConditionsByDieing(bool isLocal, int characterIndex) {
    Expire(isLocal, characterIndex, [](const AttachedCondition&) { return true; });
}

void ConditionManager::ExpireConditionsByChanging(bool isLocal, int characterIndex) {
    Expire(isLocal, characterIndex, [](const AttachedCondition& condition) { return condition.removeByChanging; });
}

void ConditionManager::ExpireSlipsByMinHealth(bool isLocal, int characterIndex, Kind slipKind) {
    Expire(isLocal, characterIndex, [slipKind, isFound = false](const AttachedCondition& condition) mutable {
        const bool hasKind = std::ranges::any_of(
            condition.info, [slipKind](const ConditionBasicInfo& line) { return line.kind == slipKind; });
        return hasKind && !std::exchange(isFound, true);
    });
}

void ConditionManager::UpdateLife(int localActiveCharacterIndex, int opponentActiveCharacterIndex) {
    const std::array active{localActiveCharacterIndex, opponentActiveCharacterIndex};
    for (std::size_t side = 0; side < active.size(); side++) {
        for (int index = 0; index < CHARACTERS; index++)
            for (AttachedCondition& condition : characterConditions[side][std::size_t(index)])
                if (index == active[side] || (condition.attribute & AbilityEffectGroup::PassTheTurn))
                    condition.passedTurn++;
        for (AttachedCondition& condition : teamConditions[side])
            condition.passedTurn++;
    }
    for (AttachedCondition& condition : gameLogicConditions)
        condition.passedTurn++;
}
