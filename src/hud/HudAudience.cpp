/*
 * Passes what happens in a battle on to the views that show it. Each call looks up the view it
 * needs and does nothing when that view doesn't exist, so the battle runs the same with or without
 * pictures. Plain methods start or store something and return at once, while routines hold the
 * battle up until the picture is done. Some calls work in pairs: abilities and helpers are
 * collected first, and shown later by TellAbilities and ShowHelpers.
 */
#include "hud/HudAudience.hpp"

#include "battle/BattleManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "data/texts/NumberedText.hpp"
#include "hud/ActionAnnounceViewManager.hpp"
#include "hud/ActionReadyView.hpp"
#include "hud/AnnounceViewManager.hpp"
#include "hud/ClearConditionsViewManager.hpp"
#include "hud/CounterViewManager.hpp"
#include "hud/CutInManager.hpp"
#include "hud/GuideViewManager.hpp"
#include "hud/HitDamageViewManager.hpp"
#include "hud/HudController.hpp"
#include "hud/MainSkillViewManager.hpp"
#include "hud/PauseButtonViewManager.hpp"
#include "hud/SkillAnnounceManager.hpp"
#include "hud/TeamView.hpp"
#include "hud/TurnAnnounceViewManager.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIFade.hpp"

using enum HudController::PlayType;

bool HudAudience::IsWatching() const {
    return HudController::IsExist();
}

Routine HudAudience::TellGoal(std::string text) {
    // The text is taken by value because the routine lives on over many frames, when a caller's
    // string could be gone.
    if (ClearConditionsViewManager::IsExist())
        co_yield ClearConditionsViewManager::Instance()->PlayAnimation(text);
}

Routine HudAudience::ShowSides() {
    // Needs no check of its own: PlayGroups ends at once without a hub.
    co_yield HudController::PlayGroups({HudType::Team}, In);
}

void HudAudience::TellFight() {
    if (AnnounceViewManager::IsExist())
        AnnounceViewManager::Instance()->PlayAnimation(AnnounceViewManager::AnnounceType::Fight);
}

Routine HudAudience::ShowCommands() {
    co_yield HudController::PlayGroups({HudType::Turn, HudType::MainSkill, HudType::SupportSkill}, In);
}

/// What the turn brings: first as a word, then into the rings.
Routine HudAudience::TellTurn() {
    // Without this view the turn ends here, and the gauge isn't played either.
    if (!TurnAnnounceViewManager::IsExist())
        co_return;
    const Ref<TurnAnnounceViewManager> announce = TurnAnnounceViewManager::Instance();
    const BattleManager& battle = *BattleManager::Instance();
    // The battle is read only here, before the first wait, so the reference needn't outlast a
    // frame.
    announce->PlayAnimation(battle.currentTurn, battle.isLastTurn(), *battle.playerTeam);
    // The view can be destroyed during the wait. The reference is therefore tested again in each
    // frame, and a view that is gone ends the wait.
    while (announce && announce->IsPlayingAnimation())
        co_yield NextFrame;
    if (!MainSkillViewManager::IsExist())
        co_return;
    const Ref<MainSkillViewManager> skills = MainSkillViewManager::Instance();
    skills->PlayCosmoGauge(true);
    while (skills && skills->IsPlayingCosmoGauge())
        co_yield NextFrame;
}

Routine HudAudience::OpenChoice() {
    std::vector<HudType> groups{HudType::ConditionStatus, HudType::ActionReady};
    // While time stands still there is nothing to count down, so the timer stays away.
    if (!BattleManager::Instance()->isTimeStop())
        groups.push_back(HudType::Timer);
    co_yield HudController::PlayGroups(std::move(groups), In);
}

Routine HudAudience::CloseChoice() {
    // Lets the button finish coming in before it is sent out again. If its manager goes away
    // meanwhile, the wait ends.
    while (ActionReadyViewManager::IsExist() && ActionReadyViewManager::Instance()->IsPlayingInAnimation())
        co_yield NextFrame;
    // The timer is listed even if OpenChoice left it out: a group that is already out ignores the
    // call. Turn isn't listed, so it stays in view.
    co_yield HudController::PlayGroups(
        {HudType::Timer, HudType::MainSkill, HudType::SupportSkill, HudType::ConditionStatus, HudType::ActionReady},
        Out);
}

void HudAudience::HideSides() {
    // Doesn't wait: the battle goes on while the sides leave.
    HudController::PlayIfExists(HudType::Team, Out);
}

void HudAudience::OnAction(const TeamManager& team, const ReservedInfo& command) {
    if (ActionAnnounceViewManager::IsExist())
        ActionAnnounceViewManager::Instance()->PlayAnimation(team, command);
}

void HudAudience::OnCounter(const TeamManager& team, const ReservedInfo& command, std::int32_t speed) {
    if (CounterViewManager::IsExist())
        CounterViewManager::Instance()->PlayAnimation(team.isLocalTeam, speed);
    if (!ActionAnnounceViewManager::IsExist())
        return;
    // The other side's announcement is asked to close before this side's is played. If the local
    // team counters, that is the opponent's.
    ActionAnnounceViewManager::Instance()->RequestCloseAnimation(!team.isLocalTeam);
    ActionAnnounceViewManager::Instance()->PlayAnimation(team, command, false);
}

void HudAudience::OnAttack(const TeamManager& attacker, std::int32_t damage) {
    // Nothing is seen yet. The damage is only stored until the blow is shown to land.
    if (HitDamageViewManager::IsExist())
        HitDamageViewManager::Instance()->Setup(attacker, damage);
}

void HudAudience::OnDodge(const TeamManager& team) {
    if (DodgeViewManager::IsExist())
        DodgeViewManager::Instance()->PlayAnimation(team.isLocalTeam);
}

void HudAudience::OnHeal(const TeamManager& team, int charaIndex, std::int32_t heal) {
    // Only the character at the head of the queue counts, as the bar belongs to who is fighting. A
    // heal for somebody on the bench is not kept.
    if (HealthChangeValueManager::IsExist() && team.GetCharacterInQueue(0, true)->charaIndex == charaIndex)
        HealthChangeValueManager::Instance()->SetHeal(team.isLocalTeam, heal);
}

/// The player expects a number all the same.
void HudAudience::OnNoChange(const TeamManager& team, bool isHealing) {
    if (HealthChangeValueManager::IsExist())
        HealthChangeValueManager::Instance()->Play(team.isLocalTeam, 0, isHealing);
}

void HudAudience::OnAbility(const TeamManager& team, const AbilityEffectHolder& effect, EffectResult result,
                            FlushTiming timing) {
    if (!SkillAnnounceManager::IsExist())
        return;
    // Null when the effect attaches no condition. The next cast then gives null too, so such an
    // effect keeps its timing and gets -1 for an icon.
    const auto* const condition = dynamic_cast<const AbilityEffectAttachCondition*>(effect.effect.get());
    // A clench is moved to a timing of its own for each side, whatever the caller asked for, so it
    // waits for the Flush with that timing.
    if (dynamic_cast<const AbilityEffect_AttachClench*>(condition))
        timing = team.isLocalTeam ? FlushTiming::PlayerClench : FlushTiming::EnemyClench;
    // Own and Another are meant from the view of the team that has the ability, the announcement
    // from that of the local player. If the opponent strengthens itself, the side is Own but own
    // is Another: affectLocal is false and affectEnemy true. Both sets the two of them.
    const TargetSide own = team.isLocalTeam ? TargetSide::Own : TargetSide::Another;
    SkillAnnounceManager::Instance()->PoolAnnounce(
        {.effectName = NumberedText("SKL_{0:D5}", effect.nameId),
         .iconType = condition ? condition->icon : -1,
         .groupFlag = effect.attribute,
         .affectLocal = effect.target.side == own || effect.target.side == TargetSide::Both,
         .affectEnemy = effect.target.side != own},
        result, timing);
}

/// After an attack the bars drop, too.
void HudAudience::TellAbilities(FlushTiming timing) {
    // Comes before the test below, because announcements are flushed at every timing but the bars
    // move only after an attack.
    if (SkillAnnounceManager::IsExist())
        SkillAnnounceManager::Instance()->Flush(timing);
    if (timing != FlushTiming::PostAttack || !TeamViewManager::IsExist())
        return;
    TeamViewManager::Instance()->playerTeam->StartLifeGaugeAnimation();
    TeamViewManager::Instance()->opponentTeam->StartLifeGaugeAnimation();
}

void HudAudience::OnHelp(const TeamManager& team, int position) {
    // Only queued here; ShowHelpers plays the queue and waits for it.
    if (CutInManager::IsExist())
        CutInManager::Instance()->EnqueueCutInRequest(team.isLocalTeam, position);
}

Routine HudAudience::ShowHelpers() {
    co_yield CutInManager::PlayCutIns();
}

void HudAudience::ShowJudgmentGame(bool isShown) {
    HudController::PlayIfExists(HudType::JudgmetGame, isShown ? In : Out);
}

void HudAudience::ShowJudgmentTimer(bool isShown) {
    if (HudController::IsExist())
        HudController::Instance()->PlayTimer(isShown ? In : Out, true);
}

void HudAudience::TellTimeUp() {
    if (AnnounceViewManager::IsExist())
        AnnounceViewManager::Instance()->PlayAnimation(AnnounceViewManager::AnnounceType::TimeUp);
}

Routine HudAudience::LetRead() {
    while (AnnounceViewManager::IsExist() && AnnounceViewManager::Instance()->IsPlayingAnimation())
        co_yield NextFrame;
}

Routine HudAudience::TellResult(BattleResult result) {
    // An earlier word, such as the one for time up, is read to its end before the result takes its
    // place. The second wait is for the result itself.
    co_yield LetRead();
    if (AnnounceViewManager::IsExist())
        AnnounceViewManager::Instance()->PlayAnimationBattleResult(result);
    co_yield LetRead();
}

Routine HudAudience::Cover(bool isCovered) {
    // A battle without an interface leaves the fade alone, as it belongs to the whole program and
    // not to the battle.
    if (!HudController::IsExist() || !GeneralRoot::IsExist())
        co_return;
    const Ref<UIFade> fade = GeneralRoot::Instance()->GetUIFade();
    fade->SetFadeParam(UIFade::colorWhite, UIFade::defaultTime);
    if (isCovered)
        fade->PlayFadeIn();
    else
        fade->PlayFadeOut();
    // The fade is done when its panel is back in Wait. It is tested for null because it can go
    // away in the meantime.
    while (fade && fade->GetPanelState() != UIPanel::PanelState::Wait)
        co_yield NextFrame;
    // Black is set again only once the picture is uncovered. Until then the colour stays white for
    // the way back.
    if (fade && !isCovered)
        fade->SetFadeParam(UIFade::colorBlack, UIFade::defaultTime);
}

/// The menu in which the player has given up may still be open.
Routine HudAudience::Leave() {
    while (PauseButtonViewManager::IsExist() && PauseButtonViewManager::Instance()->IsBusy())
        co_yield NextFrame;
}

bool HudAudience::IsExplaining() const {
    // Asks for the state at this moment and never waits, unlike Explain, which ends when the guide
    // has finished.
    return GuideViewManager::IsExist() && GuideViewManager::Instance()->IsTelling();
}

Routine HudAudience::Explain(std::string textId, GuideTarget target) {
    if (GuideViewManager::IsExist())
        co_yield GuideViewManager::Instance()->Tell(textId, target);
}
