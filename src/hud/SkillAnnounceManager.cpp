#include "hud/SkillAnnounceManager.hpp"

#include "battle/BattleManager.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "data/AbilityEffectGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/core/FrameClock.hpp"
#include "hud/CounterViewManager.hpp"
#include "hud/HudControlTop.hpp"
#include "hud/HudParameter.hpp"
#include "shell/widgets/ShowPicture.hpp"

#include <algorithm>

namespace {

/// By what the player's side did against the enemy's blow.
bool IsPlaceTaken(bool isPlayer) {
    return !isPlayer && ((CounterViewManager::IsExist() && CounterViewManager::Instance()->player->IsPlaying()) ||
                         (DodgeViewManager::IsExist() && DodgeViewManager::Instance()->player->IsPlaying()));
}

}

void SkillAnnounceManager::PoolAnnounce(Announce announce, EffectResult result, FlushTiming timing) {
    if (result == EffectResult::Failed)
        announce = {.effectName = Localized("SKL_90000"),
                    .affectLocal = announce.affectLocal,
                    .affectEnemy = announce.affectEnemy};
    if (result != EffectResult::Affected && result != EffectResult::Failed)
        return;
    std::vector<Announce>& waiting = pooled[timing];
    if (timing == FlushTiming::PlayerClench || timing == FlushTiming::EnemyClench)
        waiting.clear(); // what it tells of has worn off unneeded
    waiting.push_back(std::move(announce));
}

void SkillAnnounceManager::Flush(FlushTiming timing) {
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
    if (!BattleManager::Instance()->sequenceManager->IsEffectComing()) {
        Flush(FlushTiming::OnProc);
        Flush(FlushTiming::PostAttack);
    }
    interval -= Clock().UnscaledDeltaTime();
    const bool isHidden = !GetGameObject().Get<HudControlTop>()->IsShown(); // by the name of a special skill
    if (interval > 0 || isHidden || (local.waiting.empty() && enemy.waiting.empty()))
        return;
    interval = intervalSec;
    ShowNext(local, true);
    ShowNext(enemy, false);
}

void SkillAnnounceManager::ShowNext(Side& side, bool isPlayer) {
    const auto banner = std::ranges::find_if_not(side.banners, &SkillAnnounce::IsPlaying);
    if (side.waiting.empty() || banner == side.banners.end() || IsPlaceTaken(isPlayer))
        return;
    const Announce announce = std::move(side.waiting.front());
    side.waiting.pop_front();
    SkillAnnounce& view = **banner;
    ShowPicture(*view.icon, HudParameter::Instance()->GetStatusIcon(announce.iconType));
    view.text->SetText(announce.effectName);
    view.text->color = !(announce.groupFlag & AbilityEffectGroup::BuffDebuff) ? other
                       : announce.groupFlag & AbilityEffectGroup::Positive    ? buff
                                                                              : debuff;
    view.Show();
}
