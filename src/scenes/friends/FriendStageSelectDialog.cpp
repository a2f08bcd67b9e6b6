#include "scenes/friends/FriendStageSelectDialog.hpp"

#include "data/master/CommonGroup.hpp"
#include "data/texts/Inks.hpp"
#include "requests/OnlineFunction.hpp"
#include "rules/battle/BattleSetting.hpp"

void FriendStageSelectDialog::Setup(std::int32_t newStageId, CallbackOf<std::int32_t> newCallback) {
    stageId = newStageId;
    callback = std::move(newCallback);
}

Routine FriendStageSelectDialog::Load() {
    ShowStages();
    co_return;
}

void FriendStageSelectDialog::ShowStages() {
    std::vector<std::int32_t> stageIds{StageSetting::STATGE_RANDOM_ID};
    for (const stage_master& stage : stage_master::data())
        if (stage.show_flag > 0)
            stageIds.push_back(stage.battle_stage_id);
    items.Show(stageItem, stageIds, [this](FriendStageItem& item, std::int32_t id) {
        const auto stage = stage_master::GetData(id);
        item.picture->color = stage ? Color{1, 1, 1} : Inks::INK;
        item.picture->sprite = stage ? "places/" + stage->battle_stage_asset_name : "sails";
        item.nameText->SetText(OnlineFunction::GetStageName(id));
        item.chosenMark->SetActive(id == stageId);
        item.button->AddOnClickEvent(Bound(this, [this, id] {
            stageId = id;
            ShowStages();
        }));
    });
}
