#include "scenes/online/AlertInputDialog.hpp"

#include "data/master/RatingGroup.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/story/NvTmpData.hpp"

#include <algorithm>

namespace {

NvTmpData::Report& Report() {
    return NvTmpData::Instance()->reportData;
}

}

void AlertInputDialog::Setup(Mode mode, const std::string& playerName) {
    const bool isInput = mode == Mode::Input;
    std::vector<std::string> categories;
    for (const alert_category_master& row : alert_category_master::data())
        categories.push_back(OnlineFunction::GetAlertCategory(row.alert_category_id));
    Report().category = std::clamp(Report().category, 0, std::max(int(categories.size()) - 1, 0));

    dialogTitle->UpdateLocalize(isInput ? "BHT_0201" : "BHT_0205");
    nameText->SetText(playerName);
    dropdownSubjectText->UpdateLocalize(isInput ? "BHT_0203" : "BHT_0206");
    categoryText->GetGameObject().SetActive(!isInput);
    categoryText->SetText(categories.empty() ? "" : categories[std::size_t(Report().category)]);
    dropdown->GetGameObject().SetActive(isInput);
    dropdown->options = categories;
    dropdown->SetValue(Report().category);
    inputSubjectText->UpdateLocalize(isInput ? "BHT_0204" : "BHT_0207");
    inputField->GetGameObject().SetActive(isInput);
    inputField->SetText(Report().comment);
    scrollRect->GetGameObject().SetActive(!isInput);
    commentText->SetText(Report().comment);
    UpdateOkButton();
}

void AlertInputDialog::OnChangedCategory(int index) {
    Report().category = index;
}

void AlertInputDialog::OnInput() {
    Report().comment = inputField->GetText();
    UpdateOkButton();
}

void AlertInputDialog::UpdateOkButton() {
    Report().comment.empty() ? okButton->Disable(true) : okButton->Active();
}
