#include "shell/dialogs/DialogBase.hpp"

#include "data/texts/LanguageMasterData.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/FinalCamera.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/chrome/UIDialogFade.hpp"
#include "shell/chrome/UIMenuMask.hpp"
#include "shell/dialogs/CommonDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <utility>

void DialogBase::Start() {
    sceneType = SceneType::Dialog;
    for (const Ref<ButtonExpansion>& button : buttons)
        button->AddOnClickEvent(Bound(this, [this] { CloseScene(this); }), false);
}

void DialogBase::BeforeLoad(Callback loadEvent) {
    hasAgreed = false;
    SceneBase::BeforeLoad(std::move(loadEvent));
}

void DialogBase::SetUpScene() {
    if (!buttons.empty())
        GeneralRoot::Instance()->GetAndroidBackButton()->SetDialogCloseAction(
            Bound(this, [this] { SceneCloseAction(); }));
    SceneBase::SetUpScene();
}

void DialogBase::Setting(const std::string& titleId, const std::string& messageId) {
    if (dialogTitle) {
        dialogTitle->GetGameObject().SetActive(!titleId.empty());
        dialogTitle->UpdateLocalize(titleId);
    }
    if (dialogText)
        dialogText->UpdateLocalize(messageId);
}

void DialogBase::Setting(const std::string& messageId) {
    SetTitle("");
    if (dialogText)
        dialogText->UpdateLocalize(messageId);
}

void DialogBase::Setting(const std::string& messageId, const std::vector<FormatValue>& arguments) {
    SettingDirect("", Format(Localized(messageId), arguments));
}

void DialogBase::SettingDirect(const std::string& title, const std::string& text) {
    SetTitle(title);
    if (dialogText && !text.empty())
        dialogText->SetText(text);
}

/// Shown again, when an earlier use of the dialog had none.
void DialogBase::SetTitle(const std::string& title) {
    if (!dialogTitle)
        return;
    dialogTitle->GetGameObject().SetActive(!title.empty());
    dialogTitle->SetText(title);
}

void DialogBase::TakeBackdrop() {
    if (isInDialog || !isFadePanelEnable || std::exchange(hasBackdrop, true))
        return;
    PlaceBackdrop();
    GeneralRoot::Instance()->UIBackgroundPanel()->PlayFadeIn();
}

void DialogBase::GiveBackdropBack() {
    if (!std::exchange(hasBackdrop, false))
        return;
    PlaceBackdrop();
    GeneralRoot::Instance()->UIBackgroundPanel()->PlayFadeOut();
}

/// Below the uppermost dialog that has it, which the player uses.
void DialogBase::PlaceBackdrop() {
    const SceneRoot& root = *SceneRoot::Instance();
    for (Ref<SceneBase> scene = root.PiledScene(); scene; scene = root.GetBackScene(scene))
        if (const auto* const dialog = dynamic_cast<const DialogBase*>(scene.Get()); dialog && dialog->hasBackdrop)
            return GeneralRoot::Instance()->PlaceBackdrop(dialog->CanvasOrder());
}

/// A full screen that comes to lie over it hides its backdrop, too.
void DialogBase::SceneActive(bool isActive, bool isAdditube) {
    SceneBase::SceneActive(isActive, isAdditube);
    if (isAdditube && GetSceneState() == SceneState::Wait)
        isActive ? TakeBackdrop() : GiveBackdropBack();
}

void DialogBase::Dispose() {
    GiveBackdropBack();
    SceneBase::Dispose();
}

void DialogBase::FadeinStart() {
    const GeneralRoot& general = *GeneralRoot::Instance();
    if (isInDialog) {
        general.GetFinalCamera()->SetUp(CanvasOrder() - 1);
        general.GetFinalCamera()->PlayMenuFadein(true, Bound(this, [this] {
                                                     const Ref<SceneBase> below =
                                                         SceneRoot::Instance()->GetBackScene(this);
                                                     if (below && below->SceneTag() != SceneTag())
                                                         below->ViewActive(false, false);
                                                 }));
    }
    TakeBackdrop();
    SceneBase::FadeinStart();
}

void DialogBase::FadeoutStart() {
    if (isInDialog) {
        const Ref<SceneBase> below = SceneRoot::Instance()->GetBackScene(this);
        if (below && below->SceneTag() != SceneTag())
            below->ViewActive(true, false);
        GeneralRoot::Instance()->GetFinalCamera()->PlayMenuFadeOut(true, {});
    }
    GiveBackdropBack();
    SceneBase::FadeoutStart();
}

void DialogBase::DoneStart() {
    if (isPlayWindowOpenSe)
        GeneralRoot::Instance()->PlaySe(SystemSound::sys_check);
    SceneBase::DoneStart();
}

void DialogBase::DoneEnd() {
    for (const Ref<GameObject>& effect : EffectArray)
        effect->SetActive(false);
    RunOnce(onButtonFinish);
    SceneBase::DoneEnd();
}

void DialogBase::PlaySize(bool isLarge) {
    const char* const state = isLarge ? "sizeL" : "sizeS";
    if (animationContller->HasState(state))
        animationContller->Play(state);
}

bool DialogBase::MayBeClosed() const {
    const SceneRoot& root = *SceneRoot::Instance();
    const bool isOpening = root.IsOpenSceneNow() && SceneTag() != CommonDialog::ERROR_TAG; // which others wait for
    return IsSceneEnable() && !isOpening && !root.IsCloseSceneNow() && !GeneralRoot::Instance()->UiTutorial()->IsShow();
}

void DialogBase::SceneCloseAction(Callback customAction) {
    if (!MayBeClosed())
        return;
    if (customAction)
        customAction();
    else
        CloseScene(this);
}
