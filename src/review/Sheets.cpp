#include "content/Sheets.hpp"

#include "engine/records/FileRecords.hpp"
#include "figures/Look.hpp"
#include "review/Review.hpp"

#include <algorithm>
#include <functional>
#include <limits>
#include <type_traits>

namespace {

using Words = std::set<std::string>;

void CheckCharacter(Review& review, const Balance& balance, const std::string& asset) {
    const std::string path = "characters/" + asset + ".json";
    Words known = WordsOf(CharacterSheet());
    known.insert({"look", "clips"}); // which the painters read
    const Json sheet = FromFile<Json>(review.GetContent(), path);
    review.ExpectWords(sheet, known, path);
    const auto character = FromFile<CharacterSheet>(review.GetContent(), path);
    review.ExpectText(character.name, path + ", name");
    for (const WrittenText& skill : character.skills)
        review.ExpectText(skill, path + ", skills");
    const auto expectKnown = [&](const auto& all, const std::string& name, const char* word) {
        review.Expect(all.contains(name), path + ", " + word, "balance.json has no \"" + name + '"');
    };
    expectKnown(balance.styles, character.style, "style");
    expectKnown(balance.elements, character.element, "element");
    expectKnown(balance.homes, character.home, "home");
    std::vector<std::string> clips;
    JsonReader().ReadField(*sheet.As<JsonObject>(), "clips", clips);
    for (const std::string& clip : clips)
        if (!clip.empty())
            review.ExpectFile("clips/" + clip + ".json", path + ", clips");
    if (const Json* const look = sheet.As<JsonObject>()->Find("look"))
        review.ExpectWords(*look, WordsOf(Look()), path + ", look");
    try {
        Look::Read(review.GetContent(), asset);
    } catch (const std::exception& error) {
        review.Tell(error.what());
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

void CheckOwners(Review& review) {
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

void CheckDraw(Review& review, const DrawSheet& draw, const std::string& path) {
    review.ExpectWords(FromFile<Json>(review.GetContent(), path), WordsOf(draw), path);
    review.ExpectText(draw.name, path + ", name");
    review.ExpectText(draw.one, path + ", one");
    review.ExpectText(draw.ten, path + ", ten");
}

/// Below zero, a battle would take what it should bring.
void CheckNumbers(Review& review, const BattleSheet& battle, const std::string& place) {
    struct Range {
        double least, most = std::numeric_limits<double>::infinity();
    };
    static const std::map<std::string, Range> ranges{
        {"level", {1, 999}}, {"after", {-1}}, {"drops", {-1}}, {"tries", {-1}}};
    BattleSheet::VisitFields(battle, [&]<class Value>(const std::string& word, const Value& value) {
        if constexpr (std::is_arithmetic_v<Value>) {
            const auto own = ranges.find(word);
            const Range range = own == ranges.end() ? Range{0} : own->second;
            review.Expect(range.least <= value && value <= range.most, place + ", " + word,
                          Json(value).ToString() + " can't stand there");
        }
    });
}

void CheckPlace(Review& review, const PlaceSheet& place) {
    const Words known = WordsOf(BattleSheet());
    Words shared = known;
    shared.insert({"area", "levels", "event", "battles"});
    const Json sheet = FromFile<Json>(review.GetContent(), place.file);
    review.ExpectWords(sheet, shared, place.file);
    if (const Json* const event = sheet.As<JsonObject>()->Find("event")) {
        review.ExpectWords(*event, WordsOf(EventSheet()), place.file + ", event");
        review.ExpectText(place.event.name, place.file + ", event, name");
    }
    for (const auto& [first, more] : place.levels)
        review.Expect(first > 0 && more >= 0, place.file + ", levels", "they begin with 1, and never sink");
    const Json* const battles = sheet.As<JsonObject>()->Find("battles");
    review.Expect(battles, place.file, "it has no battles");
    for (std::size_t i = 0; i < place.battles.size(); i++) {
        review.ExpectWords((*battles->As<JsonArray>())[i], known, place.PlaceOf(i));
        CheckNumbers(review, place.battles[i], place.PlaceOf(i));
        review.Expect(std::ranges::any_of(place.battles[i].strays, std::not_fn(&std::string::empty)),
                      place.PlaceOf(i) + ", strays", "nobody is there to fight");
        if (place.NameNumber(i) > 0)
            review.ExpectText(place.battles[i].name, place.PlaceOf(i) + ", name");
    }
}

}

void CheckSheets(Review& review) {
    const Content& content = review.GetContent();
    review.Try([&] { CheckOwners(review); });
    const Balance balance = Balance::Read(content);
    for (const std::string& asset : content.NamesIn("characters"))
        review.Try([&] { CheckCharacter(review, balance, asset); });
    for (const std::string& path : content.PathsIn("draws/"))
        review.Try([&] { CheckDraw(review, FromFile<DrawSheet>(content, path), path); });
    for (const std::string& path : content.PathsIn("stories/"))
        review.Try([&] {
            auto place = FromFile<PlaceSheet>(content, path);
            place.file = path;
            CheckPlace(review, place);
        });
}
