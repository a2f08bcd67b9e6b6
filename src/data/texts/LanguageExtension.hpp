#pragma once

#include "data/texts/LanguageMasterData.hpp"

class LanguageExtension {
public:
    static std::string ToCode(Language language) { return Languages::Of(language).region; }

    /// In which the language's numbers and dates are written.
    static const Culture& ToCulture(Language language) { return Languages::Of(language).culture; }

    /// For whoever reads a culture, such as "fr-CA". English where the game doesn't speak his language.
    static Language OfCulture(const std::string& culture) {
        const Language found = Languages::Find(culture.substr(0, culture.find('-')));
        return found == Language::None ? Language::English : found;
    }

    /// As options are sent to the server.
    static std::uint8_t ToAdvertiseLanguageId(Language language) {
        return language > Language::Japanese ? std::uint8_t(int(language) - 1) : 0;
    }

    /// In the language shown.
    static std::string ToLocalizedLanguageName(Language language) {
        return Localized(Format("GEN_{0:D4}", {static_cast<int>(language)}));
    }
};
