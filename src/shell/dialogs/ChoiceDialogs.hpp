#pragma once

#include "shell/dialogs/DialogBase.hpp"
#include "shell/widgets/AnimationContller.hpp"

namespace Zephyk::Api {
struct GetPersonalMessageResponse;
}

/// Two things to choose from. Its opener reads the choice when it closes.
class SubSelectDialog : public DialogBase {
public:
    static constexpr const char* TAG = "SubSelectDialog";

    Ref<TextExpansion> button1Text, button2Text;
    FIELDS_OF(DialogBase, button1Text, button2Text)
    OPERATIONS(Select)

    /// By the ids of texts.
    void SetupButtonText(const std::string& first, const std::string& second);
    void Select(int number) { selectNum = number; }
    int SelectNum() const { return selectNum; }
    /// The player wants the second.
    bool IsYes() const override { return selectNum == 1; }

private:
    int selectNum = 0; // 0 or 1
};

/// A message of the game's makers to this player. Some can only be closed once the player has ticked that he has read
/// them.
class NoticeMessageDialog : public DialogBase {
public:
    static constexpr const char* TAG = "NoticeMessageDialog";

    Ref<TextExpansion> dialogDateText;
    Ref<GameObject> checkRoot, checkImage;
    FIELDS_OF(DialogBase, dialogDateText, checkRoot, checkImage)
    OPERATIONS(OnCheck)

    using DialogBase::Setting;
    void Setting(const Zephyk::Api::GetPersonalMessageResponse& message);
    void BeforeLoad(Callback loadEvent) override;
    void SceneCloseAction(Callback customAction = {}) override;
    void OnCheck();

private:
    void ShowCheck();

    bool mustCheck = false, isCheck = false;
};

/// Asks before something is spent, and shows what is left of it. The callbacks run at once, and close the dialog
/// themselves.
class ItemConfirmationDialog : public DialogBase {
public:
    static constexpr const char* TAG = "ItemConfirmationDialog";

    struct Amount {
        std::string subject, value;
    };

    Ref<GameObject> warning;
    Ref<TextExpansion> titleText, messageText, subjectAText, valAText, subjectBText, valBText, noText, yesText;
    Ref<ButtonExpansion> noButton, yesButton;
    FIELDS_OF(DialogBase, warning, titleText, messageText, subjectAText, valAText, subjectBText, valBText, noButton,
              noText, yesButton, yesText)
    OPERATIONS(OnClickYes, OnClickNo)

    void Setup(const std::string& title, const std::string& message, const Amount& a, const Amount& b,
               bool isWarning = false, Callback yes = {}, Callback no = {});
    void SetupButtonText(const std::string& yes, const std::string& no);
    void ChangeColorValAText(Color color) { valAText->color = color; }
    void ChangeColorValBText(Color color) { valBText->color = color; }

    void SetUpScene() override;
    void SceneCloseAction(Callback customAction = {}) override;
    void OnClickYes();
    void OnClickNo() { Run(noCallback); }
    void Close();

private:
    void Run(const Callback& callback);

    Callback yesCallback, noCallback;
};
