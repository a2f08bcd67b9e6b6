#include "scenes/items/ItemCostDialog.hpp"

#include "shell/dialogs/OpenDialog.hpp"

void ItemCostDialog::Open(std::vector<ItemParamData> costs, const std::string& titleId, NvChangeSceneData back) {
    SceneRoot& scenes = *SceneRoot::Instance();
    if (back.scene_name.empty())
        back.scene_name = scenes.CurrentSceneTag();
    const bool isOpening = OpenDialog<ItemCostDialog>(
        [costs = std::move(costs), titleId](ItemCostDialog& dialog) { dialog.Setting(titleId, costs); },
        Free([] { SceneRoot::Instance()->ChangeSceneData() = {}; }));
    if (isOpening)
        scenes.ChangeSceneData() = back;
}

void ItemCostDialog::Setting(const std::string& titleId, const std::vector<ItemParamData>& costs) {
    Setting(titleId, std::string());
    rows.Show(Cost, costs, [](GeneralSmallSoulIcon& row, const ItemParamData& cost) { row.Setting(cost); });
}
