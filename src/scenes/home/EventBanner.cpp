#include "scenes/home/EventBanner.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "engine/text/ParseNumber.hpp"
#include "scenes/news/InformationDetail.hpp"
#include "scenes/news/PublicScreens.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/platform/Browser.hpp"
#include "shell/widgets/ShowPicture.hpp"

#include <algorithm>

namespace {

enum class ActionType : std::uint8_t { ChangeScene = 1, OpenPage = 2, OpenNews = 3 };

}

Callback BannerTarget::Showing(int id) {
    return Free([id] {
        if (auto* const target = dynamic_cast<BannerTarget*>(ActiveScene().Get()))
            target->ShowFromBanner(id);
    });
}

void EventBannerItem::Show(const Zephyk::Api::EventBanner& banner) {
    bannerData = banner;
    const std::int32_t id = banner.bannerId;
    const Ref<EventBannerHolder> banners = AssetHolderRoot::Instance()->eventBannerHolder;
    const auto show = [this, id, banners] {
        if (bannerData.bannerId == id) // not yet another one
            ShowPicture(*bannarImage, banners->Getsprite(id));
    };
    show();
    banners->AddBannerAsset(id, banner.bannerResource.Text(), Bound(this, show));
}

void EventBannerItem::OnBannerPressed() {
    const std::string info = bannerData.actionInfo.Text();
    switch (static_cast<ActionType>(bannerData.actionType)) {
    case ActionType::ChangeScene: {
        if (!IsPublicScreen(info))
            return Log("EventBanner", "no way to " + info);
        const std::optional<int> id = TryParseNumber<int>(bannerData.actionDetail.Text());
        TapTo(info, id >= 0 ? BannerTarget::Showing(*id) : Callback());
        return;
    }
    case ActionType::OpenPage:
        return Browser::Open(info);
    case ActionType::OpenNews:
        if (const std::optional<int> id = TryParseNumber<int>(info))
            SceneRoot::Instance()->StartCoroutine(InformationDetail::OpenProc(*id));
        return;
    }
    Log("EventBanner", "no action " + std::to_string(bannerData.actionType));
}

void EventBanner::Setup(const std::vector<Zephyk::Api::EventBanner>& eventBanners) {
    constexpr int HOME = 1;
    std::vector<Zephyk::Api::EventBanner> shown;
    std::ranges::copy_if(eventBanners, std::back_inserter(shown),
                         [](const Zephyk::Api::EventBanner& banner) { return (banner.displayTarget & HOME) != 0; });
    std::ranges::stable_sort(shown, std::greater(), &Zephyk::Api::EventBanner::displayOrder);
    const int count = static_cast<int>(shown.size());
    scrollBannerView->GetGameObject().SetActive(count > 0);
    dotPagenation->GetGameObject().SetActive(count > 0);
    if (count == 0)
        return;
    scrollBannerList->Show<EventBannerItem>(std::move(shown),
                                            [](auto& item, const auto& banner) { item.Show(banner); });
    scrollBannerView->horizontal = count > 1;
    scrollBannerList->SetPageChangeEvent(
        Bound(this, [this] { dotPagenation->SetPageNumber(scrollBannerList->Page()); }));
    dotPagenation->Setup(scrollBannerList->Page(), count);
}
