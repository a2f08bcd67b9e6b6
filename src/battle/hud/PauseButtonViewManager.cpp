/*
 * Opens the pause menu and lets the player give up the battle. The button, the back key and the
 * app's going to the background all lead to Open, which checks whether a pause is allowed and
 * starts PauseProc. That routine keeps the battle paused while its questions are on screen.
 */
#include "battle/hud/PauseButtonViewManager.hpp"

#include "assets/LanguageMasterData.hpp"
#include "battle/BattleManager.hpp"
#include "battle/hud/HudSound.hpp"
#include "battle/hud/SkillDescriptionViewManager.hpp"
#include "scenes/battle/StoryBattlePauseDialog.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"

void PauseButtonViewManager::Start() {
    button->onClick.Add(Bound(this, [this] { Open(); }));
    button->GetGameObject().SetActive(MayPause());
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(*this, EventParam::Flow, EventPriority::Middle);
}

void PauseButtonViewManager::OnDestroy() {
    if (!sceneTag.empty() && GeneralRoot::IsExist())
        GeneralRoot::Instance()->GetAndroidBackButton()->RemoveCutomAction(sceneTag);
}

/// By then the battle's scene is on top.
void PauseButtonViewManager::OnReceiveEvent(const EventParam& param) {
    // The back key is taken over only when the fight begins. Until then sceneTag is empty, which
    // tells OnDestroy that there is no action to remove.
    if (param.flow != FlowRole::Fight || !GeneralRoot::IsExist())
        return;
    sceneTag = SceneRoot::Instance()->CurrentSceneTag();
    GeneralRoot::Instance()->GetAndroidBackButton()->SetCutomAction(Bound(this, [this] { OnBackKey(); }));
}

void PauseButtonViewManager::OnBackKey() {
    // An open skill description takes the key first, so it needs a second press to reach the menu.
    if (SkillDescriptionViewManager::IsExist() && SkillDescriptionViewManager::Instance()->IsOpen())
        SkillDescriptionViewManager::Instance()->OnClose();
    else
        Open();
}

void PauseButtonViewManager::OnApplicationPause(bool isPaused) {
    if (isPaused)
        Open();
}

/// The other player doesn't wait, and a new player has nowhere else to go.
bool PauseButtonViewManager::MayPause() {
    if (!BattleManager::IsExist() || BattleManager::Instance()->isOnline())
        return false;
    const BattleManager& battle = *BattleManager::Instance();
    // Offline, modes other than Tutorial may pause; Tutorial may only while isTutorialGuide()
    // holds.
    return battle.battleSetting.spec.mode != BattleSetting::Mode::Tutorial || battle.isTutorialGuide();
}

void PauseButtonViewManager::Open() {
    // isBusy keeps a second menu from opening, as when the app goes to the background while one is
    // shown. isRetire stays set once the player has given up, so the menu doesn't come back while
    // the battle ends.
    if (isBusy || isRetire || !MayPause())
        return;
    const BattleManager& battle = *BattleManager::Instance();
    if (battle.isBattleStart && battle.battleResult == BattleManager::Result::Undecided)
        StartCoroutine(PauseProc());
}

namespace {

/// What the player would lose.
Question AskToRetire(const BattleManager& battle) {
    return Question::YesNo(LanguageMasterData::GetLocalizeText(battle.isTutorialGuide()             ? "INS_0017"
                                                               : battle.battleSetting.isRankEvent() ? "RKE_1100"
                                                                                                    : "INS_0007"));
}

}

Routine PauseButtonViewManager::PauseProc() {
    const Ref<BattleManager> battle = BattleManager::Instance();
    isBusy = true;
    battle->SetPause(true, PauseAll);
    GeneralRoot::Instance()->GetFinalCamera()->Pause(true, {});
    PlaySound(HudSound::OpenBattleMenu);
    // Undoes the pause when the routine ends, by the co_return as well as after the loop. Both
    // objects are checked again because they may have gone while a question was open.
    const Finally resume([this, battle] {
        isBusy = false;
        if (GeneralRoot::IsExist())
            GeneralRoot::Instance()->GetFinalCamera()->Pause(false, {});
        if (battle)
            battle->SetPause(false, PauseAll);
    });
    // A no to the menu ends the routine and the battle goes on. A no to the second question leaves
    // isRetire false, and the menu comes up again.
    while (!isRetire) {
        const Question menu = Question::In<StoryBattlePauseDialog>(Free([](StoryBattlePauseDialog&) {}));
        co_yield menu;
        if (!menu.IsYes() || !battle)
            co_return;
        const Question sure = AskToRetire(*battle);
        co_yield sure;
        isRetire = sure.IsYes();
    }
    // Comes before resume is destroyed, so the battle is told to end while it is still paused.
    if (battle)
        battle->Terminate(BattleManager::Result::Undecided);
}
