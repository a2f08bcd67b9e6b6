#pragma once

#include "content/Sheets.hpp"
#include "engine/core/Log.hpp"
#include "engine/files/Content.hpp"
#include "engine/records/Json.hpp"

#include <cstdint>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

/// The content with the rows that players would get, and what is wrong in it. Rows are told as their writer finds them:
/// "master/ShopGroup/trading_item.json, row 12, item_id: there is no 99 in item_medal".
class Review {
public:
    struct Row {
        std::string place;
        JsonObject cells; // all columns of its type
    };
    /// Takes a table's row, and the rows inside of it: "boost_class_up_master", then "boost_class_up_master.table".
    using UseCells = std::function<void(const std::string& table, const JsonObject& cells, const Row& row)>;
    /// Takes a column as "trading_item.item_id".
    using UseCell = std::function<void(const std::string& column, const Json& cell, const Row& row)>;
    using UseItem =
        std::function<void(const std::string& column, std::int64_t category, std::int64_t id, const Row& row)>;

    /// The rows are those of the tables that are loaded.
    explicit Review(const Content& content);
    /// For tables that were loaded since.
    void ReadRows();

    const Content& GetContent() const { return content; }
    const std::vector<Row>& Rows(const std::string& table) const;
    void ForEachRow(const UseCells& use) const;
    void ForEachCell(const UseCell& use) const;
    /// With each item that a row names. The column is that of its category.
    void ForEachItem(const UseItem& use) const;

    /// The numbers in a column such as "story_event_group.story_event_group_id", the first one for a table's name
    /// alone.
    const std::set<std::int64_t>& Ids(const std::string& column);

    template <class Data>
    std::string PlaceOf(const Data& row) const {
        return PlaceOf(TypeName(typeid(Data)), row.ID());
    }
    static std::string PlaceOf(const Row& row, const std::string& column);

    /// Each line once, and not what only follows from another mistake, and so ends with it.
    void Tell(const std::string& line);
    /// What can't be read ends this part, and no other one.
    template <class Part>
    void Try(Part&& part) {
        try {
            part();
        } catch (const std::exception& error) {
            Tell(error.what());
        }
    }
    /// Of tables that can't be read: what names their rows is right as far as anybody knows.
    void TellOfMissingTables(const std::string& mistake);
    bool HasAllTables() const { return hasAllTables; }
    void Expect(bool isRight, const std::string& place, const std::string& mistake);
    /// Before there are rows.
    void TellOfCell(const std::string& table, const std::string& row, const std::string& cell,
                    const std::string& mistake);
    void ExpectId(std::int64_t id, const std::string& column, const std::string& place);
    void ExpectFile(const std::string& path, const std::string& place);
    /// A misspelt word would change nothing.
    void ExpectWords(const Json& written, const std::set<std::string>& known, const std::string& place);
    /// Players read it in English as long as nobody has translated it.
    void ExpectText(const WrittenText& text, const std::string& place);
    /// A line each, in the order in which they were found.
    const std::vector<std::string>& Mistakes() const { return mistakes; }

private:
    void FindSheets();
    std::string PlaceOf(const std::string& table, std::int32_t id) const;
    std::string PlaceOf(const std::string& table, const std::string& id) const;

    const Content& content;
    std::map<std::string, std::string> files;                           // that people write, by table
    std::map<std::pair<std::string, std::int32_t>, std::string> sheets; // from which rows are made, by table and id
    std::map<std::string, std::vector<Row>> tables;
    std::map<std::string, std::set<std::int64_t>> ids; // by column
    std::vector<std::string> mistakes;
    bool hasAllTables = true;
};

/// Those that a record knows.
template <class Record>
std::set<std::string> WordsOf(const Record& record) {
    std::set<std::string> words;
    Record::VisitFields(record, [&](const char* word, const auto&) { words.insert(word); });
    return words;
}

// What there is to check. Each goes on after a mistake, and what another one tells of isn't told again.

/// Sheets of characters, battles and draws, before any rows are made of them.
void CheckSheets(Review& review);
/// Rows that others name, and numbers for which the game has a meaning.
void CheckIds(Review& review);
void CheckItems(Review& review);
void CheckTexts(Review& review);
/// Pictures, sounds, and whatever else lies in a file of its own.
void CheckFiles(Review& review);
/// Actions, motions, effects, models: whatever the game would log of them.
void CheckShown(Review& review);
/// What tables owe each other beyond that: where they don't agree, a screen stays empty or a battle doesn't begin.
void CheckRules(Review& review);
