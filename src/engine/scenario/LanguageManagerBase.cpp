#include "engine/scenario/LanguageManagerBase.hpp"

std::string LanguageManagerBase::LocalizeText(const std::string& key) const {
    if (const auto text = findInGame ? findInGame(key) : std::nullopt)
        return *text;
    if (const auto own = texts.find(key); own != texts.end())
        for (const std::string& language : {currentLanguage, defaultLanguage})
            if (const auto text = own->second.find(language); text != own->second.end())
                return text->second;
    return key;
}
