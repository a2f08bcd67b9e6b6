#include "scenes/online/HonorItem.hpp"

#include "assets/NumberedText.hpp"
#include "data/master/ItemGroup.hpp"

void HonorItem::SetHonor(std::int32_t itemId) {
    const auto title = item_honor::GetData(itemId);
    GetGameObject().SetActive(title != nullptr);
    if (!title)
        return;
    const auto frameClass = std::size_t(title->frame_id / 10);
    if (frameClass < frameSprites.size())
        frame->sprite = frameSprites[frameClass];
    label->SetText(GetHonorText(itemId));
}

std::string HonorItem::GetHonorText(std::int32_t itemId) {
    return NumberedText("HON_{0:D4}", itemId);
}
