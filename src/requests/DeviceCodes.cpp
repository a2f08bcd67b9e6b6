#include "requests/DeviceCodes.hpp"

#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "engine/Application.hpp"
#include "engine/device/Device.hpp"
#include "engine/records/Cipher.hpp"
#include "engine/text/Ascii.hpp"

#include <algorithm>

std::string DeviceCodes::GetPlatformUserId() {
    return Application::Current().GetDevice().id;
}

std::string DeviceCodes::GetCountryCode() {
    const std::string& culture = Application::Current().GetDevice().culture; // "ja-JP", but also "es-419", "zh-Hant-TW"
    const std::size_t hyphen = culture.rfind('-');
    return hyphen != culture.npos && culture.size() == hyphen + 3 ? culture.substr(hyphen + 1) : "";
}

std::string DeviceCodes::GetCurrencyCode() {
    return Application::Current().GetDevice().currency;
}

std::string DeviceCodes::GetAdvertisingId() {
    return Application::Current().GetDevice().advertisingId;
}

std::string DeviceCodes::GetRegionCode() {
    const std::string& region = Saves().userData.Region();
    return region.empty() ? "JP" : region;
}

namespace {

/// Between the order of the text and that of messages.
std::array<std::uint8_t, 16> Reordered(std::array<std::uint8_t, 16> bytes) {
    std::reverse(bytes.begin(), bytes.begin() + 4);
    std::reverse(bytes.begin() + 4, bytes.begin() + 6);
    std::reverse(bytes.begin() + 6, bytes.begin() + 8);
    return bytes;
}

}

std::optional<std::array<std::uint8_t, 16>> DeviceCodes::GuidBytes(const std::string& text) {
    std::string digits = text;
    std::erase(digits, '-');
    std::array<std::uint8_t, 16> bytes{};
    const std::optional<std::string> read = FromHex(digits);
    if (!read || read->size() != bytes.size())
        return std::nullopt;
    std::ranges::copy(*read, bytes.begin());
    return Reordered(bytes);
}

std::string DeviceCodes::GuidText(const std::array<std::uint8_t, 16>& bytes) {
    const std::array<std::uint8_t, 16> ordered = Reordered(bytes);
    std::string text = ToLower(ToHex(std::string(ordered.begin(), ordered.end())));
    for (const std::size_t hyphen : {8, 13, 18, 23})
        text.insert(hyphen, "-");
    return text;
}

std::array<std::uint8_t, 16> DeviceCodes::NewGuid() {
    std::array<std::uint8_t, 16> bytes{};
    std::ranges::copy(RandomBytes(bytes.size()), bytes.begin());
    return bytes;
}
