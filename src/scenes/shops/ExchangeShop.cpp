#include "scenes/shops/ExchangeShop.hpp"

#include "data/texts/NumberedText.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "requests/OnlineFunction.hpp"

#include <set>

using master::ItemCategory;

/// In the order of the server: one for each medal, and two events. It begins with the medals that missions bring.
void ExchangeShop::ShowGroups() {
    constexpr std::int32_t MEDALS = 3;
    std::set<std::int32_t> medals;
    std::size_t events = 0;
    std::erase_if(groups, [&](const Group& group) {
        const std::int32_t currency = ExchangeShopFunction::CurrencyOf(group);
        if (group.requisiteItemType == ItemCategory::EXCHANGE)
            return currency < 0 || currency >= MEDALS || !medals.insert(currency).second;
        return group.requisiteItemType != ItemCategory::EVENT_POINT || currency < 0 ||
               ++events > tabTexts.size() - MEDALS;
    });
    std::size_t first = 0;
    for (std::size_t i = 0; i < tabTexts.size(); i++) {
        tabButton->tabButtons[i]->GetGameObject().SetActive(i < groups.size());
        if (i >= groups.size())
            continue;
        const Group& group = groups[i];
        const std::int32_t currency = ExchangeShopFunction::CurrencyOf(group);
        tabTexts[i]->SetText(group.requisiteItemType == ItemCategory::EVENT_POINT // whose names on tabs may be shorter
                                 ? NumberedText("ITM_28{0:D4}", currency)
                                 : OnlineFunction::GetTradeItemName(group.tradingGroupId, group.requisiteItemType));
        if (group.requisiteItemType == ItemCategory::EXCHANGE && currency == DEFAULT_MEDAL_ID)
            first = i;
    }
    if (groups.empty())
        return;
    tabButton->Setup(int(first));
    ShowGroup(first);
}
