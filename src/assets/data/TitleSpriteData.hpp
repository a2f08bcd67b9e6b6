#pragma once

#include "engine/assets/DataAsset.hpp"
#include "engine/ui/Sprite.hpp"

/// The words on the title screen's picture.
class TitleSpriteData : public DataAsset {
public:
    FIELDS(logoText, anniversaryText)

    const Asset<Sprite>& LogoText() const { return logoText; }
    const Asset<Sprite>& AnniversaryText() const { return anniversaryText; }

private:
    Asset<Sprite> logoText, anniversaryText;
};
