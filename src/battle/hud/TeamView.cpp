/*
 * Shows the characters of one side with a health that may lag behind the rules. TeamView keeps its
 * own copy in shownHealth; while an attack has yet to land its last hit the copy stays as it is,
 * and afterwards TakeHealth catches up and raises the numbers. Each TeamSlot then draws one
 * character from that copy and from the live status.
 */
#include "battle/hud/TeamView.hpp"

#include "battle/BattleManager.hpp"
#include "battle/hud/HitDamageViewManager.hpp"
#include "battle/hud/HudParameter.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/format/Format.hpp"

#include <algorithm>

namespace {

/// The side that acts hasn't struck yet, as players see it.
bool IsHitComing(const BattleManager& battle) {
    const SequenceManager& sequence = *battle.sequenceManager;
    // Asks about the team that acts, whichever side the view shows, so the bars of both sides hold
    // still until the last hit.
    return battle.currentFlowRole() == FlowRole::ActionsPhase && sequence.IsCurrentActionAttackType() &&
           !battle.GetTeam(sequence.IsCurrentActionPlayerTeam()).activeChara().isProcessedLastHit;
}

/// Of what affects the character now, by itself or with its team. Each once.
std::vector<std::int32_t> GetAffectingIcons(const ConditionManager& all, const CharacterBase& chara) {
    const bool isLocal = chara.teamManager->isLocalTeam;
    std::vector<std::int32_t> icons;
    // The character's own conditions come first, then those of its team. A negative icon means
    // that there is nothing to show.
    for (const auto* const conditions :
         {&all.GetTargetConditions(isLocal, chara.charaIndex), &all.GetTargetConditions(isLocal)})
        for (const ConditionManager::AttachedCondition& condition : *conditions)
            if (condition.IsAffecting() && condition.icon >= 0 && std::ranges::count(icons, condition.icon) == 0)
                icons.push_back(condition.icon);
    return icons;
}

}

void TeamSlot::Show(const CharacterBase& chara, std::int32_t shownHealth, float seconds) const {
    constexpr float LOSS_PER_SECOND = 0.6f, DANGER_RATE = 0.25f;
    const HudParameter& hud = *HudParameter::Instance();
    const VariableCharacterStatus& status = chara.variableStatus();
    // Without a maximum the bar is empty, and nothing is divided by zero.
    const float rate = status.maxHealth > 0 ? float(shownHealth) / float(status.maxHealth) : 0;
    faceIcon->sprite = "faces/" + chara.charaMaster().character_asset_name();
    faceIcon->color = shownHealth > 0 ? Color{1, 1, 1} : Color{0.45f, 0.42f, 0.5f};
    attributeIcon->sprite = hud.GetCharacterAttributeData(status.attribute).attributeIcon;
    // The limit itself counts as danger: 250 of 1000 is red, 251 is green.
    healthGauge->sprite = rate <= DANGER_RATE ? "gauge-fill-red" : "gauge-fill-green";
    healthGauge->fillAmount = rate;
    // Trails behind the health by at most 0.6 of the bar per second and never falls below it.
    // After a drop from 1 to 0.4 it takes a second to catch up; when health rises above it, it
    // jumps along at once.
    damageGauge->fillAmount = std::max(rate, damageGauge->fillAmount - LOSS_PER_SECOND * seconds);
    if (health)
        health->SetText(Format("{0:#,0}", {shownHealth}));
    if (level)
        level->SetText(Format("Lv.{0}", {status.level}));
    const std::vector<std::int32_t> icons = GetAffectingIcons(*BattleManager::Instance()->conditionManager, chara);
    for (std::size_t i = 0; i < statusIcons.size(); i++) {
        statusIcons[i]->SetEnabled(i < icons.size());
        if (i < icons.size())
            statusIcons[i]->sprite = hud.GetStatusIcon(icons[i]);
    }
}

void TeamView::Update() {
    if (!BattleManager::IsExist() || !BattleManager::Instance()->isBattleStart || !HudParameter::IsExist())
        return;
    const BattleManager& battle = *BattleManager::Instance();
    const TeamManager& team = battle.GetTeam(isPlayer);
    if (!IsHitComing(battle))
        TakeHealth(team);
    for (std::size_t position = 0; position < slots.size(); position++) {
        // Slots go by the place in the queue but shownHealth by charaIndex, so characters keep
        // their shown health when they change places.
        const CharacterBase* const chara = team.GetCharacterInQueue(int(position));
        slots[position]->GetGameObject().SetActive(chara != nullptr);
        if (chara)
            slots[position]->Show(*chara, shownHealth.at(std::size_t(chara->charaIndex)), battle.hudDeltaTime());
    }
}

/// The numbers appear for who is on the field.
void TeamView::TakeHealth(const TeamManager& team) {
    const std::vector<VariableCharacterStatus>& characters = team.status->variableCharaStatus;
    // On the first call resize fills in zeros, and a character with 1000 health would seem to have
    // gained 1000. isFirst takes over the values without showing numbers.
    const bool isFirst = shownHealth.size() != characters.size();
    shownHealth.resize(characters.size());
    for (std::size_t i = 0; i < characters.size(); i++) {
        const std::int32_t now = characters[i].Health();
        // Stores the new value in any case, so the bar of who waits moves as well, though no
        // number appears. From 800 to 650 the difference is -150. Changes held back during an
        // attack merge into one: a loss of 300 and a gain of 100 show as -200.
        const std::int32_t difference = now - std::exchange(shownHealth[i], now);
        if (difference == 0 || isFirst || int(i) != team.activeCharaIndex || !HitDamageViewManager::IsExist())
            continue;
        // Only the reason of the last change is known, so it decides for the whole difference. The
        // opponent's condition flags go along only with a blow.
        const bool isByBlow =
            characters[i].LastHealthUpdateReason() == VariableCharacterStatus::HealthUpdateReason::Attacked;
        HitDamageViewManager::Instance()->Show(
            isPlayer, difference, isByBlow ? team.OpponentTeam->status->currentConditionFlag : ConditionFlag());
    }
}
