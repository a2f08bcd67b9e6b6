#pragma once

#include "shell/widgets/ButtonExpansion.hpp"

/// Counts: one step for a tap, and while it is held one after the other.
class StepButton : public ButtonExpansion {
public:
    Event onStep;
    bool isSteady = false; // three steps a second, for what is lost for good; else faster and faster
    FIELDS_OF(ButtonExpansion, onStep, isSteady)

    void Start() override;

private:
    Routine StepProc();
    Routine SteadyProc();
};
