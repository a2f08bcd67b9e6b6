#include "shell/widgets/StepButton.hpp"

#include "engine/core/FrameClock.hpp"
#include "shell/chrome/GeneralRoot.hpp"
#include "shell/util/UIParameter.hpp"

void StepButton::Start() {
    ButtonExpansion::Start();
    onClick.Add(Bound(this, [this] { onStep(); }));
    onLongPress.Add(Bound(this, [this] { StartCoroutine(isSteady ? SteadyProc() : StepProc()); }));
}

Routine StepButton::StepProc() {
    constexpr int SLOW_STEPS = 5, QUICK_STEPS = 30;
    constexpr float SLOW = 10 / 60.0f, QUICK = 4 / 60.0f, FASTEST = 2 / 60.0f; // seconds
    for (int steps = 0; steps == 0 || IsPress(); steps++) {
        if (steps > 0)
            PlaySe();
        onStep();
        co_yield Seconds{steps < SLOW_STEPS ? SLOW : steps < QUICK_STEPS ? QUICK : FASTEST};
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
