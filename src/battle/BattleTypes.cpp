#include "battle/BattleTypes.hpp"

#include "battle/BattleManager.hpp"
#include "battle/BattleSystemParam.hpp"
#include "battle/ai/AIEngine.hpp"
#include "battle/ai/AIGraph.hpp"
#include "battle/hud/HudController.hpp"
#include "battle/hud/HudParameter.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/team/TeamManager.hpp"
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

}

void AddBattleTypes(TypeTable& types) {
    types.Add<AIEngine>("AIEngine");
    types.Add<BattleManager>("BattleManager");
    types.Add<BattleSystemParam>("BattleSystemParam");
    types.Add<CharacterBase>("CharacterBase");
    types.Add<CommandLauncher>("CommandLauncher");
    types.Add<HudController>("HudController");
    types.Add<HudControlTop>("HudControlTop");
    types.Add<HudParameter>("HudParameter");
    types.Add<JudgmentGameManager>("JudgmentGameManager");
    types.Add<SequenceManager>("SequenceManager");
    types.Add<TeamManager>("TeamManager");
    types.Add<TeamStatus>("TeamStatus");
    AddAbilityAssets(types);
    types.AddData<AIConfig>("AIConfig");
    types.AddData<AISaveData>("AISaveData");
    types.AddData<AISaveDataDevelop>("AISaveDataDevelop");
}
