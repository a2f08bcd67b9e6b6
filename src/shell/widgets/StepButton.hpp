#pragma once

#include "shell/widgets/ButtonExpansion.hpp"

/// Counts: one step for a tap, and while it is held one after the other.
class StepButton : public ButtonExpansion {
public:
    Event onStep;
    bool isSteady = false;              // three steps a second, for what is lost for good; else faster and faster
    std::vector<int> thresholds{5, 30}; // from so many steps on it gets faster
    std::vector<int> frames{10, 4, 2};  // a step takes so many 60ths of a second
    FIELDS_OF(ButtonExpansion, onStep, isSteady, thresholds, frames)

    void Start() override;
    void OnPointerDown(const PointerEvent& event) override;

private:
    Routine StepProc();
    Routine SteadyProc();

    RoutineHandle stepping; // while it is held
};
