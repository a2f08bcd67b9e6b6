#pragma once

#include "scenes/equipment/EquipEffects.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/GeneralEquipIcon.hpp"

/// Everything about a piece of equipment, or about a kind that the player doesn't own.
class EquipDetailDialog : public DialogBase {
public:
    static constexpr const char* TAG = "EquipDetailDialog";

    struct NodeSet {
        Ref<GameObject> main;
        Ref<TextExpansion> title, detail;
        FIELDS(main, title, detail)
    };
    Ref<GeneralEquipIcon> Icon;
    Ref<TextExpansion> EquipName;
    Ref<ButtonExpansion> FavoriteButton; // of own pieces only
    Ref<GameObject> On, Off;             // on it
    std::array<NodeSet, 3> Parameter;
    Ref<TextExpansion> Lv; // that a character needs
    Ref<EquipEffects> Effects;
    FIELDS_OF(DialogBase, Icon, EquipName, FavoriteButton, On, Off, Parameter, Lv, Effects)
    OPERATIONS(OnFavorite)

    using DialogBase::Setting;
    /// `changed` runs when the player locks the piece or sets it free.
    void Setting(const EquipFunction::EquipItem& shown, Callback changed = {}, bool favoriteButtonEnable = true);
    void OnFavorite();

private:
    void ShowFavorite();
    void ShowParameters();

    EquipFunction::EquipItem item;
    Callback dirtyEvent;
};
