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
    } else if (isFadePanelEnable) {
        general.PlaceBackdrop(CanvasOrder());
        general.UIBackgroundPanel()->PlayFadeIn();
    }
    SceneBase::FadeinStart();
}

void DialogBase::FadeoutStart() {
    const GeneralRoot& general = *GeneralRoot::Instance();
    if (isInDialog) {
        const Ref<SceneBase> below = SceneRoot::Instance()->GetBackScene(this);
        if (below && below->SceneTag() != SceneTag())
            below->ViewActive(true, false);
        general.GetFinalCamera()->PlayMenuFadeOut(true, {});
    } else if (isFadePanelEnable) {
        general.UIBackgroundPanel()->PlayFadeOut();
        const SceneRoot& root = *SceneRoot::Instance();
        const auto* const below = dynamic_cast<const DialogBase*>(root.GetBackScene(this).Get());
        if (root.PiledScene().Get() == this && below && below->isFadePanelEnable && !below->isInDialog)
            general.PlaceBackdrop(below->CanvasOrder()); // the player uses that one next
    }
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
