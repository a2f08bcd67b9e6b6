#pragma once

#include "hud/ChargeSkillQuickInfo.hpp"
#include "hud/CommandButton.hpp"

/// Gives a skill: shows what it is, and how it fares against whom it would strike now.
class SkillButton : public CommandButton {
public:
    Ref<Image> icon;
    Maybe<Image> gauge;           // a ring that fills with the cosmos
    Maybe<Image> full;            // glows while there can't be more of them
    Maybe<Image> chargeCosmoIcon; // while cosmos come in
    Maybe<NumberSprite> coolTime; // turns until it can be used
    Ref<Image> resist, weak;
    Ref<ChargeSkillQuickInfo> quickInfo;
    FIELDS_OF(CommandButton, icon, gauge, full, chargeCosmoIcon, coolTime, resist, weak, quickInfo)

    void Show(const CharacterBase& chara, CosmoType type, bool isUsable) const;
};
