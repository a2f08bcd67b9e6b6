#pragma once

#include "shell/chrome/UIDialogFade.hpp"
#include "shell/dialogs/DialogBase.hpp"

/// The dialog that all screens share: a text and up to three buttons. A button that nobody sets up isn't there.
class CommonDialog : public DialogBase {
public:
    static constexpr const char* TAG = "CommonDialog";
    static constexpr const char* ERROR_TAG = "CommonErrorDialog";
    static constexpr const char *kYesLocalizeId = "CMN_0103", *kNoLocalizeId = "CMN_0104", *kOkLocalizeId = "CMN_0102";

    Ref<TextExpansion> leftButtonText, centerButtonText, rightButtonText;
    Ref<ButtonExpansion> buttonLeft, buttonRight, buttonCenter;
    Maybe<GameObject> wariningObj;
    bool noneBackKey = false; // the back key only tells that it does nothing
    FIELDS_OF(DialogBase, buttonLeft, leftButtonText, buttonCenter, centerButtonText, buttonRight, rightButtonText,
              wariningObj, noneBackKey)
    OPERATIONS(OnLeftButtonPressed, OnCenterButtonPressed, OnRightButtonPressed)

    void SetupNotice(const std::string& message, Callback callback = {}) { SetupNotice("", message, callback); }
    void SetupNotice(const std::string& title, const std::string& message, Callback callback = {});
    void SetupYesNo(const std::string& message, Callback yesCallback = {}, Callback noCallback = {});
    void SetupYesNo(const std::string& title, const std::string& message, Callback yesCallback = {},
                    Callback noCallback = {});

    // With a text of their own, or "No", "OK" and "Yes"
    void SetupLeftButton(const std::string& buttonText, Callback callback = {});
    void SetupCenterButton(const std::string& buttonText, Callback callback = {});
    void SetupRightButton(const std::string& buttonText, Callback callback = {});
    void SetupLeftButton(Callback callback = {});
    void SetupCenterButton(Callback callback = {});
    void SetupRightButton(Callback callback = {});

    void SetWarining() { isWarning = true; }
    /// Its text holds what players have written: their brackets are no tags.
    void SetPlainText() { dialogText->richText = false; }
    /// In the system's font, whatever the language.
    void SetSystemText();
    /// The player has chosen the right button.
    bool IsYes() const override { return chosen == &right; }
    bool IsAnswered() const override { return chosen; }

    void BeforeLoad(Callback loadEvent) override;
    void SceneCloseAction(Callback customAction = {}) override;
    Routine TutorialProc() override;
    void Dispose() override;

    void OnLeftButtonPressed() { Choose(left); }
    void OnCenterButtonPressed() { Choose(center); }
    void OnRightButtonPressed() { Choose(right); }

protected:
    /// What a button stands for, where it is there.
    struct Choice {
        bool isSetup = false;
        Callback callback;
    };

    virtual void Initialize();
    void FadeoutStart() override;
    void DoneStart() override;
    void Choose(const Choice& choice);

    Choice left, center, right;

private:
    const Choice* chosen = nullptr;
    bool isWarning = false;
};

/// The one for errors. It has a backdrop of its own, since it can come at any moment.
class CommonErrorDialog : public CommonDialog {
public:
    Ref<UIDialogFade> dialogFade;
    FIELDS_OF(CommonDialog, dialogFade)

    void SceneCloseAction(Callback customAction = {}) override;

protected:
    void FadeinStart() override;
    void FadeoutStart() override;
};
