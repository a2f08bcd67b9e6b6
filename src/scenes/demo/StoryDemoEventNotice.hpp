#pragma once

#include "engine/scenario/AdvGraphicObject.hpp"
#include "scenes/demo/AdvSounds.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Tells of a new event.
class StoryDemoEventNotice : public AdvGraphicObject {
public:
    Ref<TextExpansion> newEventText;
    float loopTime = 2; // for which it stands
    FIELDS(newEventText, loopTime)

    /// With a sound of this label, if there is one. Ends with both.
    Routine Play(std::string text, Ref<AdvSounds> sounds, std::string label);
};
