#include "assets/LanguageMasterData.hpp"

#include "engine/Application.hpp"
#include "engine/records/Records.hpp"

#include <array>
#include <utility>

namespace {

constexpr std::array<std::pair<std::string_view, Language>, 6> LANGUAGES{{{"ja", Language::Japanese},
                                                                          {"en", Language::English},
                                                                          {"fr", Language::French},
                                                                          {"zh", Language::Chinese},
                                                                          {"pt", Language::Portuguese},
                                                                          {"es", Language::Spanish}}};

using Texts = std::map<std::string, std::string>;

/// Read again only when the language has changed.
const Texts& TextsIn(const std::string& language) {
    struct Loaded {
        const Content* content = nullptr;
        std::string language;
        Texts texts;
    };
    static Loaded loaded;
    const Content& content = Application::Current().GetScenes().GetContent();
    if (loaded.content != &content || loaded.language != language) {
        const std::string path = "texts/" + language + ".json";
        loaded = {&content, language, content.Has(path) ? FromJsonText<Texts>(content.Read(path)) : Texts()};
    }
    return loaded.texts;
}

}

Language LanguageMasterData::ViewLanguage() {
    const std::string& culture = Application::Current().GetDevice().culture;
    for (const auto& [prefix, language] : LANGUAGES)
        if (culture.starts_with(prefix))
            return language;
    return Language::English;
}

std::string LanguageMasterData::GetLocalizeText(const std::string& id, const std::vector<FormatValue>& arguments) {
    std::string language;
    for (const auto& [prefix, candidate] : LANGUAGES)
        if (candidate == ViewLanguage())
            language = prefix;
    const Texts& texts = TextsIn(language);
    const auto found = texts.find(id);
    if (found == texts.end())
        return id;
    const Culture& culture = Culture::Of(Application::Current().GetDevice().culture);
    return arguments.empty() ? found->second : Format(found->second, arguments, culture);
}
