#include "battle/team/CharacterBase.hpp"

#include "battle/BattleManager.hpp"
#include "battle/action/ActionNames.hpp"
#include "battle/action/CharacterSoundPlayer.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"

void CharacterBase::Initialize(TeamManager& team, int index, const CharacterMasterProxy& newMaster) {
    teamManager = &team;
    charaIndex = index;
    master = newMaster;
    orvelEngine = GetGameObject().Get<OrvelEngine>();
    if (auto* const sounds = GetGameObject().Get<CharacterSoundPlayer>())
        sounds->SetCharacter(newMaster.property());
}

VariableCharacterStatus& CharacterBase::variableStatus() const {
    return teamManager->status->variableCharaStatus.at(std::size_t(charaIndex));
}

CharacterBase& CharacterBase::GetTargetChara() const {
    return teamManager->OpponentTeam->activeChara();
}

void CharacterBase::PlayAction(const std::string& actionName, int startFrame, bool isForce) {
    if (orvelEngine && !actionName.empty() && (isForce || !isActionInProgress()))
        orvelEngine->Play(actionName, startFrame);
}

void CharacterBase::PlayContinuousAction(const std::vector<std::string>& actionNames) {
    for (const std::string& name : actionNames)
        if (&name == &actionNames.front())
            PlayAction(name, 0, true);
        else if (orvelEngine)
            orvelEngine->AddBranchAction(name);
}

bool CharacterBase::IsActionStateIsProgress() const {
    return GetActionName().starts_with(ActionNames::STATE);
}

bool CharacterBase::IsActing() const {
    return GetGameObject().ActiveInHierarchy() && isActionInProgress() && !IsActionStateIsProgress();
}

bool CharacterBase::IsHeard() const {
    const auto* const sounds = GetGameObject().Get<CharacterSoundPlayer>();
    return sounds && sounds->IsPlayingAnything();
}

void CharacterBase::StopSounds() {
    if (auto* const sounds = GetGameObject().Get<CharacterSoundPlayer>())
        sounds->StopSoundAll(false);
}

void CharacterBase::OnSendHit(const DamageReaction& reaction, CharacterBase& other) {
    if (other.IsDeadCause())
        return;
    isProcessedLastHit = true;
    const VariableCharacterStatus& struck = other.variableStatus();
    const bool holdsOn = struck.IsDead() && other.teamManager->IsClench(other.charaIndex);
    if (holdsOn && struck.isClenched)
        return; // he does so already: with a blow in that action it would begin anew for ever
    const bool isSSA = teamManager->status->currentConditionFlag.Has(ConditionFlag::ChargeSkillSSA);
    other.ApplyDamageReaction(*this, reaction, isSSA);
    if (orvelEngine)
        orvelEngine->SetHitStopTime(reaction.attackHitStop);
    if (auto* const sounds = GetGameObject().Get<CharacterSoundPlayer>();
        sounds && BattleManager::Instance()->fastForwardTimeMultiplier > 1)
        sounds->StopUniqueSound(); // it would go on into the next action
    if (holdsOn)
        other.teamManager->DeadCharaClench(isSSA);
    else if (struck.isForceChanged || struck.IsDeadCause())
        FallOrLeave();
}

void CharacterBase::OnSendGuard(const CharacterBase& other, bool isLastHit) {
    if (other.orvelEngine)
        other.orvelEngine->AddEvaluatorEvent("Guard");
    isProcessedLastHit |= isLastHit;
}

void CharacterBase::ApplyDamageReaction(const CharacterBase& sender, const DamageReaction& reaction, bool isSSA) {
    using enum TeamStatus::DamageReactionType;
    std::string action = reaction.action;
    const TeamStatus::DamageReactionType type = teamManager->status->JudgeReaction(charaIndex);
    if (type == Dead || type == DeadFinish)
        action = !reaction.deadBranchAction.empty()           ? reaction.deadBranchAction
                 : isSSA && !sender.charaMaster().IsWarrior() ? ActionNames::FALL_BY_SSA
                                                              : ActionNames::FALL;
    else if (type == Dodge) {
        action = ActionNames::DODGE;
        BattleManager::Instance()->audience->OnDodge(*teamManager);
    } else if (type == ForceChange)
        variableStatus().isForceChanged = true;
    PlayAction(action, 0, true);
    if (orvelEngine)
        orvelEngine->SetHitStopTime(reaction.damageHitStop);
}

void CharacterBase::FallOrLeave() {
    BattleManager& battle = *BattleManager::Instance();
    battle.sequenceManager->CancelDecideCommandOpponentTeam();
    battle.fastForwardTimeMultiplier = 1;
    battle.DecideByBlow();
    battle.BroadcastCharacterDied();
}
