#pragma once

#include "scenes/equipment/EquipScene.hpp"
#include "scenes/equipment/NvEquipList.hpp"

/// All equipment that the player owns. He chooses pieces here to sell them, or to take them apart.
class EquipListAndSale : public EquipScene {
public:
    static constexpr const char* TAG = "EquipListAndSale";
    static constexpr std::size_t SELEC_MAX = 10;

    Ref<NvEquipList> List;
    Ref<GameObject> ZenyField; // what the sale brings
    Ref<TextExpansion> SelectLabel, ModeButtonLabel, ButtonLabel, NowNum, ExchangeZeny;
    Ref<ButtonExpansion> ModeButton, SaleButton, ResetButton;
    FIELDS_OF(EquipScene, List, ZenyField, SelectLabel, ModeButtonLabel, ButtonLabel, NowNum, ExchangeZeny, ModeButton,
              SaleButton, ResetButton)
    OPERATIONS(OnMode, OnClear, OnRequest)

    Routine Load() override;
    void OnMode();
    void OnClear();
    void OnRequest() { Act(RequestProc()); }

protected:
    void BackScene() override;

private:
    void ShowMode();
    void ShowChoice();
    std::int64_t Price() const;
    Routine SelectProc(std::int64_t id);
    Routine RequestProc();
    Routine ConfirmSale(CallbackOf<bool> answer) const;
    Routine ConfirmDisassembly(CallbackOf<bool> answer) const;

    std::vector<std::int64_t> chosen; // in the order of the taps
    bool isSale = true;               // else they are taken apart
};
