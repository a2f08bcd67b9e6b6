#pragma once

#include "engine/math/Fields.hpp"

#include <cstdint>
#include <string>

// What two clients tell each other about the link itself.

enum class LinkMessage : std::uint8_t {
    Check,
    Response,
    Ping,
    PingSucceeded,
    PingSucceededResponse,
    Version,
    VersionResult,
    SuspendCheck,
    Leave // for good: else the other client would wait for a sign of life
};

/// Only clients that compute the same can fight each other.
struct VersionCheckMessage {
    std::string binary;
    std::int32_t assetBundle = 0, master = 0;
    FIELDS(binary, assetBundle, master)
    bool operator==(const VersionCheckMessage&) const = default;
};

/// Asks the other client whether it still hears this one, and tells it so.
struct SuspendCheckMessage {
    bool isResponse = false;
    std::int32_t key = 0;
    FIELDS(isResponse, key)
};
