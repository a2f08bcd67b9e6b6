#include "scenes/story/StoryRowItems.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/ItemParameter.hpp"
#include "data/master/CommonGroup.hpp"
#include "engine/loading/Template.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "shell/icons/ItemIcon.hpp"

namespace {

void ShowStray(Image& image, std::int32_t characterId) {
    image.sprite = AssetHolderRoot::Instance()->commonHolder->GetCharacterIconSprite(characterId, true);
    image.GetGameObject().SetActive(!image.sprite.empty());
}

/// Held, it tells its name. A tap on it is one on its row.
void ShowReward(GameObject& place, const Zephyk::Api::UserItemWT& item, const Ref<ButtonExpansion>& row) {
    const std::vector<ItemIcon*> present = place.GetInChildren<ItemIcon>(true);
    ItemIcon& icon = present.empty() ? Instantiate(Template<ItemIcon>{"ItemIcon"}, place) : *present.front();
    icon.Setup(item.itemType, item.itemId, false, false);
    icon.SetOnClickEvent(Bound(&icon, [row] { row->OnForceClick(); }));
    icon.SetLongPressEvent(Bound(&icon, [shown = &icon] { shown->OpenName(); }));
}

}

std::string ItemSprite(const Zephyk::Api::UserItemWT& item) {
    return item.itemType == master::ItemCategory::SHARD
               ? AssetHolderRoot::Instance()->commonHolder->GetItemIcon(item.itemType, item.itemId)
               : ItemParameter::GetItemSprite(item.itemType, item.itemId, false);
}

std::string PlaceSprite(std::int32_t stageId) {
    const auto stage = stage_master::GetData(stageId);
    return stage ? "places/" + stage->battle_stage_asset_name : "";
}

std::string PlaceStrip(std::int32_t stageId, int row) {
    constexpr int PARTS = 5;
    const std::string place = PlaceSprite(stageId);
    return place.empty() ? "" : row % PARTS == 0 ? place + "-wide" : Format("{0}-wide-{1}", {place, row % PARTS});
}

void StoryAreaItem::Setup(const StoryAreaEntry& entry) {
    titleText->SetText(entry.name);
    guideText->SetText(entry.guide + (entry.details.empty() ? "" : "   " + entry.details));
    attention->SetActive(entry.isNew && !entry.isClosed);
    allClear->SetActive(entry.isAllClear);
    locked->SetActive(entry.isClosed);
    openButton->GetGameObject().SetActive(entry.isClosed);
    openButton->image->sprite = entry.mayOpen ? "button-sun" : "button-steel";
    bgImage->sprite = PlaceStrip(entry.stageId);
    ShowStray(*enemyImage, entry.characterId);
    const auto picture = std::size_t(entry.pictureIndex);
    trainImage->GetGameObject().SetActive(picture < trainCategorySprites.size());
    if (picture < trainCategorySprites.size())
        trainImage->sprite = trainCategorySprites[picture];
}

void StoryBattleItem::Setup(const StoryBattleEntry& entry, int row) {
    const bool isOpen = !entry.lock;
    titleText->SetText(entry.title);
    lockMessageText->SetText(entry.lock.value_or(""));
    locked->SetActive(!isOpen);
    unlocked->SetActive(isOpen);
    book->SetActive(entry.isTold);
    attention->SetActive(entry.isNew && isOpen);
    allClear->SetActive(entry.isClear && entry.timesLeft < 0);
    remainTimesText->SetText(
        isOpen && entry.timesLeft >= 0 ? std::to_string(entry.timesLeft) + "/" + std::to_string(entry.times) : "");
    bgImage->sprite = PlaceStrip(entry.stageId, row);
    for (std::size_t i = 0; i < enemyImages.size(); i++)
        ShowStray(*enemyImages[i], StoryEntries::CharacterOf(entry.enemies[i]));
    for (std::size_t i = 0; i < rewardImages.size(); i++) {
        const bool isThere = i < entry.rewards.size();
        rewardImages[i]->GetGameObject().SetActive(isThere);
        if (isThere)
            ShowReward(rewardImages[i]->GetGameObject(), entry.rewards[i].item, button);
    }
    for (std::size_t i = 0; i < challengeImages.size(); i++) {
        challengeImages[i]->GetGameObject().SetActive(entry.challenges.has_value());
        if (entry.challenges)
            challengeImages[i]->sprite = !(*entry.challenges)[i]          ? "icons/star-off"
                                         : i + 1 < challengeImages.size() ? "icons/star"
                                                                          : "icons/crown";
    }
}
