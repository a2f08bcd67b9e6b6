#pragma once

#include "data/records/ListRecords.hpp"
#include "rules/characters/NvUnitInfo.hpp"
#include "scenes/characters/NvCharacterTapIcon.hpp"
#include "shell/widgets/CommonGage.hpp"
#include "shell/widgets/IconScrollList.hpp"

struct NvChangeSceneData;

/// A list of characters that the player sorts and filters. Several screens have one; each kind remembers its own
/// filter.
class NvCharacterList : public Component {
public:
    using SelectType = Saved::Party::SelectType;

    Ref<CanvasGroup> MyCanvas;
    Ref<ScrollRect> Scroll;
    Ref<IconScrollList> IconList; // of NvCharacterListIcon
    Ref<TextExpansion> SortLabel, NonItemLabel;
    Ref<ButtonExpansion> SortButton, FilterButton;
    FIELDS(MyCanvas, Scroll, IconList, SortLabel, NonItemLabel, SortButton, FilterButton)
    OPERATIONS(OnSort, OnFilter)

    // Of a character, by its id
    CallbackOf<std::int32_t> Click, LongClick;
    Callback ListUpdateEvent; // after each sort

    void MadeUp();
    /// Fills the list. Only that of all characters also shows those whom the player hasn't met. With `shardFlg` it
    /// shows how far each is from its next rank.
    void Setting(SelectType type, bool shardFlg);
    /// The player comes back from somebody's page: the list begins where that one is.
    void BeginAt(const NvChangeSceneData& page);
    /// After a change of the characters: all anew, from the top.
    void StatusUpdate();
    /// Only what is seen, where it is.
    void UpdateList() { IconList->ItemSetup(false); }
    void SetActive(bool isActive);

    void OnSort();
    void OnFilter() { StartCoroutine(FilterProc()); }

    const std::vector<NvUnitInfo>& Characters() const { return characters; }

private:
    void ShowSortLabel();
    Routine FilterProc();

    SelectType listType = SelectType::List;
    bool shardFlg = false;
    std::vector<NvUnitInfo> characters;
    std::int32_t firstSeen = -1;
};

/// The list of all characters. Together they earn the player bonuses, to which it leads.
class NvCharacterListL : public NvCharacterList {
public:
    Ref<ButtonExpansion> RightButton;
    Ref<GameObject> BonusIcon; // he hasn't seen all of them
    FIELDS_OF(NvCharacterList, RightButton, BonusIcon)

    void Setting();
};

/// A character in it.
class NvCharacterListIcon : public IconBase {
public:
    Ref<NvCharacterTapIcon> Icon;
    Ref<CanvasGroup> Shard;
    Ref<CommonGage> ShardGage;
    Ref<TextExpansion> ShardNow, ShardNext;
    Ref<CanvasGroup> Cursol; // on the one that is chosen
    FIELDS_OF(IconBase, Icon, Shard, ShardGage, ShardNow, ShardNext, Cursol)

    /// With what he has of the next rank, if the list shows that. Where a party is chosen, its members are marked, and
    /// where one is chosen for a kite, that one.
    void Show(const NvUnitInfo& unit, bool hasShards, NvCharacterList::SelectType listType);
};
