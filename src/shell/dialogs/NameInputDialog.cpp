#include "shell/dialogs/NameInputDialog.hpp"

#include "engine/text/Utf8.hpp"
#include "shell/chrome/AndroidBackButton.hpp"
#include "shell/chrome/GeneralRoot.hpp"

#include <algorithm>

namespace {

/// Punctuation, half-width katakana and emoji are not for names.
bool IsForbidden(char16_t letter) {
    constexpr std::u16string_view SIGNS = u"”’＃＄％（）＊＋：；＜＝＞＿｀｜「」『』\uFFFD";
    const bool isAsciiLetter = (letter >= '0' && letter <= '9') || (letter >= 'A' && letter <= 'Z') ||
                               (letter >= 'a' && letter <= 'z') || letter == ' ';
    const bool isHalfWidthKatakana = letter >= 0xFF66 && letter <= 0xFF9F;
    const bool isHalfOfAPair = letter >= 0xD800 && letter <= 0xDFFF;
    return (letter < 0x80 && !isAsciiLetter) || isHalfWidthKatakana || isHalfOfAPair ||
           SIGNS.find(letter) != SIGNS.npos;
}

/// Takes what was typed or pasted letter by letter, for as long as there is room. What stood around it stays.
std::string Accept(const std::string& before, const std::string& after, std::size_t limit) {
    const std::u16string old = ToUtf16(before), now = ToUtf16(after);
    const auto start = std::size_t(std::ranges::mismatch(old, now).in2 - now.begin());
    std::size_t end = now.size();
    for (std::size_t i = old.size(); i > start && end > start && old[i - 1] == now[end - 1]; i--)
        end--;
    std::u16string name = now.substr(0, start);
    const std::u16string rest = now.substr(end);
    for (const char16_t letter : now.substr(start, end - start))
        if (!IsForbidden(letter) && name.size() + rest.size() < limit)
            name += letter;
    return FromUtf16(name + rest);
}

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

void NameInputDialog::SetupInputText(const std::string& text, const std::string& hint, int newLimit, bool newIsLSize) {
    limit = newLimit;
    isLSize = newIsLSize;
    tmpText = text;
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
    ShowWhetherDone();
    PlaySize(isLSize);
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
    tmpText = Accept(tmpText, TextInputField->GetText(), std::size_t(limit));
    TextInputField->SetText(tmpText);
    ShowWhetherDone();
}

void NameInputDialog::ShowWhetherDone() {
    if (tmpText.empty())
        DecideButton->Disable(true);
    else
        DecideButton->Active();
}

void NameInputDialog::OnDecide() {
    onButtonFinish = Free([decide = decideEvent, name = tmpText] { decide(name); });
}
