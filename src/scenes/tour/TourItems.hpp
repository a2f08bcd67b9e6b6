#pragma once

#include "data/ItemParamData.hpp"
#include "scenes/tour/TourPage.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/widgets/IconScrollList.hpp"
#include "shell/widgets/ScrollBanner.hpp"

/// An item of the list.
class TourItemCell : public IconBase {
public:
    Ref<ItemIcon> icon;
    FIELDS_OF(IconBase, icon)
};

/// All items there are, below a carousel of banners.
class TourItems : public TourPage {
public:
    Ref<ScrollBanner> banners;
    Ref<ScrollRect> scroll;
    Ref<IconScrollList> list;
    std::vector<std::string> pictures;
    FIELDS_OF(TourPage, banners, scroll, list, pictures)

    void SetUpScene() override;
};
