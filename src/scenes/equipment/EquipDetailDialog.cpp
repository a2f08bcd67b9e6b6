#include "scenes/equipment/EquipDetailDialog.hpp"

#include "data/ItemParameter.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

void EquipFunction::OpenDetailDialog(std::int32_t equipMasterId, Callback finish) {
    EquipItem unowned;
    unowned.equipId = equipMasterId;
    OpenMultiDetailDialog(unowned, std::move(finish));
}

void EquipFunction::OpenMultiDetailDialog(const EquipItem& item, Callback close) {
    OpenDialog<EquipDetailDialog>([item](EquipDetailDialog& dialog) { dialog.Setting(item); }, std::move(close));
}

void EquipFunction::OpenOwnDetailDialog(std::int64_t instanceId, CallbackOf<bool> finish, bool favoriteButtonEnable) {
    Answer changed;
    OpenDialog<EquipDetailDialog>(
        [=, change = changed.Hand()](EquipDetailDialog& dialog) {
            dialog.Setting(GetEquipItem(instanceId), change, favoriteButtonEnable);
        },
        Free([finish, changed] { finish(changed.HasCome()); }));
}

void EquipDetailDialog::Setting(const EquipFunction::EquipItem& shown, Callback changed, bool favoriteButtonEnable) {
    item = shown;
    dirtyEvent = std::move(changed);
    Icon->Setting(item.equipId);
    Icon->ViewAbility(int(item.ability.size()) - 1);
    EquipName->SetText(ItemParameter::GetItemName(master::ItemCategory::EQUIPMENT, item.equipId));
    FavoriteButton->GetGameObject().SetActive(item.id != -1);
    if (!favoriteButtonEnable)
        FavoriteButton->Disable();
    ShowFavorite();
    ShowParameters();
    const std::int32_t level = EquipFunction::GetEquipData(item.equipId)->cond_level;
    Lv->GetGameObject().SetActive(level > 0);
    Lv->SetText(Localized("EQM_4009", {level}));
    Effects->Setting(item);
}

void EquipDetailDialog::ShowFavorite() {
    On->SetActive(item.favorite);
    Off->SetActive(!item.favorite);
    Icon->ViewFavorite(item.favorite);
}

void EquipDetailDialog::OnFavorite() {
    item = EquipFunction::UpdateFavorite(item.id);
    ShowFavorite();
    dirtyEvent();
}

void EquipDetailDialog::ShowParameters() {
    const auto row = EquipFunction::GetBaseStatusData(item.equipId);
    const std::array kinds{row->effect1, row->effect2, row->effect3};
    for (std::size_t i = 0; i < Parameter.size(); i++) {
        Parameter[i].main->SetActive(kinds[i] > 0);
        if (kinds[i] <= 0)
            continue;
        Parameter[i].title->SetText(EquipFunction::GetBaseStatusName(kinds[i]));
        Parameter[i].detail->SetText(
            Utility::NumberText(EquipFunction::GetBaseStatus(int(i) + 1, item.ability.size(), *row)));
    }
}
