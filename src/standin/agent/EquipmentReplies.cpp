#include "protocol/messages/growth/EquipmentMessages.hpp"

#include "protocol/messages/account/PossessionMessages.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Parties.hpp"

namespace StandIn {

using namespace Zephyk::Api;

Equipment::Equipment() {
    for (std::int32_t equipmentId = 1; equipmentId <= 6; equipmentId++)
        Add(equipmentId);
}

EquipmentInfo& Equipment::Add(std::int32_t equipmentId) {
    EquipmentInfo& piece = owned.emplace_back();
    piece.equipmentInsId = ++lastInsId;
    piece.equipmentId = equipmentId;
    piece.slot1AbilityId = piece.slot2AbilityId = piece.slot3AbilityId = -1;
    return piece;
}

EquipmentInfo& Equipment::Find(std::int64_t equipmentInsId) {
    const auto found = std::ranges::find(owned, equipmentInsId, &EquipmentInfo::equipmentInsId);
    if (found == owned.end())
        throw Refusal{StatusCode::ERROR_EQUIPMENT_NOTFOUND};
    return *found;
}

namespace {

DesignRow DesignOf(const EquipmentInfo& piece) {
    return FindDesign("ItemGroup", "item_equipment", "item_id", piece.equipmentId);
}

/// All or none of them go. Returns what they are worth.
std::int64_t Remove(Player& player, const std::vector<std::int64_t>& equipmentInsIds) {
    Equipment& equipment = player.Get<Equipment>();
    for (const std::int64_t id : equipmentInsIds)
        if (equipment.Find(id).lockFlag != 0)
            throw Refusal{StatusCode::ERROR_LOCKED_EQUIPMENT};
    std::int64_t price = 0;
    for (const std::int64_t id : equipmentInsIds) {
        std::erase_if(equipment.owned, [&](const EquipmentInfo& piece) {
            const bool isIt = piece.equipmentInsId == id;
            price += isIt ? DesignOf(piece)["exchange_zeny"] : 0;
            return isIt;
        });
        player.Get<Parties>().TakeOff(id);
    }
    return price;
}

/// The next slot gets the first ability that it can have, at its weakest. Costs nothing here.
UnlockEquipmentResponse Unlock(Player& player, const UnlockEquipmentRequest& request) {
    EquipmentInfo& piece = player.Get<Equipment>().Find(request.equipmentInsId);
    const std::tuple<const char*, std::int32_t&, std::int16_t&> slots[]{
        {"slot1_ability_table_id", piece.slot1AbilityId, piece.slot1Effect1Param},
        {"slot2_ability_table_id", piece.slot2AbilityId, piece.slot2Effect1Param},
        {"slot3_ability_table_id", piece.slot3AbilityId, piece.slot3Effect1Param}};
    for (const auto& [column, abilityId, effectParam] : slots) {
        if (abilityId >= 0)
            continue;
        const DesignRow table =
            FindDesign("ItemGroup", "equipment_ability_table", "equipment_ability_table_id", DesignOf(piece)[column]);
        const DesignRow ability = table.Table("table").at(0);
        abilityId = static_cast<std::int32_t>(ability["equipment_ability_id"]);
        effectParam = static_cast<std::int16_t>(ability["equipment_effect1_param_min"]);

        const Items& items = player.Get<Items>();
        UnlockEquipmentResponse reply;
        reply.abilityId = abilityId;
        reply.effect1Param = effectParam;
        reply.currentZeny = items.zeny;
        reply.currentStone = items.StoneCount();
        return reply;
    }
    throw Refusal{StatusCode::ERROR_EQUIPMENT_UNLOCKSLOT_NOTFOUND};
}

CreateEquipmentResponse Create(Player& player, const CreateEquipmentRequest& request) {
    const Items& items = player.Get<Items>();
    CreateEquipmentResponse reply;
    reply.equipmentInfo = player.Get<Equipment>().Add(request.equipmentId);
    reply.currentZeny = items.zeny;
    reply.currentStone = items.StoneCount();
    return reply;
}

}

void AddEquipmentReplies(Replies& replies) {
    replies.On([](Player& player, const GetUserEquipmentRequest& request) {
        return PageOf(player.Get<Equipment>().owned, request.page, &GetUserEquipmentResponse::items);
    });
    replies.On([](Player& player, const GetUserEquipmentByIdRequest& request) {
        GetUserEquipmentByIdResponse reply;
        for (const std::int64_t id : request.equipmentInsIds)
            reply.items.push_back(player.Get<Equipment>().Find(id));
        return reply;
    });
    replies.On([](Player& player, const SetEquipmentLockFlagRequest& request) {
        player.Get<Equipment>().Find(request.equipmentInsId).lockFlag = request.lockFlag;
        return SetEquipmentLockFlagResponse();
    });
    replies.On([](Player& player, const SellEquipmentRequest& request) {
        const std::int64_t price = Remove(player, request.equipmentInsIds);
        return Sell<SellEquipmentResponse>(player.Get<Items>(), price);
    });
    replies.On([](Player& player, const DisassembleEquipmentRequest& request) {
        Remove(player, request.equipmentInsIds);
        return DisassembleEquipmentResponse();
    });
    replies.On(Unlock);
    replies.On(Create);
}

}
