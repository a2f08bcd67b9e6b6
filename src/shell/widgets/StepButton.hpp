#pragma once

#include "shell/widgets/ButtonExpansion.hpp"

/// Counts: one step for a tap, and while it is held one after the other, faster and faster.
class StepButton : public ButtonExpansion {
public:
    Event onStep;
    FIELDS_OF(ButtonExpansion, onStep)

    void Start() override;

private:
    Routine StepProc();
};
