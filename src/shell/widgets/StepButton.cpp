#include "shell/widgets/StepButton.hpp"

#include "engine/core/FrameClock.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/util/UIParameter.hpp"

#include <algorithm>

void StepButton::Start() {
    ButtonExpansion::Start();
    onClick.Add(Bound(this, [this] { onStep(); }));
    onLongPress.Add(Bound(this, [this] { stepping = StartCoroutine(isSteady ? SteadyProc() : StepProc()); }));
}

void StepButton::OnPointerDown(const PointerEvent& event) {
    StopCoroutine(stepping); // it would take this press for the last one
    ButtonExpansion::OnPointerDown(event);
}

Routine StepButton::StepProc() {
    constexpr float FRAMES_A_SECOND = 60;
    for (int steps = 0; steps == 0 || IsPress(); steps++) {
        if (steps > 0)
            PlaySe();
        onStep();
        const auto speed = std::ranges::count_if(thresholds, [steps](int from) { return steps >= from; });
        co_yield Seconds{float(frames.at(std::size_t(speed))) / FRAMES_A_SECOND};
    }
}

/// Begins late. Whoever lets go before that has tapped.
Routine StepButton::SteadyProc() {
    constexpr float FIRST = 1, NEXT = 1 / 3.0f; // seconds since the press, and since the step before
    float rest = FIRST - GeneralRoot::Instance()->GetUIParameter()->LongPressTime;
    int steps = 0;
    while (IsPress()) {
        if (rest <= 0) {
            onStep();
            steps++;
            rest += NEXT;
        }
        co_yield NextFrame;
        rest -= Clock().DeltaTime();
    }
    if (steps == 0)
        onStep();
}
