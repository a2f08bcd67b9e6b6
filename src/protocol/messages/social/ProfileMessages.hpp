/*
 * Declares the calls that change or read the player's avatar, name, battle style, assist phrase
 * and honor. The calls that change something send the new value and get a CommonOnlyResponse, so
 * the stored value isn't echoed in a field declared here. Only the avatar and the battle style
 * have a matching call here to read them back.
 */
#pragma once

#include "protocol/api/Characters.hpp"
#include "protocol/api/Message.hpp"

namespace Zephyk::Api {

// What other players see of this one.

struct UpdateAvatarRequest : Request<0x1105> {
    // Sends a whole AvatarStatus, the same type that GetAvatarResponse returns. A caller that
    // changes one part should start from a fetched status, or the rest goes out with default
    // values.
    AvatarStatus avatarStatus;
    FIELDS(avatarStatus)
};

struct UpdateAvatarResponse : CommonOnlyResponse<0x1105> {};

struct UpdateUserNameRequest : Request<0x1106> {
    String10 playerName;
    FIELDS(playerName)
};

struct UpdateUserNameResponse : CommonOnlyResponse<0x1106> {};

struct GetAvatarRequest : Request<0x1107> {};

struct GetAvatarResponse : Response<0x1107> {
    CommonResponse common;
    AvatarStatus avatarStatus;
    FIELDS(common, avatarStatus)
};

struct SetAvatarBattleStyleRequest : Request<0x110F> {
    // The style is set per character, so reading it back with GetAvatarBattleStyleRequest needs
    // the same characterId.
    std::int32_t characterId = 0, battleStyle = 0;
    FIELDS(characterId, battleStyle)
};

struct SetAvatarBattleStyleResponse : CommonOnlyResponse<0x110F> {};

struct GetAvatarBattleStyleRequest : Request<0x1110> {
    std::int32_t characterId = 0;
    FIELDS(characterId)
};

struct GetAvatarBattleStyleResponse : Response<0x1110> {
    CommonResponse common;
    std::int32_t battleStyle = 0;
    FIELDS(common, battleStyle)
};

struct SetAssistPhraseRequest : Request<0x1114> {
    std::int32_t assistPhraseId = 0;
    FIELDS(assistPhraseId)
};

struct SetAssistPhraseResponse : CommonOnlyResponse<0x1114> {};

struct SetHonorRequest : Request<0x1116> {
    std::int32_t honorId = 0;
    FIELDS(honorId)
};

struct SetHonorResponse : CommonOnlyResponse<0x1116> {};

using ProfileMessages =
    MessageList<UpdateAvatarRequest, UpdateAvatarResponse, UpdateUserNameRequest, UpdateUserNameResponse,
                GetAvatarRequest, GetAvatarResponse, SetAvatarBattleStyleRequest, SetAvatarBattleStyleResponse,
                GetAvatarBattleStyleRequest, GetAvatarBattleStyleResponse, SetAssistPhraseRequest,
                SetAssistPhraseResponse, SetHonorRequest, SetHonorResponse>;
// Adds what ProfileMessages lists; a pair missing there is not added.
void AddProfileMessages(MessageTable& table);

}
