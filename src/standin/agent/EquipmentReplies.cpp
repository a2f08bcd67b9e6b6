#include "protocol/messages/growth/EquipmentMessages.hpp"

#include "protocol/messages/account/PossessionMessages.hpp"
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
        throw Refusal{StatusCode::EQUIPMENT_NOTFOUND};
    return *found;
}

namespace {

/// All or none of them go. Returns how many went.
std::size_t Remove(Player& player, const std::vector<std::int64_t>& equipmentInsIds) {
    Equipment& equipment = player.Get<Equipment>();
    for (const std::int64_t id : equipmentInsIds)
        if (equipment.Find(id).lockFlag != 0)
            throw Refusal{StatusCode::LOCKED_EQUIPMENT};
    std::size_t removed = 0;
    for (const std::int64_t id : equipmentInsIds) {
        removed += std::erase_if(equipment.owned, [id](const auto& piece) { return piece.equipmentInsId == id; });
        player.Get<Parties>().TakeOff(id);
    }
    return removed;
}

/// The abilities come in the order of their slots, and power up nothing.
UnlockEquipmentResponse Unlock(Player& player, const UnlockEquipmentRequest& request) {
    EquipmentInfo& piece = player.Get<Equipment>().Find(request.equipmentInsId);
    const std::array abilities{&piece.slot1AbilityId, &piece.slot2AbilityId, &piece.slot3AbilityId};
    const auto empty = std::ranges::find_if(abilities, [](const std::int32_t* ability) { return *ability < 0; });
    if (empty == abilities.end())
        throw Refusal{StatusCode::EQUIPMENT_UNLOCKSLOT_NOTFOUND};
    **empty = static_cast<std::int32_t>(empty - abilities.begin() + 1);

    const Items& items = player.Get<Items>();
    UnlockEquipmentResponse reply;
    reply.abilityId = **empty;
    reply.currentZeny = items.zeny;
    reply.currentStone = items.StoneCount();
    return reply;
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
        const std::size_t sold = Remove(player, request.equipmentInsIds);
        return Sell<SellEquipmentResponse>(player.Get<Items>(), std::int64_t(sold));
    });
    replies.On([](Player& player, const DisassembleEquipmentRequest& request) {
        Remove(player, request.equipmentInsIds);
        return DisassembleEquipmentResponse();
    });
    replies.On(Unlock);
    replies.On(Create);
}

}
