#pragma once

#include "assets/LanguageMasterData.hpp"

#include <map>

class LanguageExtension {
public:
    /// The culture in which the language's numbers and dates are written.
    static std::string ToCode(Language language) {
        static const std::map<Language, std::string> CODES{{Language::English, "en-US"},
                                                           {Language::French, "fr-FR"},
                                                           {Language::Chinese, "zh-TW"},
                                                           {Language::Portuguese, "pt-BR"},
                                                           {Language::Spanish, "es"}};
        const auto found = CODES.find(language);
        return found == CODES.end() ? "ja-JP" : found->second;
    }

    /// In the language shown.
    static std::string ToLocalizedLanguageName(Language language) {
        return LanguageMasterData::GetLocalizeText(Format("GEN_{0:D4}", {static_cast<int>(language)}));
    }
};
