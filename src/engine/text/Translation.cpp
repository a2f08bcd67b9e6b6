#include "engine/text/Translation.hpp"

const std::string* FindTranslation(const std::map<std::string, std::string>& text, const std::string& language) {
    for (const std::string& code : {language, std::string("en")})
        if (const auto found = text.find(code); found != text.end())
            return &found->second;
    return nullptr;
}
