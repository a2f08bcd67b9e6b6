#pragma once

#include "protocol/messages/shop/HomeMessages.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/DotPagenation.hpp"
#include "shell/widgets/FixedScrollRect.hpp"

#include <optional>

/// A screen that a banner can lead to with something to show there, such as a part of the story or a gacha series.
class BannerTarget {
public:
    virtual ~BannerTarget() = default;
    /// Before the screen is shown.
    virtual void ShowFromBanner(int id) = 0;
};

/// A banner of the home screen. It leads to another screen, to a web page or to a piece of news.
class EventBannerItem : public IconBase {
public:
    Ref<ButtonExpansion> button;
    Ref<Image> bannarImage;
    FIELDS_OF(IconBase, button, bannarImage)
    OPERATIONS(OnBannerPressed)

    void UpdateItem(int index) override;
    void OnBannerPressed();

private:
    std::optional<Zephyk::Api::EventBanner> bannerData; // its own: its picture may come when the list has changed
};

/// The banners that the server has for the home screen, the most important one first.
class EventBanner : public Component {
public:
    Ref<FixedScrollRect> scrollBannerView;
    Ref<IconScrollList> scrollBannerList;
    Ref<DotPagenation> dotPagenation;
    FIELDS(scrollBannerView, scrollBannerList, dotPagenation)

    void Setup(const std::vector<Zephyk::Api::EventBanner>& eventBanners);
    /// Nothing beyond the last.
    const Zephyk::Api::EventBanner* GetBannerData(int index) const;

private:
    std::vector<Zephyk::Api::EventBanner> dispBannerDataList;
};
