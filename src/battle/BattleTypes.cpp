#include "battle/BattleTypes.hpp"

#include "battle/BattleManager.hpp"
#include "battle/BattleSystemParam.hpp"
#include "battle/action/CharacterScripts.hpp"
#include "battle/action/CharacterSoundPlayer.hpp"
#include "battle/ai/AIEngine.hpp"
#include "battle/ai/AIGraph.hpp"
#include "battle/field/DistanceManager.hpp"
#include "battle/field/HitboxManager.hpp"
#include "battle/field/TargetPoint.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/peer/FriendMatchingManager.hpp"
#include "battle/peer/LoadSyncManager.hpp"
#include "battle/peer/MatchingManager.hpp"
#include "battle/peer/OnlineLink.hpp"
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

}

void AddBattleTypes(TypeTable& types) {
    types.Add<AIEngine>();
    types.AddData<Orvel::DocumentHolder, OrvelCurve, ShowHudSkillAnnounce>();
    types.Add<BattleBgmPlayer, BattleCueSheetManager, BattleManager, BattleRecorder, BattleSystemParam, CharacterBase,
              CharacterSoundPlayer, CommandLauncher, DistanceManager, HitboxManager, FriendMatchingManager,
              LoadSyncManager, MatchingManager, Sync6_3Manager, JudgmentGameManager, OnlineLink, OrvelEngine,
              SequenceManager, TargetPoint, TeamManager, TeamStatus>();
    types.AddBehaviour<NotifyTutorialAnimationTiming>();
    AddAbilityAssets(types);
    types.AddData<GuidedBattles, AIConfig, AISaveData, AISaveDataDevelop>();
}
