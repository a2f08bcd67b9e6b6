#include "shell/widgets/WordImage.hpp"

#include "assets/AssetHolderRoot.hpp"

void WordImage::UpdateLanguage() {
    const auto words = AssetHolderRoot::Instance()->commonHolder->GetLocalizeSpriteData();
    sprite = words ? words->Find(word) : "";
}
