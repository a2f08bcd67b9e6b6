#pragma once

#include "data/texts/LanguageMasterData.hpp"

#include <map>

class LanguageExtension {
public:
    static std::string ToCode(Language language) {
        static const std::map<Language, std::string> CODES{{Language::English, "en-US"},
                                                           {Language::French, "fr-FR"},
                                                           {Language::Chinese, "zh-TW"},
                                                           {Language::Portuguese, "pt-BR"},
                                                           {Language::Spanish, "es"}};
        const auto found = CODES.find(language);
        return found == CODES.end() ? "ja-JP" : found->second;
    }

    /// In which the language's numbers and dates are written.
    static const Culture& ToCulture(Language language) { return Culture::Of(ToCode(language)); }

    /// As options are sent to the server.
    static std::uint8_t ToAdvertiseLanguageId(Language language) {
        return language > Language::Japanese ? std::uint8_t(int(language) - 1) : 0;
    }

    /// In the language shown.
    static std::string ToLocalizedLanguageName(Language language) {
        return Localized(Format("GEN_{0:D4}", {static_cast<int>(language)}));
    }
};
