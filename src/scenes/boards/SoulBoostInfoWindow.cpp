#include "scenes/boards/SoulBoostInfoWindow.hpp"

#include "data/ItemParameter.hpp"
#include "data/master/CharacterGroup.hpp"
#include "data/master/ExpectRow.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/text/AddPart.hpp"
#include "rules/equipment/BoostFunction.hpp"
#include "rules/equipment/NvBoostTempData.hpp"
#include "scenes/boards/BoostDialogs.hpp"
#include "scenes/boards/SoulBoostBoard.hpp"
#include "scenes/items/ItemCostDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

namespace {

NvBoostTempData& Temp() {
    return *NvBoostTempData::Instance();
}

std::shared_ptr<const character_spec_master_novir> Spec() {
    return ExpectRow<character_spec_master_novir>(Temp().CharacterId(), "想定外のキャラID:{0}");
}

BoostCostData CostOf(const std::vector<std::int32_t>& panels) {
    return BoostFunction::GetCost(Spec()->boost_param_master_id, Temp().SelectClassId, panels);
}

/// Panels first, then levels. A rank takes longest, so it is always told.
std::string MissingForNextClass() {
    const auto classes = BoostFunction::GetClassupData(Spec()->boost_class_up_master_id);
    const auto& shown = *BoostFunction::GetClassupTable(Temp().SelectClassId, *classes, true);
    const std::int32_t panels = shown.base_unlock_condition - Temp().CurrentInfo().GetReleaseFlagCount();
    std::string missing;
    if (panels > 0)
        missing = Localized("BST_0003", {panels});
    else if (!Temp().IsLevelCheck())
        missing = Localized("BST_0004", {shown.base_unlock_level});
    if (!Temp().isRankCheck())
        AddPart(missing, " · ", Localized("BST_0024", {shown.base_unlock_rank}));
    return missing;
}

}

void SoulBoostInfoWindow::Disable() {
    MyCanvas->alpha = 0;
    MyCanvas->blocksRaycasts = false;
}

void SoulBoostInfoWindow::Setting(std::int32_t boostId, bool isCost) {
    shown = boostId;
    const bool isCore = boostId == SoulBoostBoard::CORE, isOpen = Temp().CurrentInfo().IsReleased(boostId);
    const auto params = BoostFunction::GetParamData(Spec()->boost_param_master_id);
    const auto& panel = BoostFunction::GetParamTable(*params, boostId, Temp().SelectClassId);
    const std::string missing = isCore && !isOpen && !isCost ? MissingForNextClass() : "";
    MyCanvas->alpha = 1;
    MyCanvas->blocksRaycasts = true;
    PowerupTitle->SetText(BoostFunction::GetParamName(panel.boost_status1_id));
    PowerupNomalText->SetText(isCore                       ? BoostFunction::GetClassName(Temp().SelectClassId + 1)
                              : panel.boost_status1_id < 0 ? ""
                                                           : "+" + Utility::NumberText(panel.boost_status1_param));
    OpenText->SetText(isOpen ? Localized(isCore ? "BST_0023" : "BST_0005") : "");
    ErrorMessageCanvas->SetActive(!missing.empty());
    ErrorMessage->SetText(missing);
    PowerupCoreButton->GetGameObject().SetActive(isCore && !isOpen);
    ActiveGroup->SetActive(!isOpen);
    if (!isOpen)
        ShowCost();
}

/// Beside it stands what is left for it, once all the others that are selected are paid.
void SoulBoostInfoWindow::ShowCost() {
    std::vector<std::int32_t> others = Temp().SelectPanelIdList;
    std::erase(others, shown);
    const std::vector<ItemParamData> own = CostOf({shown}).Items(), taken = CostOf(others).Items();
    costs.Show(Cost, own, [&taken](GeneralSmallSoulIcon& icon, const ItemParamData& price) {
        std::int64_t left = ItemParameter::GetItemNum(price.itemType, price.itemId);
        for (const ItemParamData& item : taken)
            if (item.itemType == price.itemType && item.itemId == price.itemId)
                left -= item.count;
        icon.Setting(price, left);
    });
}

std::vector<ItemParamData> SoulBoostInfoWindow::Materials() const {
    return CostOf({shown}).cost;
}

void SoulBoostInfoWindow::OnSelectDetailButton() {
    OpenDialog<SoulBoostPanelInfoDetailDialog>([](SoulBoostPanelInfoDetailDialog& dialog) {
        dialog.Setting(Temp().CurrentUnit(), Temp().With({SoulBoostBoard::CORE}));
    });
}
