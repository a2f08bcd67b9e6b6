#include "content/Tales.hpp"

#include "content/TaleDirections.hpp"
#include "engine/records/Records.hpp"
#include "engine/text/AddPart.hpp"
#include "engine/text/Ascii.hpp"

#include <sstream>
#include <stdexcept>

namespace {

constexpr std::size_t LONGEST = 110; // letters that fit into the three rows of a window

/// What a voice says without words. Each character's sheet has these cues.
constexpr int ASK = 20, LAUGH = 21, SIGH = 22, GASP = 23, AGREE = 24, TELL = 25;
const std::map<std::string, int> VOICES{{"ask", ASK},   {"laugh", LAUGH}, {"sigh", SIGH},
                                        {"gasp", GASP}, {"agree", AGREE}, {"tell", TELL}};

/// The next text shakes, or stands in a window of its own kind.
const std::string SHAKE = "#SHAKE#";
const std::map<std::string, std::string> WINDOWS{{"shout", "Spike"}, {"bare", "Transparent"}};

class TaleReader {
public:
    TaleReader(const TaleWords& words, const std::string& name) : words(words) {
        tale.book.push_back({AdvRow::LABEL, {{"Arg1", name}}});
        labels.insert(name);
    }

    /// The next line.
    void Read(const std::string& text);
    Tale Finish();

private:
    void ReadLine(const std::string& text);
    void ReadDirection(const std::string& text);
    void Say(const std::string& speaker, const std::string& text);
    void SetFace(const std::string& who, const std::string& face);
    int VoiceFor(const std::string& who, const std::string& text) const;

    const TaleWords& words;
    Tale tale;
    std::map<std::string, std::string> faces; // that people have now
    std::set<std::string> labels;
    std::map<std::string, int> jumps; // and the lines that they stand in
    std::string window;               // of the next text
    int line = 0, windowLine = 0;
};

void TaleReader::Read(const std::string& text) {
    line++;
    try {
        ReadLine(text);
    } catch (const std::exception& error) {
        throw std::runtime_error("line " + std::to_string(line) + ": " + error.what());
    }
}

void TaleReader::ReadLine(const std::string& text) {
    if (text.empty() || text[0] == '#')
        return;
    if (text[0] == '>')
        return ReadDirection(text.substr(1));
    if (text[0] == '=') {
        const std::string label = Trimmed(text.substr(1));
        if (!labels.insert(label).second)
            throw std::runtime_error("there is a label " + label + " already");
        tale.book.push_back({AdvRow::LABEL, {{"Arg1", label}}});
        return;
    }
    const std::size_t colon = text.find(':');
    if (colon == std::string::npos)
        throw std::runtime_error("nobody says this, so it needs a colon before it");
    Say(Trimmed(text.substr(0, colon)), Trimmed(text.substr(colon + 1)));
}

void TaleReader::ReadDirection(const std::string& text) {
    const std::vector<std::string> said = WordsOf(text);
    if (said == std::vector<std::string>{"shake"}) {
        window = SHAKE + window;
        windowLine = line;
        return;
    }
    if (const auto kind = WINDOWS.find(said.empty() ? "" : said[0]); kind != WINDOWS.end() && said.size() == 1) {
        window += kind->second;
        windowLine = line;
        return;
    }
    for (AdvRow& row : RowsOf(said, words, tale.needs)) {
        const std::string name = row.Get("Arg1");
        if (row.command == "Character")
            faces[name] = row.Get("Arg2", "calm");
        else if (row.command == AdvRow::JUMP)
            jumps.emplace(name, line);
        tale.book.push_back(std::move(row));
    }
}

void TaleReader::Say(const std::string& speaker, const std::string& text) {
    AdvRow row{AdvRow::TEXT, {{"Text", words.Text(text, LONGEST)}}};
    if (speaker.empty()) {
        row.columns["Arg2"] = window.empty() || window == SHAKE ? window + "Narration" : window;
    } else {
        const std::size_t bracket = speaker.find('(');
        const std::string who = words.Who(Trimmed(speaker.substr(0, bracket)), tale.needs);
        std::optional<int> voice;
        const std::string added =
            bracket == std::string::npos ? "" : speaker.substr(bracket + 1, speaker.find(')') - bracket - 1);
        for (const std::string& word : WordsOf(added))
            if (const auto named = VOICES.find(word); named != VOICES.end())
                voice = named->second;
            else
                SetFace(who, word);
        row.columns["Arg1"] = who;
        row.columns["Arg2"] = window;
        row.columns["Voice"] = std::to_string(voice.value_or(VoiceFor(who, text)));
    }
    window.clear();
    tale.book.push_back(std::move(row));
}

void TaleReader::SetFace(const std::string& who, const std::string& face) {
    tale.book.push_back({"Character", {{"Arg1", who}, {"Arg2", words.Resolve("face", face, tale.needs)}}});
    faces[who] = face;
}

int TaleReader::VoiceFor(const std::string& who, const std::string& text) const {
    const auto known = faces.find(who);
    const std::string face = known == faces.end() ? "" : known->second;
    if (face == "startled")
        return GASP;
    if (text.ends_with('?'))
        return ASK;
    if (face == "laughing" || face == "sly")
        return LAUGH;
    if (face == "sad" || face == "worried")
        return SIGH;
    return face == "happy" ? AGREE : TELL;
}

Tale TaleReader::Finish() {
    for (const auto& [label, jumping] : jumps)
        if (!labels.contains(label))
            throw std::runtime_error("line " + std::to_string(jumping) + ": there is no label " + label);
    if (!window.empty())
        throw std::runtime_error("line " + std::to_string(windowLine) + ": nobody says anything after it");
    return std::move(tale);
}

}

Tale ReadTale(const TaleWords& words, const std::string& name, const std::string& text) {
    TaleReader reader(words, name);
    std::istringstream lines(text);
    std::string mistakes;
    for (std::string line; std::getline(lines, line);)
        try {
            reader.Read(Trimmed(line));
        } catch (const std::exception& error) {
            AddPart(mistakes, "\n", error.what());
        }
    if (!mistakes.empty())
        throw std::runtime_error(mistakes);
    return reader.Finish();
}

void AddTales(Content& content) {
    const std::vector<std::string> names = content.NamesIn("tales");
    if (names.empty())
        return;
    const TaleWords words(content);
    std::string mistakes;
    for (const std::string& name : names) {
        const std::string path = "tales/" + name + ".txt";
        try {
            const Tale tale = ReadTale(words, name, content.Read(path));
            JsonObject file;
            file.Add("class", std::string("StoryDemoScenarioData"));
            file.Add("book", JsonWriter().Write(tale.book));
            file.Add("texts", JsonWriter().Write(words.TextsOf(tale.book)));
            TaleNeeds::VisitFields(tale.needs, [&](const char* field, const std::set<std::string>& needed) {
                file.Add(field, JsonWriter().Write(std::vector<std::string>(needed.begin(), needed.end())));
            });
            content.Add("data/demo/scenario/" + name + ".json", Json(std::move(file)).ToString());
        } catch (const std::exception& error) {
            std::istringstream lines(error.what());
            for (std::string line; std::getline(lines, line);)
                AddPart(mistakes, "\n", path + ", " + line);
        }
    }
    if (!mistakes.empty())
        throw std::runtime_error(mistakes);
}
