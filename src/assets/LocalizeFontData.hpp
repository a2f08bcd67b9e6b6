#pragma once

#include "engine/assets/DataAsset.hpp"
#include "engine/text/Font.hpp"

/// How texts are written in one language.
struct LocalizeFontData : DataAsset {
    FontScript sceneFont = FontScript::Japanese;
    float lineSpacing = 1;
    FIELDS(sceneFont, lineSpacing)
};
