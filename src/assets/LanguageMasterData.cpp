#include "assets/LanguageMasterData.hpp"

#include "engine/Application.hpp"
#include "engine/records/Records.hpp"

namespace {

const std::string& DeviceCulture() {
    return Application::Current().GetDevice().culture;
}

using Texts = std::map<std::string, std::string>;

/// Parses only a file that differs from the last one. It lives until the next call.
const Texts& Parse(std::string file) {
    static std::string parsed;
    static Texts texts;
    if (file != parsed) {
        texts = FromJsonText<Texts>(file);
        parsed = std::move(file);
    }
    return texts;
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
    // Read each time, they need no notice when the language changes.
    const Texts& texts = Parse(content.Read(path));
    const auto found = texts.find(id);
    if (found == texts.end())
        return id;
    return arguments.empty() ? found->second : Format(found->second, arguments, Culture::Of(DeviceCulture()));
}
