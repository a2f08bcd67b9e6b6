#include "assets/LanguageMasterData.hpp"

#include "engine/Application.hpp"
#include "engine/records/Records.hpp"

namespace {

const std::string& DeviceCulture() {
    return Application::Current().GetDevice().culture;
}

}

/// English when the device speaks another language.
Language LanguageMasterData::ViewLanguage() {
    for (std::size_t i = 1; i < languageISO639Codes.size(); i++)
        if (DeviceCulture().starts_with(languageISO639Codes[i]))
            return Language(i);
    return Language::English;
}

std::string LanguageMasterData::GetLocalizeText(const std::string& id, const std::vector<FormatValue>& arguments) {
    const Content& content = Application::Current().GetScenes().GetContent();
    const std::string path = std::string("texts/") + languageISO639Codes[std::size_t(ViewLanguage())] + ".json";
    if (!content.Has(path))
        return id;
    // The tables are small: read each time, they need no notice when the language changes.
    const auto texts = FromJsonText<std::map<std::string, std::string>>(content.Read(path));
    const auto found = texts.find(id);
    if (found == texts.end())
        return id;
    return arguments.empty() ? found->second : Format(found->second, arguments, Culture::Of(DeviceCulture()));
}
