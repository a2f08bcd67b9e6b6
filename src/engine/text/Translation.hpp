#pragma once

#include <map>
#include <string>

/// What a text says in a language, or in English as long as nobody has translated it. Takes the text in all languages;
/// nothing when it isn't even English.
const std::string* FindTranslation(const std::map<std::string, std::string>& text, const std::string& language);
