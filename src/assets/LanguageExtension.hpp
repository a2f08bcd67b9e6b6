#pragma once

#include "assets/LanguageMasterData.hpp"

class LanguageExtension {
public:
    /// In the language shown.
    static std::string ToLocalizedLanguageName(Language language) {
        return LanguageMasterData::GetLocalizeText(Format("GEN_{0:D4}", {static_cast<int>(language)}));
    }
};
