#include "scenes/battle/BattleResultChallengeComplete.hpp"

#include "data/ItemParameter.hpp"
#include "data/texts/LanguageMasterData.hpp"
#include "shell/chrome/SystemSound.hpp"

void BattleResultChallengeComplete::Setting(const ItemParamData& item, bool isFirstReward) {
    const std::string name = ItemParameter::GetItemName(item.itemType, item.itemId);
    Setting(Localized(isFirstReward ? "STR_8005" : "STR_8003"),
            Localized(isFirstReward ? "STR_8006" : "STR_8004", {name, item.count}),
            int(SystemSound::sys_Complete_Challenge), NO_SOUND);
    rewardItemIcon->Setup(item);
}
