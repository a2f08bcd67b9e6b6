#pragma once

#include "engine/animation/AnimationCurve.hpp"
#include "shell/widgets/CommonGage.hpp"

#include <functional>

/// Moves a gauge to its new value.
class CommonGageController : public Component {
public:
    Ref<CommonGage> gauge;
    AnimationCurve gageCurve = AnimationCurve::Linear(1, 0, 1);
    float gageUpdateTime = 1; // seconds
    FIELDS(gauge, gageCurve, gageUpdateTime)

    /// Asked at the start of each move, which then ends at once.
    void SetGageSkipCallback(std::function<bool()> function) { onSkip = std::move(function); }
    /// Ends the move; the gauge stays where it is.
    void StopGage() { StopCoroutine(updateGageCoroutine); }

protected:
    /// Each frame `update` gets the value that is shown.
    Routine UpdateGage(float value, float seconds, std::function<void(float)> update = {});

    RoutineHandle updateGageCoroutine;

private:
    std::function<bool()> onSkip;
};
