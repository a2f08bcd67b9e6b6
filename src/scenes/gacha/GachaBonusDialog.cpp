#include "scenes/gacha/GachaBonusDialog.hpp"

#include "data/ItemParameter.hpp"
#include "data/master/GashaGroup.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "scenes/gacha/GachaBonusGetDialog.hpp"

void GachaBonusDialog::Setup(std::int32_t rewardPackId) {
    std::vector<ItemParamData> items;
    for (const gasha_reward& reward : gasha_reward::data())
        if (reward.reward_pack_id == rewardPackId)
            items.push_back({reward.item_type, reward.item_id, reward.item_num});
    const std::string text = Localized("GSH_0601", {std::int64_t(items.size())});
    Setup({Localized("GSH_0600"), text, std::move(items)});
}

void GachaBonusGetDialog::Setup(const std::vector<Zephyk::Api::RewardResult>& rewardList) {
    constexpr int NO_SOUND = -1;
    std::vector<ItemInsAdd::AddItem> items;
    for (const auto& [code, item, instances] : rewardList)
        items.push_back({.category = item.categoryId, .itemId = item.itemId, .addItemNum = item.itemCount});
    SetupAddItem(ItemParameter::TAG_GASHA_OMAKE, items, "", NO_SOUND);
}
