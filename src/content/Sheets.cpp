#include "content/Sheets.hpp"

#include "engine/format/Format.hpp"
#include "engine/records/FileRecords.hpp"

#include <algorithm>
#include <set>
#include <stdexcept>

namespace {

/// The short name of "chr_0013_mina", and its number.
std::pair<std::string, std::int32_t> SplitAsset(const std::string& asset) {
    constexpr std::size_t NUMBER = 4, NAME = 9;
    if (asset.size() <= NAME)
        throw std::runtime_error("a character is named as chr_0013_mina, not " + asset);
    return {asset.substr(NAME), std::stoi(asset.substr(NUMBER))};
}

struct WrittenPlace {
    std::int32_t area = 0;
    std::vector<std::array<std::int32_t, 2>> levels;
    std::vector<Columns> battles;
    FIELDS(area, levels, battles)
};

void ExpectOwnNumbers(const PlaceSheet& area) {
    std::set<std::int32_t> numbers;
    for (const BattleSheet& battle : area.battles)
        if (battle.number < 1 || !numbers.insert(battle.number).second)
            throw std::runtime_error(Format("each battle of area {0} needs a number of its own", {area.area}));
}

}

void Columns::FromJson(const Json& json) {
    const auto* const object = json.As<JsonObject>();
    if (!object)
        throw std::runtime_error("columns have names");
    for (std::size_t i = 0; i < object->Names().size(); i++)
        Set(object->Names()[i], object->Values()[i]);
}

Columns& Columns::Set(const std::string& column, Json value) {
    if (Json* const found = values.Find(column))
        *found = std::move(value);
    else
        values.Add(column, std::move(value));
    return *this;
}

Balance Balance::Read(const Content& content) {
    return FromFile<Balance>(content, "balance.json");
}

std::map<std::string, CharacterSheet> CharacterSheet::ReadAll(const Content& content) {
    std::map<std::string, CharacterSheet> cast;
    for (const std::string& asset : content.NamesIn("characters")) {
        const auto [name, id] = SplitAsset(asset);
        CharacterSheet& sheet = cast[name] = FromFile<CharacterSheet>(content, "characters/" + asset + ".json");
        sheet.asset = asset;
        sheet.id = id;
    }
    return cast;
}

void PlaceSheet::FromJson(const Json& json) {
    WrittenPlace place;
    BattleSheet shared;
    JsonReader().Read(json, place);
    JsonReader().Read(json, shared);
    area = place.area;
    levels = place.levels;
    for (const Columns& own : place.battles)
        Within("battle " + std::to_string(battles.size() + 1) + " from the top",
               [&] { JsonReader().Read(Json(own.values), battles.emplace_back(shared)); });
    if (area > 0)
        ExpectOwnNumbers(*this);
}

std::int32_t PlaceSheet::IdOf(const BattleSheet& battle, std::int32_t difficulty) const {
    return area == 0 ? battle.id : 10000000 + 100000 * area + 100 * (battle.number + 3) + difficulty;
}

std::vector<PlaceSheet> PlaceSheet::ReadAll(const Content& content) {
    std::vector<PlaceSheet> places;
    for (const std::string& name : content.NamesIn("stories")) {
        const std::string file = "stories/" + name + ".json";
        places.push_back(FromFile<PlaceSheet>(content, file));
        places.back().file = file;
    }
    const auto order = [](const PlaceSheet& place) { return place.area > 0 ? place.area : 1000; };
    std::ranges::stable_sort(places, {}, order);
    return places;
}
