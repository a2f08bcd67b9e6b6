#pragma once

#include "data/records/ListRecords.hpp"
#include "scenes/equipment/EquipIcons.hpp"
#include "shell/widgets/IconScrollList.hpp"

/// A list of equipment that the player sorts and filters. The screens on which he wears, makes, improves and sells it
/// all have one; each remembers its own order and filter.
class NvEquipList : public Component {
public:
    using ListType = Saved::Equip::ListType;

    Ref<ScrollRect> Scroll;
    Ref<IconScrollList> List; // of NvEquipListIcon
    Ref<TextExpansion> NowCount, MaxCount, SortName, UnItemLabel;
    Ref<ButtonExpansion> SortButton, FilterButton;
    FIELDS(Scroll, List, NowCount, MaxCount, SortName, UnItemLabel, SortButton, FilterButton)

    // Of a piece, by its instance id; of a kind that can be made, by its master id
    CallbackOf<std::int64_t> Click;
    Callback DetailClosed; // where the player may have locked a piece
    /// The marks that the screen adds to those of all lists.
    std::function<std::uint64_t(std::int64_t id)> MarksOf;

    void MadeUp();
    void Setting(ListType type);
    /// All anew, from the top or where the player is.
    void SetupList(bool isPositionReset = true);
    /// Only the icons that are seen, where they are.
    void SetupIcon() { List->ItemSetup(false); }

private:
    void Show(EquipGeneralIcon& icon, std::int64_t id) const;
    void OnClick(std::int64_t id);
    void OnLongClick(std::int64_t id);
    void OnSort();
    void OnFilter();
    std::vector<std::pair<int, std::string>> SortKeys() const;

    ListType type = ListType::Change;
};

/// An entry in it.
class NvEquipListIcon : public IconBase {
public:
    Ref<EquipGeneralIcon> EquipIcon;
    FIELDS_OF(IconBase, EquipIcon)
};
