#pragma once

#include "shell/icons/GeneralEquipIcon.hpp"
#include "shell/icons/GeneralItemIcon.hpp"
#include "shell/touch/FlickInput.hpp"

struct ItemParamData;

/// Shows any item, with how many there are. It is a button where somebody listens to it.
class ItemIcon : public FlickInput {
public:
    Ref<GeneralItemIcon> iconImage; // this one or the next is shown
    Ref<GeneralEquipIcon> equipIcon;
    Ref<TextExpansion> numLabel;
    Maybe<GameObject> newRoot;
    bool isCountCheck = false; // the count stands out when the player owns less
    FIELDS_OF(FlickInput, iconImage, equipIcon, numLabel, newRoot, isCountCheck)

    /// With `isTouch` a tap tells more of the item.
    void Setup(std::int32_t type, std::int32_t id, std::int64_t num, bool isNew, bool isTouch);
    void Setup(std::int32_t type, std::int32_t id, bool isNew, bool isTouch);
    /// Without a count when `isDisableCount`.
    void Setup(const ItemParamData& item, bool isDisableCount = false);
    void SetupEquip(std::int32_t id, const std::string& emptySprite = "");
    void SetupShopItem(const std::string& sprite, const std::string& num);
    void SetupNum(const std::string& num);
    void SetNewActive(bool isActive);

    // Each takes the place of what was there
    void SetOnClickEvent(Callback action);
    void SetLongPressEvent(Callback action);

    /// Its name in a bubble, until the finger leaves the screen.
    void OpenName();
    void Dispose();

    std::int32_t Type() const { return type; }
    std::int32_t Id() const { return id; }

private:
    void Show(std::int32_t newType, std::int32_t newId);
    std::string NameOrDescription() const;
    Routine HideNameAfterTouch();

    std::int32_t type = 0, id = -1;
};

/// A place for the icon of an item, which is made when it is first needed.
class ItemIconBase : public Component {
public:
    Ref<GameObject> IconParent;
    FIELDS(IconParent)

    void SetActive(bool isActive) { IconParent->SetActive(isActive); }
    void Setting(const ItemParamData& item, bool isDisableCount);
    void Setting(std::int32_t type, std::int32_t id);
    void SetLongPressEvent(Callback action);
    void Dispose();

private:
    ItemIcon& Icon();

    Ref<ItemIcon> mItemIcon;
};
