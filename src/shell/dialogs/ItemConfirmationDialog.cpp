#include "shell/dialogs/ItemConfirmationDialog.hpp"

void ItemConfirmationDialog::Setup(const std::string& title, const std::string& message, const Amount& a,
                                   const Amount& b) {
    SetupYesNo(title, message, {}, {});
    subjectAText->SetText(a.subject);
    valAText->SetText(a.value);
    subjectBText->SetText(b.subject);
    valBText->SetText(b.value);
}
