#include "shell/widgets/StepButton.hpp"

void StepButton::Start() {
    ButtonExpansion::Start();
    onClick.Add(Bound(this, [this] { onStep(); }));
    onLongPress.Add(Bound(this, [this] { StartCoroutine(StepProc()); }));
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
