#pragma once

#include "shell/widgets/FixedScrollRect.hpp"

/// Characters on a ring, which turns with the pages of a scroll view. They themselves go on looking ahead.
class UICharacterCircle : public Component {
public:
    std::vector<Ref<GameObject>> Characters, Positions; // each with its place on the ring
    Ref<GameObject> TargetCircle;
    Ref<GameObject> TargetContext; // what scrolls
    float EndPosition = 1;         // where it has scrolled by `MaxAngle`
    float MaxAngle = 360;
    FIELDS(Characters, Positions, TargetCircle, TargetContext, EndPosition, MaxAngle)

    void Start() override;
    void LateUpdate() override;
    /// At rest, on the page that is nearest.
    void Reset();

private:
    void Turn();

    Ref<FixedScrollRect> scrollRect;
};
