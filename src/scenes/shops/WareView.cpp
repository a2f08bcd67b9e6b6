#include "scenes/shops/WareView.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "scenes/characters/CharacterDetailFunction.hpp"
#include "scenes/shops/ShopDialogs.hpp"
#include "shell/util/Utility.hpp"

namespace {

/// Of letters those that count now, as on the friend's page.
std::string OwnedText(const Zephyk::Api::Item& item, std::int64_t count) {
    return item.categoryId == master::ItemCategory::SHARD
               ? CharacterDetailFunction::GetShardData(item.itemId, std::int32_t(count)).Text()
               : Utility::NumberText(count);
}

}

void WareView::Show(const Ware& ware, std::int32_t count) {
    const bool isOneThing = ware.contents.size() == 1;
    const std::int64_t things = std::int64_t(isOneThing ? ware.contents[0].itemCount : 1) * count;
    picture->sprite = ware.picture.empty() ? "" : AssetHolderRoot::Instance()->shopHolder->GetAsset(ware.picture);
    picture->GetGameObject().SetActive(!picture->sprite.empty());
    if (ware.picture.empty() && isOneThing)
        icon->Setup(ware.contents[0].categoryId, ware.contents[0].itemId, things, false, true);
    else
        icon->SetupShopItem("", Utility::NumberText(things));
    if (!ware.picture.empty())
        icon->SetOnClickEvent(Free([ware] { ShopItemInfoDialog::Open(ware); }));
    nameText->SetText(ware.name);
    detailText->SetText(ware.details);
    const auto owned = ware.Owned();
    ownedText->SetText(owned ? Localized("CMN_0747") + " " + OwnedText(ware.contents[0], *owned) : "");
}
