#pragma once

#include "engine/records/Records.hpp"

#include <string>

/// Where a client finds the servers of this machine.
struct ServerAddresses {
    std::string data;
    std::int32_t loginPort = 0;
    FIELDS(data, loginPort)

    /// The running game plays on them.
    void Use() const;
};
