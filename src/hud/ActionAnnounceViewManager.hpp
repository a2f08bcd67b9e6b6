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
    FIELDS(player, opponent)

    /// Where it comes first or second that is told, too; a counter comes when it is set off. Who passes does nothing
    /// that could be told, and a special skill tells its name itself, unless a counter comes first.
    void PlayAnimation(const TeamManager& team, const ReservedInfo& command, bool isOrderTold = true,
                       bool isCounterHeld = false) const;
    /// What it says doesn't come: the other side has countered.
    void RequestCloseAnimation(bool isPlayer) const { (isPlayer ? player : opponent)->Leave(); }
    bool IsPlayingAnimation(bool isPlayer) const { return (isPlayer ? player : opponent)->IsPlaying(); }
};
