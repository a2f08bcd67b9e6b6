#include "scenes/shops/ExchangeShop.hpp"

#include "data/ItemCategory.hpp"
#include "requests/OnlineFunction.hpp"

#include <algorithm>

using master::ItemCategory;

/// In the order of the server. It begins with the medals that missions bring.
void ExchangeShop::ShowGroups() {
    std::erase_if(groups, [](const Group& group) { return ExchangeShopFunction::CurrencyOf(group) < 0; });
    groups.resize(std::min(groups.size(), tabTexts.size()));
    std::size_t first = 0;
    for (std::size_t i = 0; i < tabTexts.size(); i++) {
        tabButton->tabButtons[i]->GetGameObject().SetActive(i < groups.size());
        if (i >= groups.size())
            continue;
        const Group& group = groups[i];
        tabTexts[i]->SetText(OnlineFunction::GetTradeItemName(group.tradingGroupId, group.requisiteItemType));
        if (group.requisiteItemType == ItemCategory::EXCHANGE &&
            ExchangeShopFunction::CurrencyOf(group) == DEFAULT_MEDAL_ID)
            first = i;
    }
    if (groups.empty())
        return;
    tabButton->Setup(int(first));
    ShowGroup(first);
}

void ExchangeShop::DoneStart() {
    TradingGoods::DoneStart();
    SetBack(back.From());
}
