#pragma once

#include "scenes/shops/ExchangeShopSelect.hpp"
#include "scenes/shops/TradingGoods.hpp"
#include "shell/framework/WayBack.hpp"
#include "shell/widgets/ScrollBanner.hpp"

/// The exchanges as banners, with the goods of the one in the middle.
class ExchangeShopListAll : public TradingGoods, public ComesAgain {
public:
    static constexpr const char* TAG = "ExchangeShopListAll";

    Ref<ScrollBanner> scrollBanner;
    FIELDS_OF(TradingGoods, scrollBanner)
    OPERATIONS_OF(TradingGoods)

    // In the opener's onLoad
    void Setup(const ExchangeShopFunction::Groups& tradingGroups, int index);
    /// Begins with the exchange that takes this item of an event.
    void Setup(std::int32_t eventPoint);
    using TradingGoods::Setting;
    Callback Again() const override;
    void Dispose() override;

protected:
    void ShowGroups() override;
    void DoneStart() override;

private:
    int tradingGroupIndex = 0;
    std::int32_t eventPointId = -1;
};
