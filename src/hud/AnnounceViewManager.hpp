#pragma once

#include "battle/BattleManager.hpp"
#include "engine/ui/Image.hpp"
#include "hud/HudPopup.hpp"

/// The large words of a battle: how it begins and ends.
class AnnounceViewManager : public SingletonComponent<AnnounceViewManager> {
public:
    enum class AnnounceType { Fight, KO, Finish, TimeUp, Win, Lose, Draw, DoubleKO, DoubleFinish };

    Ref<HudPopup> popup;
    Ref<Image> announceImage; // in the player's language
    FIELDS(popup, announceImage)

    /// The last one that is asked for is shown: nothing may swallow a result.
    void PlayAnimation(AnnounceType type);
    /// Of a battle that is decided. Nothing for one that isn't.
    void PlayAnimationBattleResult(BattleManager::Result result);
    bool IsPlayingAnimation() const { return popup->IsPlaying(); }
};
