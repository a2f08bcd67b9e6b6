#include "figures/Look.hpp"

#include "engine/records/FileRecords.hpp"
#include "figures/Weapon.hpp"

#include <algorithm>
#include <charconv>
#include <stdexcept>
#include <vector>

namespace {

/// What of a sheet is read here.
struct DrawnSheet {
    Look look;
    FIELDS(look)
};

struct Words {
    const char* field;
    std::string Look::* word;
    std::vector<std::string> known;
};

std::vector<std::string> WeaponNames() {
    std::vector<std::string> names;
    for (const Weapon& weapon : Weapon::All())
        names.emplace_back(weapon.name);
    return names;
}

const std::vector<Words> WORDS{
    {"hairStyle", &Look::hairStyle, {"short", "bob", "long", "tail", "twin", "bun", "spiky", "crest"}},
    {"outfit", &Look::outfit, {"tunic", "coat", "robe", "armour"}},
    {"weapon", &Look::weapon, WeaponNames()},
    {"extra", &Look::extra, {"", "band", "cape", "scarf", "halo", "horns", "ears", "glasses"}},
    {"back", &Look::back, {"", "bow", "straps", "buttons", "star", "sun", "compass", "diamond", "flake"}},
    {"build", &Look::build, {"", "slight", "mighty", "stout"}},
    {"face", &Look::face, {"soft", "round", "broad", "lean"}},
    {"eyeForm", &Look::eyeForm, {"open", "round", "keen", "calm", "merry"}},
    {"mouth", &Look::mouth, {"smile", "grin", "smirk", "calm", "fang"}},
    {"fringe", &Look::fringe, {"loose", "swept", "parted", "even", "up"}},
    {"beard", &Look::beard, {"", "full", "moustache", "goatee", "stubble"}},
    {"mark", &Look::mark, {"", "freckles", "scar", "paint", "mole"}},
    {"hold", &Look::hold, {"upright", "shoulder", "both"}}};

void ExpectKnownWords(const Look& look, const std::string& sheet) {
    for (const auto& [field, word, known] : WORDS)
        if (std::ranges::count(known, look.*word) == 0)
            throw std::runtime_error(sheet + ": no " + field + " is called \"" + look.*word + '"');
}

/// The colours of mist, as light and dark as they were, with a little of their own left.
Color Misty(Color color, float own) {
    constexpr Color DEEP{0.15f, 0.20f, 0.47f, 1}, PALE{0.62f, 0.86f, 0.98f, 1};
    return Mix(Mix(DEEP, PALE, color.r * 0.3f + color.g * 0.59f + color.b * 0.11f), color, own);
}

void Stray(Look& look) {
    look.isStray = true;
    for (WrittenColor* const color : {&look.hair, &look.cloth, &look.second, &look.metal, &look.dark})
        static_cast<Color&>(*color) = Misty(*color, 0.15f);
    for (Color* const color : {&look.wood, &look.steel})
        *color = Misty(*color, 0.15f);
    static_cast<Color&>(look.skin) = Mix(Misty(look.skin, 0), Color{0.46f, 0.66f, 0.88f, 1}, 0.7f);
    static_cast<Color&>(look.eyes) = {0.70f, 1, 0.96f, 1};
}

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

bool Look::IsBroad() const {
    return face == "broad" || wide > 1.1f;
}

float Look::Girth() const {
    return (IsBroad() ? 122.0f / 98 : 1.0f) * (0.4f + 0.6f * wide);
}

Color Look::Sleeve() const {
    return outfit == "armour" ? dark : outfit == "tunic" ? second : cloth;
}

Color Look::Cuff() const {
    return outfit == "armour" ? metal : outfit == "robe" ? cloth : dark;
}

Color Look::Trousers() const {
    return outfit == "tunic" ? Color(dark) : Mix(dark, second, 0.35f);
}

Color Look::Hem() const {
    return outfit == "armour" ? metal : second;
}

Color Look::WithinEars() const {
    return Mix(second, isStray ? Color(eyes) : Color{1, 0.55f, 0.6f, 1}, 0.45f);
}

std::string Look::SheetOf(const std::string& assetName) {
    const std::string stray = StrayOf("");
    return "characters/" + assetName.substr(assetName.starts_with(stray) ? stray.size() : 0) + ".json";
}

Look Look::Read(const Content& content, const std::string& assetName) {
    Look look = FromFile<DrawnSheet>(content, SheetOf(assetName)).look;
    ExpectKnownWords(look, SheetOf(assetName));
    if (assetName.starts_with(StrayOf("")))
        Stray(look);
    return look;
}
