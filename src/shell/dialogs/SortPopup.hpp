#pragma once

#include "data/records/ListRecords.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/widgets/IconScrollList.hpp"
#include "shell/widgets/ToggleGroup.hpp"

/// What a list can be sorted by.
struct SortItemParam {
    int id = 0;
    std::string nameId; // of its text
};

using SortingType = Saved::SortingType;

/// One of the keys.
class SortItem : public IconBase {
public:
    Ref<ButtonExpansion> button;
    Ref<TextExpansion> words;
    Ref<GameObject> mark; // on the one that is chosen
    FIELDS_OF(IconBase, button, words, mark)
};

/// Asks what a list shall be sorted by, and in which order. Its opener reads the answer when it closes.
class SortPopup : public DialogBase {
public:
    static constexpr const char* TAG = "SortPopup";

    Ref<ScrollRect> scrollRect;
    Ref<IconScrollList> iconScrollList;
    Ref<ToggleGroup> sortToggle; // on: ascending
    FIELDS_OF(DialogBase, scrollRect, iconScrollList, sortToggle)
    OPERATIONS(OnPushToggle, OnPushOkButton)

    using DialogBase::Setting;
    /// The callback runs when the player has agreed to something else than before.
    void Setting(int id, SortingType type, std::vector<SortItemParam> items, CallbackOf<int, SortingType> onFinish);
    void BeforeLoad(Callback loadEvent) override;

    SortingType GetSortingType() const { return sortingType; }
    void Choose(int id);

    void OnPushToggle(bool isOn) { sortingType = isOn ? SortingType::Ascending : SortingType::Descending; }
    void OnPushOkButton();

private:
    int sortId = 0;
    SortingType sortingType = SortingType::Ascending;
    std::vector<SortItemParam> sortItems;
    CallbackOf<int, SortingType> okButtonEvent;
};
