#include "scenes/story/RecoveryMethodDialogs.hpp"

#include "data/DataBaseRoot.hpp"
#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/master/CommonGroup.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "rules/story/StoryFunction.hpp"

#include <algorithm>

using master::ItemCategory;
using Way = StaminaRecovery::Way;

namespace {

using Offer = RecoveryMethodSelectDialog::Offer;

Offer TankOffer() {
    const auto& stamina = Player().common.stamina;
    return {.recovery = {.way = Way::Tank, .amount = stamina.tankValue},
            .sprite = "icons/stamina",
            .name = Localized("STR_0371"),
            .detail = Localized("STR_0372"),
            .amount = Format("{0}/{1}", {stamina.tankValue, stamina.tankMax}),
            .isOpen = stamina.tankValue > 0};
}

Offer ItemOffer(std::int32_t itemId) {
    const std::int64_t owned = ItemParameter::GetItemNum(ItemCategory::STAMINA_RECOVER, itemId);
    return {.recovery = {.way = Way::Item, .itemId = itemId},
            .sprite = ItemParameter::GetItemSprite(ItemCategory::STAMINA_RECOVER, itemId, false),
            .name = ItemParameter::GetItemName(ItemCategory::STAMINA_RECOVER, itemId),
            .detail = ItemParameter::GetItemInfo(ItemCategory::STAMINA_RECOVER, itemId),
            .amount = FormatNumber(owned, "N0"),
            .isOpen = owned > 0};
}

/// Each recovery of a day costs more than the one before.
Offer StoneOffer() {
    const std::int32_t today = Player().common.stamina.recoveryCountToday;
    const std::int32_t limit = MasterDataManager::SettingNumber("st_recover_count_limit");
    Offer offer{.recovery = {.way = Way::Stones},
                .sprite = ItemParameter::GetItemSprite(ItemCategory::STONE, 0, false),
                .name = ItemParameter::GetItemName(ItemCategory::STONE, 0),
                .detail = Localized("STR_0373", {MasterDataManager::CommonSetting("st_recover_point")})};
    const MasterRows<stamina_recover> prices = stamina_recover::data();
    if ((limit >= 1 && today >= limit) || prices.empty())
        return offer;
    const stamina_recover& price = today < std::int32_t(prices.size())
                                       ? prices[std::size_t(today)]
                                       : *std::ranges::max_element(prices, {}, &stamina_recover::healing_count);
    offer.recovery.amount = price.healing_cost;
    offer.amount = FormatNumber(std::int64_t(price.healing_cost), "N0");
    offer.isOpen = true;
    return offer;
}

}

void RecoveryMethodSelectDialog::Setup(CallbackOf<StaminaRecovery> choose) {
    std::vector<Offer> offers{TankOffer()};
    for (const item_stamina_recover& item : item_stamina_recover::data())
        if (!item.IsTimeLimited() || StoryFunction::IsInPeriod(item.begin_date, item.end_date))
            offers.push_back(ItemOffer(item.item_id));
    offers.push_back(StoneOffer());
    list->Show<RecoveryMethodSelectItem>(offers, [this, choose](RecoveryMethodSelectItem& row, const Offer& offer) {
        row.Show(offer, Bound(this, [this, choose, recovery = offer.recovery] {
                     choose(recovery);
                     SceneCloseAction();
                 }));
    });
}

void RecoveryMethodSelectItem::Show(const Offer& offer, Callback choose) {
    icon->sprite = offer.sprite;
    nameText->SetText(offer.name);
    detailText->SetText(offer.detail);
    amountText->SetText(offer.amount);
    offer.isOpen ? button->Active() : button->Disable(true);
    button->AddOnClickEvent(std::move(choose));
}

void RecoveryMethodCountDialog::Setup(std::int32_t newItemId, CallbackOf<std::int32_t> newUse) {
    itemId = newItemId;
    use = std::move(newUse);
    owned = std::int32_t(ItemParameter::GetItemNum(ItemCategory::STAMINA_RECOVER, itemId));
    icon->sprite = ItemParameter::GetItemSprite(ItemCategory::STAMINA_RECOVER, itemId, false);
    nameText->SetText(ItemParameter::GetItemName(ItemCategory::STAMINA_RECOVER, itemId));
    detailText->SetText(ItemParameter::GetItemInfo(ItemCategory::STAMINA_RECOVER, itemId));
    ownedText->SetText(FormatNumber(std::int64_t(owned), "N0"));
    UpdateItem(1);
}

std::int32_t RecoveryMethodCountDialog::RecoveryItemMax() const {
    const auto& stamina = Player().common.stamina;
    const auto item = item_stamina_recover::GetData(itemId);
    const std::int32_t missing = stamina.staminaMax - stamina.GetCurrentStaminaValue();
    if (!item || item->recover_point <= 0 || missing <= 0)
        return 0;
    return std::min((missing + item->recover_point - 1) / item->recover_point, owned);
}

void RecoveryMethodCountDialog::UpdateItem(std::int32_t newCount) {
    const std::int32_t max = RecoveryItemMax();
    count = std::min(std::max(newCount, 1), max);
    countText->SetText(std::to_string(count));
    const auto set = [](ButtonExpansion& button, bool isActive) { isActive ? button.Active() : button.Disable(true); };
    set(*useButton, count >= 1);
    set(*minButton, count > 1);
    set(*minusButton, count > 1);
    set(*plusButton, count < max);
    set(*maxButton, count < max);
}

void RecoveryMethodCountDialog::OnYes() {
    use(count);
    SceneCloseAction();
}
