#pragma once

#include "scenes/shops/WareView.hpp"
#include "shell/widgets/IconBase.hpp"

/// A ware on the shelf of any shop. Its button says what it costs.
class ShopItemNode : public IconBase {
public:
    Ref<WareView> ware;
    Ref<GameObject> SaleIcon;
    Ref<TextExpansion> factsText; // how many are left, what comes on top, and until when
    Ref<ButtonExpansion> BuyButton;
    Ref<Image> costIcon;
    Ref<TextExpansion> Price;
    Ref<GameObject> InvalidField; // over what can't be had now
    FIELDS_OF(IconBase, ware, SaleIcon, factsText, InvalidField, BuyButton, costIcon, Price)

    void Setting(const Ware& shown, Callback buy);
};
