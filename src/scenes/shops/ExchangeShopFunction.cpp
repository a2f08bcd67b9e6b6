#include "scenes/shops/ExchangeShopFunction.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/ItemParameter.hpp"
#include "data/TimeFunction.hpp"
#include "data/master/ShopGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "requests/OnlineFunction.hpp"
#include "shell/platform/GeneralFunction.hpp"

#include <algorithm>
#include <deque>

using master::ItemCategory;

namespace {

int PlaceOf(const ExchangeShopFunction::Group& group) {
    return group.tradingGroupId == ExchangeShopFunction::WarriorMedal ? 3
           : group.requisiteItemType == ItemCategory::EVENT_POINT     ? 0
           : group.requisiteItemType == ItemCategory::EXCHANGE        ? 1
                                                                      : 2;
}

}

void ExchangeShopFunction::TradingGroupSort(Groups& groups) {
    std::ranges::sort(groups, {}, [](const Group& group) { return std::pair(PlaceOf(group), -group.tradingGroupId); });
}

ExchangeShopFunction::Groups ExchangeShopFunction::Known(const Groups& groups) {
    Groups known;
    for (const Group& group : groups)
        Guard("exchange", [&] {
            ItemParameter::GetItemSprite(group.requisiteItemType, CurrencyOf(group), true);
            ItemParameter::GetItemNum(group.requisiteItemType, CurrencyOf(group));
            known.push_back(group);
        });
    return known;
}

std::int32_t ExchangeShopFunction::CurrencyOf(const Group& group) {
    const auto items = trading_item::data();
    const auto first = std::ranges::find(items, group.tradingGroupId, &trading_item::trading_group_id);
    return first == items.end() ? -1 : first->requisite_item_id;
}

std::string ExchangeShopFunction::LimitText(const Group& group) {
    if (IsDaily(group))
        return OnlineFunction::GetTradeLimit();
    const TimeSpan left = TimeFunction::FromUnixTime(group.endDate) - TimeFunction::NowDateTime();
    return Localized("CLH_0003") + " " +
           GeneralFunction::MakeTimeSpanText(left, GeneralFunction::TimeSpanTextOption::Limit);
}

Routine ExchangeShopFunction::AssetLoad(Groups groups) {
    const Ref<ExchangeShopHolder> banners = AssetHolderRoot::Instance()->ExchangeShopHolder;
    std::deque<Answer> loaded;
    for (const Group& group : groups)
        if (const auto row = trading_group::GetData(group.tradingGroupId); row && group.tradingGroupId < Num)
            banners->AddMedalBanner(row->banner_name, loaded.emplace_back().Hand());
        else if (row)
            banners->AddAsset(row->banner_name, loaded.emplace_back().Hand());
    for (const Answer& answer : loaded)
        co_yield answer;
}

std::string ExchangeShopFunction::GetSprite(std::int32_t groupId) {
    const Ref<ExchangeShopHolder> banners = AssetHolderRoot::Instance()->ExchangeShopHolder;
    const auto row = trading_group::GetData(groupId);
    return !row ? "" : groupId < Num ? banners->GetMedalBanner(row->banner_name) : banners->GetAsset(row->banner_name);
}
