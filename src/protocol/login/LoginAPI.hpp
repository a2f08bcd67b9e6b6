#pragma once

#include "protocol/connection/ServerFacade.hpp"
#include "protocol/login/LoginMessages.hpp"

namespace Zephyk::Login::Api {

/// The result of a failed request.
enum class LoginResultStatus : std::int16_t {
    Success = 0,
    NoRoom = 401,
    APIVersionUnmatched = 501,
    DataIndexUnmatched = 502,
    AuthorizationFailure = 503,
    RegionUnmatched = 901,
    LanguageUnmatched = 902,
    StillLogin = 903,
    ConnectionRefused = 909,
    InternalServerError = 1001,
    AlreadyExists = 1002,
    NotFound = 1003,
    InvalidParameter = 1004,
    TimeOut = 1005,
    InvalidRequest = 1006
};

/// The login server, which knows the account and names the agent server. Each operation takes the fields of its request
/// in their order, then a callback for the response and one for the failure.
class LoginAPI : public Quillet::Runtime::ServerCommon::ServerFacade<LoginAPI> {
public:
    static const MessageTable& Messages() { return LoginMessages(); }

    static constexpr Operation<RequestLoginRequest, RequestLoginResponse, RequestLoginErrorResponse> RequestLogin{};
    static constexpr Operation<RequestLoginIdWithSnsIdRequest, RequestLoginIdWithSnsIdResponse,
                               RequestLoginIdWithSnsIdErrorResponse>
        RequestLoginIdWithSnsId{};
    static constexpr Operation<RequestUserInfoWithSnsIdRequest, RequestUserInfoWithSnsIdResponse,
                               RequestUserInfoWithSnsIdErrorResponse>
        RequestUserInfoWithSnsId{};
    static constexpr Operation<RequestLoginIdRequest, RequestLoginIdResponse, RequestLoginIdErrorResponse>
        RequestLoginId{};
    static constexpr Operation<RequestUserInfoWithGameCenterIdRequest, RequestUserInfoWithGameCenterIdResponse,
                               RequestUserInfoWithGameCenterIdErrorResponse>
        RequestUserInfoWithGameCenterId{};
};

}
