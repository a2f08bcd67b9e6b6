#include "shell/dialogs/SortPopup.hpp"

#include <algorithm>

void SortPopup::Setting(int id, SortingType type, std::vector<SortItemParam> items,
                        CallbackOf<int, SortingType> onFinish) {
    sortId = id;
    sortingType = type;
    sortItems = std::move(items);
    okButtonEvent = Free([=](int newId, SortingType newType) {
        if (newId != id || newType != type) // else he would lose his place in the list
            onFinish(newId, newType);
    });
}

/// The chosen key is in sight.
void SortPopup::BeforeLoad(Callback loadEvent) {
    sortToggle->Setup(sortingType == SortingType::Ascending);
    const auto chosen = std::ranges::find(sortItems, sortId, &SortItemParam::id);
    iconScrollList->Show<SortItem>(sortItems, [this](SortItem& row, const SortItemParam& item) {
        row.words->UpdateLocalize(item.nameId);
        row.mark->SetActive(item.id == sortId);
        row.button->AddOnClickEvent(Bound(this, [this, id = item.id] { Choose(id); }));
    });
    if (chosen != sortItems.end())
        iconScrollList->GoTo(static_cast<int>(chosen - sortItems.begin()));
    DialogBase::BeforeLoad(std::move(loadEvent));
}

void SortPopup::Choose(int id) {
    sortId = id;
    iconScrollList->ItemSetup(false);
}

void SortPopup::OnPushOkButton() {
    onButtonFinish = Free([done = okButtonEvent, id = sortId, type = sortingType] { done(id, type); });
}
