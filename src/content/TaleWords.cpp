#include "content/TaleWords.hpp"

#include "content/Bundles.hpp"
#include "content/WrittenTables.hpp"
#include "engine/animation/Tweens.hpp"
#include "engine/format/Format.hpp"
#include "engine/format/Languages.hpp"
#include "engine/records/EnumNames.hpp"
#include "engine/records/FileRecords.hpp"
#include "engine/text/AddPart.hpp"
#include "engine/text/Ascii.hpp"
#include "engine/text/ParseNumber.hpp"
#include "engine/text/RichText.hpp"
#include "engine/text/Translation.hpp"
#include "engine/text/Utf8.hpp"

#include <stdexcept>

namespace {

/// Where somebody stands, in a writer's words, and the layer there.
const std::map<std::string, std::string> LAYERS{
    {"far left", "PlayerLeftEnd"},
    {"left", "PlayerLeft"},
    {"inner left", "PlayerCenterLeft"},
    {"middle", "PlayerCenter"},
    {"inner right", "PlayerCenterRight"},
    {"right", "PlayerRight"},
    {"far right", "PlayerRightEnd"},
    {"retort left", "PlayerLeftAction"},
    {"retort right", "PlayerRightAction"},
    {"their far left", "OtherLeftEnd"},
    {"their left", "OtherLeft"},
    {"their inner left", "OtherCenterLeft"},
    {"their middle", "OtherCenter"},
    {"their inner right", "OtherCenterRight"},
    {"their right", "OtherRight"},
    {"their far right", "OtherRightEnd"},
    {"their retort left", "OtherLeftAction"},
    {"their retort right", "OtherRightAction"},
};

template <class Enum>
std::vector<std::string> NamesOf() {
    std::vector<std::string> names;
    for (const std::string_view name : EnumNames<Enum>::NAMES)
        if (!name.empty())
            names.emplace_back(name);
    return names;
}

/// A Japanese or Chinese letter is as wide as two others.
std::size_t WidthOf(const std::string& text) {
    std::size_t width = 0;
    for (std::string_view rest = text; !rest.empty();) {
        const Utf8Character letter = FirstCharacter(rest);
        width += letter.codePoint >= 0x2E80 ? 2 : 1;
        rest.remove_prefix(letter.length);
    }
    return width;
}

}

void TaleNeeds::Add(const AdvSound& sound) {
    (sound.type == AdvSound::Type::Bgm     ? bgmSheets
     : sound.type == AdvSound::Type::Voice ? voiceSheets
                                           : seSheets)
        .insert(sound.cueSheet);
}

TaleWords::TaleWords(const Content& content)
    : content(content), master(FromFile<Master>(content, "data/demo/master.json")),
      texts(WrittenTexts(content, TOLD_TEXTS)) {
    for (const auto& [name, sheet] : CharacterSheet::ReadAll(content))
        assets[name] = sheet.asset;
    for (const auto& [id, text] : texts)
        if (const auto english = text.find("en"); english != text.end())
            ids.try_emplace(english->second, id);
    choices = {{"animation",
                {"Active", "Color", "ColorTo", "Fade", "FadeIn", "FadeOut", "FadeTo", "MoveFrom", "MoveTo", "Position",
                 "Punch", "Rotate", "RotateTo", "Scale", "ScaleTo", "Shake", "Size", "SizeTo"}},
               {"ease", NamesOf<Ease>()},
               {"frame", {"Large", "Middle", "Small"}},
               {"layout", {"2Join", "Anchor", "CellSize", "Overlay", "Priority", "Spacing"}},
               {"loop", NamesOf<TweenLoop>()},
               {"movement", {"MoveTo", "ScaleTo", "RotateTo", "TurnTo", "Shake", "Stop"}},
               {"place", content.NamesIn("sprites/demo/bg")},
               {"stage", content.NamesIn("stages")},
               {"then", {"NoWait"}}};
    for (const Language language : Languages::All())
        choices["language"].emplace_back(EnumNames<Language>::NameOf(language));
    for (const auto& [place, layer] : LAYERS)
        choices["layer"].push_back(place);
    for (const AdvFace& face : master.faces)
        choices["face"].push_back(face.label);
    for (const AdvSound& sound : master.sounds)
        choices["sound"].push_back(sound.label);
    for (const AdvGraphic& graphic : master.graphics)
        if (graphic.fileType != "Guide") // who says what to do
            choices[graphic.fileType == "Emotion" ? "mark" : "picture"].push_back(graphic.label);
}

bool TaleWords::IsLayer(const std::string& words) const {
    return LAYERS.contains(words);
}

bool TaleWords::IsSomebody(const std::string& name) const {
    return assets.contains(ToLower(name));
}

std::string TaleWords::Who(const std::string& name, TaleNeeds& needs) const {
    const auto found = assets.find(ToLower(name));
    if (found == assets.end())
        throw std::runtime_error("nobody is called " + name);
    needs.characters.insert(found->second);
    return found->second;
}

std::string TaleWords::Text(const std::string& english, std::size_t longest) const {
    const auto found = ids.find(english);
    if (found == ids.end())
        throw std::runtime_error("no translation of \"" + english + '"');
    const std::string& id = found->second;
    const WrittenText& languages = texts.at(id);
    for (const std::string& language : Languages::Codes()) {
        const std::string* const text = FindTranslation(languages, language);
        if (!text || text->empty())
            throw std::runtime_error(id + " has no translation: " + language);
        if (longest > 0 && WidthOf(*text) > longest)
            throw std::runtime_error(id + " is too long for its window: " + language);
    }
    return id;
}

std::map<std::string, WrittenText> TaleWords::TextsOf(const std::vector<AdvRow>& rows) const {
    std::map<std::string, WrittenText> found;
    for (const AdvRow& row : rows)
        for (const auto& [column, value] : row.columns)
            if (const auto text = texts.find(value); text != texts.end())
                found.insert(*text);
    return found;
}

std::string TaleWords::Resolve(const std::string& kind, const std::string& word, TaleNeeds& needs) const {
    const auto expect = [&](bool isThere) {
        if (!isThere)
            throw std::runtime_error("there is no " + kind + ' ' + word);
    };
    if (const auto known = choices.find(kind); known != choices.end() && std::ranges::count(known->second, word) == 0) {
        std::string all;
        for (const std::string& choice : known->second)
            AddPart(all, ", ", choice);
        throw std::runtime_error("there is no " + kind + ' ' + word + ", only " + all);
    }
    if (kind == "who")
        return Who(word, needs);
    if (kind == "words")
        return Text(word);
    if (kind == "layer")
        return LAYERS.at(word);
    if (kind == "arrow")
        return "Arrow";
    if (kind == "number" || kind == "time")
        ParseNumber<float>(word);
    else if (kind == "vector")
        ParseVector(word);
    else if (kind == "colour")
        expect(ParseColor(word).has_value());
    else if (kind == "guide")
        expect(FindSetting(master.graphics, "guide " + word));
    else if (kind == "screen" || kind == "control")
        expect(content.Has("scenes/" + word.substr(0, word.find('/')) + ".json"));
    else if (kind == "sound")
        needs.Add(*FindSetting(master.sounds, word));
    else if (kind == "place") {
        needs.bgs.insert(word);
        if (const AdvSound* const sound = FindSetting(master.sounds, "BGS-" + word))
            needs.Add(*sound);
    } else if (kind == "stage")
        needs.stages.insert(word);
    else if (kind == "film") {
        const std::string production = Format("{0:D9}", {std::int64_t(ParseNumber<float>(word))});
        expect(content.Has("data/demo/production/" + production + ".json"));
        if (!Bundles(content).Has("demo/production/" + production))
            throw std::runtime_error("no line of bundles.json brings film " + word);
        needs.productions.insert(production);
    } else if (kind == "picture") {
        const AdvGraphic& graphic = *FindSetting(master.graphics, word);
        if (graphic.fileType == "Cutin")
            needs.sprites.insert(graphic.id);
        if (graphic.fileType == "CharaCutin")
            needs.characters.insert(graphic.id);
    }
    return word;
}
