#pragma once

#include "shell/icons/GeneralItemIcon.hpp"
#include "shell/widgets/IconBase.hpp"
#include "shell/widgets/StepButton.hpp"

#include <functional>

/// An item that a character can be trained with: how many the player has, and how many he has chosen.
class CharacterLvupItemListNode : public IconBase {
public:
    struct CostParam {
        std::int32_t id = 0, count = 0; // of the item; how many are chosen
        std::int32_t exp = 0;           // of each
        bool fit = false;               // it suits the character's attribute
    };
    enum class CountType { Add, Remove };
    using Step = std::function<CostParam(std::int32_t id, CountType type)>;

    Ref<GeneralItemIcon> Icon;
    Ref<TextExpansion> Name, ExpNum, NowItemCount, UserItemCount; // the last are owned, and chosen
    Ref<Image> UpIcon;                                            // on what suits the character
    Ref<GameObject> Choice;                                       // what chooses how many
    Ref<StepButton> AddButton, SubButton;
    Ref<ButtonExpansion> FindButton; // in its place, when there are none
    FIELDS_OF(IconBase, Icon, Name, ExpNum, Choice, NowItemCount, UserItemCount, UpIcon, AddButton, SubButton,
              FindButton)
    OPERATIONS(OnSelect, OnSub)

    /// `step` changes the choice of an item, and returns it. `find` leads to where there are more.
    void Setting(const CostParam& cost, std::int64_t owned, Step step, const Callback& find);

    void OnSelect() { Show(stepEvent(costItem.id, CountType::Add)); }
    void OnSub() { Show(stepEvent(costItem.id, CountType::Remove)); }

private:
    void Show(const CostParam& cost);

    CostParam costItem;
    Step stepEvent;
};
