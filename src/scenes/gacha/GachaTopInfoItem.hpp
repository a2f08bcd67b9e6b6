#pragma once

#include "data/master/GashaGroup.hpp"
#include "protocol/messages/shop/GashaMessages.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A way to draw: what it costs, how often it is left, and what comes with it.
class GachaTopInfoItem : public Component {
public:
    enum class Sale { None, Sale, Free };

    // From the top down; those that have nothing to say are left out
    Ref<TextExpansion> gashaText, drawsText; // what one tap does; of a step also how many it brings
    Ref<ButtonExpansion> gashaButton;
    Ref<Image> itemImage;
    Ref<TextExpansion> itemNumText;
    Ref<GameObject> badgeObject;
    Ref<TextExpansion> badgeText, limitText;
    Ref<ButtonExpansion> omakeButton;
    Ref<GameObject> saleObject;
    Ref<TextExpansion> saleText;
    FIELDS(gashaText, drawsText, gashaButton, itemImage, itemNumText, badgeObject, badgeText, limitText, omakeButton,
           saleObject, saleText)

    void Setup(const gasha_series& series, const gasha_pack& pack, const Zephyk::Api::GashaInfo& info);

private:
    void ShowPrice(const gasha_pack& pack);
    void ShowBadge(const gasha_series& series, const gasha_pack& pack, const Zephyk::Api::GashaInfo& info);
};
