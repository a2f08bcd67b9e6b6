#pragma once

#include "protocol/api/Characters.hpp"
#include "protocol/api/Equipment.hpp"
#include "protocol/api/Message.hpp"

namespace Zephyk::Api {

// Parties of players at a convention, and characters that many players use.

struct GetFamousCharacterRequest : Request<0x1015> {
    std::int32_t gameMode = 0, gameModeBranch = 0;
    FIELDS(gameMode, gameModeBranch)
};

struct GetFamousCharacterResponse : Response<0x1015> {
    CommonResponse common;
    std::vector<std::int32_t> characterIdList;
    FIELDS(common, characterIdList)
};

struct GetConventionPartyListRequest : Request<0x1700> {
    String10 playerId;
    FIELDS(playerId)
};

struct GetConventionPartyListResponse : Response<0x1700> {
    CommonResponse common;
    std::int64_t userId = 0;
    String10 playerName;
    std::vector<Party> partyList;
    FIELDS(common, userId, playerName, partyList)
};

struct GetConventionCharacterRequest : Request<0x1701> {
    std::int64_t userId = 0;
    std::uint8_t partyId = 0, partyMemberId = 0;
    FIELDS(userId, partyId, partyMemberId)
};

struct GetConventionCharacterResponse : Response<0x1701> {
    CommonResponse common;
    std::uint8_t partyId = 0, partyMemberId = 0;
    CharacterInfo characterInfo;
    std::vector<EquipmentInfo> equipments;
    FIELDS(common, partyId, partyMemberId, characterInfo, equipments)
};

using ConventionMessages =
    MessageList<GetFamousCharacterRequest, GetFamousCharacterResponse, GetConventionPartyListRequest,
                GetConventionPartyListResponse, GetConventionCharacterRequest, GetConventionCharacterResponse>;
void AddConventionMessages(MessageTable& table);

}
