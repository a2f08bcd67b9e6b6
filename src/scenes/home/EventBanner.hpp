#pragma once

#include "protocol/messages/shop/HomeMessages.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/DotPagenation.hpp"
#include "shell/widgets/FixedScrollRect.hpp"

/// A screen that a banner can lead to with something to show there, such as a part of the story or a gacha series.
class BannerTarget {
public:
    virtual ~BannerTarget() = default;
    /// Before the screen is shown.
    virtual void ShowFromBanner(int id) = 0;
    /// For the change that leads there. Other screens have nothing to show.
    static Callback Showing(int id);
};

/// A banner of the home screen. It leads to another screen, to a web page or to a piece of news.
class EventBannerItem : public IconBase {
public:
    Ref<ButtonExpansion> button;
    Ref<Image> bannarImage;
    FIELDS_OF(IconBase, button, bannarImage)
    OPERATIONS(OnBannerPressed)

    void Show(const Zephyk::Api::EventBanner& banner);
    void OnBannerPressed();

private:
    Zephyk::Api::EventBanner bannerData;
};

/// The banners that the server has for the home screen, the most important one first.
class EventBanner : public Component {
public:
    Ref<FixedScrollRect> scrollBannerView;
    Ref<IconScrollList> scrollBannerList;
    Ref<DotPagenation> dotPagenation;
    FIELDS(scrollBannerView, scrollBannerList, dotPagenation)

    void Setup(const std::vector<Zephyk::Api::EventBanner>& eventBanners);
};
