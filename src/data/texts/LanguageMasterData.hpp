#pragma once

#include "engine/format/Format.hpp"
#include "engine/format/Languages.hpp"

#include <string>
#include <vector>

/// Every text that the player sees, by its id, such as "CMN_0103". They come from the data server. Before that, only
/// those of the start ("TIT") and of the general interface ("GEN") are there.
class LanguageMasterData {
public:
    /// The language in which the player reads. It is an option.
    static Language ViewLanguage();
    /// Between words, and behind a colon; nothing in languages that don't part them.
    static std::string Blank();

    /// In the language shown, with the placeholders filled. What isn't an id, or has no text, is returned unchanged; it
    /// is empty as long as the texts haven't come.
    static std::string GetLocalizeText(const std::string& id, const std::vector<FormatValue>& arguments = {});

    /// Whether the id has a text.
    static bool IsLocalizeText(const std::string& id);
};

/// The text of an id, in the language shown.
inline std::string Localized(const std::string& id, const std::vector<FormatValue>& arguments = {}) {
    return LanguageMasterData::GetLocalizeText(id, arguments);
}
