#include "content/WrittenTables.hpp"

#include "content/Calendar.hpp"
#include "content/Makers.hpp"
#include "engine/format/Format.hpp"
#include "engine/records/FileRecords.hpp"
#include "engine/records/Tables.hpp"

#include <algorithm>
#include <array>
#include <chrono>
#include <filesystem>

namespace {

/// The day begins at 6 o'clock.
DateTime GameDay() {
    using namespace std::chrono;
    constexpr hours BEGIN{6};
    const auto passed = duration_cast<milliseconds>(system_clock::now().time_since_epoch() - BEGIN);
    return DateTime::Of(1970, 1, 1) + TimeSpan::FromMilliseconds(passed.count());
}

using Texts = std::map<std::string, WrittenText>;

void AddCharacters(const Content& content, const std::string& id, Texts& texts) {
    for (const auto& [name, sheet] : CharacterSheet::ReadAll(content))
        texts[Format(id, {sheet.id})] = sheet.name;
}

void AddSkills(const Content& content, const std::string& id, Texts& texts) {
    for (const auto& [name, sheet] : CharacterSheet::ReadAll(content))
        for (std::size_t slot = 0; slot < sheet.skills.size(); slot++)
            texts[Format(id, {10 * sheet.id + std::int64_t(slot) + 1})] = sheet.skills[slot];
}

void AddBattles(const Content& content, const std::string& id, Texts& texts) {
    for (const PlaceSheet& place : PlaceSheet::ReadAll(content))
        for (std::size_t i = 0; i < place.battles.size(); i++)
            if (const std::int32_t number = place.NameNumber(i); number > 0)
                texts[Format(id, {number})] = place.battles[i].name;
}

void AddEvents(const Content& content, const std::string& id, Texts& texts) {
    for (const PlaceSheet& place : PlaceSheet::ReadAll(content))
        if (place.event.id > 0)
            texts[Format(id, {place.event.TextNumber()})] = place.event.name;
}

void AddDraws(const Content& content, const std::string& id, Texts& texts) {
    for (const auto& [path, draw] : DrawSheet::ReadAll(content))
        texts[Format(id, {draw.id})] = draw.name;
}

void AddSpins(const Content& content, const std::string& id, Texts& texts) {
    for (const auto& [path, draw] : DrawSheet::ReadAll(content)) {
        texts[Format(id, {draw.PackId(1)})] = draw.one;
        texts[Format(id, {draw.PackId(2)})] = draw.ten;
    }
}

/// Missions name all draws, also those without a sheet.
void AddDrawsOfMissions(const Content& content, const std::string& id, Texts& texts) {
    for (const auto& [draw, name] : WrittenTexts(content, "GST"))
        texts[id.substr(0, id.find("_{")) + draw.substr(draw.find('_'))] = name;
}

/// What stands in sheets. The ids of these texts are the prefix, and a number.
struct SheetTexts {
    const char *prefix, *number;
    void (*add)(const Content& content, const std::string& id, Texts& texts);
};
constexpr std::array SHEET_TEXTS{SheetTexts{"CHA", "_{0:D4}", AddCharacters},
                                 SheetTexts{"CRN", "_{0:D4}", AddCharacters},
                                 SheetTexts{"CHARACTER_NAME", "_{0:D4}", AddCharacters},
                                 SheetTexts{"CSN", "_{0:D5}", AddSkills},
                                 SheetTexts{"ARTS_NAME", "_{0:D4}", AddSkills},
                                 SheetTexts{"BTL", "_{0:D4}", AddBattles},
                                 SheetTexts{"STR", "_{0:D4}", AddEvents},
                                 SheetTexts{"GST", "_{0:D4}", AddDraws},
                                 SheetTexts{"GASHA_SERIES_NAME", "_{0:D4}", AddDrawsOfMissions},
                                 SheetTexts{"GSP", "_{0:D4}", AddSpins}};

}

std::string WrittenTables(const Content& content, const std::string& group) {
    const TellMistake refuse = [](const std::string& mistake) { throw std::runtime_error(mistake); };
    std::string tables = WrittenTables(content, group, refuse);
    if (const std::size_t date = tables.find("\"@"); date != tables.npos)
        refuse("master/" + group + ": no date: " + tables.substr(date + 1, tables.find('"', date + 1) - date - 1));
    return tables;
}

std::string WrittenTables(const Content& content, const std::string& group, const TellMistake& tell) {
    MadeTables tables;
    if (group == "CharacterGroup")
        tables = MakeCast(content);
    else if (group == "StoryGroup")
        tables = MakeStories(content, tell);
    else if (group == "ItemGroup")
        tables = MakeItemWays(content, tell);
    else if (group == "BoostGroup")
        tables = MakeBoards(content);
    else if (group == "GashaGroup")
        tables = MakeDraws(content, tell);
    for (const std::string& path : content.PathsIn("master/" + group + "/")) {
        const Json written = FromFile<Json>(content, path);
        const auto* const rows = written.As<JsonArray>();
        if (!rows)
            throw std::runtime_error("no rows in " + path);
        JsonArray& table = tables[std::filesystem::path(path).stem()];
        table.insert(table.end(), rows->begin(), rows->end());
    }
    JsonObject all;
    for (auto& [name, rows] : tables)
        all.Add(name, std::move(rows));
    return Within("master/" + group, [&] { return SetDates(PackTables(Json(std::move(all)).ToString()), GameDay()); });
}

std::set<std::string> TextBeginnings(const Content& content) {
    const std::vector<std::string> files = content.NamesIn("texts");
    std::set<std::string> all(files.begin(), files.end());
    if (!files.empty())
        for (const SheetTexts& texts : SHEET_TEXTS)
            all.insert(texts.prefix);
    return all;
}

std::map<std::string, WrittenText> WrittenTexts(const Content& content, const std::string& prefix) {
    Texts texts;
    if (const std::string path = "texts/" + prefix + ".json"; content.Has(path))
        texts = FromFile<Texts>(content, path);
    const auto* const ofSheets = std::ranges::find(SHEET_TEXTS, prefix, &SheetTexts::prefix);
    if (ofSheets != SHEET_TEXTS.end())
        ofSheets->add(content, prefix + ofSheets->number, texts);
    return texts;
}
