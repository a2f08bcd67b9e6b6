#include "scenes/shops/ExchangeShopListAll.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "shell/framework/OpenScenes.hpp"

#include <algorithm>

void ExchangeShopListAll::Setup(const ExchangeShopFunction::Groups& tradingGroups, int index) {
    groups = tradingGroups;
    tradingGroupIndex = index;
    eventPointId = -1;
}

void ExchangeShopListAll::Setup(std::int32_t eventPoint) {
    groups.clear();
    tradingGroupIndex = 0;
    eventPointId = eventPoint;
}

void ExchangeShopListAll::ShowGroups() {
    ExchangeShopFunction::TradingGroupSort(groups);
    const auto wanted = std::ranges::find_if(groups, [this](const Group& group) {
        return eventPointId >= 0 && group.requisiteItemType == master::ItemCategory::EVENT_POINT &&
               ExchangeShopFunction::CurrencyOf(group) == eventPointId;
    });
    if (wanted != groups.end())
        tradingGroupIndex = int(wanted - groups.begin());
    eventPointId = -1; // from now on the player chooses
    scrollBanner->GetGameObject().SetActive(!groups.empty());
    if (groups.empty())
        return;
    tradingGroupIndex = std::clamp(tradingGroupIndex, 0, int(groups.size()) - 1);
    scrollBanner->PageChangeUpdateEvent = Bound(this, [this](int index) {
        if (std::exchange(tradingGroupIndex, index) != index)
            ShowGroup(std::size_t(index));
    });
    scrollBanner->Setting(tradingGroupIndex, int(groups.size()), [this](int index) {
        return ExchangeShopFunction::GetSprite(groups.at(std::size_t(index)).tradingGroupId);
    });
    ShowGroup(std::size_t(tradingGroupIndex));
}

Callback ExchangeShopListAll::Again() const {
    return FillScene<ExchangeShopListAll>(
        [groups = groups, index = tradingGroupIndex](ExchangeShopListAll& shop) { shop.Setup(groups, index); },
        &ActiveScene);
}

void ExchangeShopListAll::DoneStart() {
    TradingGoods::DoneStart();
    SetBack(Free(&WayBack::GoBack));
}

void ExchangeShopListAll::Dispose() {
    AssetHolderRoot::Instance()->ExchangeShopHolder->DisposeAll(true);
    TradingGoods::Dispose();
}
