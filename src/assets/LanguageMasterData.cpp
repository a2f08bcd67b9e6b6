#include "assets/LanguageMasterData.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "engine/Application.hpp"
#include "engine/records/Records.hpp"

namespace {

const std::string& DeviceCulture() {
    return Application::Current().GetDevice().culture;
}

/// "CMN" for "CMN_0103". Empty when the text isn't an id.
std::string PrefixOf(const std::string& text) {
    const std::size_t number = text.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ_");
    const bool isId = number != text.npos && number > 1 && text[number - 1] == '_' &&
                      text.find_first_not_of("-0123456789", number) == text.npos;
    return isId ? text.substr(0, number - 1) : "";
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
    const std::string prefix = PrefixOf(id);
    if (prefix.empty())
        return id;
    const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
    Texts read;
    Texts& texts = assets && assets->commonHolder ? assets->commonHolder->GetTexts(prefix) : (read = ReadTexts(prefix));
    const auto [text, isUnknown] = texts.try_emplace(id, id); // from now on it stands for itself
    if (isUnknown)
        Log("LanguageMasterData", "no text " + id);
    return arguments.empty() ? text->second : Format(text->second, arguments, Culture::Of(DeviceCulture()));
}

LanguageMasterData::Texts LanguageMasterData::ReadTexts(const std::string& prefix) {
    const Content& content = Application::Current().GetScenes().GetContent();
    const std::string path = "texts/" + prefix + ".json";
    const std::string language = languageISO639Codes[std::size_t(ViewLanguage())];
    Texts texts;
    if (content.Has(path))
        for (const auto& [id, languages] : FromJsonText<std::map<std::string, Texts>>(content.Read(path)))
            if (const auto text = languages.find(language); text != languages.end())
                texts.insert({id, text->second});
    return texts;
}
