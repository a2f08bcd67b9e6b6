#include "figures/Look.hpp"

#include "engine/records/Records.hpp"

#include <charconv>
#include <stdexcept>

namespace {

/// What of a sheet is read here.
struct DrawnSheet {
    Look look;
    FIELDS(look)
};

}

void WrittenColor::FromJson(const Json& json) {
    const auto* const text = json.As<std::string>();
    unsigned value = 0;
    if (!text || text->size() != 6 ||
        std::from_chars(text->data(), text->data() + text->size(), value, 16).ptr != text->data() + text->size())
        throw std::runtime_error("a colour has six digits, such as f6cdae");
    const auto channel = [&](unsigned shift) { return static_cast<float>(value >> shift & 255) / 255; };
    r = channel(16), g = channel(8), b = channel(0), a = 1;
}

Look Look::Read(const Content& content, const std::string& assetName) {
    return FromJsonText<DrawnSheet>(content.Read("characters/" + assetName + ".json")).look;
}
