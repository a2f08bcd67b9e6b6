/*
 * Changes parties and opens the panels and boards of characters. The two party requests carry no
 * nonce and get only the common part back, while the two unlock requests carry one and are
 * answered with balances and items. PartyMessages lists the pairs for AddPartyMessages.
 */
#pragma once

#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"
#include "protocol/api/Parties.hpp"

namespace Zephyk::Api {

// Parties and boost boards.

struct UpdatePartyInfoRequest : Request<0x1301> {
    // Sends the party as a whole, so fill in the members that did not change as well.
    PartyInfo partyInfo;
    FIELDS(partyInfo)
};

struct UpdatePartyInfoResponse : CommonOnlyResponse<0x1301> {};

struct UnlockBoostPanelRequest : Request<0x1303> {
    std::int32_t characterId = 0, classId = 0;
    // Opens several panels in one request, but for a single character and class.
    std::vector<std::int32_t> panelIdList;
    std::int64_t nonce = 0;
    FIELDS(characterId, classId, panelIdList, nonce)
};

struct UnlockBoostPanelResponse : Response<0x1303> {
    CommonResponse common;
    std::int64_t currentZeny = 0, currentVzpt = 0;
    std::vector<UserItemWT> items;
    FIELDS(common, currentZeny, currentVzpt, items)
};

struct UnlockBoostBoardRequest : Request<0x1304> {
    std::int32_t characterId = 0, boardId = 0;
    std::int64_t nonce = 0;
    FIELDS(characterId, boardId, nonce)
};

struct UnlockBoostBoardResponse : Response<0x1304> {
    CommonResponse common;
    std::int64_t currentZeny = 0, currentVzpt = 0;
    std::vector<UserItemWT> items;
    FIELDS(common, currentZeny, currentVzpt, items)
};

struct UpdateMainPartyRequest : Request<0x1305> {
    std::int32_t partyId = 0;
    FIELDS(partyId)
};

struct UpdateMainPartyResponse : CommonOnlyResponse<0x1305> {};

using PartyMessages =
    MessageList<UpdatePartyInfoRequest, UpdatePartyInfoResponse, UnlockBoostPanelRequest, UnlockBoostPanelResponse,
                UnlockBoostBoardRequest, UnlockBoostBoardResponse, UpdateMainPartyRequest, UpdateMainPartyResponse>;
void AddPartyMessages(MessageTable& table);

}
