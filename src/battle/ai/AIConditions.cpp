// The values that AI graphs can ask for.

#include "battle/BattleManager.hpp"
#include "battle/ai/AIEngine.hpp"
#include "battle/ai/AIEvaluateUtil.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/AbilityEffectGroup.hpp"
#include "data/CharacterDefinitions.hpp"
#include "engine/math/Exact.hpp"
#include "engine/math/FreeRandom.hpp"

#include <algorithm>

using Value = StateMachineAI::Condition;

namespace {

// Arguments name a side by 4096 for the opponent's, and a place in it by steps of 256. Skills of supporters begin at
// 4096, and changes at 8192.
constexpr std::int32_t STEP = 256, OTHER = 4096, SWITCH = 8192;
constexpr int POSITIONS = 3;

/// From an argument to the number of its step; -1 when it names none.
int StepOf(std::int32_t argument, std::int32_t first, int count) {
    // With first 4096 and count 3, an argument of 4352 lies 256 further on and gives 1. 4196 is no
    // whole step and 8192 would be step 16, so both give -1.
    const std::int32_t distance = argument - first;
    return distance >= 0 && distance % STEP == 0 && distance / STEP < count ? int(distance / STEP) : -1;
}

// Multiplies in 64 bits, since a part above some 21 million would overflow 32 bits when taken
// times 100. The fraction is cut off: 2 of 3 gives 66, and 1 of 200 gives 0, so a result of 0 does
// not prove that nothing is left.
std::int32_t Percent(std::int32_t part, std::int32_t whole) {
    return whole == 0 ? 0 : std::int32_t(std::int64_t(part) * 100 / whole);
}

}

// 256 is place 1 of the own team, 4352 place 1 of the opponent's. An argument that names no place
// gives a target without a team, so the team has to be tested before it is used.
AIEngine::Target AIEngine::ToTarget(std::int32_t targetType) const {
    const bool isOther = targetType >= OTHER;
    const int position = StepOf(targetType, isOther ? OTHER : 0, POSITIONS);
    if (position < 0)
        return {};
    TeamManager* const team = isOther ? SelfTeamManager->OpponentTeam.Get() : SelfTeamManager.Get();
    return {team, position, team->PositionIndexToCharacterIndex(position)};
}

// The character index comes from the graph here, so Has checks it first. Of teamType just the side
// matters, though it must still name a valid place: 4096 and 4352 lead to the same character.
AIEngine::Target AIEngine::ToIndex(std::int32_t teamType, std::int32_t charaIndex) const {
    const Target front = ToTarget(teamType);
    if (!front.team || !front.team->status->Has(charaIndex))
        return {};
    return {front.team, front.team->CharacterIndexToPositionIndex(charaIndex), charaIndex};
}

std::optional<std::pair<int, CosmoType>> AIEngine::ToSkill(std::int32_t skillType) const {
    const TeamManager& team = *SelfTeamManager;
    if (const int own = StepOf(skillType, 0, 3); own >= 0)
        return std::pair(team.activeCharaIndex, CosmoType(own));
    const int support = StepOf(skillType, OTHER, 2);
    // The + 1 passes over position 0: 4096 leads to position 1 and 4352 to position 2. Which skill
    // is meant is not in the argument but in that character's supportSkillCosmoType.
    const int index = support < 0 ? -1 : team.PositionIndexToCharacterIndex(support + 1);
    if (index < 0)
        return {};
    return std::pair(index, team.GetCharacter(index).variableStatus().supportSkillCosmoType);
}

// Turns one side of an expression into a number. Yes and no come back as 1 and 0, and many values
// use -1 for an argument that names nothing, to keep it apart from index 0. What the two arguments
// mean depends on the condition: a plain number, a skill, a place or a character index.
std::int32_t AIEngine::CheckCondition(const AITransData::ConditionSet& set) const {
    const BattleManager& battle = *BattleManager::Instance();
    TeamManager& team = *SelfTeamManager;
    const std::int32_t first = set.Args[0], second = set.Args[1];
    switch (set.Condition) {
    case Value::All:
    case Value::One:
    case Value::True:
        return 1;
    case Value::Zero:
    case Value::False:
        return 0;
    case Value::Number:
    case Value::Ratio:
    case Value::ElementFix:
    case Value::ElementDetailFix:
    case Value::Advantage:
    case Value::WarriorTypeFix:
    case Value::SkillEffect:
        return first;
    case Value::Position:
        return first >= 0 && first < POSITIONS ? first : -1;
    case Value::Rand:
        // CheckNextTrans counts on Next leaving out its upper bound; by the same rule second
        // itself can come up here, and RandPar runs from 0 to 100.
        return FreeRandom::Next(first, second + 1);
    case Value::RandPar:
        return FreeRandom::Next(0, 101);
    case Value::Flag:
        // A negative number turns into a huge one as size_t, so this single comparison guards both
        // ends. An unknown flag reads as 0, and so does an unknown counter.
        return std::size_t(first) < VARIABLES && FlagArray[std::size_t(first)];
    case Value::Counter:
        return std::size_t(first) < VARIABLES ? CounterArray[std::size_t(first)] : 0;
    case Value::Turn:
        return battle.currentTurn;
    case Value::RemaingTurn:
        return battle.remaingTurn();
    case Value::Charge:
        return team.status->variableTeamStatus.CosmoByType(CosmoType(StepOf(first, 0, 3)));
    case Value::IsFullCharge:
        return team.status->variableTeamStatus.CosmoByType(CosmoType(StepOf(first, 0, 3))) >=
               VariableTeamStatus::cosmoMax;
    case Value::FrontIndex:
        return team.activeCharaIndex;
    case Value::CanCharge:
        return team.CanDoSomething(team.activeCharaIndex);
    case Value::CanChange: {
        // 8192 and 8448 ask about positions 1 and 2. Another argument gives -1, which is neither
        // yes nor no.
        const int place = StepOf(first, SWITCH, 2);
        return place < 0 ? -1
                         : team.CanDoSomething(team.activeCharaIndex) &&
                               team.CanCharaChange(team.PositionIndexToCharacterIndex(place + 1));
    }
    case Value::ElementAdvantage: {
        const auto skill = ToSkill(first);
        const Target target = ToTarget(second);
        return skill && target.team ? AIEvaluateUtil(team, team.activeCharaIndex, skill->second)
                                          .Advantage(*target.team, target.charaIndex)
                                    : -1;
    }
    case Value::IndexCharacterId:
    case Value::IndexStoryCharacterId:
    case Value::CharacterIndexToPosition:
        return AboutCharacter(set.Condition, ToIndex(first, second), 0);
    case Value::SkillElement:
    case Value::SkillElementDetail:
    case Value::ChargeType:
    case Value::SupportType:
        return AboutSkill(set.Condition, first);
    case Value::AttackDamage:
    case Value::Heal:
    case Value::CanSkill:
    case Value::NegativeStateAddCount:
    case Value::PositiveStateAddCount:
    case Value::BuffAddCount:
    case Value::DebuffAddCount:
    case Value::IncreaseSlipValue:
    case Value::IncreaseHealthRegenValue:
    case Value::PositiveRemoveCount:
    case Value::NegativeRemoveCount:
        return AboutEffect(set.Condition, first);
    // Whatever is not listed above is taken for a question about the character at a place, with
    // second as the kind of condition. A new skill or effect value needs its own case above, or it
    // ends up here and gets -1.
    default:
        return AboutCharacter(set.Condition, ToTarget(first), second);
    }
}

std::int32_t AIEngine::AboutCharacter(Value condition, const Target& target, std::int32_t kind) const {
    // Comes before the check of the character, because the count needs just a team and has to work
    // for a place with nobody in it too.
    if (target.team && condition == Value::Stock)
        return target.team->status->GetAliveCharacterNum();
    if (!target.team || target.charaIndex < 0) {
        // For an absent character these four read as 0, so a test for HP equal to 0 holds. Other
        // values give -1, which can't be mistaken for index or position 0.
        constexpr std::array COUNTED{Value::HPRatio, Value::HP, Value::ConditionAttached, Value::ConditionValue};
        return std::ranges::count(COUNTED, condition) > 0 ? 0 : -1;
    }
    const CharacterBase& chara = target.team->GetCharacter(target.charaIndex);
    const VariableCharacterStatus& status = chara.variableStatus();
    const ConditionManager& conditions = *BattleManager::Instance()->conditionManager;
    const bool isLocal = target.team->isLocalTeam;
    switch (condition) {
    case Value::HPRatio:
        return Percent(status.Health(), status.maxHealth);
    case Value::HP:
        return status.Health();
    case Value::Element:
        return CharacterAttribute::GetCharacterAttributeGroup(status.attribute);
    case Value::ElementDetail:
        return status.attribute;
    case Value::WarriorType:
        return chara.charaMaster().property().character_scene1_id;
    case Value::PositionCharacterId:
    case Value::IndexCharacterId:
        return chara.charaMaster().character_id();
    case Value::PositionStoryCharacterId:
    case Value::IndexStoryCharacterId:
        return chara.charaMaster().storyCharacterId();
    case Value::CharacterIndexToPosition:
        return target.position;
    case Value::PositionToCharacterIndex:
        return target.charaIndex;
    case Value::CanMove:
        return conditions.CanMove(isLocal, target.charaIndex);
    case Value::DisabledTurn:
        return conditions.GetDisablingTurn(isLocal, target.charaIndex);
    case Value::ConditionAttached:
        return conditions.AnyCondition(isLocal, target.charaIndex, Btl::Condition(kind));
    case Value::ConditionValue:
        return Exact::TruncateTo<std::int32_t>(conditions.GetValue(isLocal, target.charaIndex, Btl::Condition(kind)));
    default:
        return -1;
    }
}

std::int32_t AIEngine::AboutSkill(Value condition, std::int32_t skillType) const {
    const auto skill = ToSkill(skillType);
    if (!skill)
        return -1;
    const SkillStatus& status =
        SelfTeamManager->GetCharacter(skill->first).variableStatus().GetChageSkillStatus(skill->second);
    if (!status.IsValid())
        return -1;
    // ChargeType and SupportType share this answer. Here 0 means damage, not "no", and the -1
    // above remains distinct for a skill that is absent or not valid.
    constexpr std::int32_t DAMAGE = 0, NON_DAMAGE = 16384;
    switch (condition) {
    case Value::SkillElement:
        return CharacterAttribute::GetCharacterAttributeGroup(status.skillAttribute);
    case Value::SkillElementDetail:
        return status.skillAttribute;
    default:
        return IsDamageSkill(status.attackType) ? DAMAGE : NON_DAMAGE;
    }
}

std::int32_t AIEngine::AboutEffect(Value condition, std::int32_t skillType) const {
    using Group = AbilityEffectGroup;
    const auto skill = ToSkill(skillType);
    // Unlike AboutSkill this gives 0, so a graph can't tell an absent skill from one that achieves
    // nothing.
    if (!skill)
        return 0;
    const AIEvaluateUtil evaluate(*SelfTeamManager, skill->first, skill->second);
    switch (condition) {
    case Value::AttackDamage:
        return evaluate.Damage();
    case Value::Heal:
        return evaluate.Heal();
    case Value::CanSkill:
        return evaluate.CanProcSkill();
    case Value::NegativeStateAddCount:
        return evaluate.EvaluateAttachCount(Group::Negative | Group::Condition);
    case Value::PositiveStateAddCount:
        return evaluate.EvaluateAttachCount(Group::Positive | Group::Condition);
    case Value::BuffAddCount:
        return evaluate.EvaluateAttachCount(Group::Positive | Group::BuffDebuff);
    case Value::DebuffAddCount:
        return evaluate.EvaluateAttachCount(Group::Negative | Group::BuffDebuff);
    case Value::IncreaseSlipValue:
        return evaluate.IncreaseSlipValue();
    case Value::IncreaseHealthRegenValue:
        return evaluate.IncreaseHealthRegenValue();
    case Value::PositiveRemoveCount:
        return evaluate.PositiveRemoveCount();
    // A value that CheckCondition sends here without a case of its own would be answered as
    // NegativeRemoveCount.
    default:
        return evaluate.NegativeRemoveCount();
    }
}
