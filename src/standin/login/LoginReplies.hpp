#pragma once

#include "standin/Replies.hpp"

namespace StandIn {

/// Everything that the login server answers.
const Replies& LoginReplies();

}
