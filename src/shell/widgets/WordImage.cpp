#include "shell/widgets/WordImage.hpp"

#include "assets/AssetHolderRoot.hpp"

void WordImage::UpdateLanguage() {
    sprite.clear();
    const auto words = AssetHolderRoot::Instance()->commonHolder->GetLocalizeSpriteData();
    if (!words)
        return;
    LocalizeSpriteData::VisitFields(*words, [this]<class Set>(const char*, const Set& set) {
        Set::VisitFields(set, [this](const char* name, const std::string& picture) {
            if (name == word)
                sprite = picture;
        });
    });
}
