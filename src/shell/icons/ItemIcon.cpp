#include "shell/icons/ItemIcon.hpp"

#include "data/ItemParamData.hpp"
#include "data/ItemParameter.hpp"
#include "data/texts/Inks.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/ItemNamePopup.hpp"
#include "shell/icons/IconGenerator.hpp"
#include "shell/icons/ItemDetailDialog.hpp"
#include "shell/util/Utility.hpp"

using master::ItemCategory;

void ItemIcon::Setup(std::int32_t newType, std::int32_t newId, std::int64_t num, bool isNew, bool isTouch) {
    Setup(newType, newId, isNew, isTouch);
    SetupNum(Utility::NumberText(num));
    const bool isMissing = isCountCheck && ItemParameter::GetItemNum(type, id) < num;
    numLabel->color = isMissing ? Inks::RED : Inks::INK;
}

void ItemIcon::Setup(std::int32_t newType, std::int32_t newId, bool isNew, bool isTouch) {
    Show(newType, newId);
    if (type == ItemCategory::EQUIPMENT)
        equipIcon->Setting(id);
    else
        iconImage->Setup(type, id);
    SetNewActive(isNew);
    if (!isTouch)
        return;
    const Callback tell = Bound(this, [this] { ItemDetailDialog::OpenDetail(type, id); });
    SetOnClickEvent(tell);
    SetLongPressEvent(tell);
}

void ItemIcon::Setup(const ItemParamData& item, bool isDisableCount) {
    if (isDisableCount)
        Setup(item.itemType, item.itemId, false, false);
    else
        Setup(item.itemType, item.itemId, item.count, false, false);
}

void ItemIcon::SetupEquip(std::int32_t newId, const std::string& emptySprite) {
    Show(ItemCategory::EQUIPMENT, newId);
    equipIcon->Setting(id, emptySprite);
}

void ItemIcon::SetupShopItem(const std::string& sprite, const std::string& num) {
    Show(ItemCategory::None, -1);
    iconImage->Setup(sprite);
    SetupNum(num);
}

/// Without a count or a mark. Nobody listens, so that touches go to what the icon lies on.
void ItemIcon::Show(std::int32_t newType, std::int32_t newId) {
    type = newType;
    id = newId;
    iconImage->GetGameObject().SetActive(type != ItemCategory::EQUIPMENT);
    equipIcon->GetGameObject().SetActive(type == ItemCategory::EQUIPMENT);
    numLabel->GetGameObject().SetActive(false);
    SetNewActive(false);
    RemoveClickEvent();
    onLongPress.RemoveAll();
    SetEnabled(false);
}

void ItemIcon::SetOnClickEvent(Callback action) {
    AddOnClickEvent(std::move(action));
    SetEnabled(true);
}

void ItemIcon::SetLongPressEvent(Callback action) {
    AddOnLongPressEvent(std::move(action));
    SetEnabled(true);
}

void ItemIcon::SetupNum(const std::string& num) {
    numLabel->GetGameObject().SetActive(true);
    numLabel->SetText(num);
}

void ItemIcon::SetNewActive(bool isActive) {
    if (newRoot)
        newRoot->SetActive(isActive);
}

/// The names of some say only what kind of thing they are.
std::string ItemIcon::NameOrDescription() const {
    const bool isNamedByKind =
        type == ItemCategory::SHARD || type == ItemCategory::HONOR || type == ItemCategory::ASSIST_PHRASE;
    return isNamedByKind ? ItemParameter::GetItemInfo(type, id) : ItemParameter::GetItemName(type, id);
}

void ItemIcon::OpenName() {
    GeneralRoot::Instance()->GetItemNamePopup()->Show(NameOrDescription(), GetTransform().Position());
    StartCoroutine(HideNameAfterTouch());
}

Routine ItemIcon::HideNameAfterTouch() {
    const Finally hidden([] { GeneralRoot::Instance()->GetItemNamePopup()->Hide(); });
    do
        co_yield NextFrame;
    while (Utility::IsTouching());
}

void ItemIcon::Dispose() {
    Show(ItemCategory::None, -1);
    iconImage->Dispose();
    equipIcon->Dispose();
}

ItemIcon& ItemIconBase::Icon() {
    if (!mItemIcon)
        mItemIcon = &IconGenerator::Instance()->GetItemIcon(*IconParent);
    return *mItemIcon;
}

void ItemIconBase::Setting(const ItemParamData& item, bool isDisableCount) {
    Icon().Setup(item, isDisableCount);
}

void ItemIconBase::Setting(std::int32_t type, std::int32_t id) {
    Icon().Setup(type, id, false, false);
}

void ItemIconBase::SetLongPressEvent(Callback action) {
    if (mItemIcon)
        mItemIcon->SetLongPressEvent(std::move(action));
}

void ItemIconBase::Dispose() {
    if (mItemIcon)
        mItemIcon->Dispose();
    mItemIcon = {};
}
