#pragma once

#include "battle/EventDispatcher.hpp"
#include "hud/HudPopup.hpp"
#include "hud/TurnViewManager.hpp"
#include "shell/widgets/TextExpansion.hpp"

class TeamManager;

/// Begins a turn: its number, and the cosmos that it brings the player.
class TurnAnnounceViewManager : public SingletonComponent<TurnAnnounceViewManager>, public IEventListener {
public:
    Ref<HudPopup> popup;
    Ref<TurnWord> turnWord;
    std::vector<Ref<Image>> cosmoIcon;
    std::array<Ref<TextExpansion>, 3> partyCosmo; // how many of each kind the party brings along
    FIELDS(popup, turnWord, cosmoIcon, partyCosmo)

    void Start() override;
    void OnReceiveEvent(const EventParam& param) override;
    void PlayAnimation(std::int32_t turn, bool isLast, const TeamManager& team);
    /// The battle goes on as soon as it has been read.
    bool IsPlayingAnimation() const { return popup->IsPlaying() && !popup->IsLeaving(); }

private:
    Routine ShowCosmos();
};
