#pragma once

#include "protocol/api/Message.hpp"

namespace Zephyk::Api {

// The account: creating it, logging in, its links to other services.

/// The kind of an account outside the game.
enum class SnsType : std::int32_t { Facebook, Twitter, Google, Hvr };

/// All outside accounts of a player: a set of the first four, or the last one alone.
enum class SnsListType : std::int32_t {
    None = 0,
    Facebook = 1,
    Twitter = 2,
    FacebookTwitter = 3,
    Google = 4,
    FacebookGoogle = 5,
    TwitterGoogle = 6,
    FacebookTwitterGoogle = 7,
    GameCenter = 8,
    FacebookGameCenter = 9,
    TwitterGameCenter = 10,
    FacebookTwitterGameCenter = 11,
    GoogleGameCenter = 12,
    FacebookGoogleGameCenter = 13,
    TwitterGoogleGameCenter = 14,
    FacebookTwitterGoogleGameCenter = 15,
    Hvr = 16
};

struct CreateUserRequest : Request<0x1000> {
    std::uint8_t romType = 0, platformId = 0;
    Secret<String50> platformUserId;
    String2 countryCode;
    String3 currencyCode;
    Secret<String50> adId;
    FIELDS(romType, platformId, platformUserId, countryCode, currencyCode, adId)
};

struct CreateUserResponse : CommonOnlyResponse<0x1000> {};

struct GetUserCodeRequest : Request<0x1014> {};

struct GetUserCodeResponse : Response<0x1014> {
    CommonResponse common;
    String10 playerId, friendCode;
    FIELDS(common, playerId, friendCode)
};

struct LoginUserRequest : Request<0x1017> {
    std::uint8_t romType = 0, platformId = 0;
    Secret<String50> platformUserId;
    String2 countryCode;
    String3 currencyCode;
    Secret<String50> adId;
    FIELDS(romType, platformId, platformUserId, countryCode, currencyCode, adId)
};

struct LoginUserResponse : Response<0x1017> {
    CommonResponse common;
    std::uint8_t status = 0;
    std::int64_t reservedValue = 0;
    std::vector<std::uint8_t> reservedBytes;
    FIELDS(common, status, reservedValue, reservedBytes)
};

struct GetRefundMessageRequest : Request<0x1028> {
    std::uint8_t page = 0;
    std::int32_t langId = 0;
    FIELDS(page, langId)
};

struct GetRefundMessageResponse : Response<0x1028> {
    CommonResponse common;
    std::uint8_t page = 0, lastPage = 0;
    String1500 message;
    FIELDS(common, page, lastPage, message)
};

struct RegisterSnsIdRequest : Request<0xB001> {
    std::uint8_t romRegion = 0;
    SnsType snsT{};
    Secret<String1200> token, tokenSecret;
    FIELDS(romRegion, snsT, token, tokenSecret)
};

struct RegisterSnsIdResponse : Response<0xB001> {};

struct RegisterGameCenterIdRequest : Request<0xB002> {
    std::uint8_t romRegion = 0;
    Secret<String64> gameCenterId;
    String128 bundleId;
    String256 publicKeyUrl;
    Secret<std::array<std::uint8_t, 256>> signature;
    Secret<std::array<std::uint8_t, 4>> salt;
    std::int64_t signTimestamp = 0;
    FIELDS(romRegion, gameCenterId, bundleId, publicKeyUrl, signature, salt, signTimestamp)
};

struct RegisterGameCenterIdResponse : Response<0xB002> {};

struct UnregisterSnsIdRequest : Request<0xB003> {
    SnsType snsT{};
    FIELDS(snsT)
};

struct UnregisterSnsIdResponse : Response<0xB003> {};

struct UnregisterGameCenterIdRequest : Request<0xB004> {};
struct UnregisterGameCenterIdResponse : Response<0xB004> {};

struct GetSnsListRequest : Request<0xB005> {};

struct GetSnsListResponse : Response<0xB005> {
    SnsListType snsListType{};
    FIELDS(snsListType)
};

struct RegisterHvrIdRequest : Request<0xB006> {
    std::uint8_t romRegion = 0;
    Secret<String1200> code;
    FIELDS(romRegion, code)
};

struct RegisterHvrIdResponse : Response<0xB006> {};

struct UnregisterHvrIdRequest : Request<0xB007> {
    std::uint8_t romRegion = 0;
    Secret<String1200> code;
    FIELDS(romRegion, code)
};

struct UnregisterHvrIdResponse : Response<0xB007> {};

using AccountMessages =
    MessageList<CreateUserRequest, CreateUserResponse, GetUserCodeRequest, GetUserCodeResponse, LoginUserRequest,
                LoginUserResponse, GetRefundMessageRequest, GetRefundMessageResponse, RegisterSnsIdRequest,
                RegisterSnsIdResponse, RegisterGameCenterIdRequest, RegisterGameCenterIdResponse,
                UnregisterSnsIdRequest, UnregisterSnsIdResponse, UnregisterGameCenterIdRequest,
                UnregisterGameCenterIdResponse, GetSnsListRequest, GetSnsListResponse, RegisterHvrIdRequest,
                RegisterHvrIdResponse, UnregisterHvrIdRequest, UnregisterHvrIdResponse>;
void AddAccountMessages(MessageTable& table);

}
