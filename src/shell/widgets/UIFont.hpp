#pragma once

#include "engine/core/Component.hpp"
#include "engine/text/Font.hpp"

/// The fonts of texts that don't follow the language, or can't yet.
class UIFont : public Component {
public:
    FontScript SceneFont = FontScript::Japanese;  // until the language's own is there
    FontScript SystemFont = FontScript::Japanese; // whatever the language
    FIELDS(SceneFont, SystemFont)
};
