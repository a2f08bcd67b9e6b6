#include "data/texts/LanguageMasterData.hpp"

#include "assets/AssetHolderRoot.hpp"
#include "data/UserDataRoot.hpp"
#include "data/records/LocalSaveData.hpp"
#include "data/texts/LanguageExtension.hpp"

#include <stdexcept>

namespace {

/// As in "CMN_0103".
bool IsId(const std::string& text) {
    const std::size_t number = text.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ_");
    return number != text.npos && number > 1 && text[number - 1] == '_' &&
           text.find_first_not_of("-0123456789", number) == text.npos;
}

}

Language LanguageMasterData::ViewLanguage() {
    const Ref<UserDataRoot> player = UserDataRoot::Instance();
    return player ? player->localSaveData->common.GetOther().viewLanguage_ : Language::Japanese;
}

std::string LanguageMasterData::GetLocalizeText(const std::string& id, const std::vector<FormatValue>& arguments) {
    const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
    if (!assets || !IsId(id))
        return id;
    const std::string text = assets->commonHolder->GetText(id);
    if (arguments.empty())
        return text;
    if (text == id)
        return ""; // a sentence that isn't there has no place for them
    try {
        return Format(text, arguments, LanguageExtension::ToCulture(ViewLanguage()));
    } catch (const std::invalid_argument& error) { // the text is wrong, not the screen that shows it
        Log("LanguageMasterData", id + ": " + error.what());
        return text;
    }
}

bool LanguageMasterData::IsLocalizeText(const std::string& id) {
    const Ref<AssetHolderRoot> assets = AssetHolderRoot::Instance();
    return assets && assets->commonHolder->HasText(id);
}
