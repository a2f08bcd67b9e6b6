#pragma once

#include <cstdint>

namespace Quillet::Runtime::ServerCommon {

/// The command that this one cancels, 0 for most. Once the server has confirmed that, it has nothing more to say about
/// the requests that were sent before.
std::uint16_t CanceledBy(std::uint16_t command);

}
