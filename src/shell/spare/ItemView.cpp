#include "shell/spare/ItemView.hpp"

#include "data/ItemParameter.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "shell/util/Utility.hpp"

std::string ItemViewParam::GetDefaultSubject(Subject subject) {
    return Localized(subject == Subject::Possession ? "COM_5224" : "COM_5223");
}

void ItemView::Setup(const std::string& subjectText, const std::string& valueText) {
    if (!subjectText.empty())
        subject->SetText(subjectText);
    if (!valueText.empty())
        value->SetText(valueText);
    image->GetGameObject().SetActive(false);
}

void ItemView::Setup(const std::string& subjectText, std::int64_t number, const std::string& newFormat) {
    valueFormat = newFormat;
    const std::string text = Utility::NumberText(number);
    Setup(subjectText, valueFormat.empty() ? text : Format(valueFormat, {text}));
}

void ItemView::Setup(const ItemViewParam& item, const std::string& newFormat) {
    Setup(item.subject, item.value, newFormat);
    if (item.itemType == -1)
        return;
    image->sprite = ItemParameter::GetItemSprite(item.itemType, item.itemId, false);
    image->GetGameObject().SetActive(true);
}
