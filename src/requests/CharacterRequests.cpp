#include "data/player/UserData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "requests/SaveSteps.hpp"

using namespace Zephyk::Api;
using master::ItemCategory;

namespace {

/// Growth pays with materials of this one category, whatever the reply calls them.
void SaveMaterials(UserData& player, const std::vector<UserItemWT>& items) {
    for (const UserItemWT& item : items)
        player.item.UpdateOtherItem(ItemCategory::GENERIC_MATERIAL, item.itemId, item.itemNum);
}

template <class Reply>
void SaveBoost(UserData& player, const Reply& reply) {
    CheckMissions();
    player.item.UpdateZeny(reply.currentZeny);
    player.item.UpdateVzpt(reply.currentVzpt);
    SaveMaterials(player, reply.items);
}

}

void AddCharacterSteps(SaveSteps& steps) {
    steps.On([](UserData& player, const GetUserCharacterRequest& request, const GetUserCharacterResponse& reply) {
        if (request.page == 1)
            player.unit.unitInfo.clear();
        player.unit.AddUnits(reply.items);
    });
    steps.On(
        [](UserData& player, const GetUserCharacterSkillResponse& reply) { player.unit.SettingSkills(reply.items); });

    steps.On(SaveBoost<UnlockBoostPanelResponse>);
    steps.On(SaveBoost<UnlockBoostBoardResponse>);
    steps.On([](UserData& player, const UpgradeSkillLevelResponse& reply) {
        CheckMissions();
        SaveMaterials(player, reply.items);
    });
    steps.On([](UserData& player, const IncreaseCharaexpResponse& reply) {
        CheckMissions();
        for (const UserItem& item : reply.currentCharaexpMaterials)
            player.item.UpdateOtherItem(ItemCategory::EXP, item.itemId, item.itemNum);
    });
}
