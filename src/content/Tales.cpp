#include "content/Tales.hpp"

#include "content/Sheets.hpp"
#include "content/WrittenTables.hpp"
#include "engine/records/Records.hpp"

#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace {

/// A word that writers use, the command that it stands for, and where what follows it belongs.
struct Direction {
    std::string word, command;
    std::vector<std::string> columns;
};

const std::vector<Direction> DIRECTIONS{
    {"place", "SetStage", {"Arg1"}},
    {"name", "Place", {"Arg1"}},
    {"enter", "Character", {"Arg1", "Arg3", "Arg2"}},
    {"leave", "CharacterOff", {"Arg1"}},
    {"feel", "PlayEmotion", {"Arg1", "Arg2"}},
    {"film", "3DCharacterPlay", {"Arg1", "Arg2", "Arg5"}},
    {"sound", "PlaySound", {"Arg1"}},
    {"shake", "Shake", {}},
    {"wait", AdvRow::WAIT, {"Arg6"}},
    {"set", AdvRow::PARAM, {"Arg1", "Arg2"}},
    {"jump", AdvRow::JUMP, {"Arg1"}},
};
/// Where somebody stands, in a writer's words, and the layer there.
const std::map<std::string, std::string> LAYERS{
    {"left", "PlayerLeft"}, {"middle", "PlayerCenter"}, {"right", "PlayerRight"}};
const std::map<std::string, std::string> BY_NAME{{"time", "Arg6"}, {"if", "Arg2"}, {"then", "WaitType"}};

std::string Trimmed(const std::string& text) {
    const std::size_t first = text.find_first_not_of(" \t\r");
    return first == std::string::npos ? "" : text.substr(first, text.find_last_not_of(" \t\r") + 1 - first);
}

/// Words, or several between quotes.
std::vector<std::string> WordsOf(const std::string& text) {
    std::vector<std::string> words;
    for (std::size_t at = 0; (at = text.find_first_not_of(' ', at)) != std::string::npos;) {
        const bool isQuoted = text[at] == '"';
        at += isQuoted;
        const std::size_t end = std::min(text.find(isQuoted ? '"' : ' ', at), text.size());
        words.push_back(text.substr(at, end - at));
        at = end + isQuoted;
    }
    return words;
}

AdvRow ReadDirection(const std::string& text) {
    const std::vector<std::string> words = WordsOf(text);
    const auto direction = std::ranges::find(DIRECTIONS, words.empty() ? "" : words[0], &Direction::word);
    if (direction == DIRECTIONS.end())
        throw std::runtime_error("there is no direction " + text);
    AdvRow row{direction->command, {}};
    std::size_t place = 0;
    for (std::size_t i = 1; i < words.size(); i++) {
        const std::size_t equals = words[i].find('=');
        const auto named = BY_NAME.find(words[i].substr(0, equals));
        if (equals != std::string::npos && named != BY_NAME.end())
            row.columns[named->second] = words[i].substr(equals + 1);
        else if (place < direction->columns.size())
            row.columns[direction->columns[place++]] = words[i];
        else
            throw std::runtime_error("too much after " + direction->word);
    }
    if (const auto layer = row.columns.find("Arg3"); direction->word == "enter" && layer != row.columns.end())
        layer->second = LAYERS.at(layer->second);
    return row;
}

void ReadLine(const std::string& line, std::vector<AdvRow>& rows) {
    if (line.empty() || line[0] == '#')
        return;
    const std::string rest = Trimmed(line.substr(1));
    if (line[0] == '>')
        return rows.push_back(ReadDirection(rest));
    if (line[0] == '=')
        return rows.push_back({AdvRow::LABEL, {{"Arg1", rest}}});
    const std::size_t colon = line.find(':');
    if (colon == std::string::npos)
        throw std::runtime_error("nobody says this, so it needs a colon before it");
    std::string who = Trimmed(line.substr(0, colon));
    if (const std::size_t face = who.find('('); face != std::string::npos) {
        const std::string name = Trimmed(who.substr(face + 1, who.find(')') - face - 1));
        who = Trimmed(who.substr(0, face));
        rows.push_back({"Character", {{"Arg1", who}, {"Arg2", name}}});
    }
    rows.push_back({AdvRow::TEXT, {{"Arg1", who}, {"Text", Trimmed(line.substr(colon + 1))}}});
}

}

std::vector<AdvRow> ReadTale(const std::string& text) {
    std::vector<AdvRow> rows;
    std::istringstream lines(text);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        number++;
        try {
            ReadLine(Trimmed(line), rows);
        } catch (const std::exception& error) {
            throw std::runtime_error("line " + std::to_string(number) + ": " + error.what());
        }
    }
    return rows;
}

void AddTales(Content& content) {
    const std::map<std::string, CharacterSheet> cast = CharacterSheet::ReadAll(content);
    std::map<std::string, std::string> ids; // of the lines that are translated, by the English ones
    for (const auto& [id, text] : WrittenTexts(content, "DEM"))
        ids.emplace(text.at("en"), id);
    for (const std::string& name : content.NamesIn("tales")) {
        std::vector<AdvRow> rows;
        try {
            rows = ReadTale(content.Read("tales/" + name + ".txt"));
        } catch (const std::exception& error) {
            throw std::runtime_error("tale " + name + ", " + error.what());
        }
        for (AdvRow& row : rows) {
            if (const auto text = row.columns.find("Text"); text != row.columns.end())
                if (const auto id = ids.find(text->second); id != ids.end())
                    text->second = id->second;
            // Writers name people as they like, the game by their assets.
            if (const auto who = row.columns.find("Arg1"); who != row.columns.end()) {
                std::string lower = who->second;
                std::ranges::transform(lower, lower.begin(), [](unsigned char letter) { return std::tolower(letter); });
                if (const auto sheet = cast.find(lower); sheet != cast.end())
                    who->second = sheet->second.asset;
            }
        }
        JsonArray book;
        for (const AdvRow& row : rows)
            book.push_back(Json::Parse(ToJsonText(row)));
        JsonObject file;
        file.Add("class", std::string("StoryDemoScenarioData"));
        file.Add("book", book);
        content.Add("data/demo/scenario/" + name + ".json", Json(file).ToString());
    }
}
