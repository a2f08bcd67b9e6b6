#include "battle/BattleManager.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "assets/data/BattleCharacterData.hpp"
#include "assets/data/StageData.hpp"
#include "battle/BattleSystemParam.hpp"
#include "battle/ai/AIEngine.hpp"
#include "battle/judgment/JudgmentGameManager.hpp"
#include "battle/sequence/SequenceManager.hpp"
#include "battle/sound/BattleBgmPlayer.hpp"
#include "battle/sound/BattleCueSheetManager.hpp"
#include "battle/team/TeamManager.hpp"
#include "engine/core/FrameClock.hpp"
#include "rules/battle/StageNames.hpp"

#include <stdexcept>

namespace {

/// What the battle is fought, shown and heard with.
Routine LoadAssets(Ref<BattleManager> battle) {
    const Ref<BattleHolder> assets = AssetHolderRoot::Instance()->battleHolder;
    const BattleSetting& setting = battle->battleSetting;
    co_yield assets->LoadProc(setting);
    BattleCueSheetManager& sheets = *battle->GetGameObject().Get<BattleCueSheetManager>();
    sheets.Register(BattleCueSheetManager::commonCueSheetName, false);
    for (const TeamInfo* const team : {&setting.playerTeam, &setting.enemyTeam})
        for (const CharacterMasterProxy& character : team->battleCharacters)
            if (const auto data = assets->GetBattleCharacter(character.character_id()))
                for (const std::string& sheet : {data->uniqueSoundCueSheet, data->uniqueVoiceCueSheet})
                    sheets.Register(sheet, false);
    const auto stage = assets->GetStageAsset(StageNames::GetAssetNameFromId(setting.stage.id));
    battle->GetGameObject().Get<BattleBgmPlayer>()->Setup(stage ? *stage : StageData());
    co_yield sheets.RegisterCueSheets(BattleHolder::IsOfApp(setting));
}

}

void BattleManager::Update() {
    deltaTime = Clock().DeltaTime();
    checkpoint.Update(deltaTime);
    if (pauseFlag == requestedPauseFlag)
        return;
    const std::uint32_t before = std::exchange(pauseFlag, requestedPauseFlag);
    BroadcastEvent({.type = EventParam::Pause, .beforePauseFlag = before, .afterPauseFlag = pauseFlag});
}

void BattleManager::OnDestroy() {
    flowMgr.End(*this);
    if (AssetHolderRoot::IsExist())
        AssetHolderRoot::Instance()->battleHolder->DisposeAll(true);
}

void BattleManager::SetBattleSetting(BattleSetting setting) {
    battleSetting = std::move(setting);
    if (const Ref<BattleSystemParam> param = BattleSystemParam::Instance()) {
        const auto setDefault = [](std::int32_t& value, std::int32_t defaultValue) {
            if (value == 0)
                value = defaultValue;
        };
        setDefault(battleSetting.spec.lastTurn, param->defaultLastTurn);
        setDefault(battleSetting.spec.timeLimit, param->defaultTimeLimit);
        setDefault(battleSetting.spec.supplyCosmo, param->defaultSupplyCosmo);
    }
    playerTeam->SetTeamInfo(battleSetting.playerTeam);
    enemyTeam->SetTeamInfo(battleSetting.enemyTeam);
}

Routine BattleManager::Initialize() {
    if (AssetHolderRoot::IsExist()) // the rules alone need none
        co_yield LoadAssets(this);
    playerTeam->isLocalTeam = true;
    conditionManager.emplace();
    attributeCorrelation.emplace();
    for (const Ref<TeamManager>& team : TeamsInOrder()) {
        if (const bool isBuilt = co_yield team->InstantiateChara(); !isBuilt)
            throw std::runtime_error("a team can't be built");
        team->SetInitialActiveChara(0);
        RegisterEventListener(*team->status, EventParam::Flow, EventPriority::High);
    }
    checkpoint.InitializePeerSync(*this, battleSetting);
    sequenceManager->InitializePeerSync(*sequenceManager, battleSetting);
    judgmentGameManager->InitializePeerSync(*judgmentGameManager, battleSetting);
    if (!battleSetting.spec.isNetwork)
        enemyTeam->LoadAI();
    playerTeam->LoadAI();
    tutorial = Tutorial::Of(*this);
    flowMgr = FlowManager(MakeFlowTable(battleSetting));
}

void BattleManager::StartBattleFlow() {
    battleResult = Result::Undecided;
    TransitionBattleFlowByRole(FlowRole::Preload);
}

void BattleManager::Terminate(Result result) {
    if (result == Result::Undecided || battleResult != Result::Undecided)
        return TransitionBattleFlowByRole(FlowRole::Terminate);
    battleResult = result;
    TransitionBattleFlowByRole(FlowRole::Finish);
}

void BattleManager::BroadcastCharacterDied() {
    BroadcastEvent({.type = EventParam::CharacterDied,
                    .playerActiveCharaDeathCause = playerTeam->activeChara().variableStatus().deathCause,
                    .opponentActiveCharaDeathCause = enemyTeam->activeChara().variableStatus().deathCause});
}

Routine BattleManager::Explain(GuideMoment moment) {
    if (tutorial)
        co_yield tutorial->Explain(moment);
}

void BattleManager::ReceiveTutorialMessage(TutorialMessage message) {
    lastTutorialMessage = message;
    if (tutorial)
        StartCoroutine(tutorial->Explain(GuideMoment(message)));
}

void BattleManager::SetPause(bool enable, std::uint32_t flag) {
    requestedPauseFlag = enable ? requestedPauseFlag | flag : requestedPauseFlag & ~flag;
}

void BattleManager::SpendTimer(std::int32_t seconds) {
    if (!isTimeStop() && currentFlowRole() == FlowRole::CommandPhase)
        elapsedBattleTime += seconds;
}

TeamManager& BattleManager::GetTeam(bool isPlayer) const {
    return isPlayer ? *playerTeam : *enemyTeam;
}

std::array<Ref<TeamManager>, 2> BattleManager::TeamsInOrder() const {
    const bool isPlayerFirst = battleSetting.playerInitiative;
    return {isPlayerFirst ? playerTeam : enemyTeam, isPlayerFirst ? enemyTeam : playerTeam};
}

Routine BattleManager::Wait(float seconds) {
    for (float time = 0; time < seconds; time += battleSystemDeltaTime())
        co_yield NextFrame;
}

Routine BattleManager::WaitForActiveCharas() {
    while (playerTeam->activeChara().IsActing() || enemyTeam->activeChara().IsActing())
        co_yield NextFrame;
}

void BattleManager::UpdateStandbyBegin() {
    sequenceManager->CancelDecideCommandPlayerTeam();
    sequenceManager->CancelDecideCommandEnemyTeam();
    currentTurn++;
    if (tutorial)
        tutorial->BeginTurn(currentTurn);
    for (const Ref<TeamManager>& team : TeamsInOrder()) {
        team->status->UpdateStandbyBegin();
        team->statsMgr.ClearPhaseLog();
        team->statsMgr.AddPhaseLog(Stats::Counter::Turn);
    }
}

void BattleManager::UpdateTurnEnd() {
    for (const Ref<TeamManager>& team : TeamsInOrder())
        team->status->UpdateTurnEnd();
}

void BattleManager::ConfirmStatistics() {
    for (const Ref<TeamManager>& team : {playerTeam, enemyTeam}) {
        team->statsMgr.ConfirmPhaseLog(currentTurn);
        team->statsMgr.ClearPhaseLog();
    }
}
