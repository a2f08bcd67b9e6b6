#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "hud/HudPopup.hpp"
#include "shell/widgets/NumberSprite.hpp"

class CounterView : public HudPopup {
public:
    Ref<NumberSprite> speedValue;
    FIELDS_OF(HudPopup, speedValue)
};

/// Says that a side answers a skill before it comes, and how fast that one would have been.
class CounterViewManager : public SingletonComponent<CounterViewManager> {
public:
    Ref<CounterView> player, opponent;
    FIELDS(player, opponent)

    void PlayAnimation(bool isPlayer, std::int32_t speedValue) const {
        CounterView& view = isPlayer ? *player : *opponent;
        view.speedValue->SetValue(speedValue);
        view.Show("B_Hud_Popup_In");
    }
    void Leave() const {
        player->Leave();
        opponent->Leave();
    }
};

/// Says that a blow has missed.
class DodgeViewManager : public SingletonComponent<DodgeViewManager> {
public:
    Ref<HudPopup> player, opponent;
    FIELDS(player, opponent)

    void PlayAnimation(bool isPlayer) const { (isPlayer ? player : opponent)->Show(); }
};
