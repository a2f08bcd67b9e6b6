#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "engine/ui/Toolkit.hpp"
#include "hud/BattleButtonExpansion.hpp"
#include "hud/HudButton.hpp"
#include "shell/widgets/WordImage.hpp"

/// The player's own switches: the computer chooses for him, and actions run faster.
class ToggleButtonViewManager : public SingletonComponent<ToggleButtonViewManager> {
public:
    struct Toggle {
        Ref<HudButton> button;
        Ref<Image> lamp; // lit while it is on
        FIELDS(button, lamp)
    };

    Ref<WordImage> autoWord;
    Toggle autoPlay, fastForward;
    FIELDS(autoWord, autoPlay, fastForward)

    void Start() override;
    void Update() override;
};
