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

    /// Both requests that tell of the device have these fields.
    template <class Request>
    static Request Describe() {
        Request request;
        request.romType = kRomType;
        request.platformId = kPlatformCode;
        request.platformUserId = GetPlatformUserId();
        request.countryCode = GetCountryCode();
        request.currencyCode = GetCurrencyCode();
        request.adId = GetAdvertisingId();
        return request;
    }

    /// A GUID as messages carry it: its first three groups have their bytes in reverse order. Nothing for any other
    /// text.
    static std::optional<std::array<std::uint8_t, 16>> GuidBytes(const std::string& text);
    static std::string GuidText(const std::array<std::uint8_t, 16>& bytes);
    /// One that nobody can guess.
    static std::array<std::uint8_t, 16> NewGuid();
};
