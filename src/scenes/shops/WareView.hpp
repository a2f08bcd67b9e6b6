#pragma once

#include "rules/shops/Ware.hpp"
#include "shell/icons/ItemIcon.hpp"

/// What a ware is: the same in lists and dialogs.
class WareView : public Component {
public:
    Ref<ItemIcon> icon;
    Ref<Image> picture; // of a ware that has its own: it fills the icon
    Ref<TextExpansion> nameText, detailText, ownedText;
    FIELDS(icon, picture, nameText, detailText, ownedText)

    void Show(const Ware& ware, std::int32_t count = 1);
};
