// How characters come onto the field and leave it.

#include "battle/BattleManager.hpp"
#include "battle/action/ActionNames.hpp"
#include "battle/ai/AIEngine.hpp"
#include "battle/team/TeamManager.hpp"

#include <algorithm>

namespace {

void TriggerChangeIn(AbilityManager& own, AbilityManager& opponent, AbilityManager::TriggerTargetRange range) {
    own.TriggerAbilitiesOf(range, AbilityTrigger::ChangeIn);
    own.TriggerAbilitiesOf(range, AbilityTrigger::PlayerHealthRate);
    opponent.TriggerAbilitiesOf(range, AbilityTrigger::EnemyHealthRate);
}

}

void TeamManager::SetActiveChara(int charaIndex) {
    activeCharaIndex = charaIndex;
    activeChara().GetGameObject().SetActive(true);
    if (isLocalTeam && aiEngine)
        aiEngine->LoadAI(AiName(), false);
}

void TeamManager::SetInitialActiveChara(int charaIndex) {
    SetActiveChara(charaIndex);
    beforeCharaIndex = charaIndex;
    for (const Ref<CharacterBase>& character : charaList)
        if (character->charaIndex != charaIndex)
            character->GetGameObject().SetActive(false);
}

bool TeamManager::HandleCharaChange(int indexChangeTo, bool entryAction, bool exitAction, bool camera) {
    if (!status->Has(indexChangeTo) || GetCharacter(indexChangeTo).IsDeadCause())
        return false;
    if (indexChangeTo != activeCharaIndex) {
        CharacterBase& leaving = activeChara();
        SetActiveChara(indexChangeTo);
        Transform& place = activeChara().GetTransform(); // at once, or nobody would be seen for a frame
        place.SetPosition(leaving.GetTransform().Position());
        place.localRotation = leaving.GetTransform().localRotation;
        leaving.PlayAction(exitAction ? ActionNames::CHANGE_OUT : OrvelEngine::IDLE, 0, true);
        StartCoroutine(HandleChangeOut(&leaving));
    }
    activeChara().PlayAction(!entryAction ? OrvelEngine::IDLE
                             : camera     ? ActionNames::CHANGE_IN
                                          : ActionNames::CHANGE_IN_SUPPORT,
                             0, true);
    return true;
}

Routine TeamManager::HandleChangeOut(Ref<CharacterBase> chara) {
    while (chara && chara->isActionInProgress())
        co_yield NextFrame;
    if (chara && chara->charaIndex != activeCharaIndex) // else it has come back meanwhile
        chara->GetGameObject().SetActive(false);
}

void TeamManager::SwapInQueue(int indexChangeTo, int indexLeaving) {
    const int position = CharacterIndexToPositionIndex(indexChangeTo);
    teamCharaIndexQueue.at(std::size_t(position)) = indexLeaving;
    teamCharaIndexQueue.front() = indexChangeTo;
}

void TeamManager::StartCharaChange(int indexChangeTo) {
    beforeCharaIndex = activeCharaIndex;
    if (!HandleCharaChange(indexChangeTo, true, true, true))
        return;
    BattleManager::Instance()->conditionManager->ExpireConditionsByChanging(isLocalTeam, beforeCharaIndex);
    SwapInQueue(indexChangeTo, beforeCharaIndex);
    abilityManager.TriggerAbilitiesOf(AbilityManager::BattleMembers, AbilityTrigger::ChangeOut);
    for (const auto range : {AbilityManager::BattleMembers, AbilityManager::BackupMembers})
        TriggerChangeIn(abilityManager, OpponentTeam->abilityManager, range);
}

void TeamManager::StartSupportSkillChange(int indexChangeTo) {
    beforeCharaIndex = activeCharaIndex;
    if (!HandleCharaChange(indexChangeTo, false, false, false))
        return;
    SwapInQueue(indexChangeTo, beforeCharaIndex);
    activeCharacterIsSupport = true;
}

void TeamManager::EndSupportSkillChange(bool entryAction, bool exitAction) {
    const int supporter = activeCharaIndex, target = std::exchange(beforeCharaIndex, supporter);
    if (!HandleCharaChange(target, entryAction, exitAction, false))
        return;
    SwapInQueue(target, supporter);
    activeCharacterIsSupport = false;
}

void TeamManager::DeadCharaChange(bool byDieing, bool entryAction) {
    const int leaving = activeCharaIndex;
    const CharacterBase* const next = GetCharacterInQueue(1);
    const bool hasNext = next && !next->IsDeadCause();
    if (!HandleCharaChange(hasNext ? next->charaIndex : leaving, entryAction, false, false))
        return;
    activeCharacterIsSupport = false;
    ConditionManager& conditions = *BattleManager::Instance()->conditionManager;
    if (byDieing) {
        conditions.ExpireConditionsByDieing(isLocalTeam, leaving);
    } else {
        conditions.ExpireConditionsByChanging(isLocalTeam, leaving);
        statsMgr.AddPhaseLog(Stats::Counter::ForcedChange);
    }
    if (!hasNext)
        return;
    // The dead gather at the end of the queue.
    auto& queue = teamCharaIndexQueue;
    queue.erase(queue.begin());
    const auto isDead = [this](int index) { return GetCharacter(index).IsDeadCause(); };
    queue.insert(byDieing ? queue.end() : std::ranges::find_if(queue, isDead), leaving);
}

void TeamManager::DeadCharaClench(bool isSSA) {
    activeChara().PlayAction(isSSA                      ? ActionNames::CLENCH_SSA
                             : activeCharacterIsSupport ? ActionNames::CLENCH_SUPPORT
                                                        : ActionNames::CLENCH,
                             0, true);
    VariableCharacterStatus& character = activeChara().variableStatus();
    character.isClenched = true;
    character.isForceChanged = false;
}

void TeamManager::HealClenched() {
    VariableCharacterStatus& character = activeChara().variableStatus();
    if (!character.IsDead() || !IsClench(activeCharaIndex))
        return;
    BattleManager::Instance()->audience->TellAbilities(isLocalTeam ? FlushTiming::PlayerClench
                                                                   : FlushTiming::EnemyClench);
    if (character.clenchHeal <= 0)
        return;
    Heal(activeCharaIndex, std::exchange(character.clenchHeal, 0), HealthUpdateReason::Healed);
    BattleManager::Instance()->conditionManager->ExpireConditionsByClench(isLocalTeam, activeCharaIndex);
}

void TeamManager::SettleClench() {
    HealClenched();
    const VariableCharacterStatus& character = activeChara().variableStatus();
    if (character.IsDead() && !character.isClenched)
        BattleManager::Instance()->conditionManager->ExpireConditionsByClench(isLocalTeam, activeCharaIndex);
}

void TeamManager::EndChargeSkillIn() {
    activeChara().PlayAction(ActionNames::CHANGE_IN_SUPPORT, 0, true);
}
