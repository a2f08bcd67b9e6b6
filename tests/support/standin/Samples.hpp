#pragma once

#include "protocol/runtime/ByteString.hpp"

#include <cstdint>

/// A request to the agent server, about things that a new player has.
Quillet::Runtime::ByteString SampleOf(std::uint16_t command);
