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
    types.AddData<AbilityTriggerCommon, AbilityTriggerOnEnable, AbilityTriggerChargeSkill,
                  AbilityTargetExpression_MultiElements, AbilityTargetExpression_PropertyInt,
                  AbilityEffectAttachCondition, AbilityEffect_AttachClench, AbilityEffectRemoveCondition,
                  AbilityEffectControlCoolTime, AbilityEffectInstantCosmo, AbilityEffect_ForceCharacterChange,
                  AbilityEffect_Heal>();
}

void AddHud(TypeTable& types) {
    types.Add<ActionAnnounceViewManager, ActionReadyView, ActionReadyViewManager, AnnounceViewManager,
              BattleButtonExpansion, CharacterNameViewManager, ChargeSkillQuickInfo, ClearConditionsViewManager,
              CommandButton, CommunicationViewManager, ConditionStatusView, ConditionStatusViewManager, CounterView,
              CounterViewManager, CutInManager, CutInView, DodgeViewManager, ActionAnnounceView, GuideViewManager,
              HealthChangeValueManager, HitDamageView, HitDamageViewManager, HudControlTop, HudButton, HudController,
              HudParameter, HudPopup, JudgmentGameViewManager, MainSkillViewManager, SupportSkillViewManager,
              PauseButtonViewManager, ResistConditionContent, SkillAnnounce, SkillAnnounceManager, SkillButton,
              SkillDescriptionViewManager, TeamSlot, TeamView, TeamViewManager, TechniqueNameViewManager,
              TimerViewManager, ToggleButtonViewManager, TurnViewManager, TurnAnnounceViewManager,
              WaitingAnnounceView>();
}

}

void AddBattleTypes(TypeTable& types) {
    types.Add<AIEngine>();
    types.AddData<Orvel::DocumentHolder, OrvelCurve>();
    types.Add<BattleBgmPlayer, BattleCueSheetManager, BattleManager, BattleRecorder, BattleSystemParam, CharacterBase,
              CharacterSoundPlayer, CommandLauncher, DistanceManager, HitboxManager, FriendMatchingManager,
              LoadSyncManager, MatchingManager, Sync6_3Manager, JudgmentGameManager, OrvelEngine, SequenceManager,
              TargetPoint, TeamManager, TeamStatus>();
    types.AddBehaviour<NotifyTutorialAnimationTiming>();
    AddHud(types);
    AddHudScripts(types);
    AddAbilityAssets(types);
    types.AddData<GuidedBattles, AIConfig, AISaveData, AISaveDataDevelop>();
}
