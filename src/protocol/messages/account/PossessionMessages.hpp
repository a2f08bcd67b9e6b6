#pragma once

#include "protocol/api/Characters.hpp"
#include "protocol/api/Equipment.hpp"
#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"
#include "protocol/api/Parties.hpp"
#include "protocol/api/Users.hpp"

namespace Zephyk::Api {

// What the player owns. The client asks for all of it when it starts.

struct GetUserAvatarRequest : Request<0x1004> {
    std::uint8_t page = 0;
    FIELDS(page)
};

struct GetUserAvatarResponse : Response<0x1004> {
    CommonResponse common;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    std::vector<UserItemWT> items;
    FIELDS(common, page, pageSize, lastPage, items)
};

struct GetUserCharacterRequest : Request<0x1005> {
    std::uint8_t page = 0;
    FIELDS(page)
};

struct GetUserCharacterResponse : Response<0x1005> {
    CommonResponse common;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    std::vector<CharacterInfo> items;
    std::vector<std::int32_t> avatarArts;
    FIELDS(common, page, pageSize, lastPage, items, avatarArts)
};

struct GetUserEquipmentRequest : Request<0x1006> {
    std::uint8_t page = 0;
    FIELDS(page)
};

struct GetUserEquipmentResponse : Response<0x1006> {
    CommonResponse common;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    std::vector<EquipmentInfo> items;
    FIELDS(common, page, pageSize, lastPage, items)
};

struct GetUserGashaTicketRequest : Request<0x1007> {};

struct GetUserGashaTicketResponse : Response<0x1007> {
    CommonResponse common;
    std::vector<UserItem> items;
    FIELDS(common, items)
};

struct GetUserShardRequest : Request<0x1008> {
    std::uint8_t page = 0;
    FIELDS(page)
};

struct GetUserShardResponse : Response<0x1008> {
    CommonResponse common;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    std::vector<UserItem> items;
    FIELDS(common, page, pageSize, lastPage, items)
};

struct GetUserSoulRequest : Request<0x1009> {};

struct GetUserSoulResponse : Response<0x1009> {
    CommonResponse common;
    std::vector<UserItem> items;
    FIELDS(common, items)
};

struct GetUserTrainingItemRequest : Request<0x100A> {};

struct GetUserTrainingItemResponse : Response<0x100A> {
    CommonResponse common;
    std::vector<UserItem> items;
    FIELDS(common, items)
};

struct GetUserEquipmentByIdRequest : Request<0x100B> {
    std::vector<std::int64_t> equipmentInsIds;
    FIELDS(equipmentInsIds)
};

struct GetUserEquipmentByIdResponse : Response<0x100B> {
    CommonResponse common;
    std::vector<EquipmentInfo> items;
    FIELDS(common, items)
};

struct GetUserItemAndPointRequest : Request<0x100C> {};

struct GetUserItemAndPointResponse : Response<0x100C> {
    CommonResponse common;
    std::int64_t zeny = 0, vzpt = 0;
    StoneStatus stone;
    std::vector<UserItem> medal, skipticket;
    FIELDS(common, zeny, vzpt, stone, medal, skipticket)
};

struct GetUserGeneralItemRequest : Request<0x100F> {};

struct GetUserGeneralItemResponse : Response<0x100F> {
    CommonResponse common;
    std::vector<UserItem> items;
    FIELDS(common, items)
};

struct GetPartyRequest : Request<0x1010> {};

struct GetPartyResponse : Response<0x1010> {
    CommonResponse common;
    std::uint8_t mainPartyId = 0;
    std::vector<PartyInfo> partyInfos;
    FIELDS(common, mainPartyId, partyInfos)
};

struct GetUserEquipEnhanceStoneRequest : Request<0x1018> {};

struct GetUserEquipEnhanceStoneResponse : Response<0x1018> {
    CommonResponse common;
    std::vector<UserItem> items;
    FIELDS(common, items)
};

struct GetUserCharaexpMaterialRequest : Request<0x1019> {};

struct GetUserCharaexpMaterialResponse : Response<0x1019> {
    CommonResponse common;
    std::vector<UserItem> items;
    FIELDS(common, items)
};

struct GetUserGenericMaterialRequest : Request<0x101B> {};

struct GetUserGenericMaterialResponse : Response<0x101B> {
    CommonResponse common;
    std::vector<UserItem> items;
    FIELDS(common, items)
};

struct GetUserStaminaRecoverItemRequest : Request<0x101C> {};

struct GetUserStaminaRecoverItemResponse : Response<0x101C> {
    CommonResponse common;
    std::vector<UserItem> items;
    FIELDS(common, items)
};

struct GetUserCharacterSkillRequest : Request<0x101D> {
    std::uint8_t page = 0;
    FIELDS(page)
};

struct GetUserCharacterSkillResponse : Response<0x101D> {
    CommonResponse common;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    std::vector<CharacterSkillInfo> items;
    FIELDS(common, page, pageSize, lastPage, items)
};

struct GetUserOnlinestaminaRecoverItemRequest : Request<0x101E> {};

struct GetUserOnlinestaminaRecoverItemResponse : Response<0x101E> {
    CommonResponse common;
    std::vector<UserItem> items;
    FIELDS(common, items)
};

struct GetUserAssistPhraseRequest : Request<0x101F> {
    std::uint8_t page = 0;
    FIELDS(page)
};

struct GetUserAssistPhraseResponse : Response<0x101F> {
    CommonResponse common;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    std::vector<std::int32_t> ids;
    FIELDS(common, page, pageSize, lastPage, ids)
};

struct GetUserEventPointRequest : Request<0x1020> {};

struct GetUserEventPointResponse : Response<0x1020> {
    CommonResponse common;
    std::vector<UserEventPoint> items;
    FIELDS(common, items)
};

struct GetUserHonorRequest : Request<0x1026> {
    std::uint8_t page = 0;
    FIELDS(page)
};

struct GetUserHonorResponse : Response<0x1026> {
    CommonResponse common;
    std::uint8_t page = 0;
    std::int16_t pageSize = 0;
    std::uint8_t lastPage = 0;
    std::vector<std::int32_t> ids;
    FIELDS(common, page, pageSize, lastPage, ids)
};

struct GetUserEventSpecialItemRequest : Request<0x1027> {};

struct GetUserEventSpecialItemResponse : Response<0x1027> {
    CommonResponse common;
    std::vector<UserItem> items;
    FIELDS(common, items)
};

using PossessionMessages = MessageList<
    GetUserAvatarRequest, GetUserAvatarResponse, GetUserCharacterRequest, GetUserCharacterResponse,
    GetUserEquipmentRequest, GetUserEquipmentResponse, GetUserGashaTicketRequest, GetUserGashaTicketResponse,
    GetUserShardRequest, GetUserShardResponse, GetUserSoulRequest, GetUserSoulResponse, GetUserTrainingItemRequest,
    GetUserTrainingItemResponse, GetUserEquipmentByIdRequest, GetUserEquipmentByIdResponse, GetUserItemAndPointRequest,
    GetUserItemAndPointResponse, GetUserGeneralItemRequest, GetUserGeneralItemResponse, GetPartyRequest,
    GetPartyResponse, GetUserEquipEnhanceStoneRequest, GetUserEquipEnhanceStoneResponse, GetUserCharaexpMaterialRequest,
    GetUserCharaexpMaterialResponse, GetUserGenericMaterialRequest, GetUserGenericMaterialResponse,
    GetUserStaminaRecoverItemRequest, GetUserStaminaRecoverItemResponse, GetUserCharacterSkillRequest,
    GetUserCharacterSkillResponse, GetUserOnlinestaminaRecoverItemRequest, GetUserOnlinestaminaRecoverItemResponse,
    GetUserAssistPhraseRequest, GetUserAssistPhraseResponse, GetUserEventPointRequest, GetUserEventPointResponse,
    GetUserHonorRequest, GetUserHonorResponse, GetUserEventSpecialItemRequest, GetUserEventSpecialItemResponse>;
void AddPossessionMessages(MessageTable& table);

}
