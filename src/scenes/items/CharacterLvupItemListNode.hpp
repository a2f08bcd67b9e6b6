#pragma once

#include "shell/icons/GeneralItemIcon.hpp"
#include "shell/widgets/IconBase.hpp"

#include <functional>

/// An item that a character can be trained with: how many the player has, and how many he has chosen. Held buttons
/// count on, faster and faster.
class CharacterLvupItemListNode : public IconBase {
public:
    struct CostParam {
        std::int32_t id = 0, count = 0; // of the item; how many are chosen
        std::int32_t exp = 0;           // of each
        bool fit = false;               // it suits the character's attribute
    };
    enum class CountType { Add, Remove };

    Ref<GeneralItemIcon> Icon;
    Ref<CanvasGroup> SubButton;
    Ref<TextExpansion> UserItemCount, NowItemCount, ExpNum;
    Ref<Image> UpIcon;
    std::vector<int> CountUpThresholds{15, 50}; // from so many steps on
    std::vector<int> CountUpFrames{10, 5, 2};   // a step takes so many 60ths of a second
    FIELDS_OF(IconBase, Icon, SubButton, UserItemCount, NowItemCount, ExpNum, UpIcon, CountUpThresholds, CountUpFrames)
    OPERATIONS(OnSelect, OnSub, OnSelectLong, OnSubLong, OnClickUp)

    /// The first changes the choice of an item and returns it, the second fills the node for an entry of the list.
    void Setting(std::function<CostParam(std::int32_t id, CountType type)> updateCount,
                 CallbackOf<int, CharacterLvupItemListNode&> update);
    void UpdateItem(int index) override { updateEvent(index, *this); }
    /// `owned` is how many the player has.
    void UpdateSetting(const CostParam& cost, std::int64_t owned);

    void OnSelect() { Step(CountType::Add); }
    void OnSub() { Step(CountType::Remove); }
    void OnSelectLong() { StartCoroutine(LongButton(CountType::Add)); }
    void OnSubLong() { StartCoroutine(LongButton(CountType::Remove)); }
    void OnClickUp() { isLongTouch = false; }

private:
    void Step(CountType type);
    void ShowChoice();
    Routine LongButton(CountType type);

    CostParam costItem;
    std::function<CostParam(std::int32_t, CountType)> updateCountEvent;
    CallbackOf<int, CharacterLvupItemListNode&> updateEvent;
    bool isLongTouch = false;
};
