#include "shell/chrome/MenuParts.hpp"

#include "assets/LanguageMasterData.hpp"

void Header::Dispose(bool isAdditube) {
    isActive = false;
    if (isAdditube || Display())
        SetDisplay(false);
}

void Footer::FooterActive(const std::string& value) {
    sceneTag = value;
    SetDisplay(true);
}

void Footer::Dispose(const std::string& disposedTag) {
    if (sceneTag == disposedTag)
        sceneTag.clear();
}

void UISceneTitle::SetLocalizeId(const std::string& id, const std::string& ownerTag) {
    title->text = LanguageMasterData::GetLocalizeText(id);
    sceneTag = ownerTag;
}

void UISceneTitle::Dispose(const std::string& disposedTag) {
    if (sceneTag == disposedTag)
        SetDisplay(false);
}
