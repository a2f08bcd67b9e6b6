#include "review/Review.hpp"

#include "data/master/MasterGroups.hpp"
#include "engine/records/Records.hpp"
#include "engine/text/ParseNumber.hpp"

#include <algorithm>
#include <filesystem>

namespace {

constexpr const char* TABLES = "master/";

}

Review::Review(const Content& content) : content(content) {
    Try([this] { FindSheets(); });
    for (const std::string& path : content.PathsIn(TABLES))
        files[std::filesystem::path(path).stem()] = path;
    ReadRows();
}

void Review::ReadRows() {
    tables.clear();
    const auto addTable = [this]<class Data>(const MasterTable<Data>&) {
        const std::string table = TypeName(typeid(Data));
        for (const Data& row : Data::data())
            tables[table].push_back({PlaceOf(row), JsonWriter().WriteFields(row)});
    };
    const auto addGroup = [&](const auto& group) {
        std::apply([&](const auto&... table) { (addTable(table), ...); }, group.tables);
    };
    std::apply([&](const auto&... group) { (addGroup(group), ...); }, MasterGroups());
}

void Review::FindSheets() {
    constexpr std::int32_t DIFFICULTIES = 4;
    for (const auto& [name, character] : CharacterSheet::ReadAll(content))
        for (const char* const table : {"character_property_master", "character_spec_master_novir"})
            sheets[{table, character.id}] = "characters/" + character.asset + ".json";
    for (const PlaceSheet& place : PlaceSheet::ReadAll(content)) {
        for (std::size_t i = 0; i < place.battles.size(); i++) {
            for (std::int32_t difficulty = 0; difficulty < DIFFICULTIES; difficulty++)
                sheets.try_emplace({"story_master", place.IdOf(place.battles[i], difficulty)}, place.PlaceOf(i));
            sheets[{"story_event_group", place.event.BattleRowId(place.battles[i].number)}] = place.file;
        }
        sheets[{"story_event", place.event.RowId()}] = sheets[{"story_top", place.event.id}] = place.file;
    }
    for (const auto& [path, draw] : DrawSheet::ReadAll(content)) {
        sheets[{"gasha_series", draw.id}] = path;
        for (const std::int32_t number : {1, 2, 3})
            for (const char* const table : {"gasha_pack", "gasha_table", "gasha_table_item"})
                sheets[{table, draw.PackId(number)}] = path;
    }
}

const std::vector<Review::Row>& Review::Rows(const std::string& table) const {
    static const std::vector<Row> NONE;
    const auto found = tables.find(table);
    return found == tables.end() ? NONE : found->second;
}

void Review::ForEachRow(const UseCells& use) const {
    const UseCells visit = [&](const std::string& table, const JsonObject& cells, const Row& row) {
        use(table, cells, row);
        for (std::size_t i = 0; i < cells.Names().size(); i++)
            if (const auto* const nested = cells.Values()[i].As<JsonArray>())
                for (const Json& entry : *nested)
                    visit(table + "." + cells.Names()[i], *entry.As<JsonObject>(), row);
    };
    for (const auto& [table, rows] : tables)
        for (const Row& row : rows)
            visit(table, row.cells, row);
}

void Review::ForEachCell(const UseCell& use) const {
    ForEachRow([&use](const std::string& table, const JsonObject& cells, const Row& row) {
        for (std::size_t i = 0; i < cells.Names().size(); i++)
            use(table + "." + cells.Names()[i], cells.Values()[i], row);
    });
}

const std::set<std::int64_t>& Review::Ids(const std::string& column) {
    const auto [found, isNew] = ids.try_emplace(column);
    if (isNew) {
        const std::size_t dot = column.find('.');
        for (const Row& row : Rows(column.substr(0, dot))) {
            const Json& cell = dot == column.npos ? row.cells.Values()[0] : *row.cells.Find(column.substr(dot + 1));
            if (const auto* const number = cell.As<std::int64_t>())
                found->second.insert(*number);
        }
    }
    return found->second;
}

std::string Review::PlaceOf(const std::string& table, std::int32_t id) const {
    const auto sheet = sheets.find({table, id});
    return sheet == sheets.end() ? PlaceOf(table, std::to_string(id)) : sheet->second;
}

std::string Review::PlaceOf(const std::string& table, const std::string& id) const {
    const auto file = files.find(table);
    return (file == files.end() ? table + " (made from sheets)" : file->second) + ", row " + id;
}

std::string Review::PlaceOf(const Row& row, const std::string& column) {
    static const std::map<std::string, std::string> words{{"story_master.battle_stage_id", "stage"},
                                                          {"story_master.story_item_drop_table_win_id", "drops"},
                                                          {"story_master.story_challenge_master_id", "challenges"},
                                                          {"story_master.story_unlock_param1", "after"},
                                                          {"gasha_series.info_uri", "news"},
                                                          {"gasha_pack.consume_item_num", "price"}};
    const bool isOfSheet = !row.place.starts_with(TABLES);
    const auto word = words.find(column);
    std::string name = isOfSheet && word != words.end() ? word->second : column.substr(column.find('.') + 1);
    if (isOfSheet && name.ends_with("_date"))
        name = name.ends_with("end_date") ? "ends" : "begins";
    return row.place + ", " + name;
}

void Review::TellOfCell(const std::string& table, const std::string& row, const std::string& cell,
                        const std::string& mistake) {
    const std::optional<std::int32_t> id = TryParseNumber<std::int32_t>(row);
    Expect(false, PlaceOf(Row{id ? PlaceOf(table, *id) : PlaceOf(table, row), {}}, table + "." + cell), mistake);
}

void Review::Tell(const std::string& line) {
    if (std::ranges::none_of(mistakes, [&](const std::string& told) { return line.ends_with(told); }))
        mistakes.push_back(line);
}

void Review::TellOfMissingTables(const std::string& mistake) {
    Tell(mistake);
    hasAllTables = false;
}

void Review::Expect(bool isRight, const std::string& place, const std::string& mistake) {
    if (!isRight)
        Tell(place + ": " + mistake);
}

void Review::ExpectId(std::int64_t id, const std::string& column, const std::string& place) {
    const std::set<std::int64_t>& known = Ids(column);
    if (!known.contains(id) && (hasAllTables || !known.empty()))
        Expect(false, place, "there is no " + std::to_string(id) + " in " + column);
}

void Review::ExpectFile(const std::string& path, const std::string& place) {
    Expect(content.Has(path), place, "there is no file " + path);
}

void Review::ExpectWords(const Json& written, const std::set<std::string>& known, const std::string& place) {
    if (const auto* const object = written.As<JsonObject>())
        for (const std::string& word : object->Names())
            Expect(known.contains(word), place, "\"" + word + "\" says nothing");
}

void Review::ExpectText(const WrittenText& text, const std::string& place) {
    const auto english = text.find("en");
    Expect(english != text.end() && !english->second.empty(), place, "there are no words in English");
}
