#include "assets/LanguageMasterData.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "content/WrittenTables.hpp"
#include "engine/Application.hpp"
#include "engine/core/Scenes.hpp"
#include "engine/device/Device.hpp"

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

/// The held ones of a prefix. Where nothing holds texts, they are read into the second argument.
LanguageMasterData::Texts& TextsOf(const std::string& prefix, LanguageMasterData::Texts& read) {
    const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
    if (assets && assets->commonHolder)
        return assets->commonHolder->GetTexts(prefix);
    return read = LanguageMasterData::ReadTexts(prefix);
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
    Texts read;
    const auto [text, isUnknown] = TextsOf(prefix, read).try_emplace(id, id); // from now on it stands for itself
    if (isUnknown)
        Log("LanguageMasterData", "no text " + id);
    return arguments.empty() ? text->second : Format(text->second, arguments, Culture::Of(DeviceCulture()));
}

bool LanguageMasterData::IsLocalizeText(const std::string& id) {
    const std::string prefix = PrefixOf(id);
    if (prefix.empty())
        return false;
    Texts read;
    const Texts& texts = TextsOf(prefix, read);
    const auto text = texts.find(id);
    return text != texts.end() && text->second != id;
}

LanguageMasterData::Texts LanguageMasterData::ReadTexts(const std::string& prefix) {
    const Content& content = Application::Current().GetScenes().GetContent();
    const std::string language = languageISO639Codes[std::size_t(ViewLanguage())];
    Texts texts;
    for (const auto& [id, languages] : WrittenTexts(content, prefix))
        if (const auto text = languages.find(language); text != languages.end())
            texts.insert({id, text->second});
    return texts;
}
