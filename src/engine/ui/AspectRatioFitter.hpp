#pragma once

#include "engine/ui/SizeFitter.hpp"

enum class AspectMode { None, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent };

/// Keeps its object's shape. In its parent the object lies at its pivot, as large as the parent allows, or just large
/// enough to cover it.
class AspectRatioFitter : public SizeFitter {
public:
    AspectMode aspectMode = AspectMode::None;
    float aspectRatio = 1; // width to height
    FIELDS(aspectMode, aspectRatio)

    bool Apply(Axis axis) override;
    void Forget() override;

private:
    bool FillParent();

    std::optional<Vector2> filled;
};
