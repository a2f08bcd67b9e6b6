#include "scenes/online/HonorItem.hpp"

#include "assets/NumberedText.hpp"
#include "assets/ScreenHolders.hpp"
#include "data/master/ItemGroup.hpp"

void HonorItem::SetHonor(std::int32_t itemId) {
    const auto title = item_honor::GetData(itemId);
    GetGameObject().SetActive(title != nullptr);
    if (!title)
        return;
    frameId = title->frame_id;
    ScreenHolders::Instance()->honorHolder->AddFrame(
        frameId, Bound(this, [this] { frame->sprite = ScreenHolders::Instance()->honorHolder->GetFrame(frameId); }));
    label->SetText(GetHonorText(itemId));
}

std::string HonorItem::GetHonorText(std::int32_t itemId) {
    return NumberedText("HON_{0:D4}", itemId);
}
