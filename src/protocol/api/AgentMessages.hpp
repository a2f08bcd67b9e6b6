#pragma once

#include "protocol/api/Message.hpp"

namespace Zephyk::Api {

/// Every message between the client and the agent server.
const MessageTable& AgentMessages();

}
