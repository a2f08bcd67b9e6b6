#pragma once

#include "engine/scenario/AdvGraphicObject.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// The title of a part, in the middle of the screen.
class StoryDemoTitle : public AdvGraphicObject {
public:
    Ref<TextExpansion> textMessage;
    FIELDS(textMessage)

    /// Comes, stays for the time, and is gone at the end.
    Routine Play(std::string text, float wait);
};
