#include "shell/chrome/MenuParts.hpp"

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
