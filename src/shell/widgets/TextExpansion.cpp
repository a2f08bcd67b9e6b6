#include "shell/widgets/TextExpansion.hpp"

#include "assets/LanguageMasterData.hpp"

void TextExpansion::UpdateFont([[maybe_unused]] bool isForce) {
    const bool isChinese = LanguageMasterData::ViewLanguage() == Language::Chinese;
    script = isChinese ? FontScript::TraditionalChinese : FontScript::Japanese;
}
