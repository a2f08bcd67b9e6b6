#include "assets/LanguageMasterData.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "engine/Application.hpp"
#include "engine/records/Records.hpp"

namespace {

const std::string& DeviceCulture() {
    return Application::Current().GetDevice().culture;
}

std::string Find(const LanguageMasterData::Texts& texts, const std::string& id,
                 const std::vector<FormatValue>& arguments) {
    const auto found = texts.find(id);
    if (found == texts.end())
        return id;
    return arguments.empty() ? found->second : Format(found->second, arguments, Culture::Of(DeviceCulture()));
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
    const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
    return assets && assets->commonHolder ? Find(assets->commonHolder->GetTexts(), id, arguments)
                                          : Find(ReadTexts(), id, arguments);
}

LanguageMasterData::Texts LanguageMasterData::ReadTexts() {
    const Content& content = Application::Current().GetScenes().GetContent();
    const std::string path = std::string("texts/") + languageISO639Codes[std::size_t(ViewLanguage())] + ".json";
    return content.Has(path) ? FromJsonText<Texts>(content.Read(path)) : Texts();
}
