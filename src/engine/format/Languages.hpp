#pragma once

#include "engine/format/Culture.hpp"

#include <vector>

/// Those in which the game can be read. The numbers stand in saved files and on the wire.
enum class Language { None, Japanese, English, French, Chinese, Portuguese, Spanish, Count };

/// All that is said of a language besides its words.
class Languages {
public:
    struct Row {
        const char* code;    // as files and addresses name it
        const char* region;  // the same with its country
        const char* website; // the end of the name of the setting that leads there
        Culture culture;
    };

    /// Before anybody has chosen, files and addresses are English, and all else Japanese.
    static const Row& Of(Language language);
    /// By its code, such as "fr"; none when nobody can read it here.
    static Language Find(const std::string& code);
    static std::vector<Language> All();
    static std::vector<std::string> Codes();
};
