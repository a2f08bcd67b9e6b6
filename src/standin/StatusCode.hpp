#pragma once

#include "protocol/api/StatusCode.hpp"

namespace StandIn {

using Zephyk::Api::StatusCode;

/// Why the login server refuses a command.
struct LoginStatus {
    static constexpr std::int16_t AUTHORIZATION_FAILURE = 503, NOT_FOUND = 1003, INVALID_PARAMETER = 1004;
};

}
