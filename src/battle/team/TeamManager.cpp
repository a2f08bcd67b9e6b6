#include "battle/team/TeamManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/ai/AIEngine.hpp"
#include "battle/rules/Calculator.hpp"

#include <algorithm>

using Kind = Btl::Condition;

void TeamManager::Awake() {
    status->teamManager = this;
    command->status = status;
    if (aiEngine)
        aiEngine->SelfTeamManager = this;
}

float TeamManager::DeltaTime() const {
    const BattleManager& battle = *BattleManager::Instance();
    return isLocalTeam ? battle.playerDeltaTime() : battle.opponentDeltaTime();
}

void TeamManager::Fall(int charaIndex, DeathCause cause) {
    using enum Stats::Situation;
    VariableCharacterStatus& character = GetCharacter(charaIndex).variableStatus();
    if (character.IsDeadCause())
        return;
    character.deathCause = cause;
    Stats::Manager& opponent = OpponentTeam->statsMgr;
    statsMgr.AddPhaseSituationFlag(OwnDown);
    opponent.AddPhaseSituationFlag(OpponentDown);
    opponent.AddPhaseLog(Stats::Counter::KO);
    if (status->GetAliveCharacterNum() > 0)
        return;
    statsMgr.AddPhaseSituationFlag(OwnDownAndFinish);
    opponent.AddPhaseSituationFlag(OpponentDownAndFinish);
    opponent.AddPhaseLog(Stats::Counter::FinishedOpponentNo, charaIndex + 1);
}

std::vector<std::int32_t> TeamManager::GetDeadCharacterId() const {
    std::vector<std::int32_t> ids;
    for (const Ref<CharacterBase>& character : charaList)
        if (character->IsDeadCause())
            ids.push_back(character->charaMaster().character_id());
    return ids;
}

std::string TeamManager::AiName() const {
    if (!isLocalTeam)
        return teamInfo.aiDataAssetName;
    const auto spec = character_spec_master_novir::GetData(activeChara().charaMaster().character_id());
    return spec ? spec->auto_ai_asset_name : std::string();
}

void TeamManager::LoadAI() {
    if (aiEngine)
        aiEngine->LoadAI(AiName(), true);
}

CharacterBase* TeamManager::GetCharacterInQueue(int position, bool getByTrueIndex) const {
    int index = PositionIndexToCharacterIndex(position);
    if (index < 0)
        return nullptr;
    if (getByTrueIndex && activeCharacterIsSupport) {
        if (position == 0)
            index = beforeCharaIndex;
        else if (index == beforeCharaIndex)
            index = activeCharaIndex;
    }
    return &GetCharacter(index);
}

int TeamManager::CharacterIndexToPositionIndex(int charaIndex) const {
    const auto found = std::ranges::find(teamCharaIndexQueue, charaIndex);
    return found == teamCharaIndexQueue.end() ? -1 : int(found - teamCharaIndexQueue.begin());
}

int TeamManager::PositionIndexToCharacterIndex(int position) const {
    const bool isThere = position >= 0 && std::size_t(position) < teamCharaIndexQueue.size();
    return isThere ? teamCharaIndexQueue[std::size_t(position)] : -1;
}

bool TeamManager::CanMove(int charaIndex) const {
    return BattleManager::Instance()->conditionManager->CanMove(isLocalTeam, charaIndex);
}

bool TeamManager::CanDoSomething(int charaIndex) const {
    return status->Has(charaIndex) && !GetCharacter(charaIndex).IsDeadCause() && CanMove(charaIndex);
}

bool TeamManager::CanCharaChange(int charaIndexChangeTo) const {
    const ConditionManager& conditions = *BattleManager::Instance()->conditionManager;
    const auto isBlocked = [&](int index) { return conditions.AnyCondition(isLocalTeam, index, Kind::BlockChange); };
    return CanDoSomething(charaIndexChangeTo) && !conditions.AnyCondition(isLocalTeam, Kind::BlockChange) &&
           std::ranges::none_of(teamCharaIndexQueue, isBlocked);
}

bool TeamManager::CanSupportSkillChange(int charaIndex) const {
    return CanDoSomething(charaIndex) && GetCharacter(charaIndex).variableStatus().supportSkillCoolTime < 1;
}

bool TeamManager::CanProcSkill(CosmoType type) const {
    return status->variableTeamStatus.CosmoByType(type) > 0 &&
           !(type == CosmoType::C && activeChara().charaMaster().IsWarrior()) && CanDoSomething(activeCharaIndex);
}

bool TeamManager::IsClench(int charaIndex) const {
    return BattleManager::Instance()->conditionManager->AnyCondition(isLocalTeam, charaIndex, Kind::Clench);
}

std::int32_t TeamManager::UpdateHealthAndHud(int charaIndex, std::int32_t newHealth, HealthUpdateReason reason) {
    VariableCharacterStatus& character = GetCharacter(charaIndex).variableStatus();
    const std::int32_t old = character.Health();
    character.SetHealth(std::min(newHealth, character.maxHealth), reason);
    return character.Health() - old;
}

std::int32_t TeamManager::UpdateHealthAndHudByDiff(int charaIndex, std::int32_t healthDiff, HealthUpdateReason reason) {
    return UpdateHealthAndHud(charaIndex, GetCharacter(charaIndex).variableStatus().Health() + healthDiff, reason);
}

std::int32_t TeamManager::Heal(int charaIndex, std::int32_t heal, HealthUpdateReason reason) {
    BattleManager::Instance()->audience->OnHeal(*this, charaIndex, heal);
    return UpdateHealthAndHudByDiff(charaIndex, heal, reason);
}

std::int32_t TeamManager::AttackProcess() {
    const SkillStatus& skill = status->GetAttackChargeSkillStatus(activeCharaIndex);
    ConditionManager& conditions = *BattleManager::Instance()->conditionManager;
    const auto consume = [&] {
        if (IsDamageSkill(skill.attackType))
            conditions.ConsumeCondition(isLocalTeam, activeCharaIndex,
                                        ConditionManager::ConsumptionTiming::UseOwnAttackSkill);
    };
    const ConditionFlag flag = status->currentConditionFlag;
    TeamManager& opponent = *OpponentTeam;
    if (opponent.status->currentConditionFlag.Has(ConditionFlag::Dodge)) {
        consume();
        opponent.abilityManager.TriggerAbilitiesOf(AbilityManager::AllMembers, AbilityTrigger::Dodge);
        return 0;
    }

    const int target = opponent.activeCharaIndex;
    const std::int32_t damage = Calculator::Damage::CalcDamageDealt(
        skill, flag.ToCosmo(), flag.Has(ConditionFlag::Critical), *status, activeCharaIndex, *opponent.status, target);
    consume();
    opponent.UpdateHealthAndHudByDiff(target, -damage, HealthUpdateReason::Attacked);
    statsMgr.AddPhaseLog(Stats::Counter::SentDamage, damage);
    opponent.statsMgr.AddPhaseLog(Stats::Counter::ReceivedDamage, damage);
    const VariableCharacterStatus& struck = opponent.GetCharacter(target).variableStatus();
    if (struck.IsDead())
        for (const auto range : {AbilityManager::BattleMembers, AbilityManager::BackupMembers}) {
            abilityManager.TriggerAbilitiesOf(range, AbilityTrigger::EnemyDead);
            opponent.abilityManager.TriggerAbilitiesOf(range, AbilityTrigger::PlayerDead);
        }
    const bool isDown = struck.IsDead() && !opponent.IsClench(target); // perhaps an ability has saved it
    if (!isDown || opponent.status->GetAliveCharacterNum() > 0)
        TriggerAfterHit(flag.Has(ConditionFlag::Critical), isDown);
    return damage;
}

void TeamManager::TriggerAfterHit(bool isCritical, bool isTargetDown) {
    AbilityManager& opponent = OpponentTeam->abilityManager;
    for (const auto range : {AbilityManager::BattleMembers, AbilityManager::BackupMembers}) {
        abilityManager.TriggerAbilitiesOf(range, AbilityTrigger::Hit);
        if (isCritical)
            abilityManager.TriggerAbilitiesOf(range, AbilityTrigger::Critical);
        if (isTargetDown) {
            abilityManager.TriggerAbilitiesOf(range, AbilityTrigger::PlayerHealthRate);
            opponent.TriggerAbilitiesOf(range, AbilityTrigger::EnemyHealthRate);
            abilityManager.TriggerAbilitiesOf(range, AbilityTrigger::EnemyDown);
            opponent.TriggerAbilitiesOf(range, AbilityTrigger::PlayerDown);
        } else {
            AbilityManager::TriggerPassives(range, AbilityTrigger::PlayerHealthRate);
            AbilityManager::TriggerPassives(range, AbilityTrigger::EnemyHealthRate);
        }
    }
}
