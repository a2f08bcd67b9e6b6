#include "shell/dialogs/SortPopup.hpp"

#include <algorithm>

void SortItem::UpdateItem(int index) {
    const SortPopup& popup = *GetGameObject().GetInParent<SortPopup>();
    const SortItemParam& item = popup.Items().at(static_cast<std::size_t>(index));
    id = item.id;
    words->UpdateLocalize(item.nameId);
    mark->SetActive(id == popup.SortId());
}

void SortItem::OnChoose() {
    GetGameObject().GetInParent<SortPopup>()->Choose(id);
}

void SortPopup::Setting(int id, SortingType type, std::vector<SortItemParam> items,
                        CallbackOf<int, SortingType> onFinish) {
    sortId = id;
    sortingType = type;
    sortItems = std::move(items);
    okButtonEvent = std::move(onFinish);
}

/// The chosen key is in sight.
void SortPopup::BeforeLoad(Callback loadEvent) {
    sortToggle->Setup(sortingType == SortingType::Ascending);
    const auto chosen = std::ranges::find(sortItems, sortId, &SortItemParam::id);
    iconScrollList->IconSetting(static_cast<int>(sortItems.size()));
    iconScrollList->ItemSetup();
    if (chosen != sortItems.end())
        iconScrollList->PageSetting(static_cast<int>(chosen - sortItems.begin()), false);
    DialogBase::BeforeLoad(std::move(loadEvent));
}

void SortPopup::Choose(int id) {
    sortId = id;
    iconScrollList->ItemSetup(false);
}

void SortPopup::OnPushOkButton() {
    onButtonFinish = Free([done = okButtonEvent, id = sortId, type = sortingType] { done(id, type); });
}
