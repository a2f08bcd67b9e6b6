#pragma once

#include "scenes/equipment/NvEquipList.hpp"
#include "shell/framework/SceneBase.hpp"

/// All equipment that the player owns. He chooses pieces here to sell them or to take them apart.
class EquipListAndSale : public SceneBase {
public:
    static constexpr const char* TAG = "EquipListAndSale";
    static constexpr std::size_t SELEC_MAX = 10;

    Ref<NvEquipList> List;
    Ref<TextExpansion> NowNum, ExchangeZeny;
    Ref<ButtonExpansion> SaleButton, ResetButton;
    FIELDS_OF(SceneBase, List, NowNum, ExchangeZeny, SaleButton, ResetButton)
    OPERATIONS(OnClear, OnRequest)

    Routine Load() override;
    void OnClear();
    void OnRequest() { StartCoroutine(SellProc()); }

private:
    void SelectEvent(std::int64_t id);
    void ShowChoice();
    std::int64_t Price() const;
    Routine SellProc();

    std::vector<std::int64_t> chosen; // in the order of the taps
    bool isSelling = false;
};
