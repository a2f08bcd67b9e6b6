#pragma once

#include <cstdint>

namespace Mirror {

/// The player's parties and the one in use.
class Party {
public:
    std::int32_t activePartyIndex = 0;
};

}
