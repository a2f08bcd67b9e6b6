#include "content/Sheets.hpp"

#include "engine/records/FileRecords.hpp"

#include <algorithm>
#include <regex>
#include <set>
#include <stdexcept>

namespace {

/// The short name of "chr_0013_mina", and its number.
std::pair<std::string, std::int32_t> SplitAsset(const std::string& asset) {
    static const std::regex form("chr_(\\d{4})_(\\w+)");
    std::smatch parts;
    if (!std::regex_match(asset, parts, form))
        throw std::runtime_error("a character is named as chr_0013_mina, not " + asset);
    return {parts.str(2), std::stoi(parts.str(1))};
}

struct WrittenPlace {
    std::int32_t area = 0;
    std::vector<std::array<std::int32_t, 2>> levels;
    EventSheet event;
    std::vector<Columns> battles;
    FIELDS(area, levels, event, battles)
};

void ExpectOwnNumbers(const std::vector<BattleSheet>& battles) {
    std::set<std::int32_t> numbers;
    for (const BattleSheet& battle : battles)
        if (battle.number < 1 || !numbers.insert(battle.number).second)
            throw std::runtime_error("each battle needs a number of its own");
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
    std::set<std::int32_t> numbers;
    for (const std::string& asset : content.NamesIn("characters")) {
        const auto [name, id] = SplitAsset(asset);
        if (cast.contains(name) || !numbers.insert(id).second)
            throw std::runtime_error("characters/" + asset +
                                     ".json: each character needs a name and number of its own");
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
    event = place.event;
    if (event.id > 0)
        shared.kind = "event";
    for (const Columns& own : place.battles)
        Within("battle " + std::to_string(battles.size() + 1) + " from the top",
               [&] { JsonReader().Read(Json(own.values), battles.emplace_back(shared)); });
    if (area > 0 || event.id > 0)
        ExpectOwnNumbers(battles);
}

std::int32_t PlaceSheet::IdOf(const BattleSheet& battle, std::int32_t difficulty) const {
    if (event.id > 0)
        return 60'000'000 + 10'000 * event.RowId() + 100 * battle.number;
    return area == 0 ? battle.id : 10'000'000 + 100'000 * area + 100 * (battle.number + 3) + difficulty;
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

std::map<std::string, DrawSheet> DrawSheet::ReadAll(const Content& content) {
    std::map<std::string, DrawSheet> draws;
    for (const std::string& path : content.PathsIn("draws/"))
        draws[path] = FromFile<DrawSheet>(content, path);
    return draws;
}
