#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>

/// What the servers are told of this device and its player. What the device can't say is sent as an empty text.
struct DeviceCodes {
    static constexpr std::uint8_t kPlatformCode = 1, kRomType = 1;

    static std::string GetPlatformUserId();
    static std::string GetCountryCode();
    static std::string GetCurrencyCode();
    static std::string GetAdvertisingId();
    /// Where the player said to live; "JP" until then.
    static std::string GetRegionCode();

    /// A GUID as messages carry it: its first three groups have their bytes in reverse order. Nothing for any other
    /// text.
    static std::optional<std::array<std::uint8_t, 16>> GuidBytes(const std::string& text);
};
