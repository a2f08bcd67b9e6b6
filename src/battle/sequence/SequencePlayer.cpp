#include "battle/sequence/SequencePlayer.hpp"

#include "battle/BattleManager.hpp"
#include "battle/action/ActionNames.hpp"
#include "battle/field/HitboxManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/master/AbilityGroup.hpp"

namespace {

/// It is knocked back, dodges or stands in a pose: nobody waits for that.
bool IsDamageReaction(const CharacterBase& chara) {
    const std::string name = chara.GetActionName();
    return name == ActionNames::STRUCK || name == ActionNames::DRIVEN || name == ActionNames::THROWN ||
           name == ActionNames::DODGE;
}

bool IsPlaying(const Ref<CharacterBase>& chara) {
    return chara && chara->GetGameObject().ActiveInHierarchy() && !chara->IsDeadCause() &&
           !chara->IsActionStateIsProgress() && chara->isActionInProgressOverFrame();
}

}

void SequencePlayer::Start(const Sequence::Result& result) {
    *this = {};
    const bool isPlayer = result.playerAction.isSucceed;
    if (!isPlayer && !result.enemyAction.isSucceed)
        return;
    const Sequence::ResultAction& attackerResult = isPlayer ? result.playerAction : result.enemyAction;
    const Sequence::ResultAction& defenderResult = isPlayer ? result.enemyAction : result.playerAction;
    attackerTeam = &BattleManager::Instance()->GetTeam(isPlayer);
    defenderTeam = attackerTeam->OpponentTeam;
    for (const Ref<TeamManager>& team : {attackerTeam, defenderTeam})
        team->status->reservedForceChange = false;

    ProcAbilities();
    attackerTeam->status->MarkConditionFlag();
    if (attackerTeam->status->currentConditionFlag.Has(ConditionFlag::AttackHit)) {
        const AbilityManager::ToldAt timing(FlushTiming::PostAttack);
        BattleManager::Instance()->audience->OnAttack(*attackerTeam, attackerTeam->AttackProcess());
    }
    CollectFollowUps();

    attackerBeforeChara = &(attackerResult.supportIndex >= 0 ? attackerTeam->GetCharacter(attackerResult.supportIndex)
                                                             : attackerTeam->activeChara());
    defenderBeforeChara = &defenderTeam->activeChara();
    if (attackerResult.changeIndex >= 0)
        attackerTeam->StartCharaChange(attackerResult.changeIndex);
    attackerAfterChara = &attackerTeam->activeChara();
    defenderAfterChara = &defenderTeam->activeChara();
    ReserveAction(*attackerAfterChara, attackerResult);
    ReserveAction(*defenderAfterChara, defenderResult);
}

void SequencePlayer::ProcAbilities() {
    const AbilityManager::ToldAt timing(FlushTiming::OnProc);
    AbilityManager& abilities = attackerTeam->abilityManager;
    abilities.TriggerAbilitiesOf(AbilityManager::AllMembers, AbilityTrigger::ProcChargeSkill);
    if (!attackerTeam->status->currentConditionFlag.Has(ConditionFlag::Charge))
        return;
    abilities.TriggerRuleAbilitiesOf(AbilityManager::Active, AbilityManager::Charge);
    abilities.TriggerAbilitiesOf(AbilityManager::AllMembers, AbilityTrigger::UseCharge);
}

void SequencePlayer::CollectFollowUps() {
    const TeamStatus& status = *attackerTeam->status;
    if (!status.currentConditionFlag.Has(ConditionFlag::AttackHit))
        return;
    const SkillStatus& skill = status.GetAttackChargeSkillStatus(attackerTeam->activeCharaIndex);
    if (const auto ability = IsDamageSkill(skill.attackType) ? nullptr : ability_master::GetData(skill.abilityId))
        ability->GetBuffDeBuffName(&attackerActions, &defenderActions);
}

void SequencePlayer::ReserveAction(CharacterBase& chara, const Sequence::ResultAction& action) {
    chara.hitResult = action.hitResult;
    chara.isProcessedLastHit = false;
    chara.PlayAction(action.actionName, 0, true);
}

bool SequencePlayer::IsPlayingAction() const {
    const auto isPlayingDefender = [](const Ref<CharacterBase>& chara) {
        return IsPlaying(chara) && !IsDamageReaction(*chara);
    };
    const bool isHitInProgress = attackerAfterChara && !attackerAfterChara->IsDeadCause() && HitboxManager::IsExist() &&
                                 HitboxManager::Instance()->IsHitInProgress();
    return isHitInProgress || IsPlaying(attackerBeforeChara) || IsPlaying(attackerAfterChara) ||
           isPlayingDefender(defenderBeforeChara) || isPlayingDefender(defenderAfterChara);
}

bool SequencePlayer::Continue() {
    const bool mustFollow = HasFollowUps();
    const Ref<OrvelEngine> attacker = attackerAfterChara ? attackerAfterChara->orvelEngine : Ref<OrvelEngine>();
    if (attacker && attacker->HasHalted()) {
        if (mustFollow)
            return StartAfter();
        attacker->BreakCurrentLabel();
    }
    return IsPlayingAction() || (mustFollow && StartAfter());
}

/// Both sides begin together.
bool SequencePlayer::StartAfter() {
    if (attackerActions.empty())
        attackerActions.push_back(ActionNames::NOTHING);
    attackerAfterChara->PlayContinuousAction(std::exchange(attackerActions, {}));
    defenderAfterChara->PlayContinuousAction(std::exchange(defenderActions, {}));
    return IsPlayingAction();
}

void SequencePlayer::ProcessLastHit() {
    if (!attackerAfterChara || !defenderAfterChara)
        return;
    CharacterBase& attacker = *attackerAfterChara;
    CharacterBase& struck = *defenderAfterChara;
    const bool mustLeave = struck.variableStatus().IsDead() || defenderTeam->status->reservedForceChange;
    if (!attacker.isProcessedLastHit && mustLeave)
        attacker.OnSendHit({}, struck);
    for (const Ref<CharacterBase>& chara : {attackerBeforeChara, attackerAfterChara}) {
        chara->hitResult = HitResult::None; // or what it plays next would strike as well
        if (chara->orvelEngine)
            chara->orvelEngine->DropHits();
    }
}
