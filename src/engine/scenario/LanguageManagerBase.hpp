#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

/// The texts of a scenario. Those of the game go before its own.
class LanguageManagerBase {
public:
    /// By their ids and languages.
    using Texts = std::map<std::string, std::map<std::string, std::string>>;

    Texts texts;
    std::function<std::optional<std::string>(const std::string& key)> findInGame;
    std::string currentLanguage = "en", defaultLanguage = "en";

    /// A key without a text is returned as it is.
    std::string LocalizeText(const std::string& key) const;
};
