#pragma once

#include "scenes/shops/TradingGoods.hpp"
#include "shell/widgets/TabButtonExpansion.hpp"

/// The exchanges with a tab for each item that can be exchanged.
class ExchangeShop : public TradingGoods {
public:
    static constexpr const char* TAG = "ExchangeShop";
    static constexpr std::int32_t DEFAULT_MEDAL_ID = 1;

    Ref<TabButtonGroup> tabButton;
    std::array<Ref<TextExpansion>, 5> tabTexts;
    FIELDS_OF(TradingGoods, tabButton, tabTexts)
    OPERATIONS_OF(TradingGoods, OnTabButtonPressed)

    void OnTabButtonPressed(int index) { ShowGroup(std::size_t(index)); }

protected:
    void ShowGroups() override;
};
