#include "hud/TeamView.hpp"

#include "battle/BattleManager.hpp"
#include "battle/action/ActionNames.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/FrameClock.hpp"
#include "engine/format/Format.hpp"
#include "hud/ActionAnnounceViewManager.hpp"
#include "hud/ConditionStatusViewManager.hpp"
#include "hud/HitDamageViewManager.hpp"
#include "hud/HudController.hpp"
#include "hud/HudParameter.hpp"

#include <algorithm>
#include <cmath>

namespace {

/// Of the character's own conditions that affect it now: one for each, also when several are alike.
std::vector<std::int32_t> GetAffectingIcons(const ConditionManager& all, const CharacterBase& chara) {
    std::vector<std::int32_t> icons;
    for (const ConditionManager::AttachedCondition& condition :
         all.GetTargetConditions(chara.teamManager->isLocalTeam, chara.charaIndex))
        if (condition.IsAffecting() && condition.icon >= 0)
            icons.push_back(condition.icon);
    return icons;
}

/// The picture stays with its face, over which the player's side would lie.
bool IsFelledBySpecialSkill(const CharacterBase& chara) {
    return chara.GetActionName() == ActionNames::FALL_BY_SSA;
}

}

void TeamSlot::MadeUp() {
    if (!animator)
        animator = &AddStates(GetGameObject(), "HudSlot");
    if (changeState)
        changeStateAnimator = &AddStates(changeState->GetGameObject(), "HudMark");
}

void TeamSlot::Show(const CharacterBase& chara, std::int32_t shownHealth, float seconds) {
    struct Role {
        const char *word, *icon;
    };
    static constexpr std::array<Role, 4> ROLES{{{"offense", "icons/striker"}, // by BattleStyle
                                                {"defense", "icons/keeper"},
                                                {"buffer", "icons/helper"},
                                                {"jamer", "icons/trickster"}}};
    const HudParameter& hud = *HudParameter::Instance();
    const VariableCharacterStatus& status = chara.variableStatus();
    if (const int before = std::exchange(charaIndex, chara.charaIndex); before != charaIndex) {
        movingHealth = float(shownHealth);
        damageGauge->fillAmount = 0;
        if (level)
            level->SetText(Format("{0}{1}", {Localized("PRM_0806"), status.level}));
        const Role& its = ROLES.at(std::size_t(chara.charaMaster().character_battlestyle()));
        role->sprite = its.icon;
        battleStyle->SetWord(its.word);
        if (before >= 0)
            animator->Play("B_Hud_Change", true);
    }
    battleStyle->GetGameObject().SetActive(ConditionStatusViewManager::IsExist() &&
                                           ConditionStatusViewManager::Instance()->IsOpen());
    faceIcon->sprite = HudParameter::GetFace(chara.charaMaster().LookName());
    constexpr Color BRIGHT{1, 1, 1}, DARK{0.45f, 0.42f, 0.5f};
    const Color ofHealth = shownHealth > 0 ? BRIGHT : DARK;
    const TeamManager& team = *chara.teamManager;
    const bool mayCome = !supportSkill || changeButton || // the button greys the player's own
                         (team.CanMove(team.activeCharaIndex) && team.CanCharaChange(charaIndex));
    faceIcon->color = mayCome ? ofHealth : DARK;
    attributeIcon->sprite = hud.GetCharacterAttributeData(status.attribute).attributeIcon;
    MoveGauge(float(shownHealth), std::max(status.maxHealth, 1), seconds);
    for (std::size_t i = 0; i < skills.size(); i++)
        skills[i]->UpdateChargeSkillInfoView(chara, CommandType::ChargeSkill, CosmoType(i));
    if (supportSkill)
        supportSkill->UpdateChargeSkillInfoView(chara, CommandType::SupportSkill, status.supportSkillCosmoType,
                                                ofHealth);
    ShowStatusIcons(GetAffectingIcons(*BattleManager::Instance()->conditionManager, chara));
    if (changeState)
        ShowChangeState(!chara.IsDeadCause() && !changeButton->IsUsable());
}

/// What is lost stays to be seen for a moment; what comes back is shown ahead.
void TeamSlot::MoveGauge(float target, std::int32_t maxHealth, float seconds) {
    constexpr float CHANGE_PER_SECOND = 1.8f, LOSS_PER_SECOND = 0.6f;
    const float step = CHANGE_PER_SECOND * seconds * float(maxHealth);
    const bool isHealing = target > movingHealth;
    movingHealth += std::clamp(target - movingHealth, -step, step);
    const float rate = movingHealth / float(maxHealth), targetRate = target / float(maxHealth);
    healthGauge->sprite =
        targetRate <= TeamViewManager::Instance()->HpDangerRate ? "gauge-fill-red" : "gauge-fill-green";
    healthGauge->fillAmount = rate;
    damageGauge->sprite = isHealing ? "gauge-fill-blue" : "gauge-fill-sun";
    damageGauge->fillAmount =
        isHealing ? targetRate : std::max(rate, damageGauge->fillAmount - LOSS_PER_SECOND * seconds);
    if (health)
        health->SetText(Format("{0:#,0}", {std::int32_t(movingHealth)}));
}

/// What changes while the mark still moves is shown next.
void TeamSlot::ShowChangeState(bool isForbidden) {
    if (isForbidden != isChangeForbidden && !changeStateAnimator->AnimatorIsPlaying()) {
        isChangeForbidden = isForbidden;
        changeStateAnimator->Play(isForbidden ? "B_Hud_NotChange_In" : "B_Hud_NotChange_Out", true);
    }
    changeState->SetEnabled(isChangeForbidden || changeStateAnimator->AnimatorIsPlaying());
}

void TeamSlot::ShowStatusIcons(const std::vector<std::int32_t>& icons) const {
    constexpr double PAGE_TIME = 1.6, FADE_TIME = 0.2; // seconds
    const std::size_t places = statusIcons.size();
    if (places == 0)
        return;
    const std::size_t pages = std::max<std::size_t>(1, (icons.size() + places - 1) / places);
    const double time = Clock().Time(), ofPage = std::fmod(time, PAGE_TIME);
    const std::size_t first = std::size_t(time / PAGE_TIME) % pages * places;
    const auto alpha = pages == 1 ? 1 : float(std::min({1.0, ofPage / FADE_TIME, (PAGE_TIME - ofPage) / FADE_TIME}));
    for (std::size_t i = 0; i < places; i++) {
        Image& image = *statusIcons[i];
        image.SetEnabled(first + i < icons.size());
        if (first + i >= icons.size())
            continue;
        image.sprite = HudParameter::Instance()->GetStatusIcon(icons[first + i]);
        image.color.a = alpha;
    }
}

void TeamView::Update() {
    if (!BattleManager::IsExist() || !BattleManager::Instance()->isBattleStart || !HudParameter::IsExist())
        return;
    const BattleManager& battle = *BattleManager::Instance();
    const TeamManager& team = battle.GetTeam(isPlayer);
    const bool isComing = battle.sequenceManager->IsEffectComing();
    isReleased = isReleased && isComing;
    const bool hasLanded = isReleased || !isComing;
    if (hasLanded)
        TakeHealth(team);
    if (!std::exchange(wasLanded, hasLanded) && hasLanded) { // now it can be seen, and need not be announced
        if (!IsFelledBySpecialSkill(team.activeChara()) && !IsFelledBySpecialSkill(team.OpponentTeam->activeChara()))
            HudController::PlayIfExists(HudType::Team, HudController::PlayType::In);
        if (ActionAnnounceViewManager::IsExist())
            ActionAnnounceViewManager::Instance()->RequestCloseAnimation(isPlayer);
    }
    for (std::size_t position = 0; position < slots.size(); position++) {
        const CharacterBase* const chara = team.GetCharacterInQueue(int(position), true);
        slots[position]->GetGameObject().SetActive(chara != nullptr);
        if (chara)
            slots[position]->Show(*chara, shownHealth.at(std::size_t(chara->charaIndex)), battle.hudDeltaTime());
    }
}

void TeamView::TakeHealth(const TeamManager& team) {
    const std::vector<VariableCharacterStatus>& characters = team.status->variableCharaStatus;
    const CharacterBase& fighter = *team.GetCharacterInQueue(0, true);
    const bool isFirst = shownHealth.size() != characters.size();
    shownHealth.resize(characters.size());
    for (std::size_t i = 0; i < characters.size(); i++) {
        const std::int32_t now = characters[i].Health(), before = std::exchange(shownHealth[i], now);
        if (!isFirst && int(i) == fighter.charaIndex)
            Tell(fighter, before, now);
    }
}

/// Numbers appear for who fights, also while another stands in: of the blow, and of whatever else changed its health.
/// A heal tells all that it gives, even if less was missing.
void TeamView::Tell(const CharacterBase& fighter, std::int32_t before, std::int32_t now) const {
    if (!HitDamageViewManager::IsExist() || !HealthChangeValueManager::IsExist())
        return;
    HealthChangeValueManager& changes = *HealthChangeValueManager::Instance();
    const std::optional<std::int32_t> blow = HitDamageViewManager::Instance()->Settle(isPlayer);
    const ConditionFlag attack = fighter.teamManager->OpponentTeam->status->currentConditionFlag;
    if (blow)
        slots.front()->Shake(attack.Has(ConditionFlag::Advantage) || attack.Has(ConditionFlag::Critical));
    if (const std::optional<std::int32_t> heal = changes.TakeHeal(isPlayer))
        return changes.Play(isPlayer, *heal, true);
    const auto reason = fighter.variableStatus().LastHealthUpdateReason();
    const bool isOnlyBlow = blow && reason == VariableCharacterStatus::HealthUpdateReason::Attacked;
    const std::int32_t rest = now - (blow ? std::max(before - *blow, 0) : before);
    if (rest != 0 && !isOnlyBlow)
        changes.Play(isPlayer, rest, rest > 0);
}
