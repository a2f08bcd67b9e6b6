#pragma once

#include <cstdint>

namespace StandIn {

/// Thrown by whoever handles a command: nothing was done, and the reply says why.
struct Refusal {
    std::int16_t status;
};

}
