#include "scenes/items/ItemCostDialog.hpp"

#include "data/ItemParameter.hpp"
#include "data/master/ItemGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "rules/story/StoryFunction.hpp"
#include "rules/story/StoryRows.hpp"
#include "scenes/characters/CharacterDetailFunction.hpp"
#include "scenes/items/ItemGetFunction.hpp"
#include "scenes/story/StoryEntries.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/dialogs/ItemNamePopup.hpp"
#include "shell/framework/OpenScenes.hpp"
#include "shell/framework/SceneRoot.hpp"

#include <algorithm>

using master::ItemCategory;

namespace {

/// A training that is closed today says when it opens.
std::string WhyClosed(std::int32_t storyMasterId) {
    const auto training = StoryRows::TrainCategoryOf(storyMasterId);
    const TrainCategoryInfoLocal info =
        training ? StoryFunction::GetTrainCategoryInfo(*training) : TrainCategoryInfoLocal();
    return info.status == TrainCategoryStatus::NotOpen ? TimeText(info) : Localized("CMN_0515");
}

}

void ItemCostDialogModeNode::Setting(const Battle& battle, CallbackOf<Battle> jumpEvent) {
    GetGameObject().SetActive(battle != nullptr);
    if (!battle)
        return;
    const std::int32_t id = battle->story_master_id;
    const bool isOpen = StoryFunction::IsDisplayable(id) && !StoryFunction::GetNotPlayableMessage(id, true);
    TitleText->SetText(StoryType(battle->story_type) == StoryType::Train ? Localized("STR_0100")
                                                                         : StoryFunction::GetAreaOrCategoryName(id));
    const std::string name = StoryFunction::GetBattleName(id);
    ConditionsText->SetText(StoryType(battle->story_type) == StoryType::Episode
                                ? StoryFunction::WithDifficulty(name, DifficultyType(battle->difficulty_type))
                                : name);
    DisableImg->SetActive(!isOpen);
    button->AddOnClickEvent(Bound(this, [this, battle, isOpen, jumpEvent] {
        if (isOpen)
            jumpEvent(battle);
        else if (!GeneralRoot::Instance()->GetItemNamePopup()->Display())
            StartCoroutine(ClosePopup(WhyClosed(battle->story_master_id)));
    }));
}

Routine ItemCostDialogModeNode::ClosePopup(std::string whyClosed) {
    constexpr Seconds TO_READ{1};
    const Finally hidden([] { GeneralRoot::Instance()->GetItemNamePopup()->Hide(); });
    GeneralRoot::Instance()->GetItemNamePopup()->Show(whyClosed, GetTransform().Position());
    co_yield TO_READ;
}

void ItemCostDialogItemNode::Setting(const ItemParamData& cost, const CallbackOf<Battle>& jumpEvent) {
    static constexpr std::array KINDS{StoryType::Episode, StoryType::Event, StoryType::Train};
    const auto shards = cost.itemType == ItemCategory::SHARD
                            ? CharacterDetailFunction::ShardsToNextRank(
                                  cost.itemId, std::int32_t(ItemParameter::GetItemNum(cost.itemType, cost.itemId)))
                            : std::nullopt;
    if (shards) // as the character's own page counts them
        Cost->Setting({cost.itemType, cost.itemId, shards->next}, shards->now);
    else
        Cost->Setting(cost);
    ItemName->SetText(ItemParameter::GetItemName(cost.itemType, cost.itemId));
    bool isFound = false;
    for (std::size_t i = 0; i < KINDS.size(); i++) {
        const Battle battle = GetSerchStory(cost, KINDS[i]);
        InfoList[i]->Setting(battle, jumpEvent);
        isFound |= battle != nullptr;
    }
    UnavailableText->SetText(Localized(cost.itemType == ItemCategory::SHARD ? "BST_0029" : "BST_0025"));
    UnavailableText->GetGameObject().SetActive(!isFound && cost.itemType != ItemCategory::ZENY); // any battle brings it
}

ItemCostDialogModeNode::Battle ItemCostDialogItemNode::GetSerchStory(const ItemParamData& item, StoryType type) {
    std::vector<std::pair<std::int32_t, std::int32_t>> found; // the first one counts
    for (const item_get_correlation& row : item_get_correlation::data())
        if (row.item_category == item.itemType && row.item_id == item.itemId)
            found.emplace_back(type == StoryType::Episode ? 0 : row.advice_rate, row.story_id);
    std::ranges::sort(found);
    std::vector<std::int32_t> ids;
    for (const auto& [rate, id] : found) {
        const Battle battle = story_master::GetData(id);
        if (!battle || StoryType(battle->story_type) != type)
            continue;
        const auto event = type == StoryType::Event ? StoryRows::EventCategoryOf(id) : nullptr;
        if (type != StoryType::Event || (event && StoryFunction::IsDisplayableEventCategory(*event)))
            ids.push_back(id);
    }
    const Battle open = ItemGetFunction::GetSearchItem(ids, type);
    return open || ids.empty() ? open : story_master::GetData(ids.front());
}

void ItemCostDialog::Open(std::vector<ItemParamData> costs, const std::string& titleId, NvChangeSceneData back) {
    SceneRoot& scenes = *SceneRoot::Instance();
    if (back.scene_name.empty())
        back.scene_name = scenes.CurrentSceneTag();
    const auto fill = [costs = std::move(costs), titleId](ItemCostDialog& dialog) { dialog.Setting(titleId, costs); };
    const Callback forget = Free([] { SceneRoot::Instance()->ChangeSceneData() = {}; });
    if (scenes.OpenScene(TAG, FillScene<ItemCostDialog>(fill, &PiledScene), forget))
        scenes.ChangeSceneData() = back;
}

void ItemCostDialog::Setting(const std::string& titleId, const std::vector<ItemParamData>& costs) {
    Setting(titleId, std::string());
    const CallbackOf<ItemCostDialogModeNode::Battle> jumpEvent =
        Bound(this, [this](const ItemCostDialogModeNode::Battle& battle) { GoTo(battle); });
    rows.Show(BaseNode, costs,
              [&jumpEvent](ItemCostDialogItemNode& row, const ItemParamData& item) { row.Setting(item, jumpEvent); });
}

/// The record of the way back is forgotten with the dialog: the battle gets it anew.
void ItemCostDialog::GoTo(const ItemCostDialogModeNode::Battle& battle) {
    if (!MayBeClosed())
        return;
    onButtonFinish =
        Free([battle, back = SceneRoot::Instance()->ChangeSceneData()] { ItemGetFunction::JumpScene(battle, back); });
    CloseScene(this);
}
