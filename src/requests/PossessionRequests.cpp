#include "data/ItemParameter.hpp"
#include "data/UserDataRoot.hpp"
#include "data/player/UserData.hpp"
#include "protocol/api/ItemCategory.hpp"
#include "protocol/messages/account/PossessionMessages.hpp"
#include "protocol/messages/account/SettingMessages.hpp"
#include "requests/ApiCalls.hpp"
#include "requests/SaveSteps.hpp"

using namespace Zephyk::Api;
using master::ItemCategory;

namespace {

/// The list is all that the player has of the category.
template <class Item>
void Replace(ItemCategory::Type category, const std::vector<Item>& items) {
    ItemParameter::ClearItem(category);
    for (const Item& item : items)
        ItemParameter::UpdateItem(category, item.itemId, item.itemNum);
}

/// A step for a list that comes at once.
template <class Reply, ItemCategory::Type CATEGORY>
void SaveList(UserData&, const Reply& reply) {
    Replace(CATEGORY, reply.items);
}

/// Those that the player has none of are left alone, unless they count too.
void Merge(UserData& player, ItemCategory::Type category, const std::vector<UserItem>& items, int least) {
    for (const UserItem& item : items)
        if (item.itemNum >= least)
            player.item.UpdateOtherItem(category, item.itemId, item.itemNum);
}

void AddPieces(UserData& player, const std::vector<EquipmentInfo>& pieces) {
    for (const EquipmentInfo& piece : pieces)
        player.item.equipItems.emplace_back(piece);
}

}

ICommand ApiCalls::GetUserItemAndPoint(OnSucceeded<GetUserItemAndPointResponse> onSucceeded,
                                       OnFailure<GetUserItemAndPointResponse> onFailure, bool isZeroCount) {
    const auto save = [least = isZeroCount ? 0 : 1](const GetUserItemAndPointResponse& reply) {
        UserData& player = Player();
        Merge(player, ItemCategory::EXCHANGE, reply.medal, least);
        Merge(player, ItemCategory::SKIP_TICKET, reply.skipticket, least);
    };
    return ApiCall<GetUserItemAndPointRequest, GetUserItemAndPointResponse>()(SaveFirst(save, std::move(onSucceeded)),
                                                                              std::move(onFailure));
}

/// The reply tells no count: it follows from the one before the sale.
ICommand ApiCalls::SellItem(const SellItemRequest& request, OnSucceeded<SellItemResponse> onSucceeded,
                            OnFailure<SellItemResponse> onFailure) {
    const std::int64_t left = ItemParameter::GetItemNum(request.itemType, request.itemId) - request.itemNum;
    const auto save = [request, left](const SellItemResponse&) {
        ItemParameter::UpdateItem(request.itemType, request.itemId, left);
    };
    return ApiCall<SellItemRequest, SellItemResponse, SALE>()(request, SaveFirst(save, std::move(onSucceeded)),
                                                              std::move(onFailure));
}

void AddPossessionSteps(SaveSteps& steps) {
    steps.On([](UserData& player, const GetUserItemAndPointResponse& reply) {
        player.item.UpdateZeny(reply.zeny);
        player.item.UpdateVzpt(reply.vzpt);
        player.item.UpdateStoneStatus(reply.stone);
    });
    steps.On([](UserData& player, const SellItemResponse& reply) {
        CheckMissions();
        player.item.UpdateZeny(reply.currentZeny);
    });

    steps.On(SaveList<GetUserGashaTicketResponse, ItemCategory::GASHA_TICKET>);
    steps.On(SaveList<GetUserGeneralItemResponse, ItemCategory::GENERAL>);
    steps.On(SaveList<GetUserGenericMaterialResponse, ItemCategory::GENERIC_MATERIAL>);
    steps.On(SaveList<GetUserCharaexpMaterialResponse, ItemCategory::EXP>);
    steps.On(SaveList<GetUserEquipEnhanceStoneResponse, ItemCategory::EQUIP_STONE>);
    steps.On(SaveList<GetUserStaminaRecoverItemResponse, ItemCategory::STAMINA_RECOVER>);
    steps.On(SaveList<GetUserEventPointResponse, ItemCategory::EVENT_POINT>);
    steps.On(SaveList<GetUserEventSpecialItemResponse, ItemCategory::EVENT_SPECIAL_ITEM>);

    // In pages. The first one takes the place of an older list; some lists only grow.
    steps.On([](UserData&, const GetUserShardRequest& request, const GetUserShardResponse& reply) {
        if (request.page == 1)
            ItemParameter::ClearItem(ItemCategory::SHARD);
        for (const UserItem& shard : reply.items)
            ItemParameter::UpdateItem(ItemCategory::SHARD, shard.itemId, shard.itemNum);
    });
    steps.On([](UserData& player, const GetUserEquipmentRequest& request, const GetUserEquipmentResponse& reply) {
        if (request.page == 1) {
            player.item.equipItems.clear();
            player.item.unknownEquipItemIds.clear();
        }
        AddPieces(player, reply.items);
    });
    steps.On([](UserData&, const GetUserAvatarResponse& reply) {
        for (const UserItemWT& part : reply.items)
            SetCount(part.itemType, part.itemId, part.itemNum);
    });
    steps.On([](UserData& player, const GetUserAssistPhraseResponse& reply) {
        for (const std::int32_t id : reply.ids)
            player.item.UpdateOtherItem(ItemCategory::ASSIST_PHRASE, id, 1);
    });
    steps.On([](UserData& player, const GetUserHonorResponse& reply) {
        for (const std::int32_t id : reply.ids)
            player.item.UpdateOtherItem(ItemCategory::HONOR, id, 1);
    });

    steps.On([](UserData& player, const GetUserEquipmentByIdResponse& reply) {
        for (const EquipmentInfo& piece : reply.items)
            std::erase(player.item.unknownEquipItemIds, piece.equipmentInsId);
        AddPieces(player, reply.items);
    });
}
