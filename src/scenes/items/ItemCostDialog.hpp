#pragma once

#include "engine/core/Rows.hpp"
#include "shell/dialogs/DialogBase.hpp"
#include "shell/framework/SceneRoot.hpp"
#include "shell/icons/GeneralItemIcon.hpp"

/// What something costs, against what the player has of it.
class ItemCostDialog : public DialogBase {
public:
    static constexpr const char* TAG = "ItemCostDialog";

    Ref<GeneralSmallSoulIcon> Cost;
    FIELDS_OF(DialogBase, Cost)

    /// The record says how to come back from a battle that brings what is missing; without a scene in it, that is the
    /// present one.
    static void Open(std::vector<ItemParamData> costs, const std::string& titleId, NvChangeSceneData back = {});

    using DialogBase::Setting;
    void Setting(const std::string& titleId, const std::vector<ItemParamData>& costs);

private:
    Rows<GeneralSmallSoulIcon> rows;
};
