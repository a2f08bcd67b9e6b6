#include "content/WrittenTables.hpp"

#include "content/Calendar.hpp"
#include "content/Makers.hpp"
#include "engine/format/Format.hpp"
#include "engine/records/FileRecords.hpp"
#include "engine/records/Tables.hpp"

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

}

std::string WrittenTables(const Content& content, const std::string& group) {
    MadeTables tables;
    if (group == "CharacterGroup")
        tables = MakeCast(content);
    else if (group == "StoryGroup")
        tables = MakeStories(content);
    else if (group == "ItemGroup")
        tables = MakeItemWays(content);
    else if (group == "BoostGroup")
        tables = MakeBoards(content);
    else if (group == "GashaGroup")
        tables = MakeDraws(content);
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
        all.insert({"ARTS_NAME", "BTL", "CHA", "CHARACTER_NAME", "CRN", "CSN", "GASHA_SERIES_NAME"}); // of the sheets
    return all;
}

std::map<std::string, WrittenText> WrittenTexts(const Content& content, const std::string& prefix) {
    std::map<std::string, WrittenText> texts;
    if (const std::string path = "texts/" + prefix + ".json"; content.Has(path))
        texts = FromFile<std::map<std::string, WrittenText>>(content, path);
    if (prefix == "CHA" || prefix == "CRN" || prefix == "CHARACTER_NAME") {
        for (const auto& [name, sheet] : CharacterSheet::ReadAll(content))
            texts[prefix + Format("_{0:D4}", {sheet.id})] = sheet.name;
    } else if (prefix == "CSN" || prefix == "ARTS_NAME") {
        const std::string id = prefix == "CSN" ? "CSN_{0:D5}" : "ARTS_NAME_{0:D4}";
        for (const auto& [name, sheet] : CharacterSheet::ReadAll(content))
            for (std::size_t slot = 0; slot < sheet.skills.size(); slot++)
                texts[Format(id, {10 * sheet.id + std::int64_t(slot) + 1})] = sheet.skills[slot];
    } else if (prefix == "BTL") {
        for (const PlaceSheet& place : PlaceSheet::ReadAll(content))
            for (std::size_t i = 0; i < place.battles.size(); i++)
                if (const std::int32_t number = place.NameNumber(i); number > 0)
                    texts[Format("BTL_{0:D4}", {number})] = place.battles[i].name;
    } else if (prefix == "STR") {
        for (const PlaceSheet& place : PlaceSheet::ReadAll(content))
            if (place.event.id > 0)
                texts[Format("STR_{0:D4}", {place.event.TextNumber()})] = place.event.name;
    } else if (prefix == "GST") {
        for (const auto& [path, draw] : DrawSheet::ReadAll(content))
            texts[Format("GST_{0:D4}", {draw.id})] = draw.name;
    } else if (prefix == "GASHA_SERIES_NAME") { // the same, in the words of missions
        for (const auto& [id, name] : WrittenTexts(content, "GST"))
            texts[prefix + id.substr(id.find('_'))] = name;
    } else if (prefix == "GSP") {
        for (const auto& [path, draw] : DrawSheet::ReadAll(content)) {
            texts[Format("GSP_{0:D4}", {draw.PackId(1)})] = draw.one;
            texts[Format("GSP_{0:D4}", {draw.PackId(2)})] = draw.ten;
        }
    }
    return texts;
}
