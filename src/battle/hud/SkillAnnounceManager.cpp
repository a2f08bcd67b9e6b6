/*
 * Leads announcements of abilities from the rules to the banners in two stages. PoolAnnounce
 * stores them under the moment that the innermost At has set, and Flush moves those of one moment
 * to the queues of the sides concerned. Update flushes the moments that it can judge itself and
 * shows what waits; the clench and backup moments wait for a call of Flush from outside.
 */
#include "battle/hud/SkillAnnounceManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/hud/CounterViewManager.hpp"
#include "battle/hud/HudControlTop.hpp"
#include "battle/hud/HudParameter.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "data/AbilityEffectGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/FrameClock.hpp"

#include <algorithm>

namespace {

/// By what the player's side did against the enemy's blow.
bool IsPlaceTaken(bool isPlayer) {
    return !isPlayer && ((CounterViewManager::IsExist() && CounterViewManager::Instance()->player->IsPlaying()) ||
                         (DodgeViewManager::IsExist() && DodgeViewManager::Instance()->player->IsPlaying()));
}

}

using At = SkillAnnounceManager::At;

// After the swap, before holds the moment that was set until now, and the destructor puts it back.
// Nested objects must therefore end in reverse order, as locals do.
At::At(FlushTiming timing) : before(timing) {
    if (IsExist())
        std::swap(Instance()->nextTiming, before);
}

At::~At() {
    if (IsExist())
        Instance()->nextTiming = before;
}

void SkillAnnounceManager::PoolAnnounce(Announce announce, EffectResult result) {
    // Keeps only the sides. Icon and flags fall back to their defaults, so the banner has the
    // colour other.
    if (result == EffectResult::Failed)
        announce = {.effectName = Localized("SKL_90000"),
                    .affectLocal = announce.affectLocal,
                    .affectEnemy = announce.affectEnemy};
    if (result != EffectResult::Affected && result != EffectResult::Failed)
        return;
    std::vector<Announce>& waiting = pooled[nextTiming];
    if (nextTiming == FlushTiming::PlayerClench || nextTiming == FlushTiming::EnemyClench)
        waiting.clear(); // what it tells of has worn off unneeded
    waiting.push_back(std::move(announce));
}

void SkillAnnounceManager::Flush(FlushTiming timing) {
    // The pool is emptied before the loop, so nothing is told twice. An announcement that affects
    // both sides enters both queues.
    for (const Announce& announce : std::exchange(pooled[timing], {})) {
        if (announce.affectLocal)
            local.waiting.push_back(announce);
        if (announce.affectEnemy)
            enemy.waiting.push_back(announce);
    }
}

void SkillAnnounceManager::Update() {
    if (!BattleManager::IsExist())
        return;
    Flush(FlushTiming::Anytime);
    Flush(FlushTiming::OnProc);
    if (!BattleManager::Instance()->sequenceManager->IsEffectComing())
        Flush(FlushTiming::PostAttack);
    // Runs on below zero while nothing waits, so the next announcement after a quiet spell shows
    // at once.
    interval -= Clock().UnscaledDeltaTime();
    const bool isHidden = !GetGameObject().Get<HudControlTop>()->IsShown(); // by the name of a special skill
    if (interval > 0 || isHidden || (local.waiting.empty() && enemy.waiting.empty()))
        return;
    // Both sides share the interval, and it starts again even if ShowNext finds no room. With
    // 0.35, a side that was held up tries again 0.35 seconds later.
    interval = intervalSec;
    ShowNext(local, true);
    ShowNext(enemy, false);
}

void SkillAnnounceManager::ShowNext(Side& side, bool isPlayer) {
    const auto banner = std::ranges::find_if_not(side.banners, &SkillAnnounce::IsPlaying);
    // Leaving before pop_front keeps the announcement at the head of its queue for the next try.
    if (side.waiting.empty() || banner == side.banners.end() || IsPlaceTaken(isPlayer))
        return;
    const Announce announce = std::move(side.waiting.front());
    side.waiting.pop_front();
    SkillAnnounce& view = **banner;
    const std::string icon = HudParameter::Instance()->GetStatusIcon(announce.iconType);
    view.icon->SetEnabled(!icon.empty());
    view.icon->sprite = icon;
    view.text->SetText(announce.effectName);
    view.text->color = !(announce.groupFlag & AbilityEffectGroup::BuffDebuff) ? other
                       : announce.groupFlag & AbilityEffectGroup::Positive    ? buff
                                                                              : debuff;
    view.Show();
}
