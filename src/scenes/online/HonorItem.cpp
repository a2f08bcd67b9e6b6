#include "scenes/online/HonorItem.hpp"

#include "assets/ScreenHolders.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/texts/NumberedText.hpp"
#include "shell/widgets/ShowPicture.hpp"

void HonorItem::SetHonor(std::int32_t itemId) {
    const auto title = item_honor::GetData(itemId);
    GetGameObject().SetActive(title != nullptr);
    if (!title)
        return;
    frameId = title->frame_id;
    const auto show = [this] { ShowPicture(*frame, ScreenHolders::Instance()->honorHolder->GetFrame(frameId)); };
    if (frame->sprite.empty()) // else the last one stays until this one is there
        show();
    ScreenHolders::Instance()->honorHolder->AddFrame(frameId, Bound(this, show));
    label->SetText(GetHonorText(itemId));
}

std::string HonorItem::GetHonorText(std::int32_t itemId) {
    return NumberedText("HON_{0:D4}", itemId);
}
