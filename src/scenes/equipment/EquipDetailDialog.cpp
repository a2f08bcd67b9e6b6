#include "scenes/equipment/EquipDetailDialog.hpp"

#include "data/ItemCategory.hpp"
#include "data/ItemParameter.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/texts/NumberedText.hpp"
#include "shell/dialogs/OpenDialog.hpp"
#include "shell/util/Utility.hpp"

namespace {

constexpr float LOCKED_ALPHA = 0.5f;

}

void EquipFunction::OpenDetailDialog(std::int32_t equipMasterId, Callback finish) {
    EquipItem unowned;
    unowned.equipId = equipMasterId;
    OpenMultiDetailDialog(unowned, std::move(finish));
}

void EquipFunction::OpenMultiDetailDialog(const EquipItem& item, Callback close) {
    OpenDialog<EquipDetailDialog>([item](EquipDetailDialog& dialog) { dialog.Setting(item); }, std::move(close));
}

void EquipFunction::OpenOwnDetailDialog(std::int64_t instanceId, CallbackOf<bool> finish, bool favoriteButtonEnable) {
    const auto isChanged = std::make_shared<bool>(false);
    OpenDialog<EquipDetailDialog>(
        [=](EquipDetailDialog& dialog) {
            dialog.Setting(GetEquipItem(instanceId), Free([isChanged] { *isChanged = true; }), favoriteButtonEnable);
        },
        Free([finish, isChanged] { finish(*isChanged); }));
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
    ShowAbilities();
    ShowConditions();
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

void EquipDetailDialog::ShowAbilities() {
    for (std::size_t i = 0; i < Ability.size(); i++) {
        const bool isOpen = i < item.ability.size();
        Ability[i].title->SetText(NumberedText("EQM_{0:D4}", 4005 + std::int32_t(i)));
        Ability[i].detail->SetText(
            isOpen ? EquipFunction::GetAbilityEffectListText(item.ability[i].ability_id,
                                                             item.ability[i].ability_effect_param, nullptr, true)
                   : Localized("EQM_4008"));
        for (const Ref<TextExpansion>& text : {Ability[i].title, Ability[i].detail})
            text->color.a = isOpen ? 1 : LOCKED_ALPHA;
    }
}

void EquipDetailDialog::ShowConditions() {
    const auto kind = EquipFunction::GetEquipData(item.equipId);
    Lv.main->SetActive(kind->cond_level > 0);
    Lv.detail->SetText(Localized("EQM_4009", {kind->cond_level}));

    const auto set = set_effect_master::GetData(kind->set_id);
    SetEffect.title->GetGameObject().SetActive(set != nullptr);
    SetEffect.detail->color.a = set ? 1 : LOCKED_ALPHA;
    if (!set)
        return SetEffect.detail->SetText(Localized("EQM_4010"));
    const auto ability = ExpectRow<ability_master>(set->set_ability_id, "想定外のアビリティID : {0}");
    SetEffect.title->SetText(NumberedText("SEN_{0:D4}", ability->ability_name_id));
    SetEffect.detail->SetText(
        EquipFunction::GetSkillDetail(Format("SED_{0:D4}", {ability->ability_detail_id}), set->set_ability_id));
}
