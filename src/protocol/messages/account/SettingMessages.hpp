/*
 * Pairs a request struct with its response struct by giving both the same id as template argument,
 * so GetOptionsRequest and GetOptionsResponse meet at 0x1003. Structs with members name them in
 * FIELDS in the order of declaration, and a new member has to be entered there as well.
 * SettingMessages gathers both halves of the pairs, and AddSettingMessages hands that list to a
 * MessageTable. A struct that is missing from the list does not reach the table by this route.
 */
#pragma once

#include "protocol/api/Items.hpp"
#include "protocol/api/Message.hpp"

namespace Zephyk::Api {

// Versions, options, and the small key/value store that the server keeps for each player.

/// The player's options that the server keeps.
struct UserSetting {
    // Holds 0 to 255. UserSetting is used in both SetOptionsRequest and GetOptionsResponse, so a
    // change here alters both messages.
    std::uint8_t languageId = 0;
    FIELDS(languageId)
};

/// An entry of the key/value store.
struct KvsEntry {
    // Uses the same two types as SetValueRequest, so that an entry that was read can be written
    // back without conversion.
    String30 keyname;
    String100 value;
    FIELDS(keyname, value)
};

struct GetVersionRequest : Request<0x1001> {};

struct GetVersionResponse : Response<0x1001> {
    CommonResponse common;
    std::int32_t masterCdnVersion = 0, assetVersion = 0, androidRomVersion = 0, iosRomVersion = 0;
    FIELDS(common, masterCdnVersion, assetVersion, androidRomVersion, iosRomVersion)
};

struct SetOptionsRequest : Request<0x1002> {
    // Carries the whole struct, so a member that the caller leaves alone goes out as its default,
    // not as "unchanged".
    UserSetting userSetting;
    FIELDS(userSetting)
};

struct SetOptionsResponse : CommonOnlyResponse<0x1002> {};

struct GetOptionsRequest : Request<0x1003> {};

struct GetOptionsResponse : Response<0x1003> {
    CommonResponse common;
    UserSetting userSetting;
    FIELDS(common, userSetting)
};

struct GetValueRequest : Request<0x100D> {
    // Several keys fit in one request, while SetValueRequest takes one pair, so storing three
    // entries takes three requests.
    std::vector<String30> keys;
    FIELDS(keys)
};

struct GetValueResponse : Response<0x100D> {
    CommonResponse common;
    // Entries carry their own keyname, so match them by key and not by their position in the
    // request.
    std::vector<KvsEntry> entryList;
    FIELDS(common, entryList)
};

struct SetValueRequest : Request<0x100E> {
    String30 keyname;
    String100 value;
    FIELDS(keyname, value)
};

struct SetValueResponse : CommonOnlyResponse<0x100E> {};

struct SetNextLoginBonusItemRequest : Request<0x1012> {
    std::vector<Item> nextLoginBonusItemList;
    std::int64_t nonce = 0;
    FIELDS(nextLoginBonusItemList, nonce)
};

struct SetNextLoginBonusItemResponse : CommonOnlyResponse<0x1012> {};

struct GetCustomMessageRequest : Request<0x1016> {
    std::int32_t customMessageId = 0;
    FIELDS(customMessageId)
};

struct GetCustomMessageResponse : Response<0x1016> {
    CommonResponse common;
    String1000 message;
    FIELDS(common, message)
};

struct SellItemRequest : Request<0x101A> {
    std::uint8_t itemType = 0;
    std::int32_t itemId = 0, itemNum = 0;
    std::int64_t nonce = 0;
    FIELDS(itemType, itemId, itemNum, nonce)
};

struct SellItemResponse : Response<0x101A> {
    CommonResponse common;
    UserItemWT item;
    // Amounts have 64 bits and can pass 2147483647, so do not store them in the 32-bit type that
    // itemNum uses.
    std::int64_t currentZeny = 0, beforeZeny = 0, totalZeny = 0;
    FIELDS(common, item, currentZeny, beforeZeny, totalZeny)
};

struct GetLatestAttentionVersionRequest : Request<0x1021> {};

struct GetLatestAttentionVersionResponse : Response<0x1021> {
    CommonResponse common;
    std::int64_t gashaVersion = 0, tradingVersion = 0, shopItemVersion = 0, shopPackageVersion = 0;
    std::uint8_t isTradingUnreshuffled = 0;
    FIELDS(common, gashaVersion, tradingVersion, shopItemVersion, shopPackageVersion, isTradingUnreshuffled)
};

using SettingMessages =
    MessageList<GetVersionRequest, GetVersionResponse, SetOptionsRequest, SetOptionsResponse, GetOptionsRequest,
                GetOptionsResponse, GetValueRequest, GetValueResponse, SetValueRequest, SetValueResponse,
                SetNextLoginBonusItemRequest, SetNextLoginBonusItemResponse, GetCustomMessageRequest,
                GetCustomMessageResponse, SellItemRequest, SellItemResponse, GetLatestAttentionVersionRequest,
                GetLatestAttentionVersionResponse>;
void AddSettingMessages(MessageTable& table);

}
