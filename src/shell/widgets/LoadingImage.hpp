#pragma once

#include "assets/AssetHolderRoot.hpp"
#include "engine/ui/Image.hpp"

/// The picture of the loading screens, which a download can change. The scene names the one that comes with the app.
class LoadingImage : public Image {
public:
    FIELDS_OF(Image)

    void OnEnable() override {
        if (const std::string loaded = AssetHolderRoot::Instance()->commonHolder->GetLoadingSprite(); !loaded.empty())
            sprite = loaded;
    }
};
