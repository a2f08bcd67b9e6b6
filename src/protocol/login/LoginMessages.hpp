#pragma once

#include "protocol/api/Users.hpp"

/// The messages between the client and the login server.
namespace Zephyk::Login::Api {

using Quillet::Runtime::ErrorResponse;
using Quillet::Runtime::MessageList;
using Quillet::Runtime::MessageTable;
using Quillet::Runtime::Request;
using Quillet::Runtime::Response;
using Zephyk::Api::EndPoint;
using Zephyk::Api::String10;
using Zephyk::Api::String1200;
using Zephyk::Api::String128;
using Zephyk::Api::String2;
using Zephyk::Api::String256;
using Zephyk::Api::String64;

/// A GUID in its binary form: its first three groups have their bytes in reverse order.
using Guid = std::array<std::uint8_t, 16>;

/// The kind of an account outside the game.
enum class SnsType : std::int32_t { Facebook, Twitter, Google, Hvr };

/// Logs an account in, and asks where its agent server is.
struct RequestLoginRequest : Request<0> {
    Secret<Api::Guid> Guid, Key;
    std::int16_t ApiVersion = 0;
    String2 RegionId, LanguageId;
    FIELDS(Guid, Key, ApiVersion, RegionId, LanguageId)
};

/// The token opens the session with the agent server.
struct RequestLoginResponse : Response<0> {
    std::int64_t Uid = 0;
    EndPoint AgentEndPoint;
    Secret<std::array<std::uint8_t, 16>> Token;
    FIELDS(Uid, AgentEndPoint, Token)
};

struct RequestLoginErrorResponse : ErrorResponse<0> {};

/// Asks for the account that an outside account belongs to.
struct RequestLoginIdWithSnsIdRequest : Request<1> {
    SnsType SnsT{};
    Secret<String1200> Token, TokenSecret;
    FIELDS(SnsT, Token, TokenSecret)
};

struct RequestLoginIdWithSnsIdResponse : Response<1> {
    Secret<Api::Guid> Guid, Key;
    String2 RegionId, LanguageId;
    FIELDS(Guid, Key, RegionId, LanguageId)
};

struct RequestLoginIdWithSnsIdErrorResponse : ErrorResponse<1> {};

/// Asks who the player behind an outside account is.
struct RequestUserInfoWithSnsIdRequest : Request<2> {
    std::uint8_t RomRegion = 0;
    SnsType SnsT{};
    Secret<String1200> Token, TokenSecret;
    FIELDS(RomRegion, SnsT, Token, TokenSecret)
};

struct RequestUserInfoWithSnsIdResponse : Response<2> {
    String10 PlayerId, PlayerName;
    std::int16_t RemainingTime = 0;
    FIELDS(PlayerId, PlayerName, RemainingTime)
};

struct RequestUserInfoWithSnsIdErrorResponse : ErrorResponse<2> {};

/// Gives a new GUID and key to the account that the connection has just looked up.
struct RequestLoginIdRequest : Request<3> {
    Secret<Guid> NewGuid, NewKey;
    FIELDS(NewGuid, NewKey)
};

struct RequestLoginIdResponse : Response<3> {
    std::int64_t Uid = 0;
    String2 RegionId, LanguageId;
    FIELDS(Uid, RegionId, LanguageId)
};

struct RequestLoginIdErrorResponse : ErrorResponse<3> {};

/// Asks who the player behind a platform's game account is. The platform has signed that it is the player's own.
struct RequestUserInfoWithGameCenterIdRequest : Request<4> {
    std::uint8_t RomRegion = 0;
    Secret<String64> GameCenterId;
    String128 BundleId;
    String256 PublicKeyUrl;
    Secret<std::array<std::uint8_t, 256>> Signature;
    Secret<std::array<std::uint8_t, 4>> Salt;
    std::int64_t SignTimestamp = 0;
    FIELDS(RomRegion, GameCenterId, BundleId, PublicKeyUrl, Signature, Salt, SignTimestamp)
};

struct RequestUserInfoWithGameCenterIdResponse : Response<4> {
    String10 PlayerId, PlayerName;
    std::int16_t RemainingTime = 0;
    FIELDS(PlayerId, PlayerName, RemainingTime)
};

struct RequestUserInfoWithGameCenterIdErrorResponse : ErrorResponse<4> {};

using AllLoginMessages =
    MessageList<RequestLoginRequest, RequestLoginResponse, RequestLoginErrorResponse, RequestLoginIdWithSnsIdRequest,
                RequestLoginIdWithSnsIdResponse, RequestLoginIdWithSnsIdErrorResponse, RequestUserInfoWithSnsIdRequest,
                RequestUserInfoWithSnsIdResponse, RequestUserInfoWithSnsIdErrorResponse, RequestLoginIdRequest,
                RequestLoginIdResponse, RequestLoginIdErrorResponse, RequestUserInfoWithGameCenterIdRequest,
                RequestUserInfoWithGameCenterIdResponse, RequestUserInfoWithGameCenterIdErrorResponse>;

/// Every message between the client and the login server.
const MessageTable& LoginMessages();

}
