#include "hud/PauseButtonViewManager.hpp"

#include "battle/BattleManager.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "hud/GuideViewManager.hpp"
#include "hud/HudController.hpp"
#include "hud/HudSound.hpp"
#include "hud/SkillDescriptionViewManager.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/Question.hpp"

void PauseButtonViewManager::Start() {
    button->onClick.Add(Bound(this, [this] { OnTap(); }));
    button->GetGameObject().SetActive(MayPause());
    if (BattleManager::IsExist())
        BattleManager::Instance()->RegisterEventListener(*this, EventParam::Flow | EventParam::CharacterDied,
                                                         EventPriority::Middle);
}

void PauseButtonViewManager::Update() {
    const bool hasFocus = Application::Current().GetDevice().hasFocus;
    if (std::exchange(hadFocus, hasFocus) != hasFocus)
        isLeft = !hasFocus;
    if (isLeft && MayOpen()) { // whoever left before the fight finds it paused, too
        isLeft = false;
        AutoOpen();
    }
}

void PauseButtonViewManager::OnDestroy() {
    if (!sceneTag.empty() && GeneralRoot::IsExist())
        GeneralRoot::Instance()->GetAndroidBackButton()->RemoveCutomAction(sceneTag);
}

/// By then the battle's scene is the active one. Its menu may lie over it already.
void PauseButtonViewManager::OnReceiveEvent(const EventParam& param) {
    if (param.type == EventParam::CharacterDied && BattleManager::Instance()->IsDecided())
        button->GetGameObject().SetActive(false);
    if (param.flow != FlowRole::Fight)
        return;
    isFighting = true;
    if (!GeneralRoot::IsExist() || !ActiveScene())
        return;
    sceneTag = ActiveScene()->SceneTag();
    GeneralRoot::Instance()->GetAndroidBackButton()->SetCutomAction(sceneTag, Bound(this, [this] { OnBackKey(); }));
}

void PauseButtonViewManager::OnBackKey() {
    if (SkillDescriptionViewManager::IsExist() && SkillDescriptionViewManager::Instance()->IsOpen())
        SkillDescriptionViewManager::Instance()->OnClose();
    else
        AutoOpen();
}

void PauseButtonViewManager::OnApplicationPause(bool isPaused) {
    if (isPaused)
        AutoOpen();
}

void PauseButtonViewManager::AutoOpen() {
    if (MayOpen() && !BattleManager::Instance()->isTutorialGuide())
        StartCoroutine(PauseProc());
}

void PauseButtonViewManager::OnTap() {
    if (!MayOpen())
        return;
    PlaySound(SystemSound::Hud_Open_BattleMenu_Tap);
    StartCoroutine(PauseProc());
}

/// The other player doesn't wait, and a new player has nowhere else to go.
bool PauseButtonViewManager::MayPause() {
    if (!BattleManager::IsExist() || BattleManager::Instance()->IsAgainstPlayer())
        return false;
    const BattleManager& battle = *BattleManager::Instance();
    return battle.battleSetting.spec.mode != BattleSetting::Mode::Tutorial || battle.isTutorialGuide();
}

bool PauseButtonViewManager::MayOpen() const {
    const bool isTold = GuideViewManager::IsExist() && GuideViewManager::Instance()->IsTelling();
    return isFighting && !isBusy && !isRetire && !isTold && MayPause() && !BattleManager::Instance()->IsDecided();
}

namespace {

void ShowHud(bool isShown) {
    if (HudController::IsExist())
        HudController::Instance()->SetCanvasGroup(isShown ? 1 : 0);
}

/// What the player would lose.
Question AskToRetire(const BattleManager& battle) {
    const char* const loss = battle.isTutorialGuide()             ? "INS_0017"
                             : battle.battleSetting.isRankEvent() ? "RKE_1100"
                                                                  : "INS_0007";
    const auto ask = [loss](CommonDialog& dialog) {
        dialog.SetupYesNo(Localized("INS_0006"), Localized(loss));
        dialog.SetCheckReturnTitle(false);
    };
    return Question::In(ask, "RetireDialog"); // by its name the back key knows that it may be closed in a lesson, too
}

}

/// The interface stays away after all when the player gives up.
Routine PauseButtonViewManager::PauseProc() {
    const Ref<BattleManager> battle = BattleManager::Instance();
    const Ref<FinalCamera> camera = GeneralRoot::Instance()->GetFinalCamera();
    bool isBlurred = true;
    isBusy = true;
    battle->SetPause(true, PauseAll);
    ShowHud(false);
    camera->Pause(true, {});
    const Finally resume([this, battle, camera, &isBlurred] {
        isBusy = false;
        if (camera && isBlurred)
            camera->Pause(false, {});
        if (battle && !isRetire)
            battle->SetPause(false, PauseAll);
        ShowHud(!isRetire);
    });
    while (!isRetire) {
        const Question menu = Question::In<DialogBase>(
            Free([](DialogBase& dialog) { dialog.SetCheckReturnTitle(false); }), "StoryBattlePauseDialog");
        co_yield menu;
        if (!menu.IsYes() || !battle) {
            Answer clear;
            isBlurred = false;
            camera->Pause(false, clear.Hand());
            co_yield clear;
            co_return;
        }
        const Question sure = AskToRetire(*battle);
        co_yield sure;
        isRetire = sure.IsYes();
    }
    if (battle)
        battle->Terminate(BattleManager::Result::Undecided);
}
