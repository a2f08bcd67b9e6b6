#pragma once

#include "engine/ui/Raycast.hpp"
#include "engine/ui/TouchFilter.hpp"
#include "shell/widgets/ButtonExpansion.hpp"

/// A round button. Touches in the corners around it go to what lies there.
class CircleButton : public ButtonExpansion, public TouchFilter {
public:
    FIELDS_OF(ButtonExpansion)

    bool TakesTouch(Vector2 screenPosition) const override {
        const Rect area = GetTransform().LocalRect();
        const std::optional<Vector2> place = PlaceOn(GetTransform(), screenPosition);
        return place && (*place - area.Center()).Length() < std::min(area.size.x, area.size.y) / 2;
    }
};
