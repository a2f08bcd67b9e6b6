#include "scenes/equipment/EquipIcons.hpp"

void EquipGeneralIcon::SettingIcon(std::int32_t id, std::uint64_t marks, std::size_t abilityCount) {
    Empty->SetActive(id < 0);
    EquipIcon->Setting(id);
    UpdateSubIcon({.flg = marks, .powerup = int(abilityCount) - 1});
}

void EquipGeneralIcon::SetupClick(Callback click, Callback longPress) {
    if (click)
        Button->AddOnClickEvent(std::move(click));
    if (longPress)
        Button->AddOnLongPressEvent(std::move(longPress));
}

void EquipGeneralIcon::Dispose() {
    EquipIcon->Dispose();
    Button->ClearClickEvent();
}

void EquipListNode::Setting(CallbackOf<std::int32_t> select, CallbackOf<std::int32_t> longPress,
                            CallbackOf<int, EquipListNode&> update) {
    updateItemEvent = std::move(update);
    EquipIcon->SetupClick(Bound(this, [this, select] { select(equipIndex); }),
                          longPress ? Bound(this, [this, longPress] { longPress(equipIndex); }) : Callback());
}

void EquipListNode::UpdateItem(int index) {
    if (updateItemEvent)
        updateItemEvent(index, *this);
}

void EquipListNode::UpdateIcon(std::int32_t newEquipIndex) {
    equipIndex = newEquipIndex;
    const EquipFunction::EquipItem& item = EquipFunction::GetEquipItemAt(equipIndex);
    EquipIcon->SettingIcon(item.equipId, 0, item.ability.size());
}

void EquipSubIcons::Clear(std::uint64_t marks) {
    for (auto& [id, icon] : icons)
        icon.Off(marks);
}

std::vector<std::int64_t> EquipSubIcons::With(std::uint64_t marks) const {
    std::vector<std::int64_t> ids;
    for (const auto& [id, icon] : icons)
        if (icon.IsActive(marks))
            ids.push_back(id);
    return ids;
}
