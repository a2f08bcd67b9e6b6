#pragma once

#include "shell/widgets/TextExpansion.hpp"

/// A mark over somebody's head. It stays until the player goes on.
class StoryDemoEmotion : public Component {
public:
    Ref<TextExpansion> sign;
    FIELDS(sign)

    void Init(const std::string& newSign, Vector2 position);
    /// Until all of it is seen.
    Routine Play();
};
