#include "content/Sheets.hpp"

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

/// A copied sheet that keeps its number would be mixed with the one that it was copied from.
void ExpectOwnId(Review& review, std::map<std::int32_t, std::string>& known, std::int32_t id, const std::string& path) {
    const auto [other, isNew] = known.try_emplace(id, path);
    review.Expect(isNew, path + ", id", std::to_string(id) + " is that of " + other->second);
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

}

void CheckSheets(Review& review) {
    for (const std::string& asset : review.GetContent().NamesIn("characters"))
        CheckCharacter(review, asset);
    std::map<std::int32_t, std::string> draws, events;
    for (const auto& [path, draw] : DrawSheet::ReadAll(review.GetContent())) {
        ExpectWords(review, FromFile<Json>(review.GetContent(), path), WordsOf(DrawSheet()), path);
        ExpectOwnId(review, draws, draw.id, path);
    }
    const Words known = WordsOf(BattleSheet()), columns = WordsOf(story_master());
    Words shared = known;
    shared.insert({"area", "levels", "event", "battles"});
    for (const PlaceSheet& place : PlaceSheet::ReadAll(review.GetContent())) {
        const Json sheet = FromFile<Json>(review.GetContent(), place.file);
        ExpectWords(review, sheet, shared, place.file);
        if (const Json* const event = sheet.As<JsonObject>()->Find("event"))
            ExpectWords(review, *event, WordsOf(EventSheet()), place.file + ", event");
        if (place.event.id > 0)
            ExpectOwnId(review, events, place.event.id, place.file);
        const Json* const battles = sheet.As<JsonObject>()->Find("battles");
        review.Expect(battles, place.file, "it has no battles");
        for (std::size_t i = 0; i < place.battles.size(); i++) {
            ExpectWords(review, (*battles->As<JsonArray>())[i], known, place.PlaceOf(i));
            ExpectWords(review, place.battles[i].columns.values, columns, place.PlaceOf(i) + ", columns");
        }
    }
}
