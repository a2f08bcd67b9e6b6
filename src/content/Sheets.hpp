#pragma once

#include "engine/files/Content.hpp"
#include "engine/math/Fields.hpp"
#include "engine/records/Json.hpp"

#include <array>
#include <functional>
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

/// Takes what is wrong with a sheet, and where. It may throw, which ends the look.
using TellMistake = std::function<void(const std::string& mistake)>;

/// A text in all languages: {"en": "Geese", "ja": "ガチョウ"}.
using WrittenText = std::map<std::string, std::string>;

/// Columns of a row, as tables name them.
struct Columns {
    JsonObject values;

    void FromJson(const Json& json);
    /// In place of a value that is already there.
    Columns& Set(const std::string& column, Json value);
};

/// What all characters and battles share ("balance.json"): whoever changes a number here changes it for everybody.
struct Balance {
    /// How a character fights. Pairs are those of the first and the last level.
    struct Style {
        std::int32_t id = 0;
        std::array<std::int32_t, 2> health{}, strike{}, defence{};
        std::int32_t force = 0; // attack with force, in percent of that with strikes
        std::int32_t dodge = 0;
        std::array<std::int32_t, 3> coolTimes{}; // of the skills A, B and C
        std::array<std::int32_t, 2> energies{};  // that rarer characters bring besides their three
        FIELDS(id, health, strike, defence, force, dodge, coolTimes, energies)
    };
    struct Element {
        std::int32_t id = 0, attribute = 0;
        FIELDS(id, attribute)
    };

    /// What boost boards raise and cost. All of it grows with the class and with the way from the middle of the board.
    struct Boards {
        std::vector<double> gains;           // by parameter: of the first board, a step away from its middle
        std::vector<std::int32_t> materials; // by parameter; the last one is for the panel in the middle
        std::int32_t zeny = 0, vzpt = 0;     // a step
        FIELDS(gains, materials, zeny, vzpt)
    };

    /// What a draw brings.
    struct Draws {
        std::vector<std::int32_t> any, heroes; // by rarity: of how many in 10,000,000 draws, and of those that are sure
        std::vector<std::int32_t> letters;     // by rarity
        FIELDS(any, heroes, letters)
    };

    std::map<std::string, Style> styles;
    std::map<std::string, Element> elements;
    std::map<std::string, std::int32_t> homes;
    std::vector<std::int32_t> rarities; // in percent
    std::vector<double> stars;          // what each adds
    Boards boards;
    Draws draws;
    std::map<std::string, Columns> rows; // what all rows that are made for a table have in common
    FIELDS(styles, elements, homes, rarities, stars, boards, draws, rows)

    static Balance Read(const Content& content);
};

/// What "balance.json" has of that name. Throws when there is none.
template <class T>
const T& FromBalance(const std::map<std::string, T>& all, const std::string& name) {
    const auto found = all.find(name);
    if (found == all.end())
        throw std::runtime_error("balance.json has no \"" + name + '"');
    return found->second;
}

/// What it has for a number in a sheet. Throws when that is too high, or below 0.
template <class T>
const T& FromBalance(const std::vector<T>& all, std::int32_t number, const std::string& word) {
    if (number < 0 || std::size_t(number) >= all.size())
        throw std::runtime_error(word + ": " + std::to_string(number) + " can't stand there");
    return all[std::size_t(number)];
}

/// A character's own sheet, such as "characters/chr_0013_mina.json", apart from the look. Its number is its id.
struct CharacterSheet {
    std::string asset;
    std::int32_t id = 0;

    WrittenText name;
    std::vector<WrittenText> skills; // A, B and C
    std::string element, style, home;
    std::int32_t rarity = 0, gender = 0, organization = 0;
    bool makesFriends = true;
    FIELDS(name, skills, element, style, home, rarity, gender, organization, makesFriends)

    /// By the short name, such as "mina".
    static std::map<std::string, CharacterSheet> ReadAll(const Content& content);
};

/// What a sheet in "stories" says of a battle. Beside its battles, a sheet says in the same words what they share.
struct BattleSheet {
    std::string kind = "story"; // opening, event, training, ranking, lesson; a "party" waits to be met
    std::int32_t id = 0;
    std::int32_t number = 0; // its own in its area; beside the story that of its name, or 0
    WrittenText name;

    std::vector<std::string> strays; // whose shapes they wear; "" leaves a gap
    std::int32_t level = 1, stars = 0;
    double health = 0.8, attack = 0.7; // compared with a friend of that level; in an area the number of strays decides
    double great = 0;                  // the third, or the last of fewer, has so much health instead
    std::vector<std::string> friends;  // who fights in place of the player's own party

    std::int32_t stage = 1, stamina = 10, drops = 1;
    std::int32_t buttons = 1, thread = 1;    // times as much of each as other battles of that level bring
    std::vector<std::int32_t> challenges{1}; // by difficulty
    std::int32_t after = -1;                 // the battle to win first
    std::int32_t tries = -1;                 // a day
    bool isNew = false;                      // the player is told when it opens; also of each area's first
    bool isTold = false;                     // scenes are played before and after it; in an event only after it
    bool isExtra = false;                    // in an area: nothing that follows waits for it
    std::int32_t points = 10;                // that it brings in an event
    Columns columns;                         // of its row, for what has no word here
    FIELDS(kind, id, number, name, strays, level, stars, health, attack, great, friends, stage, stamina, drops, buttons,
           thread, challenges, after, tries, isNew, isTold, isExtra, points, columns)
};

/// From the beginning to the end of all tables.
inline constexpr const char *FOREVER_FROM = "2018-06-18 00:00", *FOREVER_TO = "2099-12-31 23:59";

/// What a sheet says when its battles are an event of the story.
struct EventSheet {
    std::int32_t id = 0; // 60 to 4999
    WrittenText name;
    std::string begins = FOREVER_FROM, ends = FOREVER_TO;
    bool isTold = false;         // a scene is played when the player comes there first
    bool isForReturners = false; // nobody else sees it
    FIELDS(id, name, begins, ends, isTold, isForReturners)

    std::int32_t RowId() const { return id - 59; } // in "story_event", which counts from 1
    std::int32_t BattleRowId(std::int32_t number) const { return 100 * RowId() + number; } // in "story_event_group"
    std::int32_t TextNumber() const { return 10000 + id; } // of its name, among the texts "STR"
};

/// A sheet of battles. Those of an area are fought at four difficulties, and follow each other by themselves. Players'
/// progress is kept by their numbers. Those of an event follow each other, too.
struct PlaceSheet {
    std::string file;
    std::int32_t area = 0;                           // 0 for battles beside the story
    std::vector<std::array<std::int32_t, 2>> levels; // by difficulty: of the first battle, and how much each next adds
    EventSheet event;
    std::vector<BattleSheet> battles;

    void FromJson(const Json& json);

    /// As its writer finds it: "stories/meadow.json: battle 3 from the top".
    std::string PlaceOf(std::size_t index) const {
        return file + ": battle " + std::to_string(index + 1) + " from the top";
    }

    /// Areas have a battle for each difficulty.
    std::int32_t IdOf(const BattleSheet& battle, std::int32_t difficulty = 0) const;
    /// Of a battle's name, among the texts "BTL".
    std::int32_t NameNumber(std::size_t index) const { return 100 * (area + event.id) + battles[index].number; }

    /// Areas first, in their order.
    static std::vector<PlaceSheet> ReadAll(const Content& content);
};

/// A draw that features somebody for some days, such as "draws/fresh-from-the-oven.json": a spin, or ten of which one
/// surely brings a hero.
struct DrawSheet {
    std::int32_t id = 0;        // 4 to 999, and none of "gasha_series"
    WrittenText name, one, ten; // what is said of a spin, and of ten
    std::string begins = FOREVER_FROM, ends = FOREVER_TO;
    std::vector<std::string> featured;  // they come three times as often as others of their rarity
    std::vector<std::string> newcomers; // who of them is new
    std::int32_t price = 30, priceOfTen = 270;
    std::int32_t news = 107; // what a player reads about it
    FIELDS(id, name, one, ten, begins, ends, featured, newcomers, price, priceOfTen, news)

    std::int32_t PackId(std::int32_t number) const { return 10 * id + number; } // also of its text and its lots

    /// By their files.
    static std::map<std::string, DrawSheet> ReadAll(const Content& content);
};

/// What a notice in "news.json" says to players, and where it leads. Beside that, it has what the list needs.
struct NoticeSheet {
    std::int32_t id = 0;
    std::string bannerPath;
    WrittenText simpleTitle, simpleText, detailText;
    FIELDS(id, bannerPath, simpleTitle, simpleText, detailText)
};
