#include "shell/widgets/ItemController.hpp"

void ItemController::OnUpdateItem(int index, IconBase& icon) {
    const int count = List().iconMax;
    if (List().isLoop_ && count > 0)
        index = (index % count + count) % count;
    const bool isEntry = index >= 0 && index < count;
    icon.SetShown(isEntry);
    if (isEntry)
        List().FillEntry(index, icon);
}

void ItemController::OnPostSetupItems() {
    const IconScrollList& list = List();
    const int lines = (list.iconMax + list.rowCount - 1) / list.rowCount;
    const Vector2 size = list.ItemScale * static_cast<float>(lines) - list.padding_ - list.offset_ * 2;
    const Vector2 present = GetTransform().Size();
    const bool isHorizontal = list.direction_ == IconScrollList::Direction::Horizon;
    GetTransform().SetSize(isHorizontal ? Vector2{size.x, present.y} : Vector2{present.x, size.y});
}
