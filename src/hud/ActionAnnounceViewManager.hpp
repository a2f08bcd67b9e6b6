#pragma once

#include "battle/sequence/ReservedInfo.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "hud/ChargeSkillQuickInfo.hpp"
#include "hud/HudPopup.hpp"
#include "shell/widgets/TextExpansion.hpp"
#include "shell/widgets/WordImage.hpp"

class TeamManager;

class ActionAnnounceView : public HudPopup {
public:
    Ref<Image> face;
    std::array<Ref<Image>, 7> cosmos; // that the skill spends
    Ref<TextExpansion> charaName, actionName;
    Ref<WordImage> order;
    Ref<ChargeSkillQuickInfo> quickInfo;
    FIELDS_OF(HudPopup, face, cosmos, charaName, actionName, order, quickInfo)
};

/// Says what a side does now, before it does it, and whether it comes before the other.
class ActionAnnounceViewManager : public SingletonComponent<ActionAnnounceViewManager> {
public:
    Ref<ActionAnnounceView> player, opponent;
    Ref<ActionAnnounceView> special; // for the special skills of both: beneath the large name, where no face reaches
    FIELDS(player, opponent, special)

    /// Where it comes first or second that is told, too; a counter comes when it is set off. Who passes does nothing
    /// that could be told.
    void PlayAnimation(const TeamManager& team, const ReservedInfo& command, bool isOrderTold = true) const;
    /// What it says doesn't come: the other side has countered.
    void RequestCloseAnimation(bool isPlayer) const {
        (isPlayer ? player : opponent)->Leave();
        special->Leave();
    }
    bool IsPlayingAnimation(bool isPlayer) const { return (isPlayer ? player : opponent)->IsPlaying(); }
};
