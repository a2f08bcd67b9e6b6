#include "shell/widgets/CommonGageController.hpp"

#include "engine/core/FrameClock.hpp"

Routine CommonGageController::UpdateGage(float value, float seconds, std::function<void(float)> update) {
    const float start = gauge->GageValue();
    const bool isSkipped = onSkip && onSkip();
    for (float elapsed = 0; elapsed < seconds && !isSkipped; elapsed += Clock().DeltaTime()) {
        gauge->SetGageValue(start + gageCurve.Evaluate(elapsed / seconds) * (value - start));
        if (update)
            update(gauge->GageValue());
        co_yield NextFrame;
    }
    gauge->SetGageValue(value);
    co_yield NextFrame;
}
