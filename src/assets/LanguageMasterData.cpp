#include "assets/LanguageMasterData.hpp"

std::string LanguageMasterData::GetLocalizeText(const std::string& id, const std::vector<FormatValue>& arguments) {
    return Format(id, arguments);
}

Language LanguageMasterData::ViewLanguage() {
    return Language::Japanese;
}
