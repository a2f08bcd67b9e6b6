#pragma once

#include <cstdint>

namespace StandIn {

class World;

/// The servers were away since then: whatever players have paid for by time gets that back.
void GoOnAfterOutage(World& world, std::int64_t since);

}
