#include "content/TaleDirections.hpp"

#include "engine/text/AddPart.hpp"

#include <stdexcept>

namespace {

/// What writers write, and the rows that it stands for: "kind:Column" is a word of theirs, one in brackets may be left
/// out. Several directions may begin alike: the first that fits is taken.
struct Direction {
    const char *form, *command;
    std::map<std::string, std::string> columns = {};
};

const std::vector<Direction> DIRECTIONS{
    {"place place:Arg1", "SetBg"},
    {"stage off", "StageOff"},
    {"stage stage:Arg1 [vector:Arg3]", "SetStage"},
    {"name [words:Arg1]", "Place"},
    {"title words:Text", "Title"},
    {"dim [colour:Color]", "Sprite", {{"Arg1", "dim"}, {"Arg2", "dim"}, {"Arg3", "Dim"}}},
    {"light", "SpriteOff", {{"Arg1", "dim"}}},

    {"enter who:Arg1 layer:Arg3 [face:Arg2]", "Character"},
    {"face who:Arg1 face:Arg2", "Character"},
    {"leave who:Arg1", "CharacterOff"},
    {"speakers + people:Arg1", "AddTalkCharacter"},
    {"speakers [people:Arg1]", "SetTalkCharacter"},
    {"nobody speaks", "ResetCharacterFocus"},
    {"closer who:Arg1 vector:Arg2 [vector:Arg3]", "CharacterScale"},
    {"closer who:Arg1", "ResetCharacterScale"},
    {"frame who:Arg1 frame:Arg2", "CharacterFrame"},
    {"frame who:Arg1", "ResetCharacterFrame"},
    {"front who:Arg1 number:Arg2", "SetCanvasOrder"},
    {"front who:Arg1", "ResetCanvasOrder"},
    {"feel who:Arg1 mark:Arg2", "PlayEmotion"},

    {"music sound:Arg1", "PlaySound", {{"Arg2", "1"}}},
    {"sound sound:Arg1 [number:Arg2]", "PlaySound"},
    {"cue sound:Arg1 number:Arg2", "PlaySoundEffect"},
    {"silence [number:Arg2]", "StopSound", {{"Arg2", "1"}}}, // of the music alone: the place has its own sound
    {"hush", "PauseSoundPlayer", {{"Arg1", "true"}}},

    {"panel add name:Arg1 picture:Arg2 [number:Arg3] [number:Arg4]", "CutinAdd"},
    {"panel picture name:Arg1 picture:Arg2 [vector:Arg3]", "CutinTexture"},
    {"panel set name:Arg1 layout:Arg2 [value:Arg4]", "CutinParam", {{"Arg4", "true"}}},
    {"panel play name:Arg1 animation:Arg2 [time:Arg3] [value:Arg4] [ease:Arg5] [loop:Arg6]", "CutinPlay"},
    {"panel off name:Arg1", "SpriteOff"},

    {"actor film:Arg1 [stage:Arg2] [vector:Arg3] [vector:Arg4]", "3DCharacter"},
    {"film film:Arg1 in picture:Arg5 [number:Arg2]", "3DCharacterPlay", {{"Arg4", "1"}}},
    {"film film:Arg1 at once in picture:Arg5 [number:Arg2]", "3DCharacterPlay"},
    {"film film:Arg1 at once [number:Arg2]", "3DCharacterPlay"},
    {"film film:Arg1 [number:Arg2]", "3DCharacterPlay", {{"Arg4", "1"}}},
    {"to be continued", "ToBeContinued"},
    {"news [sound:Voice]", "EventNotice"},

    {"point at control:Arg5 [arrow:Arg2]", "Translucent", {{"Arg1", "On"}}},
    {"point", "Translucent"},
    {"guide off", "NaviChara"},
    {"guide guide:Arg2", "NaviChara", {{"Arg1", "On"}}},
    {"controls", "ControlUI"},
    {"until screen:Arg1", "WaitScene"},

    {"wait number:Arg6", AdvRow::WAIT},
    {"set name:Arg1 [value:Arg2]", AdvRow::PARAM},
    {"jump name:Arg1", AdvRow::JUMP},
};

/// Written by the names of their columns, some of which have kinds, too.
const std::map<std::string, std::map<std::string, std::string>> RARE{
    {"ChangeLanguage", {{"Arg1", "language"}}},
    {"GuiRotate", {{"Arg2", "number"}, {"Arg3", "number"}, {"Arg4", "number"}}},
    {"Translucent",
     {{"Arg5", "control"}, {"Text", "control"}, {"Arg6", "vector"}, {"PageCtrl", "vector"}, {"WaitType", "number"}}},
    {"TweenGui", {{"Arg2", "movement"}, {"Arg4", "ease"}, {"Arg5", "loop"}}}};

/// What may stand behind any direction; a condition only behind a jump.
const std::map<std::string, std::string> OPTIONS{{"time", "Arg6"}, {"if", "Arg2"}, {"then", "WaitType"}};

/// A direction whose form has a time keeps it there.
std::string ColumnOf(const std::string& option, const std::string& form) {
    const std::size_t place = form.find("[" + option + ":");
    return place == std::string::npos ? OPTIONS.at(option) : form.substr(place + option.size() + 2, 4);
}

std::pair<std::string, std::string> Split(const std::string& text, char at) {
    const std::size_t place = text.find(at);
    return place == std::string::npos ? std::pair(text, std::string())
                                      : std::pair(text.substr(0, place), text.substr(place + 1));
}

/// How many of the words from there on say one thing: "their far left" is a single place.
std::size_t LengthOf(const std::string& kind, const std::vector<std::string>& said, std::size_t at,
                     const TaleWords& words) {
    if (kind == "people")
        return said.size() - at;
    std::size_t length = 1;
    if (std::string place = said[at]; kind == "layer")
        for (std::size_t i = at + 1; i < said.size() && !words.IsLayer(place); i++, length++)
            place += ' ' + said[i];
    return length;
}

std::string Joined(const std::vector<std::string>& said, std::size_t from, std::size_t length, char between) {
    std::string joined = said[from];
    for (std::size_t i = 1; i < length; i++)
        joined += between + said[from + i];
    return joined;
}

/// The words that belong to each column, with their kinds; nothing when the form doesn't fit.
struct Filled {
    std::string column, kind, text;
};

std::optional<std::vector<Filled>> Fit(const std::string& form, const std::vector<std::string>& said,
                                       const TaleWords& words) {
    std::vector<Filled> filled;
    std::size_t at = 0;
    for (std::string part : WordsOf(form)) {
        const bool isOptional = part[0] == '[';
        if (isOptional)
            part = part.substr(1, part.size() - 2);
        const auto [kind, column] = Split(part, ':');
        if (at == said.size()) {
            if (!isOptional)
                return {};
        } else if (column.empty()) {
            if (said[at++] != kind)
                return {};
        } else {
            const std::size_t length = LengthOf(kind, said, at, words);
            filled.push_back({column, kind, Joined(said, at, length, kind == "people" ? ',' : ' ')});
            at += length;
        }
    }
    return at == said.size() ? std::optional(filled) : std::nullopt;
}

std::string ResolvePeople(const std::string& names, const TaleWords& words, TaleNeeds& needs) {
    std::string people;
    for (std::string rest = names; !rest.empty();) {
        const auto [name, others] = Split(rest, ',');
        AddPart(people, ",", words.Who(name, needs));
        rest = others;
    }
    return people;
}

AdvRow RareRow(const std::vector<std::string>& said, const TaleWords& words, TaleNeeds& needs) {
    AdvRow row{said[0], {}};
    for (std::size_t i = 1; i < said.size(); i++) {
        const auto [column, value] = Split(said[i], '=');
        if (value.empty())
            throw std::runtime_error(said[i] + " belongs to no column");
        const auto& kinds = RARE.at(said[0]);
        const auto kind = kinds.find(column);
        row.columns[column] = kind != kinds.end()                           ? words.Resolve(kind->second, value, needs)
                              : column == "Arg1" && words.IsSomebody(value) ? words.Who(value, needs)
                                                                            : value;
    }
    return row;
}

}

std::vector<std::string> WordsOf(const std::string& text) {
    std::vector<std::string> words;
    for (std::size_t at = 0; (at = text.find_first_not_of(" ,", at)) != std::string::npos;) {
        const bool isQuoted = text[at] == '"';
        at += isQuoted;
        const std::size_t end = std::min(text.find_first_of(isQuoted ? "\"" : " ,", at), text.size());
        words.push_back(text.substr(at, end - at));
        at = end + isQuoted;
    }
    return words;
}

std::vector<AdvRow> RowsOf(const std::vector<std::string>& said, const TaleWords& words, TaleNeeds& needs) {
    if (!said.empty() && RARE.contains(said[0]))
        return {RareRow(said, words, needs)};
    std::vector<std::string> plain;
    std::map<std::string, std::string> options;
    for (const std::string& word : said)
        if (const auto [name, value] = Split(word, '='); !value.empty() && OPTIONS.contains(name))
            options[name] = value;
        else
            plain.push_back(word);
    if (options.contains("if") && !plain.empty() && plain[0] != "jump")
        throw std::runtime_error("only a jump can depend on a value");
    const std::string all = plain.empty() ? "" : Joined(plain, 0, plain.size(), ' ');

    std::string forms;
    for (const Direction& direction : DIRECTIONS) {
        const auto filled = Fit(direction.form, plain, words);
        if (!filled) {
            if (!plain.empty() && WordsOf(direction.form)[0] == plain[0])
                forms += "\n    " + std::string(direction.form);
            continue;
        }
        AdvRow row{direction.command, direction.columns};
        for (const auto& [column, kind, text] : *filled)
            row.columns[column] =
                kind == "people" ? ResolvePeople(text, words, needs) : words.Resolve(kind, text, needs);
        for (const auto& [option, value] : options)
            row.columns.try_emplace(ColumnOf(option, direction.form), words.Resolve(option, value, needs));
        if (plain[0] == "music") // it takes the place of other music
            return {{"StopSound", {{"Arg2", row.Get("Arg2")}}}, row};
        return {row};
    }
    throw std::runtime_error("there is no direction \"" + all + '"' + (forms.empty() ? "" : ", only:" + forms));
}
