#pragma once

#include "engine/ui/Image.hpp"

/// A mark over somebody's head. It stays until the player goes on.
class StoryDemoEmotion : public Component {
public:
    Ref<Image> sign;
    FIELDS(sign)

    /// Until all of it is seen.
    Routine Play();
};
