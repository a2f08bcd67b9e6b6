/*
 * Covers the life of a piece of equipment, from its creation to its sale or disassembly. A piece
 * that exists is addressed by a 64-bit equipmentInsId, while CreateEquipmentRequest names what to
 * make by a 32-bit equipmentId. Requests that spend or give up something carry a nonce, and
 * changing equipment or its lock does not. EquipmentMessages lists the pairs for
 * AddEquipmentMessages.
 */
#pragma once

#include "protocol/api/Equipment.hpp"
#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"
#include "protocol/api/Rewards.hpp"

namespace Zephyk::Api {

// Equipment: powering up, changing, locking, selling, making and taking apart.

struct UnlockEquipmentRequest : Request<0x1302> {
    std::int64_t equipmentInsId = 0;
    std::int32_t stoneFlg = 0, enhancementStoneId = 0;
    std::int64_t nonce = 0;
    FIELDS(equipmentInsId, stoneFlg, enhancementStoneId, nonce)
};

struct UnlockEquipmentResponse : Response<0x1302> {
    CommonResponse common;
    // The five parameters are separate members, not a vector, so a sixth would need its own member
    // and its own place in FIELDS.
    std::int32_t abilityId = 0, effect1Param = 0, effect2Param = 0, effect3Param = 0, effect4Param = 0,
                 effect5Param = 0;
    std::int64_t currentZeny = 0;
    std::int32_t currentStone = 0;
    std::vector<UserItem> items;
    FIELDS(common, abilityId, effect1Param, effect2Param, effect3Param, effect4Param, effect5Param, currentZeny,
           currentStone, items)
};

struct ChangeEquipmentRequest : Request<0x1306> {
    std::int32_t partyId = 0;
    std::vector<PartyCharacterEquipmentInfo> partyCharacterEquipments;
    FIELDS(partyId, partyCharacterEquipments)
};

struct ChangeEquipmentResponse : CommonOnlyResponse<0x1306> {};

struct SetEquipmentLockFlagRequest : Request<0x1307> {
    std::int64_t equipmentInsId = 0;
    // Sent as a value of 8 bits next to the id, so the caller states the flag that it wants.
    std::uint8_t lockFlag = 0;
    FIELDS(equipmentInsId, lockFlag)
};

struct SetEquipmentLockFlagResponse : CommonOnlyResponse<0x1307> {};

struct SellEquipmentRequest : Request<0x1308> {
    // Several pieces go under one nonce, in the same shape that DisassembleEquipmentRequest has.
    std::vector<std::int64_t> equipmentInsIds;
    std::int64_t nonce = 0;
    FIELDS(equipmentInsIds, nonce)
};

struct SellEquipmentResponse : Response<0x1308> {
    CommonResponse common;
    std::int64_t currentZeny = 0, beforeZeny = 0, totalZeny = 0;
    FIELDS(common, currentZeny, beforeZeny, totalZeny)
};

struct CreateEquipmentRequest : Request<0x1309> {
    // Do not put an equipmentInsId into equipmentId: it would be cut to 32 bits, so that
    // 4294967301 would become 5.
    std::int32_t equipmentId = 0, stoneFlg = 0, enhancementStoneId = 0;
    std::int64_t nonce = 0;
    FIELDS(equipmentId, stoneFlg, enhancementStoneId, nonce)
};

struct CreateEquipmentResponse : Response<0x1309> {
    CommonResponse common;
    EquipmentInfo equipmentInfo;
    std::int64_t currentZeny = 0;
    std::int32_t currentStone = 0;
    std::vector<UserItemWT> items;
    FIELDS(common, equipmentInfo, currentZeny, currentStone, items)
};

struct DisassembleEquipmentRequest : Request<0x130A> {
    std::vector<std::int64_t> equipmentInsIds;
    std::int64_t nonce = 0;
    FIELDS(equipmentInsIds, nonce)
};

struct DisassembleEquipmentResponse : Response<0x130A> {
    CommonResponse common;
    // Declared as RewardResult, where unlocking returns UserItem and creating returns UserItemWT,
    // so code that reads one of these lists may not fit the others.
    std::vector<RewardResult> items;
    FIELDS(common, items)
};

using EquipmentMessages =
    MessageList<UnlockEquipmentRequest, UnlockEquipmentResponse, ChangeEquipmentRequest, ChangeEquipmentResponse,
                SetEquipmentLockFlagRequest, SetEquipmentLockFlagResponse, SellEquipmentRequest, SellEquipmentResponse,
                CreateEquipmentRequest, CreateEquipmentResponse, DisassembleEquipmentRequest,
                DisassembleEquipmentResponse>;
void AddEquipmentMessages(MessageTable& table);

}
