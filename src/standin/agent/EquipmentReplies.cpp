#include "protocol/messages/growth/EquipmentMessages.hpp"

#include "protocol/messages/account/PossessionMessages.hpp"
#include "standin/DesignTables.hpp"
#include "standin/agent/AgentReplies.hpp"
#include "standin/agent/Equipment.hpp"
#include "standin/agent/Items.hpp"
#include "standin/agent/Missions.hpp"
#include "standin/agent/Page.hpp"
#include "standin/agent/Parties.hpp"
#include "standin/agent/Rewards.hpp"

#include <random>

namespace StandIn {

using namespace Zephyk::Api;

namespace {

constexpr int ABILITIES = 3;

DesignRow DesignOf(const EquipmentInfo& piece) {
    return FindDesign("ItemGroup", "item_equipment", "item_id", piece.equipmentId);
}

std::int32_t AbilitiesOf(const EquipmentInfo& piece) {
    return (piece.slot1AbilityId >= 0) + (piece.slot2AbilityId >= 0) + (piece.slot3AbilityId >= 0);
}

struct Ability {
    std::int32_t& id;
    std::int16_t& effectParam;
};

/// One of those that the next slot can have, between its weakest and its best. Each piece has luck of its own.
Ability AddAbility(EquipmentInfo& piece) {
    const Ability slots[ABILITIES]{{piece.slot1AbilityId, piece.slot1Effect1Param},
                                   {piece.slot2AbilityId, piece.slot2Effect1Param},
                                   {piece.slot3AbilityId, piece.slot3Effect1Param}};
    const std::int32_t slot = AbilitiesOf(piece);
    const std::vector<DesignRow> table =
        FindDesign("ItemGroup", "equipment_ability_table", "equipment_ability_table_id",
                   DesignOf(piece)["slot" + std::to_string(slot + 1) + "_ability_table_id"])
            .Table("table");
    std::minstd_rand luck(std::uint32_t(piece.equipmentInsId * ABILITIES + slot));
    luck.discard(1); // which follows the number too closely
    const DesignRow& row = table.at(luck() % table.size());
    const std::int64_t weakest = row["equipment_effect1_param_min"], best = row["equipment_effect1_param_max"];
    slots[slot].id = std::int32_t(row["equipment_ability_id"]);
    slots[slot].effectParam =
        std::int16_t(weakest + std::int64_t(luck()) % std::max<std::int64_t>(best - weakest + 1, 1));
    return slots[slot];
}

}

EquipmentInfo& Equipment::Add(std::int32_t equipmentId) {
    EquipmentInfo& piece = owned.emplace_back();
    piece.equipmentInsId = ++lastInsId;
    piece.equipmentId = equipmentId;
    piece.slot1AbilityId = piece.slot2AbilityId = piece.slot3AbilityId = -1;
    if (DesignOf(piece)["slot1_ability_table_id"] >= 0)
        AddAbility(piece);
    return piece;
}

Equipment::Equipment() {
    for (std::int32_t equipmentId = 1; equipmentId <= 6; equipmentId++)
        Add(equipmentId);
}

EquipmentInfo& Equipment::Find(std::int64_t equipmentInsId) {
    const auto found = std::ranges::find(owned, equipmentInsId, &EquipmentInfo::equipmentInsId);
    if (found == owned.end())
        throw Refusal{StatusCode::ERROR_EQUIPMENT_NOTFOUND};
    return *found;
}

namespace {

/// All or none of them go.
std::vector<EquipmentInfo> Remove(Player& player, const std::vector<std::int64_t>& equipmentInsIds, bool isTakenApart) {
    constexpr std::size_t MOST = 10;
    Equipment& equipment = player.Get<Equipment>();
    if (equipmentInsIds.size() > MOST)
        throw Refusal{StatusCode::ERROR_TOO_MANY_SELECTED_EQUIPMENT};
    std::vector<EquipmentInfo> removed;
    for (const std::int64_t id : equipmentInsIds) {
        if (std::ranges::count(removed, id, &EquipmentInfo::equipmentInsId) > 0)
            throw Refusal{StatusCode::ERROR_SAME_INSID_FOUND};
        const EquipmentInfo& piece = removed.emplace_back(equipment.Find(id));
        if (piece.lockFlag != 0)
            throw Refusal{StatusCode::ERROR_LOCKED_EQUIPMENT};
        if (isTakenApart && DesignOf(piece)["decompositionable_flg"] == 0)
            throw Refusal{StatusCode::ERROR_NOT_DECOMPOSITIONABLE};
    }
    for (const std::int64_t id : equipmentInsIds) {
        std::erase_if(equipment.owned, [id](const EquipmentInfo& piece) { return piece.equipmentInsId == id; });
        player.Get<Parties>().TakeOff(id);
    }
    return removed;
}

/// What is left of a piece depends on how many abilities it had.
DisassembleEquipmentResponse Disassemble(Player& player, const DisassembleEquipmentRequest& request) {
    constexpr int MOST = 3;
    DisassembleEquipmentResponse reply;
    for (const EquipmentInfo& piece : Remove(player, request.equipmentInsIds, true)) {
        const std::string column = "unlock" + std::to_string(std::max(AbilitiesOf(piece) - 1, 0)) + "_decomposition_id";
        const DesignRow design =
            FindDesign("ItemGroup", "item_equipment_decomposition", "decomposition_id", DesignOf(piece)[column]);
        for (const Item& item : ItemsIn(design, "earn_item_{1}{0}", MOST))
            reply.items.push_back(Give(player, item));
    }
    return reply;
}

Item Money(std::int64_t zeny) {
    return {ItemCategory::ZENY, 0, std::int32_t(zeny)};
}

UnlockEquipmentResponse Unlock(Player& player, const UnlockEquipmentRequest& request) {
    EquipmentInfo& piece = player.Get<Equipment>().Find(request.equipmentInsId);
    if (AbilitiesOf(piece) == ABILITIES)
        throw Refusal{StatusCode::ERROR_EQUIPMENT_UNLOCKSLOT_NOTFOUND};
    const std::string slot = "slot" + std::to_string(AbilitiesOf(piece) + 1);

    constexpr int MATERIALS = 5;
    const DesignRow costs =
        FindDesign("ItemGroup", "equipment_unlock", "equipment_unlock_cost_id", DesignOf(piece)["unlock_cost_id"]);
    std::vector<Item> prices = ItemsIn(costs, slot + "_{0}_material_item_{1}", MATERIALS);
    prices.push_back(Money(costs["equipment_" + slot + "_cost_zeny"]));
    UnlockEquipmentResponse reply;
    for (const UserItemWT& left : PayAll(player, prices))
        if (left.itemType == ItemCategory::GENERIC_MATERIAL)
            reply.items.push_back({left.itemId, left.itemNum});

    const Ability ability = AddAbility(piece);
    reply.abilityId = ability.id;
    reply.effect1Param = ability.effectParam;
    reply.currentZeny = player.Get<Items>().zeny;
    reply.currentStone = player.Get<Items>().StoneCount();
    return reply;
}

CreateEquipmentResponse Create(Player& player, const CreateEquipmentRequest& request) {
    if (!HasRoom(player, {ItemCategory::EQUIPMENT, request.equipmentId, 1}))
        throw Refusal{StatusCode::ERROR_TOO_MANY_EQUIPMENTS};
    constexpr int MATERIALS = 4;
    const DesignRow design = FindDesign("ItemGroup", "item_equipment", "item_id", request.equipmentId);
    if (design["release_flag"] == 0 || design["composition_id"] < 0)
        throw Refusal{StatusCode::ERROR_COMPOSITION_MST_NOTFOUND};
    const DesignRow costs =
        FindDesign("ItemGroup", "item_equipment_composition", "composition_id", design["composition_id"]);
    std::vector<Item> prices = ItemsIn(costs, "material_item_{1}{0}", MATERIALS);
    prices.push_back(Money(costs["cost_zeny"]));
    CreateEquipmentResponse reply;
    reply.items = PayAll(player, prices);
    reply.equipmentInfo = player.Get<Equipment>().Add(request.equipmentId);
    reply.currentZeny = player.Get<Items>().zeny;
    reply.currentStone = player.Get<Items>().StoneCount();
    Missions::Of(player).Count(MissionCondition::EquipmentMade, 1, -1);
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
        std::int64_t price = 0;
        for (const EquipmentInfo& piece : Remove(player, request.equipmentInsIds, false))
            price += DesignOf(piece)["exchange_zeny"];
        return Sell<SellEquipmentResponse>(player.Get<Items>(), price);
    });
    replies.On(Disassemble);
    replies.On(Unlock);
    replies.On(Create);
}

}
