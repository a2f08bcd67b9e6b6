#pragma once

#include "battle/hud/HudPopup.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// Says that a side has decided what to do, or that it can't do anything.
class ActionReadyView : public HudPopup {
public:
    bool isPlayer = true;
    Ref<TextExpansion> text;
    FIELDS_OF(HudPopup, isPlayer, text)

    void Update() override;

private:
    bool isDecided = false;
};

/// Says that the player on the other device still thinks.
class WaitingAnnounceView : public Component {
public:
    Ref<TextExpansion> text;
    FIELDS(text)

    void Update() override;
};
