#pragma once

#include "battle/hud/ChargeSkillQuickInfo.hpp"
#include "battle/hud/HudPopup.hpp"
#include "battle/sequence/ReservedInfo.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "shell/widgets/TextExpansion.hpp"

class TeamManager;

class ActionAnnounceView : public HudPopup {
public:
    Ref<Image> face, cosmo;
    Ref<TextExpansion> charaName, actionName;
    Ref<ChargeSkillQuickInfo> quickInfo;
    FIELDS_OF(HudPopup, face, cosmo, charaName, actionName, quickInfo)
};

/// Says what a side does now, before it does it.
class ActionAnnounceViewManager : public SingletonComponent<ActionAnnounceViewManager> {
public:
    Ref<ActionAnnounceView> player, opponent;
    FIELDS(player, opponent)

    void PlayAnimation(const TeamManager& team, const ReservedInfo& command) const;
    bool IsPlayingAnimation(bool isPlayer) const { return (isPlayer ? player : opponent)->IsPlaying(); }
};
