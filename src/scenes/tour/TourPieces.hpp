#pragma once

#include "hud/BattleHUDButtonExpansion.hpp"
#include "scenes/gacha/NeedTollStoneView.hpp"
#include "scenes/home/LoginBonusCells.hpp"
#include "scenes/items/ItemInfoView.hpp"
#include "scenes/online/OnlineMatchingStatus.hpp"
#include "scenes/tour/TourPage.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// Small parts that wait for a screen: whoever makes one finds them here.
class TourPieces : public TourPage {
public:
    std::vector<Ref<OnlinePlayerStatus>> players;
    Ref<ButtonExpansion> step; // with each tap the search for a battle goes on
    Ref<OnlineMatchingStatus> matching;
    std::vector<Ref<LoginBonusSpItem>> days;
    std::vector<Ref<DailyLoginBonusItem>> presents; // a tap stamps the day
    std::vector<Ref<ItemListIcon>> items;
    Ref<ItemInfoView> info;
    std::vector<Ref<NeedTollStoneView>> prices;
    Ref<BattleHUDButtonExpansion> hold;
    Ref<Balloon> balloon; // while the finger is there
    FIELDS_OF(TourPage, players, step, matching, days, presents, items, info, prices, hold, balloon)
    OPERATIONS_OF(TourPage, OnMatching, OnPresent, OnPress, OnClick, OnLeave)

    void SetUpScene() override;
    void OnMatching();
    void OnPresent(int index);
    void OnPress() { balloon->Active(); }
    void OnClick() { Say("TOU_0110", {++clicks}); }
    void OnLeave() { balloon->Disable(); }

private:
    int clicks = 0, steps = 0;
};
