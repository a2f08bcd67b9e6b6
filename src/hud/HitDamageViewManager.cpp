/*
 * Keeps the number of a blow from when its damage is known until it lands, and shows it once over
 * the side that was hit. Setup stores the blow, PlayAnimation shows it, and Settle shows it if
 * that hasn't happened yet, then hands out the damage and empties the slot. Changes of health from
 * other causes are shown at once, without a slot.
 */
#include "hud/HitDamageViewManager.hpp"

#include "battle/team/TeamManager.hpp"

void HitDamageViewManager::Setup(const TeamManager& attacker, std::int32_t damage) {
    const bool isMissed = attacker.OpponentTeam->status->currentConditionFlag.Has(ConditionFlag::Dodge);
    // The slot goes by who attacks: a blow of the local team lies in slot 1, which
    // PlayAnimation(false) finds as !false. A miss, or a skill that deals no damage, leaves the
    // slot as it was.
    if (!isMissed && IsDamageSkill(attacker.status->GetAttackChargeSkillStatus(attacker.activeCharaIndex).attackType))
        blows[attacker.isLocalTeam] = Blow{damage, attacker.status->currentConditionFlag};
}

void HitDamageViewManager::PlayAnimation(bool isPlayer) {
    std::optional<Blow>& blow = blows[!isPlayer];
    if (!blow || std::exchange(blow->isShown, true))
        return;
    struct Style {
        const char* word;
        Color color;
        const char* inState = "B_Hud_Top_In";
    };
    // The first match wins: a critical hit hides advantage and disadvantage, and it alone pops up
    // in a way of its own.
    const Style style = blow->flags.Has(ConditionFlag::Critical)
                            ? Style{"damageCritical", colorCritical, "B_Hud_Popup_In"}
                        : blow->flags.Has(ConditionFlag::Advantage)    ? Style{"damageWeak", colorWeak}
                        : blow->flags.Has(ConditionFlag::Disadvantage) ? Style{"damageResist", colorResist}
                                                                       : Style{"", colorNormal};
    HitDamageView& view = isPlayer ? *player : *opponent;
    view.caption->SetWord(style.word);
    view.number->SetColor(style.color);
    view.number->SetValue(blow->damage);
    view.Show(style.inState);
}

std::optional<std::int32_t> HitDamageViewManager::Settle(bool isPlayer) {
    // Must come before the slot is emptied, or a blow that wasn't shown yet would never be seen.
    PlayAnimation(isPlayer);
    const std::optional<Blow> blow = std::exchange(blows[!isPlayer], std::nullopt);
    return blow ? std::optional(blow->damage) : std::nullopt;
}

void HealthChangeValueManager::Play(bool isPlayer, std::int32_t healthDiff, bool isHealing) const {
    HitDamageView& view = isPlayer ? *player : *opponent;
    view.caption->SetWord("");
    view.number->SetColor(isHealing ? colorOnHealed : colorOnDamaged);
    view.number->SetValue(healthDiff);
    view.Show();
}
