#include "engine/ui/Text.hpp"

#include "engine/core/GameObject.hpp"

/// Until a text is given, its field's name shows where it stands.
void Text::MadeUp() {
    if (text.empty())
        text = GetGameObject().Name();
}
