#include "assets/LanguageMasterData.hpp"

#include "engine/Application.hpp"
#include "engine/records/Records.hpp"

#include <algorithm>
#include <array>

namespace {

struct SupportedLanguage {
    Language language;
    const char* name; // in cultures and files
};

constexpr std::array LANGUAGES{
    SupportedLanguage{Language::English, "en"},    SupportedLanguage{Language::Japanese, "ja"},
    SupportedLanguage{Language::French, "fr"},     SupportedLanguage{Language::Chinese, "zh"},
    SupportedLanguage{Language::Portuguese, "pt"}, SupportedLanguage{Language::Spanish, "es"}};

const std::string& DeviceCulture() {
    return Application::Current().GetDevice().culture;
}

/// English when the device speaks another language.
const SupportedLanguage& LanguageShown() {
    const auto found = std::ranges::find_if(
        LANGUAGES, [](const SupportedLanguage& candidate) { return DeviceCulture().starts_with(candidate.name); });
    return found == LANGUAGES.end() ? LANGUAGES.front() : *found;
}

}

Language LanguageMasterData::ViewLanguage() {
    return LanguageShown().language;
}

std::string LanguageMasterData::GetLocalizeText(const std::string& id, const std::vector<FormatValue>& arguments) {
    const Content& content = Application::Current().GetScenes().GetContent();
    const std::string path = std::string("texts/") + LanguageShown().name + ".json";
    if (!content.Has(path))
        return id;
    // The tables are small: read each time, they need no notice when the language changes.
    const auto texts = FromJsonText<std::map<std::string, std::string>>(content.Read(path));
    const auto found = texts.find(id);
    if (found == texts.end())
        return id;
    return arguments.empty() ? found->second : Format(found->second, arguments, Culture::Of(DeviceCulture()));
}
