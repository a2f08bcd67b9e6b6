#pragma once

#include "engine/format/Format.hpp"

#include <array>
#include <map>
#include <string>
#include <vector>

enum class Language { None, Japanese, English, French, Chinese, Portuguese, Spanish };

/// By language, as files and addresses name them. Without one it is English.
inline constexpr std::array<const char*, 7> languageISO639Codes{"en", "ja", "en", "fr", "zh", "pt", "es"};

/// Every text that the player sees, by its id. All whose ids begin alike, as in "CMN_0103", lie in one file.
class LanguageMasterData {
public:
    using Texts = std::map<std::string, std::string>;

    /// The language in which the player reads: that of the device.
    static Language ViewLanguage();

    /// In the language shown, with the placeholders filled. What isn't an id, or has no text, is returned unchanged.
    static std::string GetLocalizeText(const std::string& id, const std::vector<FormatValue>& arguments = {});

    /// Whether the id has a text.
    static bool IsLocalizeText(const std::string& id);

    /// Those of one prefix, such as "CMN", in the language shown.
    static Texts ReadTexts(const std::string& prefix);
};
