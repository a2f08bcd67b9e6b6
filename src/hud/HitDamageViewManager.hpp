#pragma once

#include "battle/rules/ConditionFlag.hpp"
#include "engine/core/SingletonComponent.hpp"
#include "hud/HudPopup.hpp"
#include "shell/widgets/NumberSprite.hpp"
#include "shell/widgets/WordImage.hpp"

#include <optional>

class TeamManager;

class HitDamageView : public HudPopup {
public:
    Ref<WordImage> caption;
    Ref<NumberSprite> number;
    FIELDS_OF(HudPopup, caption, number)
};

/// The number that says what a blow did to a side: all that it dealt, even if less was left to take. The rules know it
/// before the blow is seen to land.
class HitDamageViewManager : public SingletonComponent<HitDamageViewManager> {
public:
    Ref<HitDamageView> player, opponent;
    Color colorNormal, colorCritical, colorWeak, colorResist;
    FIELDS(player, opponent, colorNormal, colorCritical, colorWeak, colorResist)

    /// Of the attack that begins.
    void Setup(const TeamManager& attacker, std::int32_t damage);
    /// The blow lands on this side. Nothing when none is on its way, or when it was shown before.
    void PlayAnimation(bool isPlayer);
    /// It has landed, and is shown by now. What it dealt, if there was one.
    std::optional<std::int32_t> Settle(bool isPlayer);

private:
    struct Blow {
        std::int32_t damage;
        ConditionFlag flags;
        bool isShown = false;
    };
    std::array<std::optional<Blow>, 2> blows; // against the player's side, and against the other
};

/// What a poison, a cure or the like did to the health of a side.
class HealthChangeValueManager : public SingletonComponent<HealthChangeValueManager> {
public:
    Ref<HitDamageView> player, opponent;
    Color colorOnDamaged, colorOnHealed;
    FIELDS(player, opponent, colorOnDamaged, colorOnHealed)

    /// Also when it did nothing: then the difference doesn't tell which of the two it was.
    void Play(bool isPlayer, std::int32_t healthDiff, bool isHealing) const;

    /// All that a heal gives to who fights for this side, for when the bars move. The last one counts.
    void SetHeal(bool isPlayer, std::int32_t heal) { heals[isPlayer] = heal; }
    std::optional<std::int32_t> TakeHeal(bool isPlayer) { return std::exchange(heals[isPlayer], std::nullopt); }

private:
    std::array<std::optional<std::int32_t>, 2> heals; // of the other side, and of the player's
};
