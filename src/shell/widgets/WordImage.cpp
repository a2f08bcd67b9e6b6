#include "shell/widgets/WordImage.hpp"

#include "assets/AssetHolderRoot.hpp"

#include <utility>

namespace {

/// Nothing happens when the set isn't loaded, or lacks the word.
template <class Words>
void Find(const std::shared_ptr<const Words>& words, const std::string& word, std::string& sprite) {
    if (words)
        Words::VisitFields(*words, [&]<class Set>(const char*, const Set& set) {
            Set::VisitFields(set, [&](const char* name, const std::string& picture) {
                if (name == word)
                    sprite = picture;
            });
        });
}

}

void WordImage::SetWord(const std::string& newWord) {
    if (std::exchange(word, newWord) != newWord)
        UpdateLanguage();
}

void WordImage::UpdateLanguage() {
    const CommonHolder& holder = *AssetHolderRoot::Instance()->commonHolder;
    sprite.clear();
    Find(holder.GetLocalizeSpriteData(), word, sprite);
    if (sprite.empty())
        Find(holder.GetLocalizeBattleSpriteData(), word, sprite);
}
