#include "data/texts/LanguageMasterData.hpp"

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

std::string TextOf(ShownTexts& shown, const std::string& id) {
    const Texts& texts = shown.loaded ? *shown.loaded : shown.ofApp;
    if (const auto text = texts.find(id); text != texts.end())
        return text->second;
    if (!IsId(id)) // but words that are shown as they are
        return id;
    if (!shown.loaded)
        return "";
    if (shown.missing.insert(id).second)
        Log("LanguageMasterData", "no text " + id);
    return id;
}

}

Language LanguageMasterData::ViewLanguage() {
    const Ref<UserDataRoot> player = UserDataRoot::Instance();
    return player ? player->localSaveData->common.GetOther().viewLanguage_ : Language::Japanese;
}

std::string LanguageMasterData::Blank() {
    const Language language = ViewLanguage();
    return language == Language::Japanese || language == Language::Chinese ? "" : " ";
}

std::string LanguageMasterData::GetLocalizeText(const std::string& id, const std::vector<FormatValue>& arguments) {
    const Ref<UserDataRoot> player = UserDataRoot::Instance();
    if (!player)
        return id;
    const std::string text = TextOf(player->runState.texts, id);
    if (arguments.empty())
        return text;
    if (text == id)
        return IsId(id) ? "" : id; // a sentence that isn't there has no place for them
    try {
        return Format(text, arguments);
    } catch (const std::invalid_argument& error) { // the text is wrong, not the screen that shows it
        Log("LanguageMasterData", id + ": " + error.what());
        return text;
    }
}

bool LanguageMasterData::IsLocalizeText(const std::string& id) {
    const Ref<UserDataRoot> player = UserDataRoot::Instance();
    const auto texts = player ? player->runState.texts.loaded : nullptr;
    return texts && texts->contains(id);
}
