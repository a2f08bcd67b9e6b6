#include "scenes/gacha/NeedTollStoneView.hpp"

#include "data/ItemParameter.hpp"
#include "data/texts/Inks.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "shell/util/Utility.hpp"

void NeedTollStoneView::Setup(std::int32_t itemType, std::int32_t itemId, std::int32_t needItemCount,
                              std::int32_t holdItemCount) const {
    const bool isFree = needItemCount == 0;
    free->GetGameObject().SetActive(isFree);
    itemIcon->GetGameObject().SetActive(!isFree);
    consumeText->GetGameObject().SetActive(!isFree);
    holdText->GetGameObject().SetActive(!isFree && itemType != master::ItemCategory::STONE);
    if (isFree)
        return;
    itemIcon->sprite = ItemParameter::GetItemSprite(itemType, itemId, false);
    consumeText->SetText(Utility::NumberText(needItemCount));
    consumeText->color = holdItemCount < needItemCount ? Inks::RED : Inks::INK;
    holdText->SetText("/" + Utility::NumberText(holdItemCount));
}
