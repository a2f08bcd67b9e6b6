#include "shell/icons/GeneralEquipIcon.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/master/ItemGroup.hpp"
#include "protocol/api/ItemCategory.hpp"

void GeneralEquipIcon::Setting(std::int32_t id, const std::string& emptySprite) {
    SetSubIcon({});
    const bool isShown = id >= 0 || !emptySprite.empty();
    for (const Ref<Image>& image : {BgImg, MainImg, FrameImg})
        image->SetEnabled(isShown);
    if (id >= 0) {
        MainImg->sprite = AssetHolderRoot::Instance()->commonHolder->GetItemIcon(master::ItemCategory::EQUIPMENT, id);
        const auto kind = item_equipment::GetData(id); // none while the tables are older than the server's
        FrameImg->sprite = kind && kind->rarity > 0 ? rareFrame : commonFrame;
    } else {
        MainImg->sprite = emptySprite;
        FrameImg->sprite = commonFrame;
    }
    MainImg->SetEnabled(!MainImg->sprite.empty());
}

void GeneralEquipIcon::SetSubIcon(const SubIcon& icon) {
    for (const std::uint64_t mark : {EQUIPED, DISABLE, CHECK, CURSOR, FAVORITE, NEW})
        View(mark, icon.IsActive(mark));
    ViewAbility(icon.powerup);
}

/// A mark that stays goes on with its animation.
void GeneralEquipIcon::View(std::uint64_t mark, bool isShown) {
    const Ref<GameObject>& object = mark == EQUIPED    ? EquippedIcon
                                    : mark == DISABLE  ? DisableIcon
                                    : mark == CHECK    ? SelectIcon
                                    : mark == CURSOR   ? CursortIcon
                                    : mark == FAVORITE ? FavoriteIcon
                                                       : NewIcon;
    if (object->Active() != isShown)
        object->SetActive(isShown);
}

void GeneralEquipIcon::ViewAbility(int count) {
    PowerupPlate->SetActive(count > 0);
    PowerupLabel->SetText("+" + std::to_string(count));
}
