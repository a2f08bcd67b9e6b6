#include "scenes/equipment/EquipWorkDialogs.hpp"

#include "data/ItemParameter.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/Application.hpp"
#include "engine/loading/Scenes.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "scenes/equipment/EquipListAndSale.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/framework/OpenScenes.hpp"

#include <algorithm>

namespace {

constexpr const char* SHOP = "Shop";

std::string NameOf(const EquipFunction::EquipItem& item) {
    return ItemParameter::GetItemName(master::ItemCategory::EQUIPMENT, item.equipId);
}

/// Its newest one. The best possible values stand out.
std::string NewestAbility(const EquipFunction::EquipItem& item) {
    if (item.ability.empty())
        return "";
    const auto& newest = item.ability.back();
    const auto table = equipment_ability_table::GetData(
        EquipFunction::GetEquipData(item.equipId)->GetSlotAbilityTableID(int(item.ability.size()) - 1));
    const equipment_ability_table::Table* row = nullptr;
    if (table) {
        const auto found =
            std::ranges::find(table->table, newest.ability_id, &equipment_ability_table::Table::equipment_ability_id);
        row = found == table->table.end() ? nullptr : &*found;
    }
    return EquipFunction::GetAbilityEffectListText(newest.ability_id, newest.ability_effect_param, row, true);
}

}

void EquipConfirmationDialog::Setting(const EquipFunction::EquipItem& item, MODE mode,
                                      const std::vector<ItemParamData>& cost) {
    const bool isNew = mode == MODE::Create;
    EquipIcon->Setting(item.equipId);
    EquipIcon->SetSubIcon(
        {.flg = item.favorite ? GeneralEquipIcon::FAVORITE : 0, .powerup = int(item.ability.size()) - 1});
    EquipName->SetText(NameOf(item));
    AbilityDetailLabel->UpdateLocalize(isNew ? "EQM_0200" : "EQM_1200");
    ButtonLabel->UpdateLocalize(isNew ? "CMN_0161" : "CMN_0163");
    Performance->Setup(item, mode);
    abilities.Show(AbilityDetailTextBase, EquipFunction::GetAbilityTextList(item.equipId, item.ability.size()),
                   [](EquipAbilityValue& line, const std::string& text) { line.SetAbility(text); });
    costs.Show(Cost, cost, [](GeneralSmallSoulIcon& icon, const ItemParamData& price) { icon.Setting(price); });
}

void EquipPowerupDoneDialog::Setting(std::int64_t id, EquipFunction::MODE mode, std::int32_t wearerLevel) {
    const EquipFunction::EquipItem& item = EquipFunction::GetEquipItem(id);
    const bool isNew = mode == EquipFunction::MODE::Create;
    const std::int32_t needed = EquipFunction::GetEquipData(item.equipId)->cond_level;
    FinishLabel->SetText(!isNew                  ? Localized("EQM_1300")
                         : needed <= wearerLevel ? Localized("EQM_0300")
                                                 : Localized("EQM_0301", {needed}));
    EquipIcon->Setting(item.equipId);
    EquipIcon->ViewAbility(int(item.ability.size()) - 1);
    EquipName->SetText(NameOf(item));
    Performance->Setup(item, mode, isNew ? 0 : 1);
    AbilityText->SetText(NewestAbility(item));
}

void EquipPowerupDoneDialog::DoneStart() {
    GeneralRoot::Instance()->PlaySe(SystemSound::Reward);
    DialogBase::DoneStart();
}

void EquipLimitConfirmationDialog::SetUpScene() {
    DialogBase::SetUpScene();
    shopButton->GetGameObject().SetActive(Application::Current().GetScenes().HasFile(SHOP));
}

void EquipLimitConfirmationDialog::OpenShop() {
    TapTo(SHOP);
}

void EquipLimitConfirmationDialog::OpenEquipList() {
    TapTo(EquipListAndSale::TAG);
}
