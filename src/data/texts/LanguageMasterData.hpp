#pragma once

#include "engine/format/Format.hpp"

#include <array>
#include <string>
#include <vector>

enum class Language { None, Japanese, English, French, Chinese, Portuguese, Spanish };

/// By language, as files and addresses name them. Without one it is English.
inline constexpr std::array<const char*, 7> languageISO639Codes{"en", "ja", "en", "fr", "zh", "pt", "es"};

/// Every text that the player sees, by its id, such as "CMN_0103". They come from the data server. Before that, only
/// those of the start ("TIT") and of the general interface ("GEN") are there.
class LanguageMasterData {
public:
    /// The language in which the player reads. It is an option.
    static Language ViewLanguage();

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
