#include "scenes/missions/MissionSparkingLevelUpDialog.hpp"

#include "data/ItemParamData.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "engine/text/AddPart.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "shell/chrome/SystemSound.hpp"

#include <algorithm>

void MissionSparkingLevelUpDialog::Setting(std::int32_t level, const std::vector<Zephyk::Api::RewardResult>& rewards) {
    const Mirror::Common& player = Player().common;
    const auto& before = player.stamina;
    const auto& now = player.staminaTmp;
    std::string gains;
    if (before.staminaMax != now.staminaMax)
        gains = Localized("MIS_0601", {before.staminaMax, now.staminaMax});
    if (before.tankMax != now.tankMax)
        AddPart(gains, "\n", Localized("MIS_0603", {before.tankMax, now.tankMax}));
    UserLevelText->SetText(std::to_string(level));
    Setting(Localized("MIS_0600"), gains, int(SystemSound::sys_dialog_reward), NO_SOUND);

    std::vector<ItemParamData> items;
    for (const Zephyk::Api::RewardResult& reward : rewards)
        for (const Zephyk::Api::ItemIns& gain : reward.itemInsList) {
            if (gain.itemType == master::ItemCategory::CREATE_UNIT)
                continue;
            const auto same = std::ranges::find_if(items, [&](const ItemParamData& item) {
                return item.itemType == gain.itemType && item.itemId == gain.itemId;
            });
            if (same == items.end())
                items.insert(items.begin(), {gain.itemType, gain.itemId, gain.itemVar});
            else
                same->count += gain.itemVar;
        }
    icons.Show(ItemIconList, items, [](ItemIcon& icon, const ItemParamData& item) { icon.Setup(item); });
}
