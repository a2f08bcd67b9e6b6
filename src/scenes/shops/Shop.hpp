#pragma once

#include "protocol/messages/shop/ShopMessages.hpp"
#include "rules/shops/Ware.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/IconScrollList.hpp"

/// Sells packages for what the player earns.
class Shop : public SceneBase {
public:
    static constexpr const char* TAG = "Shop";

    Ref<IconScrollList> itemList;
    Ref<GameObject> NonItemLabel;
    Ref<ButtonExpansion> exchangeButton;
    std::array<Ref<ButtonExpansion>, 2> notices; // that the law asks for
    FIELDS_OF(SceneBase, itemList, NonItemLabel, exchangeButton, notices)
    OPERATIONS(OnExchangeButtonPressed, OnCommercialTransactionLawButtonPressed, OnFundSettlementLawButtonPressed)

    Routine Load() override;
    void Dispose() override;

    void OnExchangeButtonPressed();
    void OnCommercialTransactionLawButtonPressed();
    void OnFundSettlementLawButtonPressed();

protected:
    void DoneStart() override;

private:
    Routine UpdateShopData(bool isPositionReset);
    Routine UpdateProducts();
    Routine UpdateProc();

    std::vector<Zephyk::Api::ShopProduct> products; // that are sold for money: the game has no way to pay for them
    std::int16_t age = 0;                           // of the player, as the server knows it
    RoutineHandle fetching;
};
