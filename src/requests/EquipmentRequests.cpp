#include "data/ItemGains.hpp"
#include "data/player/UserData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/growth/EquipmentMessages.hpp"
#include "requests/SaveSteps.hpp"

using namespace Zephyk::Api;
using master::ItemCategory;

void AddEquipmentSteps(SaveSteps& steps) {
    steps.On([](UserData& player, const UnlockEquipmentResponse& reply) {
        CheckMissions();
        player.item.UpdateZeny(reply.currentZeny);
        player.item.UpdateStones(reply.currentStone);
        for (const UserItem& item : reply.items)
            player.item.UpdateOtherItem(ItemCategory::GENERIC_MATERIAL, item.itemId, item.itemNum);
    });
    steps.On([](UserData& player, const CreateEquipmentResponse& reply) {
        CheckMissions();
        player.item.unknownEquipItemIds.clear();
        player.item.equipItems.emplace_back(reply.equipmentInfo);
        for (const UserItemWT& paid : reply.items)
            SetCount(paid.itemType, paid.itemId, paid.itemNum);
        player.item.UpdateZeny(reply.currentZeny); // which may be more than an item's count can say
    });
    steps.On([](UserData& player, const SellEquipmentResponse& reply) {
        CheckMissions();
        player.item.UpdateZeny(reply.currentZeny); // whoever sells takes the pieces off the list
    });
    steps.On([](UserData&, const DisassembleEquipmentResponse& reply) {
        for (const RewardResult& reward : reply.items)
            ItemInsResult().Update(reward.itemInsList);
    });
}
