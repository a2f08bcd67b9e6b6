#pragma once

#include "rules/shops/Ware.hpp"
#include "shell/icons/ItemIcon.hpp"

/// What a ware is: the same in lists and dialogs.
class WareView : public Component {
public:
    Ref<ItemIcon> icon;
    Ref<TextExpansion> nameText, detailText, ownedText;
    FIELDS(icon, nameText, detailText, ownedText)

    void Show(const Ware& ware, std::int32_t count = 1);
};
