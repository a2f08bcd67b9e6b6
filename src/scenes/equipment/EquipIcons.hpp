#pragma once

#include "rules/equipment/EquipFunction.hpp"
#include "shell/icons/ItemIcon.hpp"
#include "shell/widgets/ButtonExpansion.hpp"
#include "shell/widgets/IconBase.hpp"

#include <map>

// How the screens of equipment show pieces.

/// The place of a piece of equipment, which can be tapped and held.
class EquipGeneralIcon : public Component {
public:
    Ref<ButtonExpansion> Button; // under all others
    Ref<GameObject> Empty;       // in place of a piece
    Ref<GeneralEquipIcon> EquipIcon;
    Ref<GameObject> OtherCursor;
    FIELDS(Button, Empty, EquipIcon, OtherCursor)

    /// Of a kind of equipment; below 0 the place is empty. The marks are those of GeneralEquipIcon.
    void SettingIcon(std::int32_t id, std::uint64_t marks, std::size_t abilityCount);
    void UpdateSubIcon(const GeneralEquipIcon::SubIcon& icon) { EquipIcon->SetSubIcon(icon); }
    /// Each takes the place of what was there; an empty one leaves it.
    void SetupClick(Callback click, Callback longPress);
    void IsCursorActive(bool isActive) { OtherCursor->SetActive(isActive); }
    void Dispose();
};

/// An entry in a list of what the player owns.
class EquipListNode : public IconBase {
public:
    Ref<EquipGeneralIcon> EquipIcon;
    FIELDS_OF(IconBase, EquipIcon)

    /// The first two hear the place among the player's equipment. `update` fills the node for an entry of the list.
    void Setting(CallbackOf<std::int32_t> select, CallbackOf<std::int32_t> longPress,
                 CallbackOf<int, EquipListNode&> update);
    void UpdateItem(int index) override;
    void UpdateIcon(std::int32_t newEquipIndex);
    std::int32_t EquipIndex() const { return equipIndex; }

private:
    std::int32_t equipIndex = -1;
    CallbackOf<int, EquipListNode&> updateItemEvent;
};

/// The marks of pieces in a list, by their instance ids.
class EquipSubIcons {
public:
    using SubIcon = GeneralEquipIcon::SubIcon;

    const SubIcon& Get(std::int64_t instanceId) { return icons[instanceId]; }
    void On(std::int64_t instanceId, std::uint64_t marks) { icons[instanceId].On(marks); }
    void Off(std::int64_t instanceId, std::uint64_t marks) { icons[instanceId].Off(marks); }
    /// Of all pieces.
    void Clear(std::uint64_t marks);
    /// Those that have any of the marks.
    std::vector<std::int64_t> With(std::uint64_t marks) const;

private:
    std::map<std::int64_t, SubIcon> icons;
};
