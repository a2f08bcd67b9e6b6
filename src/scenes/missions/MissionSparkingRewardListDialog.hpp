#pragma once

#include "engine/core/Rows.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/icons/ItemIcon.hpp"

struct sparking_point_master;

/// What a level of the player brings.
class MissionSparkingRewardListNode : public Component {
public:
    Ref<GameObject> ClearObject; // on levels that are reached
    Ref<TextExpansion> Level, ItemName, ItemDetail;
    Ref<ItemIcon> Icon;
    FIELDS(ClearObject, Level, Icon, ItemName, ItemDetail)

    void Setting(const sparking_point_master& row, bool isClear);
};

/// What the player's next levels bring.
class MissionSparkingRewardListDialog : public DialogBase {
public:
    static constexpr const char* TAG = "MissionSparkingRewardListDialog";

    Ref<MissionSparkingRewardListNode> ItemNodeBase;
    FIELDS_OF(DialogBase, ItemNodeBase)

    /// Tells the player when there is no level left.
    static void Open();
    void SetUpScene() override;

private:
    Rows<MissionSparkingRewardListNode> rows;
};
