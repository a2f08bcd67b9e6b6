#pragma once

#include "engine/ui/Text.hpp"

/// A text in the language shown.
class TextExpansion : public Text {
public:
    /// Takes the font of the language shown.
    void UpdateFont(bool isForce);
};
