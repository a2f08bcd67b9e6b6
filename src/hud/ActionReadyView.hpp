#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "hud/HudPopup.hpp"
#include "shell/widgets/TextExpansion.hpp"
#include "shell/widgets/WordImage.hpp"

/// Says that a side has decided what to do, or that it can't do anything. It stays until the group leaves.
class ActionReadyView : public HudPopup {
public:
    bool isPlayer = true;
    Ref<WordImage> words;
    FIELDS_OF(HudPopup, isPlayer, words)

    void Update() override;

private:
    bool isDecided = false;
};

class ActionReadyViewManager : public SingletonComponent<ActionReadyViewManager> {
public:
    Ref<ActionReadyView> player, opponent;
    FIELDS(player, opponent)

    /// A word is still on its way in.
    bool IsPlayingInAnimation() const { return player->IsPlaying() || opponent->IsPlaying(); }
};

/// Says that the player on the other device still thinks.
class WaitingAnnounceView : public Component {
public:
    Ref<GameObject> sign;
    FIELDS(sign)

    void Update() override;
};
