#pragma once

#include "requests/MissionManager.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/ItemIcon.hpp"

/// What a mission brings.
class MissionDetailDialogNode : public Component {
public:
    Ref<ItemIcon> Icon;
    Ref<TextExpansion> Name, Detail;
    FIELDS(Icon, Name, Detail)

    /// Hidden without an item.
    void Setting(const ItemParamData* item);
};

/// What a mission asks and brings, before the player goes to where it is done.
class MissionDetailDialog : public DialogBase {
public:
    static constexpr const char* TAG = "MissionDetailDialog";

    std::array<Ref<MissionDetailDialogNode>, 4> NodeList; // the last is for the points
    FIELDS_OF(DialogBase, NodeList)
    OPERATIONS(OnSceneJump)

    using DialogBase::Setting;
    void Setting(const MissionInfoData& mission);
    void OnSceneJump() { Agree(); }
};
