#include "shell/dialogs/NameInputDialog.hpp"

#include "engine/text/Utf8.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"

namespace {

bool IsForbidden(char32_t letter) {
    constexpr std::u32string_view SIGNS = U"”’＃＄％（）＊＋：；＜＝＞＿｀｜「」『』";
    const bool isAsciiLetter = (letter >= '0' && letter <= '9') || (letter >= 'A' && letter <= 'Z') ||
                               (letter >= 'a' && letter <= 'z') || letter == ' ';
    const bool isHalfWidthKatakana = letter >= 0xFF66 && letter <= 0xFF9F;
    return (letter < 0x80 && !isAsciiLetter) || isHalfWidthKatakana || letter > 0xFFFF ||
           SIGNS.find(letter) != SIGNS.npos;
}

}

bool NameInputDialog::MayStandInName(const std::string& text) {
    for (std::string_view rest = text; !rest.empty();) {
        const Utf8Character letter = FirstCharacter(rest);
        if (!letter.isValid || IsForbidden(letter.codePoint))
            return false;
        rest.remove_prefix(letter.length);
    }
    return true;
}

void NameInputDialog::SetUpScene() {
    for (const Component* const part :
         {static_cast<const Component*>(TopMessage.Get()), static_cast<const Component*>(BottomMessage.Get()),
          static_cast<const Component*>(CancelButton.Get()), static_cast<const Component*>(DecideButton.Get())})
        part->GetGameObject().SetActive(false);
    DialogBase::SetUpScene();
}

void NameInputDialog::Show(TextExpansion& text, const std::string& id) {
    text.GetGameObject().SetActive(true);
    text.UpdateLocalize(id);
}

void NameInputDialog::SetupInputText(const std::string& text, const std::string& hint, int newLimit) {
    constexpr int ROOM_TO_COMPOSE = 5; // input methods write more before it becomes less
    limit = newLimit;
    tmpText = text;
    TextInputField->characterLimit = limit + ROOM_TO_COMPOSE;
    TextInputField->SetText(text);
    PlaceHolderText->SetText(hint);
}

void NameInputDialog::SetupCancelButton(const std::string& id, Callback callback) {
    CancelButton->GetGameObject().SetActive(true);
    CancelButtonText->UpdateLocalize(id);
    cancelEvent = std::move(callback);
}

void NameInputDialog::SetupDecideButton(const std::string& id, CallbackOf<std::string> callback) {
    DecideButton->GetGameObject().SetActive(true);
    DecideButtonText->UpdateLocalize(id);
    decideEvent = std::move(callback);
}

void NameInputDialog::BeforeLoad(Callback loadEvent) {
    if (!CancelButton->GetGameObject().Active())
        GeneralRoot::Instance()->GetAndroidBackButton()->NonBackKeyTextEnabled();
    if (TextInputField->GetText().empty())
        DecideButton->Disable(true);
    else
        DecideButton->Active();
    DialogBase::BeforeLoad(std::move(loadEvent));
}

/// The back key cancels, where that is possible. What was decided stands: the dialog is closing then.
void NameInputDialog::SceneCloseAction(Callback customAction) {
    if (!CancelButton->GetGameObject().Active() || !MayBeClosed())
        return;
    OnCancel();
    DialogBase::SceneCloseAction(std::move(customAction));
}

void NameInputDialog::OnValueChanged() {
    const std::string& text = TextInputField->GetText();
    if (CountUtf16Units(text) > static_cast<std::size_t>(limit) || !MayStandInName(text))
        TextInputField->SetText(tmpText);
    else
        tmpText = text;
}

void NameInputDialog::OnEndEdit() {
    if (!IsActiveAndEnabled())
        return;
    if (tmpText.empty())
        DecideButton->Disable();
    else
        DecideButton->Active();
}

void NameInputDialog::OnDecide() {
    onButtonFinish = Free([decide = decideEvent, name = tmpText] { decide(name); });
}
