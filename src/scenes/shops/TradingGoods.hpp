#pragma once

#include "scenes/shops/ExchangeShopFunction.hpp"
#include "scenes/shops/Purchase.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/IconScrollList.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// A screen with the goods of one exchange at a time, where the player trades for them. Which one that is, the screen
/// says.
class TradingGoods : public SceneBase {
public:
    Ref<TextExpansion> limitText, haveNumText;
    Ref<Image> itemImage; // with which the goods are paid
    Ref<ButtonExpansion> shuffleButton;
    Ref<IconScrollList> iconScrollList;
    Ref<GameObject> shelf, NonItemLabel; // there is an exchange, or none is open
    FIELDS_OF(SceneBase, shelf, NonItemLabel, limitText, itemImage, haveNumText, shuffleButton, iconScrollList)
    OPERATIONS(OnClickShuffle)

    Routine Load() override;
    void OnClickShuffle();

    using Group = ExchangeShopFunction::Group;

    /// Once the exchanges are known; there may be none.
    virtual void ShowGroups() = 0;
    void ShowGroup(std::size_t index);

    ExchangeShopFunction::Groups groups; // those that the server names, unless the opener has given them

private:
    using Goods = std::vector<Zephyk::Api::TradingItemSummary>;

    Routine GoodsProc(Group group);
    Routine ReshuffleProc(Group group);
    Routine ReloadProc();
    void LoadGoods();
    void ShowGoods(bool isPositionReset);
    void OnTraded(std::int32_t id, Purchase::End end, std::int32_t count);

    Group shown;
    Goods items;
    std::int32_t reshuffleDailyCount = 0;
    RoutineHandle loading;
};
