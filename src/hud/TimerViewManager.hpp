#pragma once

#include "engine/core/SingletonComponent.hpp"
#include "engine/ui/Toolkit.hpp"
#include "shell/widgets/TextExpansion.hpp"

/// The seconds that are left to choose, or to stop the gauge of the mini-game. It leaves once the player has chosen.
class TimerViewManager : public SingletonComponent<TimerViewManager> {
public:
    std::int32_t alarmTime = 3;
    Ref<Image> alarmEffect;
    Ref<TextExpansion> numberText;
    FIELDS(alarmTime, alarmEffect, numberText)

    void Update() override;

private:
    std::int32_t shownSeconds = 0;
    bool wasCounting = false, wasChoosing = false;
    float gameTime = 0; // since the timer of the mini-game came
};
