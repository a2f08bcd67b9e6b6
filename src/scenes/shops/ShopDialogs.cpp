#include "scenes/shops/ShopDialogs.hpp"

#include "data/ItemParameter.hpp"
#include "data/texts/Inks.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "scenes/rewards/ItemListDialog.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/util/Utility.hpp"

#include <algorithm>

void ShopItemInfoDialog::Open(const Ware& package) {
    constexpr std::size_t SIDE_BY_SIDE = 2;
    std::vector<ItemParamData> items;
    for (const auto& things : {package.contents, package.extras})
        for (const Ware::Item& thing : things)
            items.push_back({thing.categoryId, thing.itemId, thing.itemCount});
    if (items.size() > SIDE_BY_SIDE)
        return ItemListDialog::Open({package.name, "", std::move(items)});
    OpenDialog<ShopItemInfoDialog>(
        [title = package.name, items](ShopItemInfoDialog& dialog) { dialog.Setting(title, items); });
}

void ShopItemInfoDialog::Setting(const std::string& title, const std::vector<ItemParamData>& shown) {
    SettingDirect(title, "");
    items.Show(item, shown, [](ShopItemInfo& info, const ItemParamData& thing) {
        info.icon->Setup(thing);
        info.nameText->SetText(ItemParameter::GetItemName(thing.itemType, thing.itemId));
    });
}

void WareDialog::Show(const Ware& shown, std::int32_t count) {
    view->Show(shown, count);
    const std::int64_t before = shown.Purse(), after = before - std::int64_t(shown.price.itemCount) * count;
    purse->Setting(shown.PriceName(), before, after);
    purse->After->color = after < 0 ? Inks::RED : Inks::INK;
    takeText->UpdateLocalize(shown.ShopWords().take);
}

void ShopProductConfirmationDialog::Setting(const Ware& offered, CallbackOf<std::int32_t> chosen) {
    ware = offered;
    mFinishEvent = std::move(chosen);
    const bool isChoice = ware.MostAtOnce() > 1;
    dialogTitle->UpdateLocalize(isChoice ? "CLH_0201" : ware.ShopWords().take);
    NumSelectField->SetActive(isChoice);
    NonCostLabel->GetGameObject().SetActive(!ware.IsPayable());
    NonCostLabel->SetText(Localized("CLH_0101", {ware.PriceName()}));
    ware.IsPayable() ? takeButton->Active() : takeButton->Disable(true);
    Select(1);
}

void ShopProductConfirmationDialog::Select(std::int32_t count) {
    const std::int32_t most = ware.MostAtOnce();
    mSelectNum = std::clamp(count, 1, most);
    for (const auto& [button, isOn] : {std::pair<ButtonExpansion*, bool>(&*minButton, mSelectNum > 1),
                                       {&*back_button, mSelectNum > 1},
                                       {&*next_button, mSelectNum < most},
                                       {&*maxButton, mSelectNum < most}})
        isOn ? button->Active() : button->Disable(true);
    NumLabel->SetText(Utility::NumberText(mSelectNum));
    Show(ware, mSelectNum);
    ShowContents();
    mFinishEvent(mSelectNum);
}

/// One thing alone is shown above.
void ShopProductConfirmationDialog::ShowContents() {
    std::vector<std::pair<Ware::Item, bool>> items;
    for (const Ware::Item& item : ware.contents)
        items.emplace_back(item, false);
    for (const Ware::Item& item : ware.extras)
        items.emplace_back(item, true);
    ContentsField->SetActive(items.size() > 1);
    contents.Show(other_item, items, [this](ShopItemIconNode& node, const auto& shown) {
        const auto& [item, isExtra] = shown;
        node.Icon->Setup(item.categoryId, item.itemId, std::int64_t(item.itemCount) * mSelectNum, false, true);
        node.OmakeIcon->SetActive(isExtra);
    });
}

void ShopPurchaseConfirmationDialog::Setting(const Ware& ware, std::int32_t count) {
    SettingDirect(Localized(ware.ShopWords().take), ware.QuestionFor(count));
    Show(ware, count);
}

void ShopSuccessDialog::Setting(const Ware& ware, std::int32_t count) {
    const std::int64_t room = std::int64_t(ware.BagRoom()) * count,
                       limit = ItemParameter::GetItemCountLimit(master::ItemCategory::EQUIPMENT, -1);
    const auto isRoom = [](const Ware::Item& item) { return item.categoryId == master::ItemCategory::GENERAL; };
    const bool isOnlyRoom =
        room > 0 && std::ranges::all_of(ware.contents, isRoom) && std::ranges::all_of(ware.extras, isRoom);
    SettingDirect(Localized(ware.ShopWords().done), Localized(ware.ShopWords().where));
    dialogText->GetGameObject().SetActive(!isOnlyRoom);
    EquipField->GetGameObject().SetActive(room > 0);
    EquipField->Setting(Localized("CMN_0545"), limit - room, limit);
}
