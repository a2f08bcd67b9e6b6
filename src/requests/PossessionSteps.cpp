#include "data/ItemCategory.hpp"
#include "data/ItemParameter.hpp"
#include "data/player/UserData.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "requests/SaveSteps.hpp"

using namespace Zephyk::Api;
using master::ItemCategory;

namespace {

/// The list is all that the player has of the category.
void Replace(ItemCategory::Type category, const std::vector<UserItem>& items) {
    ItemParameter::ClearItem(category);
    for (const UserItem& item : items)
        ItemParameter::UpdateItem(category, item.itemId, item.itemNum);
}

/// Those that the player has none of are left alone.
void Merge(UserData& player, ItemCategory::Type category, const std::vector<UserItem>& items) {
    for (const UserItem& item : items)
        if (item.itemNum > 0)
            player.item.UpdateOtherItem(category, item.itemId, item.itemNum);
}

}

void AddPossessionSteps(SaveSteps& steps) {
    steps.On([](UserData& player, const GetUserItemAndPointResponse& reply) {
        player.item.UpdateZeny(reply.zeny);
        player.item.UpdateVzpt(reply.vzpt);
        player.item.UpdateStoneStatus(reply.stone);
        Merge(player, ItemCategory::EXCHANGE, reply.medal);
        Merge(player, ItemCategory::SKIP_TICKET, reply.skipticket);
    });
    steps.On([](UserData&, const GetUserGenericMaterialResponse& reply) {
        Replace(ItemCategory::GENERIC_MATERIAL, reply.items);
    });
    steps.On([](UserData&, const GetUserCharaexpMaterialResponse& reply) { Replace(ItemCategory::EXP, reply.items); });
    steps.On([](UserData& player, const GetUserEquipmentRequest& request, const GetUserEquipmentResponse& reply) {
        if (request.page == 1)
            player.item.equipItems.clear();
        for (const EquipmentInfo& piece : reply.items)
            player.item.equipItems.emplace_back(piece);
    });
}
