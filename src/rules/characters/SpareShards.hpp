#pragma once

#include <cstdint>
#include <vector>

/// What characters of the last rank have left over. The server takes it for medals, one each, while there is room.
struct SpareShards {
    std::vector<std::int32_t> characters; // who have some, up to the one that fills the room
    std::int64_t count = 0;               // for which there is room
    bool isLimited = false;               // the room is full then

    /// The player's, now.
    static SpareShards Find();
};
