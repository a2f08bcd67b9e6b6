#pragma once

#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/ItemIcon.hpp"

/// Tells what an item is for.
class ItemDetailDialog : public DialogBase {
public:
    static constexpr const char* TAG = "ItemDetailDialog";

    Ref<ItemIcon> icon;
    Ref<TextExpansion> NameText, DetailText;
    Ref<GameObject> Line; // between the two
    FIELDS_OF(DialogBase, icon, NameText, Line, DetailText)

    static void OpenDetail(std::int32_t type, std::int32_t id);

    /// Of a few kinds there is only the name.
    static bool HasDetail(std::int32_t type);

    using DialogBase::Setting;
    void Setting(std::int32_t type, std::int32_t id);
};
