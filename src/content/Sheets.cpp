#include "content/Sheets.hpp"

#include "engine/format/Format.hpp"
#include "engine/records/Records.hpp"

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
    return FromJsonText<Balance>(content.Read("balance.json"));
}

std::map<std::string, CharacterSheet> CharacterSheet::ReadAll(const Content& content) {
    std::map<std::string, CharacterSheet> cast;
    for (const std::string& asset : content.NamesIn("characters")) {
        const auto [name, id] = SplitAsset(asset);
        CharacterSheet& sheet = cast[name] =
            FromJsonText<CharacterSheet>(content.Read("characters/" + asset + ".json"));
        sheet.asset = asset;
        sheet.id = id;
    }
    return cast;
}

std::vector<PlaceSheet> PlaceSheet::ReadAll(const Content& content) {
    std::vector<PlaceSheet> places;
    for (const std::string& name : content.NamesIn("stories")) {
        const Json written = Json::Parse(content.Read("stories/" + name + ".json"));
        WrittenPlace place;
        BattleSheet shared;
        JsonReader().Read(written, place);
        JsonReader().Read(written, shared);
        PlaceSheet& sheet = places.emplace_back();
        sheet.area = place.area;
        sheet.levels = place.levels;
        for (const Columns& own : place.battles)
            JsonReader().Read(Json(own.values), sheet.battles.emplace_back(shared));
        if (sheet.area > 0)
            ExpectOwnNumbers(sheet);
    }
    const auto order = [](const PlaceSheet& place) { return place.area > 0 ? place.area : 1000; };
    std::ranges::stable_sort(places, {}, order);
    return places;
}
