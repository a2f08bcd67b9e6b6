#pragma once

#include "battle/hud/HudPopup.hpp"
#include "battle/rules/ConditionFlag.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "shell/widgets/NumberSprite.hpp"
#include "shell/widgets/TextExpansion.hpp"

class HitDamageView : public HudPopup {
public:
    Ref<TextExpansion> caption;
    Ref<NumberSprite> number;
    FIELDS_OF(HudPopup, caption, number)
};

/// The numbers that say what a blow, a poison or a cure did to a side.
class HitDamageViewManager : public SingletonComponent<HitDamageViewManager> {
public:
    Ref<HitDamageView> player, opponent;
    Color colorOnDamaged, colorOnHealed;
    FIELDS(player, opponent, colorOnDamaged, colorOnHealed)

    /// Of the side that the change befell. The flags are those of the blow; none otherwise.
    void Show(bool isPlayer, std::int32_t healthDiff, ConditionFlag flags) const;
};
