#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "hud/HudPopup.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Says before the fight how it is won. A touch sends it away.
class ClearConditionsViewManager : public SingletonComponent<ClearConditionsViewManager> {
public:
    float viewTime = 1.5f;
    Ref<TextExpansion> contentsText;
    FIELDS(viewTime, contentsText)

    Routine PlayAnimation(std::string text);
};
