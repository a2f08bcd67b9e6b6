#include "data/player/UserData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/growth/CharacterMessages.hpp"
#include "protocol/messages/growth/PartyMessages.hpp"
#include "requests/SaveSteps.hpp"

using namespace Zephyk::Api;
using master::ItemCategory;

namespace {

template <class Reply>
void SaveBoost(UserData& player, const Reply& reply) {
    CheckMissions();
    player.item.UpdateZeny(reply.currentZeny);
    player.item.UpdateVzpt(reply.currentVzpt);
    for (const UserItemWT& material : reply.items) // boards cost no other kind, whatever the reply calls it
        player.item.UpdateOtherItem(ItemCategory::GENERIC_MATERIAL, material.itemId, material.itemNum);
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
    steps.On([](UserData&, const UpgradeSkillLevelResponse& reply) {
        CheckMissions();
        for (const UserItemWT& paid : reply.items)
            SetCount(paid.itemType, paid.itemId, paid.itemNum);
    });
    steps.On([](UserData& player, const IncreaseCharaexpResponse& reply) {
        CheckMissions();
        for (const UserItem& item : reply.currentCharaexpMaterials)
            player.item.UpdateOtherItem(ItemCategory::EXP, item.itemId, item.itemNum);
    });
}
