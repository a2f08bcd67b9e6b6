#pragma once

#include "scenes/tour/TourPage.hpp"
#include "shell/widgets/CombatUpWindow.hpp"
#include "shell/widgets/ToggleSimple.hpp"

/// Numbers of pictures, and small switches.
class TourNumbers : public TourPage {
public:
    Ref<CombatUpWindow> strength;
    Ref<ButtonExpansion> grow;
    Ref<ToggleSimple> toggle;
    Ref<Pulldonw> details;
    FIELDS_OF(TourPage, strength, grow, toggle, details)
    OPERATIONS_OF(TourPage, OnGrow)

    void SetUpScene() override;
    void OnGrow();

private:
    RoutineHandle count;
};
