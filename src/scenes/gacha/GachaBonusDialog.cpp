#include "scenes/gacha/GachaBonusDialog.hpp"

#include "data/ItemParameter.hpp"
#include "data/master/GashaGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "scenes/gacha/GachaBonusGetDialog.hpp"

void GachaBonusItem::Setup(std::int32_t itemType, std::int32_t itemId, std::int32_t itemNum) {
    nameText->SetText(ItemParameter::GetItemName(itemType, itemId));
    detailText->SetText(ItemParameter::GetItemInfo(itemType, itemId));
    itemIcon->Setup(itemType, itemId, itemNum, false, false);
}

Routine GachaBonusDialog::Load() {
    const Contents contents = Read();
    SettingDirect(contents.title, contents.text);
    scrollList->Show<GachaBonusItem>(contents.items, [](GachaBonusItem& row, const Zephyk::Api::Item& item) {
        row.Setup(item.categoryId, item.itemId, item.itemCount);
    });
    co_return;
}

GachaBonusDialog::Contents GachaBonusDialog::Read() const {
    std::vector<Zephyk::Api::Item> items;
    for (const gasha_reward& reward : gasha_reward::data())
        if (reward.reward_pack_id == rewardPackId)
            items.push_back({std::int16_t(reward.item_type), reward.item_id, reward.item_num});
    return {Localized("GSH_0600"), Localized("GSH_0601", {std::int64_t(items.size())}), items};
}

void GachaBonusGetDialog::Setup(const std::vector<Zephyk::Api::RewardResult>& rewardList) {
    constexpr int NO_SOUND = -1;
    std::vector<ItemInsAdd::AddItem> items;
    for (const auto& [code, item, instances] : rewardList)
        items.push_back({.category = item.categoryId, .itemId = item.itemId, .addItemNum = item.itemCount});
    SetupAddItem(ItemParameter::TAG_GASHA_OMAKE, items, "", NO_SOUND);
}
