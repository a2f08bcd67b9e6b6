#pragma once

#include "devtools/CheckedBattle.hpp"
#include "shell/framework/SceneBase.hpp"
#include "shell/icons/ItemIcon.hpp"

/// Any equipment, with any abilities, for the three fighters of a side. It changes the slots of its opener.
class DebugEquipSelectorScene : public SceneBase {
public:
    static constexpr const char* TAG = "DebugEquipSelector";

    std::vector<Ref<ItemIcon>> icons; // one for each slot
    Ref<GameObject> chosenMark;
    Ref<Dropdown> masterSelector, abilityQualitySelector;
    std::array<Ref<Dropdown>, BattleCheck::DebugEquipSetting::MaxAbilityCount> abilitySelectors;
    FIELDS_OF(SceneBase, icons, chosenMark, masterSelector, abilityQualitySelector, abilitySelectors)
    OPERATIONS(OnMasterSelectionChanged, OnQualitySelectionChanged, OnAbilitySelectionChanged, Close)

    /// The slots must outlive the scene.
    void InitializeEquipSettings(BattleCheck::EquipSettings::Slots& slots);

    void OnSlotSelected(std::size_t slot);
    void OnMasterSelectionChanged();
    void OnQualitySelectionChanged();
    void OnAbilitySelectionChanged();
    void Close() { SceneCloseAction(); }

private:
    BattleCheck::DebugEquipSetting& Current() const { return settings->at(currentSlotIndex); }
    void ShowIcon(std::size_t slot) const;
    void ShowAbilities() const;

    BattleCheck::EquipSettings::Slots* settings = nullptr;
    std::size_t currentSlotIndex = 0;
    std::vector<std::shared_ptr<const item_equipment>> choices; // for the current slot
};
