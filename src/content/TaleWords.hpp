#pragma once

#include "content/Sheets.hpp"
#include "engine/scenario/AdvRow.hpp"
#include "engine/scenario/AdvSettings.hpp"

#include <set>

/// All that a scene must bring along, by its names.
struct TaleNeeds {
    std::set<std::string> characters, bgs, sprites, bgmSheets, seSheets, voiceSheets, stages, productions;

    FIELDS(characters, bgs, sprites, bgmSheets, seSheets, voiceSheets, stages, productions)

    void Add(const AdvSound& sound);
};

/// What writers may name. Throws when there is nothing of a name, and notes what the scene needs because of it.
class TaleWords {
public:
    explicit TaleWords(const Content& content);

    /// Kinds are the words in the forms of directions, such as "who" or "sound".
    std::string Resolve(const std::string& kind, const std::string& word, TaleNeeds& needs) const;
    bool IsLayer(const std::string& words) const;

    bool IsSomebody(const std::string& name) const;
    /// The asset of somebody whom writers call by his first name.
    std::string Who(const std::string& name, TaleNeeds& needs) const;
    /// The id of a text that exists in all languages, by its English form. `longest` is for those that are read in the
    /// window: in letters, of which others take twice the room.
    std::string Text(const std::string& english, std::size_t longest = 0) const;
    /// Of all ids in the rows, in all languages.
    std::map<std::string, WrittenText> TextsOf(const std::vector<AdvRow>& rows) const;

private:
    struct Master {
        std::vector<AdvFace> faces;
        std::vector<AdvGraphic> graphics;
        std::vector<AdvSound> sounds;
        FIELDS(faces, graphics, sounds)
    };

    const Content& content;
    const Master master;
    std::map<std::string, std::string> assets;               // by first names
    std::map<std::string, WrittenText> texts;                // by their ids
    std::map<std::string, std::string> ids;                  // by the English texts
    std::map<std::string, std::vector<std::string>> choices; // by kinds: all that a writer may say there
};
