#include "battle/hud/PauseButtonViewManager.hpp"

#include "assets/LanguageMasterData.hpp"
#include "battle/BattleManager.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"

void PauseButtonViewManager::Start() {
    button->onClick.Add(Bound(this, [this] { Open(); }));
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(*this, EventParam::Flow, EventPriority::Middle);
}

void PauseButtonViewManager::OnDestroy() {
    if (!sceneTag.empty() && GeneralRoot::IsExist())
        GeneralRoot::Instance()->GetAndroidBackButton()->RemoveCutomAction(sceneTag);
}

/// By then the battle's scene is on top.
void PauseButtonViewManager::OnReceiveEvent(const EventParam& param) {
    if (param.flow != FlowRole::Fight || !GeneralRoot::IsExist())
        return;
    sceneTag = SceneRoot::Instance()->CurrentSceneTag();
    GeneralRoot::Instance()->GetAndroidBackButton()->SetCutomAction(Bound(this, [this] { Open(); }));
}

void PauseButtonViewManager::OnApplicationPause(bool isPaused) {
    if (isPaused)
        Open();
}

void PauseButtonViewManager::Open() {
    if (isBusy || isRetire || !BattleManager::IsExist())
        return;
    const BattleManager& battle = *BattleManager::Instance();
    if (battle.isBattleStart && !battle.isOnline() && battle.battleResult == BattleManager::Result::Undecided)
        StartCoroutine(PauseProc());
}

Routine PauseButtonViewManager::PauseProc() {
    const Ref<BattleManager> battle = BattleManager::Instance();
    isBusy = true;
    battle->SetPause(true, PauseAll);
    GeneralRoot::Instance()->GetFinalCamera()->Pause(true, {});
    const Finally resume([this, battle] {
        isBusy = false;
        if (GeneralRoot::IsExist())
            GeneralRoot::Instance()->GetFinalCamera()->Pause(false, {});
        if (battle)
            battle->SetPause(false, PauseAll);
    });
    const Question retire = Question::YesNo(LanguageMasterData::GetLocalizeText("INS_0007"));
    co_yield retire;
    isRetire = retire.IsYes();
    if (isRetire && battle)
        battle->Terminate(BattleManager::Result::Undecided);
}
