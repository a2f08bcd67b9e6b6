#pragma once

#include "battle/hud/HudPopup.hpp"
#include "shell/widgets/TextExpansion.hpp"
#include "shell/widgets/WordImage.hpp"

/// Says that a side has decided what to do, or that it can't do anything.
class ActionReadyView : public HudPopup {
public:
    bool isPlayer = true;
    Ref<WordImage> words;
    FIELDS_OF(HudPopup, isPlayer, words)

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
