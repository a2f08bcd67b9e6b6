#pragma once

#include "engine/core/Routine.hpp"
#include "protocol/login/LoginMessages.hpp"

/// The way to the agent server: the login server knows the account and names the agent server, which is greeted with a
/// token from there and learns of the device. At its end the player is logged in on `API`, or that connection is
/// closed. It is made shared: whoever walks it keeps it.
class LoginRoad : public std::enable_shared_from_this<LoginRoad> {
public:
    using Guid = Zephyk::Login::Api::Guid;

    /// Where the road ended, as the player is told. Those with room get the server's status added.
    enum Failure : std::int32_t {
        PreconditionFailed = 990412, // the login server's host is unknown
        GatewayTimeout = 990504,     // the login server can't be reached
        BadRequest = 990400,         // there is no account on this device
        ServiceUnavailable = 990503, // the login server didn't answer
        ErrorResponse = 900000,
        GatewayTimeoutAtAppServer = 980504, // the agent server can't be reached
        HelloNoneResponse = 890001,
        HelloErrorResponse = 800000,
        LoginUserNoneResponse = 790001,
        LoginUserErrorResponse = 700000
    };

    /// As the player of this device.
    LoginRoad();
    /// With these credentials. Without a name it ends at once.
    LoginRoad(const std::optional<Guid>& guid, const Guid& key) : guid(guid), key(key) {}

    Routine Walk();

    /// 0 when the player is logged in.
    std::int32_t Error() const { return error; }
    std::int64_t Uid() const { return uid; }

private:
    Routine LogIn();
    Routine ConnectToAgent();
    Routine SayHello();
    Routine TellOfDevice();

    const std::optional<Guid> guid;
    const Guid key;
    bool usesV6 = false;
    Zephyk::Login::Api::RequestLoginResponse session;
    std::int64_t uid = 0;
    std::int32_t error = 0;
};
