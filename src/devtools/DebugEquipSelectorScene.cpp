#include "devtools/DebugEquipSelectorScene.hpp"

#include "data/master/AbilityGroup.hpp"

using BattleCheck::DebugEquipSetting;
using BattleCheck::EquipSettings;

void DebugEquipSelectorScene::InitializeEquipSettings(EquipSettings::Slots& slots) {
    settings = &slots;
    abilityQualitySelector->options = {"最小", "平均", "最大"};
    for (std::size_t slot = 0; slot < icons.size(); slot++) {
        ShowIcon(slot);
        icons[slot]->SetOnClickEvent(Bound(this, [this, slot] { OnSlotSelected(slot); }));
    }
    OnSlotSelected(0);
}

void DebugEquipSelectorScene::ShowIcon(std::size_t slot) const {
    icons.at(slot)->SetupEquip(settings->at(slot).MasterID, "marks/plus");
}

void DebugEquipSelectorScene::OnSlotSelected(std::size_t slot) {
    currentSlotIndex = slot;
    chosenMark->GetTransform().anchoredPosition = icons.at(slot)->GetTransform().anchoredPosition;
    const auto parts = item_equipment::AllDataByPart();
    const std::size_t part = slot % EquipSettings::EquipPerCharacter;
    choices = part < parts.size() ? parts[part] : std::vector<std::shared_ptr<const item_equipment>>();
    masterSelector->options = {"未装備"};
    int chosen = 0;
    for (const auto& equipment : choices) {
        if (equipment->item_id == Current().MasterID)
            chosen = int(masterSelector->options.size());
        masterSelector->options.push_back(equipment->LocalizedEquipName());
    }
    if (chosen == 0 && Current().MasterID != DebugEquipSetting::MasterID_NoEquip) { // there is no such piece any more
        Current() = {};
        ShowIcon(slot);
    }
    masterSelector->SetValue(chosen);
    abilityQualitySelector->SetValue(int(Current().abilityQualities.front()));
    ShowAbilities();
}

void DebugEquipSelectorScene::OnMasterSelectionChanged() {
    const int option = masterSelector->Value();
    Current().MasterID =
        option == 0 ? DebugEquipSetting::MasterID_NoEquip : choices.at(std::size_t(option) - 1)->item_id;
    Current().abilityIndexesInTable = {};
    ShowIcon(currentSlotIndex);
    ShowAbilities();
}

void DebugEquipSelectorScene::ShowAbilities() const {
    for (std::size_t slot = 0; slot < abilitySelectors.size(); slot++) {
        std::vector<std::string>& options = abilitySelectors[slot]->options;
        options.clear();
        if (const auto table = Current().AbilityTable(slot)) {
            if (slot > 0)
                options.emplace_back("未解放");
            for (const auto& entry : table->table)
                options.push_back(ability_master::LocalizedNameText(entry.equipment_ability_id));
        }
        abilitySelectors[slot]->SetValue(Current().AbilityIndex(slot));
        if (options.empty())
            abilitySelectors[slot]->captionText->text = "装備未設定";
    }
}

void DebugEquipSelectorScene::OnQualitySelectionChanged() {
    Current().abilityQualities.fill(DebugEquipSetting::Quality(abilityQualitySelector->Value()));
}

void DebugEquipSelectorScene::OnAbilitySelectionChanged() {
    for (std::size_t slot = 0; slot < abilitySelectors.size(); slot++)
        Current().abilityIndexesInTable[slot] = abilitySelectors[slot]->Value();
}
