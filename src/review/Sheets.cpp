#include "content/Sheets.hpp"
#include "content/Calendar.hpp"

#include "data/master/StoryGroup.hpp"
#include "engine/records/FileRecords.hpp"
#include "figures/Look.hpp"
#include "review/Review.hpp"

namespace {

using Words = std::set<std::string>;

template <class... Sheets>
Words WordsOf(const Sheets&... sheets) {
    Words words;
    (Sheets::VisitFields(sheets, [&](const char* word, const auto&) { words.insert(word); }), ...);
    return words;
}

/// A misspelt word would change nothing.
void ExpectWords(Review& review, const Json& sheet, const Words& known, const std::string& place) {
    for (const std::string& word : sheet.As<JsonObject>()->Names())
        review.Expect(known.contains(word), place, "\"" + word + "\" says nothing");
}

void CheckCharacter(Review& review, const std::string& asset) {
    const std::string path = "characters/" + asset + ".json";
    Words known = WordsOf(CharacterSheet());
    known.insert({"look", "clips"}); // which the painters read
    const Json sheet = FromFile<Json>(review.GetContent(), path);
    ExpectWords(review, sheet, known, path);
    if (const Json* const look = sheet.As<JsonObject>()->Find("look"))
        ExpectWords(review, *look, WordsOf(Look()), path + ", look");
    try {
        Look::Read(review.GetContent(), asset);
    } catch (const std::exception& error) {
        review.Expect(false, path, error.what());
    }
}

/// Players' progress is kept by these numbers: two sheets with one would share it.
class Owners {
public:
    Owners(Review& review, std::string word) : review(review), word(std::move(word)) {}

    void Add(std::int64_t number, const std::string& path) {
        const auto [owner, isFree] = paths.try_emplace(number, path);
        review.Expect(isFree, path, word + " " + std::to_string(number) + " belongs to " + owner->second);
    }
    /// Those that are taken beside the sheets.
    void AddRows(const std::string& path, const std::string& column) {
        for (const Columns& row : FromFile<std::vector<Columns>>(review.GetContent(), path)) {
            const Json* const cell = row.values.Find(column);
            if (const auto* const number = cell ? cell->As<std::int64_t>() : nullptr)
                Add(*number, path);
        }
    }

private:
    Review& review;
    std::string word;
    std::map<std::int64_t, std::string> paths;
};

void CheckNumbers(Review& review) {
    Owners areas(review, "area"), events(review, "id"), draws(review, "id");
    events.AddRows("master/StoryGroup/story_top.json", "id");
    draws.AddRows("master/GashaGroup/gasha_series.json", "gasha_series_id");
    for (const PlaceSheet& place : PlaceSheet::ReadAll(review.GetContent())) {
        if (place.area > 0)
            areas.Add(place.area, place.file);
        if (place.event.id > 0)
            events.Add(place.event.id, place.file);
    }
    for (const auto& [path, draw] : DrawSheet::ReadAll(review.GetContent()))
        draws.Add(draw.id, path);
}

/// Before rows are made of it, which would be told in its place. Any day will do as today.
void CheckDate(Review& review, const std::string& date, const std::string& place) {
    try {
        const std::string dated = SetDates('"' + date + '"', DateTime::Of(2026, 1, 1));
        DateTime::Parse(std::string_view(dated).substr(1, dated.size() - 2));
    } catch (const std::exception& error) {
        review.Expect(false, place, error.what());
    }
}

}

void CheckSheets(Review& review) {
    CheckNumbers(review);
    for (const std::string& asset : review.GetContent().NamesIn("characters"))
        CheckCharacter(review, asset);
    for (const auto& [path, draw] : DrawSheet::ReadAll(review.GetContent())) {
        ExpectWords(review, FromFile<Json>(review.GetContent(), path), WordsOf(draw), path);
        CheckDate(review, draw.begins, path + ", begins");
        CheckDate(review, draw.ends, path + ", ends");
    }
    const Words known = WordsOf(BattleSheet()), columns = WordsOf(story_master());
    Words shared = known;
    shared.insert({"area", "levels", "event", "battles"});
    for (const PlaceSheet& place : PlaceSheet::ReadAll(review.GetContent())) {
        const Json sheet = FromFile<Json>(review.GetContent(), place.file);
        ExpectWords(review, sheet, shared, place.file);
        if (const Json* const event = sheet.As<JsonObject>()->Find("event"))
            ExpectWords(review, *event, WordsOf(EventSheet()), place.file + ", event");
        CheckDate(review, place.event.begins, place.file + ", begins");
        CheckDate(review, place.event.ends, place.file + ", ends");
        const Json* const battles = sheet.As<JsonObject>()->Find("battles");
        review.Expect(battles, place.file, "it has no battles");
        for (std::size_t i = 0; i < place.battles.size(); i++) {
            ExpectWords(review, (*battles->As<JsonArray>())[i], known, place.PlaceOf(i));
            ExpectWords(review, place.battles[i].columns.values, columns, place.PlaceOf(i) + ", columns");
        }
    }
}
