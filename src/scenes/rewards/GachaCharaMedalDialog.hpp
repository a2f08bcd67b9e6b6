#pragma once

#include "data/ItemGains.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/GeneralItemIcon.hpp"

/// Tells which items were turned into something else, such as medals, because the player can't hold more of them.
class GachaCharaMedalDialog : public DialogBase {
public:
    static constexpr const char* TAG = "GachaCharaMedalDialog";

    Ref<GeneralItemIcon> medalImage;
    Ref<TextExpansion> medalNumText;
    FIELDS_OF(DialogBase, medalImage, medalNumText)

    /// Into one kind of thing.
    void Setup(const std::vector<ItemInsAdd::ChangeItem>& changed);
};
