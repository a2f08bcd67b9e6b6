#include "battle/BattleTypes.hpp"

#include "battle/BattleManager.hpp"
#include "battle/BattleSystemParam.hpp"
#include "battle/action/CharacterSoundPlayer.hpp"
#include "battle/ai/AIEngine.hpp"
#include "battle/ai/AIGraph.hpp"
#include "battle/field/DistanceManager.hpp"
#include "battle/field/HitboxManager.hpp"
#include "battle/field/TargetPoint.hpp"
#include "battle/hud/ActionAnnounceViewManager.hpp"
#include "battle/hud/ActionReadyView.hpp"
#include "battle/hud/AnnounceViewManager.hpp"
#include "battle/hud/BattleButtonExpansion.hpp"
#include "battle/hud/CaptionViewManager.hpp"
#include "battle/hud/ChargeSkillQuickInfo.hpp"
#include "battle/hud/ClearConditionsViewManager.hpp"
#include "battle/hud/CommandButton.hpp"
#include "battle/hud/CommunicationViewManager.hpp"
#include "battle/hud/ConditionStatusViewManager.hpp"
#include "battle/hud/CounterViewManager.hpp"
#include "battle/hud/CutInManager.hpp"
#include "battle/hud/GuideViewManager.hpp"
#include "battle/hud/HitDamageViewManager.hpp"
#include "battle/hud/HudController.hpp"
#include "battle/hud/HudParameter.hpp"
#include "battle/hud/HudPopup.hpp"
#include "battle/hud/HudScripts.hpp"
#include "battle/hud/JudgmentGameViewManager.hpp"
#include "battle/hud/MainSkillViewManager.hpp"
#include "battle/hud/PauseButtonViewManager.hpp"
#include "battle/hud/SkillAnnounceManager.hpp"
#include "battle/hud/SkillDescriptionViewManager.hpp"
#include "battle/hud/SupportSkillViewManager.hpp"
#include "battle/hud/TeamView.hpp"
#include "battle/hud/TimerViewManager.hpp"
#include "battle/hud/ToggleButtonViewManager.hpp"
#include "battle/hud/TurnAnnounceViewManager.hpp"
#include "battle/hud/TurnViewManager.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/peer/FriendMatchingManager.hpp"
#include "battle/peer/LoadSyncManager.hpp"
#include "battle/peer/MatchingManager.hpp"
#include "battle/peer/Sync6_3Manager.hpp"
#include "battle/replay/BattleRecorder.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/sound/BattleBgmPlayer.hpp"
#include "battle/team/TeamManager.hpp"
#include "battle/tutorial/NotifyTutorialAnimationTiming.hpp"
#include "engine/loading/SceneFiller.hpp"

namespace {

void AddAbilityAssets(TypeTable& types) {
    types.AddData<AbilityTriggerCommon>("AbilityTriggerCommon");
    types.AddData<AbilityTriggerOnEnable>("AbilityTriggerOnEnable");
    types.AddData<AbilityTriggerChargeSkill>("AbilityTriggerChargeSkill");
    types.AddData<AbilityTargetExpression_MultiElements>("AbilityTargetExpression_MultiElements");
    types.AddData<AbilityTargetExpression_PropertyInt>("AbilityTargetExpression_PropertyInt");
    types.AddData<AbilityEffectAttachCondition>("AbilityEffectAttachCondition");
    types.AddData<AbilityEffect_AttachClench>("AbilityEffect_AttachClench");
    types.AddData<AbilityEffectRemoveCondition>("AbilityEffectRemoveCondition");
    types.AddData<AbilityEffectControlCoolTime>("AbilityEffectControlCoolTime");
    types.AddData<AbilityEffectInstantCosmo>("AbilityEffectInstantCosmo");
    types.AddData<AbilityEffect_ForceCharacterChange>("AbilityEffect_ForceCharacterChange");
    types.AddData<AbilityEffect_Heal>("AbilityEffect_Heal");
}

void AddHud(TypeTable& types) {
    types.Add<ActionAnnounceViewManager>("ActionAnnounceViewManager");
    types.Add<ActionReadyView>("ActionReadyView");
    types.Add<ActionReadyViewManager>("ActionReadyViewManager");
    types.Add<AnnounceViewManager>("AnnounceViewManager");
    types.Add<BattleButtonExpansion>("BattleButtonExpansion");
    types.Add<CharacterNameViewManager>("CharacterNameViewManager");
    types.Add<ChargeSkillQuickInfo>("ChargeSkillQuickInfo");
    types.Add<ClearConditionsViewManager>("ClearConditionsViewManager");
    types.Add<CommandButton>("CommandButton");
    types.Add<CommunicationViewManager>("CommunicationViewManager");
    types.Add<ConditionStatusView>("ConditionStatusView");
    types.Add<ConditionStatusViewManager>("ConditionStatusViewManager");
    types.Add<CounterView>("CounterView");
    types.Add<CounterViewManager>("CounterViewManager");
    types.Add<CutInManager>("CutInManager");
    types.Add<CutInView>("CutInView");
    types.Add<DodgeViewManager>("DodgeViewManager");
    types.Add<ActionAnnounceView>("ActionAnnounceView");
    types.Add<GuideViewManager>("GuideViewManager");
    types.Add<HealthChangeValueManager>("HealthChangeValueManager");
    types.Add<HitDamageView>("HitDamageView");
    types.Add<HitDamageViewManager>("HitDamageViewManager");
    types.Add<HudControlTop>("HudControlTop");
    types.Add<HudButton>("HudButton");
    types.Add<HudController>("HudController");
    types.Add<HudParameter>("HudParameter");
    types.Add<HudPopup>("HudPopup");
    types.Add<JudgmentGameViewManager>("JudgmentGameViewManager");
    types.Add<MainSkillViewManager>("MainSkillViewManager");
    types.Add<SupportSkillViewManager>("SupportSkillViewManager");
    types.Add<PauseButtonViewManager>("PauseButtonViewManager");
    types.Add<ResistConditionContent>("ResistConditionContent");
    types.Add<SkillAnnounce>("SkillAnnounce");
    types.Add<SkillAnnounceManager>("SkillAnnounceManager");
    types.Add<SkillButton>("SkillButton");
    types.Add<SkillDescriptionViewManager>("SkillDescriptionViewManager");
    types.Add<TeamSlot>("TeamSlot");
    types.Add<TeamView>("TeamView");
    types.Add<TeamViewManager>("TeamViewManager");
    types.Add<TechniqueNameViewManager>("TechniqueNameViewManager");
    types.Add<TimerViewManager>("TimerViewManager");
    types.Add<ToggleButtonViewManager>("ToggleButtonViewManager");
    types.Add<TurnViewManager>("TurnViewManager");
    types.Add<TurnAnnounceViewManager>("TurnAnnounceViewManager");
    types.Add<WaitingAnnounceView>("WaitingAnnounceView");
}

}

void AddBattleTypes(TypeTable& types) {
    types.Add<AIEngine>("AIEngine");
    types.AddData<Orvel::DocumentHolder>("DocumentHolder");
    types.AddData<OrvelCurve>("OrvelCurve");
    types.Add<BattleBgmPlayer>("BattleBgmPlayer");
    types.Add<BattleCueSheetManager>("BattleCueSheetManager");
    types.Add<BattleManager>("BattleManager");
    types.Add<BattleRecorder>("BattleRecorder");
    types.Add<BattleSystemParam>("BattleSystemParam");
    types.Add<CharacterBase>("CharacterBase");
    types.Add<CharacterSoundPlayer>("CharacterSoundPlayer");
    types.Add<CommandLauncher>("CommandLauncher");
    types.Add<DistanceManager>("DistanceManager");
    types.Add<HitboxManager>("HitboxManager");
    types.Add<FriendMatchingManager>("FriendMatchingManager");
    types.Add<LoadSyncManager>("LoadSyncManager");
    types.Add<MatchingManager>("MatchingManager");
    types.Add<Sync6_3Manager>("Sync6_3Manager");
    types.Add<JudgmentGameManager>("JudgmentGameManager");
    types.Add<OrvelEngine>("OrvelEngine");
    types.Add<SequenceManager>("SequenceManager");
    types.Add<TargetPoint>("TargetPoint");
    types.Add<TeamManager>("TeamManager");
    types.Add<TeamStatus>("TeamStatus");
    types.AddBehaviour<NotifyTutorialAnimationTiming>("NotifyTutorialAnimationTiming");
    AddHud(types);
    AddHudScripts(types);
    AddAbilityAssets(types);
    types.AddData<GuidedBattles>("GuidedBattles");
    types.AddData<AIConfig>("AIConfig");
    types.AddData<AISaveData>("AISaveData");
    types.AddData<AISaveDataDevelop>("AISaveDataDevelop");
}
