#pragma once

#include "engine/core/Routine.hpp"
#include "protocol/login/LoginMessages.hpp"

#include <memory>

// What the operations that move an account to this device take and tell. Players see failures by command and status.

namespace Zephyk::Api {

/// The outside account that the player has linked to the one he looks for.
struct PreviewTakeOverUserStatusRequest {
    static constexpr std::int32_t kSnsTypeGameCenter = 99;

    std::int32_t snsT = 0; // of SnsType, or the one above
    std::string token, tokenSecret;

    // Of a platform's game account, which the platform has signed. Its id and the app's are the token and its secret.
    std::string publicKeyUrl;
    std::array<std::uint8_t, 256> signature{};
    std::array<std::uint8_t, 4> salt{};
    std::int64_t signTimestamp = 0;

    bool IsGameCenter() const { return snsT == kSnsTypeGameCenter; }
};

// Until a server answers, both say that none has: whatever breaks off on the way is no success.

/// The account that was found.
struct PreviewTakeOverUserStatusResponse {
    static constexpr std::int16_t kCmdId = 9901, kCmdIdInnerAPINoneResponse = 9902;
    static constexpr std::int16_t kResultStatusLoginErrorCodePreconditionFailed = 10412,
                                  kResultStatusLoginErrorCodeGatewayTimeout = 10504;

    std::int16_t cmdId = kCmdIdInnerAPINoneResponse, resultStatus = Login::Api::RequestUserInfoWithSnsIdRequest::CmdId;
    std::string PlayerID, PlayerName;
    std::int16_t RemainingTime = 0; // until it may move; 0 when it may now
};

/// How this device logs in from now on.
struct GetTakeOverUserStatusResponse {
    static constexpr std::int16_t kCmdId = 9903, kCmdIdInnerAPINoneResponse = 9904;
    static constexpr std::int16_t kResultStatusLoginErrorCodeServiceUnavailable = 20503;

    std::int16_t cmdId = kCmdIdInnerAPINoneResponse, resultStatus = Login::Api::RequestLoginIdRequest::CmdId;
    Login::Api::Guid LoginGuid{}, LoginKey{};
    std::int64_t UserId = 0;
    std::string RegionId, LanguageId;

    /// The server may have moved the account: nobody knows.
    bool IsLost() const { return cmdId == kCmdIdInnerAPINoneResponse; }
};

}

struct TakeOver {
    /// Asks the servers whether they have moved the account with this player id, after the reply was lost. The result
    /// stays lost when they don't answer.
    static Routine AskAgain(std::shared_ptr<Zephyk::Api::GetTakeOverUserStatusResponse> result, std::string playerId);
};
